/// The scene of the box's results, pushed over the market.
#pragma once

#include "shop/market/ShopChouLayer.h"
#include "ui/kit/ScreenScene.h"

class ShopChouScene : public ScreenScene {
public:
    static ShopChouScene* createScene(CHOU_TYPE kind) { return engine::create<ShopChouScene>(kind); }
    bool init(CHOU_TYPE kind) {
        return initWith([kind] { return ShopChouLayer::create(kind); }, "main_1");
    }

private:
    using ScreenScene::init;
};
