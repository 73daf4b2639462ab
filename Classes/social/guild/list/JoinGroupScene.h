/// The scene of the list of guilds.
#pragma once

#include "social/guild/list/JoinGroupLayer.h"
#include "ui/kit/ScreenScene.h"

class JoinGroupScene : public ScreenScene {
public:
    static JoinGroupScene* create() { return engine::create<JoinGroupScene>(); }
    bool init() override {
        return initWith([] { return engine::create<JoinGroupLayer>(); }, "main_1", "");
    }
};
