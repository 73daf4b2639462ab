/// One entry of an exchange shop's goods.
#pragma once

#include <string>

struct tagShopexcItemParam {
    int index = 0;  ///< in the list
    int id = -1;    ///< of ALLITEM.d
    std::string name = {};
    int amount = 0;
    int price = 0;
    int costTyp = 0;  ///< a COST_TYPE
    bool canBuy = true;
    int pos = 0;        ///< the server's slot, by which a purchase names it
    int costRank = -1;  ///< the arena rank that it takes, or -1
};
