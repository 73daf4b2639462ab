/// One cell of a shop's grid: the item, its name and its price.
#pragma once

#include <functional>

#include "engine/ui/Panel.h"

struct GoodsOffer;

class ShopItem : public engine::Panel {
public:
    static ShopItem* create(const GoodsOffer& offer, std::function<void()> onTap) {
        return engine::create<ShopItem>(offer, std::move(onTap));
    }
    bool init(const GoodsOffer& offer, std::function<void()> onTap);

    /// What can't be bought is stamped as sold out, and can't be tapped.
    void setCanBuy(bool canBuy);

private:
    using Panel::init;
};
