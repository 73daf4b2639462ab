#include "engine/scene/Director.h"
#include "shop/market/ShopScene.h"
#include "ui/Screens.h"

void Screens::enterShop() {
    engine::Director::getInstance().replaceScene(ShopScene::createScene(SHOP_BOX, false));
}

void Screens::pushShop(SHOP_TYPE kind) {
    engine::Director::getInstance().pushScene(ShopScene::createScene(kind, true));
}
