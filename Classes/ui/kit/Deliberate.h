/// Hasty fingers pay for nothing that nobody could read: screens and prices change under a finger that taps on.
#pragma once

#include <functional>
#include <vector>

namespace engine {
class Node;
class Widget;
}  // namespace engine

/// The name of the unseen node that holds a hasty finger back.
inline constexpr char kGlass[] = "glass";

/// For what costs something or can't be undone. When it has come to lie under a finger that taps on, or its price has
/// risen there, it takes no tap until it has stood for half a second and the finger has rested. What can be had
/// again for as much needs no rest, only to be seen, and every other tap counts at once. Buttons that take turns at one
/// place are named together.
/// Nor does it take one before an account that isn't the player's any more, unless `anyway`: that is loaded anew then.
void setDeliberate(const std::vector<engine::Widget*>& buttons, std::function<int()> price = nullptr,
                   bool anyway = false);

/// For a window that opens by itself, such as an offer: it takes no tap at all until it has stood for half a second, and
/// from then on only those on the `ways` out, which cost nothing, until the finger, wherever it tapped, has rested a
/// little longer. Call it whenever the window opens.
void awaitRestingFinger(engine::Node* window, const std::vector<engine::Widget*>& ways);
