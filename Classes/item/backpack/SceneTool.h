/// The backpack, entered from the city.
#pragma once

#include "item/backpack/LayerTool.h"
#include "ui/kit/ScreenScene.h"

// Shows a LayerTool, built by the function that goes to initWith() along with the name "main_1".
class SceneTool : public ScreenScene {
public:
    static SceneTool* create() { return engine::create<SceneTool>(); }
    bool init() override {
        return initWith([] { return LayerTool::create(); }, "main_1");
    }
};
