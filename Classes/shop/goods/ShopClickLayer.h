/// Asks before an entry of a shop is bought: what it is, how many the player has, and its price.
#pragma once

#include <functional>

#include "ui/kit/PopupLayer.h"

struct GoodsOffer;

class ShopClickLayer : public PopupLayer {
public:
    /// It closes with either button.
    static ShopClickLayer* create(const GoodsOffer& offer, std::function<void()> onBuy) {
        return engine::create<ShopClickLayer>(offer, std::move(onBuy));
    }
    bool init(const GoodsOffer& offer, std::function<void()> onBuy);

private:
    using PopupLayer::init;

    void updataInfo(const GoodsOffer& offer);
};
