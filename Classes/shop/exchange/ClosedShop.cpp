#include "shop/exchange/ClosedShop.h"

#include "item/Changes.h"
#include "shop/exchange/ShopexcModel.h"
#include "shop/market/ShopController.h"

namespace {

constexpr int kRefineBuy = 12012;
constexpr int kBuy = 12020;  // the market's as well, and it books by itself

void book(const Json::Value& reply) {
    if (!ShopexcModel::exists() && json::getInt(reply, "result") == 1)
        mergeChanges(json::get(reply, "data"), {Change::Items, Change::Player});
}

}  // namespace

ClosedShop::ClosedShop() {
    routeUnchecked(kRefineBuy, book);
    routeUnchecked(kBuy, [](const Json::Value& reply) {
        if (!ShopController::exists()) book(reply);
    });
}
