/// The scene of the box's results, pushed over the market.
#pragma once

#include "shop/market/ShopChouLayer.h"
#include "ui/kit/ScreenScene.h"

class ShopChouScene : public ScreenScene {
public:
    static ShopChouScene* createScene(CHOU_TYPE kind) { return engine::create<ShopChouScene>(kind); }
    bool init(CHOU_TYPE kind) {
        // What has come out of the box stays: another account makes no second one.
        const auto makeLayer = [kind] {
            return ShopModel::getInstance()->getFirstChou() ? nullptr : ShopChouLayer::create(kind);
        };
        return initWith(makeLayer, "main_1");
    }

private:
    using ScreenScene::init;
};
