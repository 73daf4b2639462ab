/*
 * Holds the market's state and works out what the player can pay. Questions about money and
 * refreshes go to the ShopBase of the open shop, which setShopType picks; before that they give 0
 * or false. Goods lie in two lists, one from the server and one from the table, and isItemValid
 * chooses between them by shop type. Observers hear of changes through notify.
 */
#include "shop/market/ShopModel.h"

#include <algorithm>

#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"
#include "shop/DailyPrice.h"
#include "shop/goods/GoodsOffer.h"
#include "shop/market/ShopBase.h"

namespace {

void fillInNames(ShopModel::Items& items) {
    for (tagShopItemParam& item : items) {
        const RowData* row = DataManager::getInstance()->searchToolById(item.id);
        // An id that the table lacks gets an empty name.
        item.name = row ? row->getStringData("itemName") : "";
    }
}

}  // namespace

// Both are defined here because the header only declares ShopBase, and unique_ptr needs the full
// type to delete it.
ShopModel::ShopModel() = default;
ShopModel::~ShopModel() = default;

void ShopModel::setShopType(SHOP_TYPE kind) {
    mShopType = kind;
    // The box has no rules of its own and borrows those of SHOP_ZAHUO.
    if (kind == SHOP_BOX || kind == SHOP_ZAHUO) mShopBase = std::make_unique<ZahuoShopBase>();
    if (kind == SHOP_CUILIAN) mShopBase = std::make_unique<CuilianShopBase>();
    if (kind == SHOP_PVP) mShopBase = std::make_unique<PvpShopBase>();
    if (kind == SHOP_TRAIL) mShopBase = std::make_unique<TrailShopBase>();
    if (kind == SHOP_GROUP) mShopBase = std::make_unique<GroupShopBase>();
}

int ShopModel::getMoney() const {
    return mShopBase ? mShopBase->getMoney() : 0;
}

int ShopModel::getMaxRefreshCount() const {
    return mShopBase ? DailyPrice::limit(mShopBase->getMaxRefreshTimesFieldByVip()) : 0;
}

int ShopModel::getLeftRefreshCount() const {
    return mShopBase ? getMaxRefreshCount() - mShopBase->getRefreshTimes() : 0;
}

int ShopModel::getRefreshCost() const {
    return mShopBase ? mShopBase->getRefreshCost() : 0;
}

bool ShopModel::checkRefreshCost() const {
    return mShopBase && mShopBase->checkRefreshCost();
}

void ShopModel::updateRefreshCount() {
    if (mShopBase) mShopBase->updateRefreshTimes();
}

void ShopModel::updateAllItems(Items items) {
    mShopItems = std::move(items);
    fillInNames(mShopItems);
    notify(SHOP_EVENT_ALL_ITEMS);
}

const tagShopItemParam* ShopModel::getItem(int index) const {
    if (index < 0 || index >= std::ssize(mShopItems)) return nullptr;
    // Entries may share a pos: with 1, 2, 2, index 2 gives the entry at index 1. The search can't
    // fail, as the entry itself matches.
    return &*std::ranges::find(mShopItems, mShopItems[index].pos, &tagShopItemParam::pos);
}

int ShopModel::isItemValid(int index) const {
    const Items& items = mShopType == SHOP_CUILIAN ? mCuilianItems : mShopItems;
    if (index < 0 || index >= std::ssize(items)) return kNoSuchItem;
    const tagShopItemParam& item = items[index];
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    if (item.costTyp == COST_SHOP_MONEY && getMoney() < item.price) return kShortOfMoney;
    if (item.costTyp == COST_COIN && role.coin < item.price) return kShortOfCoin;
    if (item.costTyp == COST_GOLD && role.gold < item.price) return kShortOfGold;
    // A negative pos would read as a Refusal, so it becomes kNoSuchItem.
    return item.pos >= 0 ? item.pos : kNoSuchItem;
}

bool ShopModel::checkPrice(int index) const {
    // The three shortages, -3, -5 and -6, lie below kNoSuchItem, which is -1.
    return isItemValid(index) < kNoSuchItem;
}

void ShopModel::onItemSold(int pos, int flag) {
    if (auto item = std::ranges::find(mShopItems, pos, &tagShopItemParam::pos); item != mShopItems.end()) {
        item->setBought(flag);
        notify(SHOP_EVENT_ITEM_SOLD, &*item);
    }
    // Sent even when no entry has this pos, since the money may have changed.
    updatePublicInfo();
}

void ShopModel::initCuiLian() {
    fillInNames(mCuilianItems);
    notify(SHOP_EVENT_CUILIAN_ITEMS);
}

ShopModel::ChouPayment ShopModel::getChouPayment(CHOU_TYPE kind) const {
    if (kind == CHOU_ONE && mIsFree) return ChouPayment::Free;
    // Tickets pay for a whole draw or not at all: with 9 of them, ten draws cost gold.
    return mFreshCount >= getChouTimes(kind) ? ChouPayment::Tickets : ChouPayment::Gold;
}

bool ShopModel::canPayChou(CHOU_TYPE kind) const {
    return getChouPayment(kind) != ChouPayment::Gold ||
           MainModel::getInstance()->getMainParam().gold >= getChouPrice(kind);
}

void ShopModel::setLocalTime() {
    if (mFreeChouTime > 0) {
        LocalTimer* clock = LocalTimer::getInstance();
        // The sum is made in 64 bits and then clamped, so a long wait can't overflow the int.
        timeStamp = clampToInt(int64_t{clock->getCurServerTime()} + mFreeChouTime);
        clock->addTimeStampListener(this);
    }
    if (mFreshCount > 0 || mIsFree) notify(SHOP_EVENT_CAN_CHOU);
}

void ShopModel::timeOut() {
    // Set before the event, so the buttons redraw as free.
    mIsFree = mIsShowFlag = true;
    notify(SHOP_EVENT_CAN_CHOU);
}
