/// One entry of a shop of the market.
#pragma once

#include <string>

#include "shop/market/SHOP_TYPE.h"

struct tagShopItemParam {
    SHOP_TYPE shopType = SHOP_BOX;
    int index = 0;  ///< in its list
    int id = -1;    ///< of ALLITEM.d
    std::string name = {};
    int amount = 0;
    int price = 0;
    int costTyp = 0;  ///< a COST_TYPE
    bool canBuy = true;
    int buyLimit = -1;  ///< −1: none
    int flag = 0;       ///< purchases made
    int pos = 0;        ///< the server's slot, by which a purchase names it

    void setBought(int purchases) {
        flag = purchases;
        canBuy = buyLimit == -1 || flag < buyLimit;
    }
};
