/// Tells that no more can be bought today, and which VIP level would allow more.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Layer.h"

namespace engine {
class Widget;
}

/// Unseen until `offer`, and again as soon as it is answered.
class VipLimitBox : public engine::Layer {
public:
    /// `onAnswer` hears whether the player wants to recharge.
    bool init(const std::string& usedUp, std::function<void(bool accepted)> onAnswer);

    /// `verb` as in "增加重置至5次".
    void offer(int vipLevel, const std::string& verb, int times);

private:
    using Layer::init;

    engine::Widget* mRoot = nullptr;
};
