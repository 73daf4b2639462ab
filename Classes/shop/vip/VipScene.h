/// The scene of privileges and recharge, always pushed over another.
#pragma once

#include "shop/vip/VipLayer.h"
#include "ui/kit/ScreenScene.h"

class VipScene : public ScreenScene {
public:
    static VipScene* createScene(VipPanel panel, int page) { return engine::create<VipScene>(panel, page); }
    bool init(VipPanel panel, int page) {
        return initWith([panel, page] { return VipLayer::create(panel, page); }, "main_1", "");
    }

private:
    using ScreenScene::init;
};
