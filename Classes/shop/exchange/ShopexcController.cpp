#include "shop/exchange/ShopexcController.h"

#include <utility>

#include "core/sdk/TalkingData.h"
#include "item/Changes.h"
#include "item/backpack/ToolModel.h"
#include "shop/exchange/ClosedShop.h"
#include "shop/exchange/ShopexcModel.h"
#include "shop/goods/GoodsOffer.h"

namespace {

constexpr int kRefineList = 12011;
constexpr int kRefineBuy = 12012;
// These two are the market's as well.
constexpr int kList = 12019;
constexpr int kBuy = 12020;

ShopexcModel* shop() {
    return ShopexcModel::getInstance();
}

int readPills(const Json::Value& object) {
    return json::getInt(object, shop()->getShopType() == EXCHANGE_HUNTIANDAN ? "hunTiandan" : "jiuZhuandan");
}

void mergePurchase(const Json::Value& data, int money) {
    shop()->onItemSold(json::getInt(data, "pos"), money);
    ToolModel::getInstance()->updateBackpackUsedCount(json::getInt(data, "pkgUsesize"),
                                                      json::getInt(data, "pkgsize"));
    mergeChanges(data, {Change::Items, Change::Player});
}

}  // namespace

ShopexcController::ShopexcController()
    : mCountDown([](int seconds) { shop()->onCountDown(seconds); }, [this] { handleShopInfo(); }) {
    if (!isRequestPending(kRefineList)) ClosedShop::getInstance()->setRefreshed({});
    route(kRefineList, &ShopexcController::procRefineRefresh);
    route(kRefineBuy, &ShopexcController::procRefineBuy);
    route(kList, &ShopexcController::procRefresh);
    route(kBuy, &ShopexcController::procBuy);
}

ShopexcController::~ShopexcController() {
    if (ShopexcModel::exists() && mRefreshFlag != kOpen && isRequestPending(kRefineList))
        ClosedShop::getInstance()->setRefreshed(shop()->getShopType());
    ShopexcModel::destroyInstance();
}

void ShopexcController::onRecvMessage(int command, const char* json) {
    // The market's countdown outlives its window, and its lists mustn't reach a refinery's shop.
    const bool forRefinery = command == kRefineList || command == kRefineBuy;
    if (ShopexcModel::exists() && forRefinery == shop()->isRefineryShop())
        GameServerListener::onRecvMessage(command, json);
}

ShopexcController::RefreshResult ShopexcController::handleRefresh() {
    if (shop()->getLeftRefreshCount() < 1) return kNoRefreshLeft;
    if (!shop()->checkRefreshCost()) return kRefreshTooDear;
    requestGoods(shop()->isRefineryShop() && ShopAttr::countRefreshTokens() > 0 ? kPaidWithToken : kPaid);
    return kRefreshSent;
}

void ShopexcController::requestGoods(RefreshFlag flag) {
    mRefreshFlag = flag;
    const int kind = shop()->getShopType();
    if (shop()->isRefineryShop())
        sendRequest(kRefineList, {{"module", kind}, {"refreshflag", static_cast<int>(flag)}});
    else
        sendRequest(kList, {{"storeTyp", kind}, {"flag", static_cast<int>(flag)}});
}

void ShopexcController::procRefresh(const Json::Value& data) {
    shop()->setMoney(json::getInt(data, "pvpscore"));
    takeGoods(data);
}

void ShopexcController::procRefineRefresh(const Json::Value& data) {
    if (mRefreshFlag == kPaid) TalkingData::onPurchase("炼化炉商店刷新", 1, shop()->getRefreshCost());
    const Json::Value& changes = json::get(data, "changeInfo");
    MainModel::getInstance()->setGold(json::getInt(changes, "gold"), false);
    MainModel::getInstance()->setSilver(json::getInt(changes, "coin"));
    shop()->setMoney(readPills(changes));  // last: it tells the resource bar
    mergeChanges(changes, {Change::Items});
    takeGoods(data);
}

void ShopexcController::takeGoods(const Json::Value& data) {
    mCountDown.start(json::getInt(data, "seconds"));
    if (std::exchange(mRefreshFlag, kOpen) != kOpen) shop()->updateRefreshCount();
    ShopexcModel::Items items;
    for (const Json::Value& entry : json::getArray(data, "storeItemList"))
        items.push_back({.index = static_cast<int>(items.size()),
                         .id = json::getInt(entry, "id"),
                         .amount = json::getInt(entry, "amount"),
                         .price = json::getInt(entry, "price"),
                         .costTyp = json::getInt(entry, "costTyp"),
                         .canBuy = json::getInt(entry, "flag") == 0,
                         .pos = json::getInt(entry, "pos"),
                         .costRank = json::getInt(entry, "costRank")});
    shop()->updateAllItems(std::move(items));
    shop()->updatePublicInfo();
}

int ShopexcController::handleBuy(int index) {
    const int pos = shop()->isItemValid(index), kind = shop()->getShopType();
    if (pos < 0) return pos;
    if (shop()->isRefineryShop())
        sendRequest(kRefineBuy, {{"pos", pos}, {"module", kind}});
    else
        sendRequest(kBuy, {{"pos", pos}, {"storeTyp", kind}});
    return pos;
}

void ShopexcController::procBuy(const Json::Value& data) {
    mergePurchase(data, json::getInt(data, "score"));
}

void ShopexcController::procRefineBuy(const Json::Value& data) {
    shop()->setChouSuccessful(true);
    mergePurchase(data, readPills(data));
    shop()->notifyObservers(nullptr);
    const tagShopexcItemParam* item = shop()->getItem(json::getInt(data, "pos"));
    if (item && item->amount != 0 && item->costTyp == COST_GOLD)
        TalkingData::onPurchase(std::to_string(item->amount) + item->name, 1, item->price);
}
