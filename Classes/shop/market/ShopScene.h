/// The market's scene.
#pragma once

#include "shop/market/ShopLayer.h"
#include "ui/kit/ScreenScene.h"

class ShopScene : public ScreenScene {
public:
    static ShopScene* createScene(SHOP_TYPE kind, bool pushed) {
        return engine::create<ShopScene>(kind, pushed);
    }
    bool init(SHOP_TYPE kind, bool pushed) {
        // The lambda copies kind and pushed, so it doesn't depend on init's parameters still being
        // alive when the layer is made.
        return initWith([kind, pushed] { return ShopLayer::create(kind, pushed); }, "main_1");
    }

private:
    using ScreenScene::init;
};
