#include "shop/market/ShopController.h"

#include "core/JsonRead.h"
#include "item/backpack/ToolModel.h"
#include "shop/market/ShopModel.h"

namespace {

constexpr int kBoxState = 10024;
constexpr int kBoxTicket = 10052;  // the item

}  // namespace

ShopController::~ShopController() {
    ShopModel::destroyInstance();
}

void ShopController::handleFirstShopLayerInfo() {
    sendRequest(kBoxState);
}

void ShopController::IsShowRedFlag() {
    ShopModel* shop = ShopModel::getInstance();
    shop->setIsShowFlag(shop->getFreshCount() > 0 || shop->getIsFree());
}

ShopController::ShopController() {
    route(kBoxState, &ShopController::proFirtShop);
}

void ShopController::proFirtShop(const Json::Value& data) {
    ShopModel* shop = ShopModel::getInstance();
    const int untilFree = json::getInt(data, "freecount");
    shop->setFreeChouTime(untilFree);
    shop->setIsFree(untilFree < 1);
    const tagTOOL_INFO* tickets = ToolModel::getInstance()->GetToolInfoBytemplateId(kBoxTicket);
    shop->setFreshCount(tickets ? tickets->stack : 0);
    IsShowRedFlag();
    shop->setLocalTime();
    shop->updateFirstShopInfo();
}
