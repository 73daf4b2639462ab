/*
 * Tells hero cards from other items by the type in the item table, where an unknown id counts as
 * no hero, and opens their popup.
 */
#include "shop/vip/GiftShow.h"

#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "ui/popups/LayerGetCard.h"

bool GiftShow::isHeroCard(const ItemCount& item) {
    const RowData* row = DataManager::getInstance()->searchToolById(item.id);
    return row && row->getIntData("itemTyp") == kItemHero;
}

void GiftShow::showHero(int cardId) {
    showPopup(LayerGetCard::create(cardId, false, 1, nullptr));
}
