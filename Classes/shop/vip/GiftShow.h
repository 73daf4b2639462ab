/// How a gift of the VIP screen or of the first recharge is presented.
#pragma once

#include "Utils/ItemCount.h"

class GiftShow {
public:
    static bool isHeroCard(const ItemCount& item);
    /// A hero takes the whole stage: what came with him isn't shown.
    static void showHero(int cardId);
};
