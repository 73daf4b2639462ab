/*
 * Sends the market's four requests and turns each reply into changes of ShopModel, which then
 * notifies the screens. The request methods keep the draw kind, the refresh flag and the index of
 * the bought entry in members, and the reply handlers read them there. Handlers store everything
 * first and notify last, because the screens read the model when an event arrives. The countdown
 * asks for goods through the same path as opening a shop.
 */
#include "shop/market/ShopController.h"

#include <map>
#include <utility>

#include "Utils/Shuffle.h"
#include "Utils/StringFormat.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "item/Changes.h"
#include "item/backpack/ToolModel.h"
#include "shop/DailyPrice.h"
#include "shop/goods/GoodsOffer.h"

namespace {

// Each id is used twice: sendRequest sends it, and the constructor routes its reply to a handler.
constexpr int kBoxDraw = 10019;
constexpr int kBoxState = 10024;
constexpr int kGoodsList = 12019;
constexpr int kBuy = 12020;

constexpr int kBoxTicket = 10052;  // the item
// Rows of SYSTEM.d.
constexpr int kPreviewRow = 10115;
constexpr int kOneChouPriceRow = 10121;
constexpr int kTenChouPriceRow = 10122;

// Shops without a row here, such as the box, are refreshed without a report.
const std::map<SHOP_TYPE, const char*> kRefreshReports{{SHOP_ZAHUO, "杂货商店刷新"},
                                                       {SHOP_PVP, "荣誉商店刷新"},
                                                       {SHOP_TRAIL, "积分商店刷新"},
                                                       {SHOP_GROUP, "声望商店刷新"}};

// A backpack without tickets gives null, which counts as 0. After a draw this must follow
// mergeChanges, or the spent tickets would still be counted.
void countTickets() {
    const tagTOOL_INFO* tickets = ToolModel::getInstance()->GetToolInfoBytemplateId(kBoxTicket);
    ShopModel::getInstance()->setFreshCount(tickets ? tickets->stack : 0);
}

void mergeBackpack(const Json::Value& data) {
    ToolModel::getInstance()->updateBackpackUsedCount(json::getInt(data, "pkgUsesize"),
                                                      json::getInt(data, "pkgsize"));
    mergeChanges(data, {Change::Items});
}

ShopModel::Items readGoods(const Json::Value& list, SHOP_TYPE kind) {
    ShopModel::Items items;
    for (const Json::Value& entry : list) {
        // The index is the size of the list before the entry is added, so it runs 0, 1, 2 and
        // matches the entry's place in the list.
        items.push_back({.shopType = kind,
                         .index = static_cast<int>(items.size()),
                         .id = json::getInt(entry, "id"),
                         .amount = json::getInt(entry, "amount"),
                         .price = json::getInt(entry, "price"),
                         .costTyp = json::getInt(entry, "costTyp"),
                         .buyLimit = json::getInt(entry, "buyLimit"),
                         .pos = json::getInt(entry, "pos")});
        items.back().setBought(json::getInt(entry, "flag"));
    }
    return items;
}

// Only the first cell of itemList is used, as id, amount and price: a cell of 501, 2, 30 gives
// item 501, two pieces, for 30. Rows with fewer than three numbers there are skipped, and since
// the index counts only the goods taken, it has no gaps.
ShopModel::Items readCuilianGoods() {
    ShopModel::Items items;
    for (const auto& [id, row] : DataManager::getInstance()->getDTShop()->getTableData()) {
        if (row.getIntData("module") != SHOP_CUILIAN) continue;
        std::vector<std::vector<int>> cell;
        StringFormat::parseCsvStringVec(row.getStringData("itemList"), cell);
        if (cell.empty() || cell[0].size() < 3) continue;
        items.push_back({.shopType = SHOP_CUILIAN,
                         .index = static_cast<int>(items.size()),
                         .id = cell[0][0],
                         .amount = cell[0][1],
                         .price = cell[0][2],
                         .costTyp = COST_SHOP_MONEY,
                         .buyLimit = row.getIntData("buyLimit"),
                         .pos = row.getIntData("pos")});
    }
    return items;
}

}  // namespace

// The second callback asks with kOpen, so goods fetched by the countdown are not counted or
// reported as a paid refresh.
ShopController::ShopController()
    : mCountDown([](int seconds) { ShopModel::getInstance()->onCountDown(seconds); },
                 [this] { requestGoods(kOpen); }) {
    route(kBoxState, &ShopController::proFirtShop);
    route(kBoxDraw, &ShopController::procChouBack);
    route(kGoodsList, &ShopController::procRefresh);
    route(kBuy, &ShopController::procBuy);
}

ShopController::~ShopController() {
    ShopModel::destroyInstance();
}

void ShopController::loadLocalCuilianInfo() {
    ShopModel* shop = ShopModel::getInstance();
    shop->setChouPreviewItems(DailyPrice::list(kPreviewRow));
    shop->setOneChouPrice(DataManager::getInstance()->getSystemNumber(kOneChouPriceRow));
    shop->setTenChouPrice(DataManager::getInstance()->getSystemNumber(kTenChouPriceRow));
    shop->setCuilianItems(readCuilianGoods());
    mCountDown.hurry();  // ends the countdown of an earlier visit
}

// The first call fills in the names and announces the goods; the second makes ShopLayer redraw its
// count of shards.
void ShopController::uadataCuiLianShopInfo() {
    ShopModel::getInstance()->initCuiLian();
    ShopModel::getInstance()->updateCuilian();
}

