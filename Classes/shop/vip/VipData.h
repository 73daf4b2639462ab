/// The records of the VIP levels and of what real money buys.
#pragma once

#include <string>

#include "Utils/ItemCount.h"

struct VipData {
    int level = 0;
    int exp = 0;  ///< at which it is reached
    int oldPrice = 0;
    int price = 0;  ///< of its gift box, in gold
    std::string name;
    std::string des;  ///< its privileges, in the markup of the tables
    bool bought = false;
    ItemCounts box;
};

struct rechargeData {
    enum Mark {
        kPlain = 0,
        kMonthCard = 1,
        kExtremeCard = 2,  ///< bought once, for ever
        kDoubleAtFirst = 3,
    };

    int id = -1;
    int money = 0;
    int payGold = 0;
    int resId = -1;
    int mark = kPlain;
    std::string markDes = {};  ///< the text of its badge
    std::string des = {};      ///< what a card brings
    bool bought = false;
};

/// The game server's order, which goes to the store with the payment.
struct OrderInfo {
    std::string orderNo;
    std::string extension;
};
