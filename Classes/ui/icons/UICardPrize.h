/// The small card of one drawn item or hero, with a count and a name below it.
#pragma once

#include <string>

#include "engine/ui/Panel.h"

class UICardPrize : public engine::Panel {
public:
    /// For an item without a row only count and name are seen.
    static UICardPrize* create(int itemId) { return engine::create<UICardPrize>(itemId); }
    bool init(int itemId);

    /// A count below 2 isn't shown.
    void setCardCount(int count);
    void setCardName(const std::string& name);

private:
    using Panel::init;
};
