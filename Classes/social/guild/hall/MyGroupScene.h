/// The scene of the player's own guild.
#pragma once

#include "social/guild/hall/MyGroupLayer.h"
#include "ui/kit/ScreenScene.h"

class MyGroupScene : public ScreenScene {
public:
    static MyGroupScene* create() { return engine::create<MyGroupScene>(); }
    bool init() override {
        return initWith([] { return engine::create<MyGroupLayer>(); }, "main_1", "");
    }
};