void ShopController::IsShowRedFlag() {
    ShopModel* shop = ShopModel::getInstance();
    shop->setIsShowFlag(shop->getFreshCount() > 0 || shop->getIsFree());
}

void ShopController::handleFirstShopLayerInfo() {
    sendRequest(kBoxState);
}

void ShopController::proFirtShop(const Json::Value& data) {
    ShopModel* shop = ShopModel::getInstance();
    const int untilFree = json::getInt(data, "freecount");
    shop->setFreeChouTime(untilFree);
    // 0 or less means that the free draw is there now; 3600 means an hour's wait.
    shop->setIsFree(untilFree < 1);
    countTickets();
    // Needs both the free flag and the ticket count from the lines above. So does setLocalTime,
    // which also reads the free draw time.
    IsShowRedFlag();
    shop->setLocalTime();
    shop->updateFirstShopInfo();
}

void ShopController::handleChouOneOrTen(CHOU_TYPE kind) {
    // A second tap is dropped while a draw is under way, so mChouType still belongs to the reply
    // that is awaited.
    if (isRequestPending(kBoxDraw)) return;
    mChouType = kind;
    sendRequest(kBoxDraw, {{"times", ShopModel::getChouTimes(kind)}});
}

void ShopController::procChouBack(const Json::Value& data) {
    ShopModel* shop = ShopModel::getInstance();
    TalkingData::onPurchase(mChouType == CHOU_TEN ? "淬炼开启十次1次" : "淬炼开启1次", 1,
                            shop->getChouPrice(mChouType));
    ItemCounts results = readItemCounts(json::get(data, "newItemList"), "id", "amount");
    // The shuffled order is the one the results screen shows, so it is fixed here, before the
    // model gets the list.
    shuffle(results);
    mergeChanges(data, {Change::Items, Change::Player});
    if (results.size() == 1) shop->setIsFree(false);  // a single draw uses the free one first
    shop->setChouResultItems(std::move(results));
    countTickets();
    // Comes last: the event makes a screen read the results, the free flag and the tickets at
    // once.
    shop->updateChouInfo(mChouType);
}

void ShopController::handleShopInfo(SHOP_TYPE kind) {
    // Must precede requestGoods, which takes the shop to ask for from the model.
    ShopModel::getInstance()->setShopType(kind);
    mCountDown.forgetLastList();
    requestGoods(kOpen);
}

ShopController::RefreshResult ShopController::handleRefresh() {
    const ShopModel* shop = ShopModel::getInstance();
    // The count is checked before the price, so a player who lacks both is told that no refresh is
    // left. Neither refusal sends anything.
    if (shop->getLeftRefreshCount() < 1) return kNoRefreshLeft;
    if (!shop->checkRefreshCost()) return kRefreshTooDear;
    requestGoods(kPaidRefresh);
    return kRefreshSent;
}

void ShopController::requestGoods(RefreshFlag flag) {
    mRefreshFlag = flag;
    sendRequest(kGoodsList, {{"storeTyp", int{ShopModel::getInstance()->getShopType()}},
                             {"flag", static_cast<int>(flag)}});
}

void ShopController::procRefresh(const Json::Value& data) {
    ShopModel* shop = ShopModel::getInstance();
    mCountDown.start(json::getInt(data, "seconds"));
    // Taking the flag also resets it to kOpen, so one paid request is counted once at most.
    if (std::exchange(mRefreshFlag, kOpen) == kPaidRefresh) {
        // The cost is read before updateRefreshCount, so the report has the price at the count
        // this refresh was bought with.
        if (auto report = kRefreshReports.find(shop->getShopType()); report != kRefreshReports.end())
            TalkingData::onPurchase(report->second, 1, shop->getRefreshCost());
        shop->updateRefreshCount();
        // Set before updateAllItems notifies, so a screen that handles the new goods already finds
        // it.
        shop->setFreshSuccessful(true);
    }
    mergeBackpack(data);
    mergeChanges(json::get(data, "changeInfo"), {Change::Player});
    shop->updateAllItems(readGoods(json::getArray(data, "storeItemList"), shop->getShopType()));
    shop->updatePublicInfo();
}

int ShopController::handleBuy(int index) {
    const ShopModel* shop = ShopModel::getInstance();
    // The screen names an entry by its index, but the server is sent its pos. A negative value is
    // a Refusal and goes back to the caller unsent.
    const int pos = shop->isItemValid(index);
    if (pos < 0) return pos;
    sendRequest(kBuy, {{"pos", pos}, {"storeTyp", int{shop->getShopType()}}});
    mBuyIndex = index;
    return pos;
}

void ShopController::procBuy(const Json::Value& data) {
    ShopModel* shop = ShopModel::getInstance();
    const SHOP_TYPE kind = shop->getShopType();
    // Looked up before the sale changes the list. The index is reset to -1, for which getItem
    // gives null, so one purchase is reported once at most.
    const tagShopItemParam* item = shop->getItem(std::exchange(mBuyIndex, -1));
    if (kind == SHOP_ZAHUO && item && item->costTyp == COST_GOLD)
        TalkingData::onPurchase(item->name, 1, item->price);
    mergeBackpack(data);
    mergeChanges(data, {Change::Player});
    shop->setChouSuccessful(true);
    // The exchange only needs its shards redrawn, and the box has no entries to mark. The other
    // shops mark the sold entry by its pos.
    if (kind == SHOP_CUILIAN)
        shop->updateCuilian();
    else if (kind != SHOP_BOX)
        shop->onItemSold(json::getInt(data, "pos"), json::getInt(data, "flag"));
}
