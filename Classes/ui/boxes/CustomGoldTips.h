/// Tells the player that gold is short and offers the recharge screen.
#pragma once

#include "ui/kit/PopupLayer.h"

class CustomGoldTips : public PopupLayer {
public:
    /// The caller adds it to the running scene.
    static CustomGoldTips* create() { return engine::create<CustomGoldTips>(); }

    bool init() override;
};

/// Whether the player has so much gold. If not, he is told so and offered the recharge screen.
bool checkGold(int64_t price);
