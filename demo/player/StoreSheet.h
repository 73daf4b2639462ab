/// The demo store's own window over the game. Nobody's money is taken: the player pays, cancels, or lets the
/// payment fail. As with a real store, the game hears only of a success. It lies above the products: whoever
/// taps on at a price pays nothing.
#pragma once

#include <json/value.h>

#include <functional>

#include "ui/kit/PopupLayer.h"

class StoreSheet : public PopupLayer {
public:
    /// `request` is what the game sent with "pay".
    bool init(const Json::Value& request, std::function<void()> onPaid);

private:
    using PopupLayer::init;
};
