/// The scene of the hero screen; it is pushed.
#pragma once

#include "ui/kit/ScreenScene.h"

class SceneHero : public ScreenScene {
public:
    /// 0: the first hero of the list.
    static SceneHero* create(int heroId) { return engine::create<SceneHero>(heroId); }
    bool init(int heroId);
    void onExit() override;

private:
    using ScreenScene::init;
};
