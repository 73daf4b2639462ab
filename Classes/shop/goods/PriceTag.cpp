#include "shop/goods/PriceTag.h"

#include "shop/goods/GoodsOffer.h"
#include "ui/Kit.h"

void showPriceTag(engine::Widget* root, const std::string& icon, const std::string& label,
                  const GoodsOffer& offer) {
    if (offer.costTyp == COST_GOLD) setPicture(root, icon, kGoldIcon);
    if (offer.costTyp == COST_COIN) setPicture(root, icon, kCoinIcon);
    if (offer.costTyp == COST_SHOP_MONEY && !offer.shopMoneyIcon.empty())
        setPicture(root, icon, offer.shopMoneyIcon);
    root->need(icon)->setScale(offer.iconScale);
    setText(root, label, offer.price);
}
