/// The scene of the tactics screen.
#pragma once

#include "ui/kit/ScreenScene.h"

class SceneTactics : public ScreenScene {
public:
    static SceneTactics* create(bool closeByPop) { return engine::create<SceneTactics>(closeByPop); }
    bool init(bool closeByPop);
    void onEnter() override;

private:
    using ScreenScene::init;
};
