#include "shop/exchange/ShopexcModel.h"

#include <algorithm>
#include <utility>

#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "shop/DailyPrice.h"
#include "shop/goods/GoodsOffer.h"

void ShopexcModel::setShopType(ShopType kind) {
    mShopType = kind;
    if (auto attr = ShopAttr::create(kind)) mShopAttr = std::move(attr);
}

void ShopexcModel::setMoney(int money) {
    if (mShopAttr) mShopAttr->setMoney(money);
}

int ShopexcModel::getMaxRefreshCount() const {
    return mShopAttr ? DailyPrice::limit(mShopAttr->getMaxRefreshTimesFieldByVip()) : 0;
}

int ShopexcModel::getLeftRefreshCount() const {
    return mShopAttr ? getMaxRefreshCount() - mShopAttr->getRefreshTimes() : 0;
}

void ShopexcModel::updateRefreshCount() {
    if (mShopAttr) mShopAttr->updateRefreshTimes();
}

void ShopexcModel::updateAllItems(Items items) {
    mShopItems = std::move(items);
    for (tagShopexcItemParam& item : mShopItems) {
        const RowData* row = DataManager::getInstance()->searchToolById(item.id);
        item.name = row ? row->getStringData("itemName") : "";
    }
    notify(SHOPEXC_EVENT_ALL_ITEMS);
}

const tagShopexcItemParam* ShopexcModel::getItem(int pos) const {
    const auto item = std::ranges::find(mShopItems, pos, &tagShopexcItemParam::pos);
    return item != mShopItems.end() ? &*item : nullptr;
}

int ShopexcModel::isItemValid(int index) const {
    if (!mShopAttr || index < 0 || index >= std::ssize(mShopItems)) return kNoSuchItem;
    const tagShopexcItemParam& item = mShopItems[index];
    if (!item.canBuy) return kSoldOut;
    if (!mShopAttr->isItemValid(item)) return kRefusedByKind;
    if (!checkPrice(index)) return item.pos;
    if (item.costTyp == COST_SHOP_MONEY) return kShortOfMoney;
    return item.costTyp == COST_COIN ? kShortOfCoin : kShortOfGold;
}

bool ShopexcModel::checkPrice(int index) const {
    if (index < 0 || index >= std::ssize(mShopItems)) return false;
    const tagShopexcItemParam& item = mShopItems[index];
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    return (item.costTyp == COST_SHOP_MONEY && getMoney() < item.price) ||
           (item.costTyp == COST_COIN && role.coin < item.price) ||
           (item.costTyp == COST_GOLD && role.gold < item.price);
}

void ShopexcModel::onItemSold(int pos, int money) {
    if (auto item = std::ranges::find(mShopItems, pos, &tagShopexcItemParam::pos); item != mShopItems.end()) {
        item->canBuy = false;
        notify(SHOPEXC_EVENT_ITEM_SOLD, &std::as_const(*item));
    }
    setMoney(money);
    updatePublicInfo();
}
