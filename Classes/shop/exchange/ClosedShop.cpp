#include "shop/exchange/ClosedShop.h"

#include <utility>

#include "item/Changes.h"
#include "shop/exchange/ShopAttr.h"
#include "shop/exchange/ShopexcModel.h"
#include "shop/market/ShopController.h"

namespace {

constexpr int kRefineList = 12011;
constexpr int kRefineBuy = 12012;
constexpr int kBuy = 12020;  // the market's as well, and it books by itself

void book(const Json::Value& reply) {
    if (!ShopexcModel::exists() && json::getInt(reply, "result") == 1)
        mergeChanges(json::get(reply, "data"), {Change::Items, Change::Player});
}

}  // namespace

ClosedShop::ClosedShop() {
    routeUnchecked(kRefineList, &ClosedShop::bookRefresh);
    routeUnchecked(kRefineBuy, book);
    routeUnchecked(kBuy, [](const Json::Value& reply) {
        if (!ShopController::exists()) book(reply);
    });
}

void ClosedShop::bookRefresh(const Json::Value& reply) {
    const auto refreshed = std::exchange(mRefreshed, std::nullopt);
    if (json::getInt(reply, "result") != 1) return;
    if (refreshed) ShopAttr::create(*refreshed)->updateRefreshTimes();
    if (!ShopexcModel::exists())
        mergeChanges(json::get(json::get(reply, "data"), "changeInfo"), {Change::Items, Change::Player});
}
