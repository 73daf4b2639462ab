/// What a player sees of one entry of a shop, whichever shop it is.
#pragma once

#include <string>

#include "Utils/ItemCount.h"

/// The "costTyp" of a shop's entry.
enum COST_TYPE : int { COST_GOLD = 1, COST_COIN = 2, COST_SHOP_MONEY = 3 };

struct GoodsOffer {
    ItemCount item;
    std::string name;
    int pos = 0;  ///< the server's slot
    int price = 0;
    int costTyp = 0;
    bool canBuy = true;
    std::string shopMoneyIcon = {};  ///< for COST_SHOP_MONEY; "" leaves the layout's
    float iconScale = 1;             ///< of the currency's icon

    bool operator==(const GoodsOffer&) const = default;
};
