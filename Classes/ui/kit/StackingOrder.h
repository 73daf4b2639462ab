/// What stands over what on a scene, lowest first. The screen itself lies at 0.
#pragma once

#include <climits>

namespace stacking {

inline constexpr int kPopup = 90;
inline constexpr int kReward = 98;          ///< over the popup that brought it
inline constexpr int kCelebration = 99;     ///< a level gained, a battle's new hero
inline constexpr int kRules = 100;          ///< of the sign-in, over its window
inline constexpr int kConfirmation = 989;   ///< of a purchase
inline constexpr int kMessage = 999;        ///< boxes, toasts, the gallery's welcome, a battle's cut-in
inline constexpr int kGuide = INT_MAX - 1;  ///< the busy indicator keeps taps from it: they would end a step
inline constexpr int kBusy = INT_MAX;

}  // namespace stacking
