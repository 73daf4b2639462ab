/// The welfare hall's scene.
#pragma once

#include "events/welfare/OperateActLayer.h"
#include "ui/kit/ScreenScene.h"

// Builds a scene around one OperateActLayer: init hands the base a function that creates it and
// returns the base's result.
class OperateActScene : public ScreenScene {
public:
    static OperateActScene* create() { return engine::create<OperateActScene>(); }

    bool init() override {
        return initWith([] { return OperateActLayer::create(); }, "main_2");
    }
};
