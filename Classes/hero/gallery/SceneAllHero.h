/// The scene of the hero gallery.
#pragma once

#include "ui/kit/ScreenScene.h"

class SceneAllHero : public ScreenScene {
public:
    static SceneAllHero* create() { return engine::create<SceneAllHero>(); }
    bool init() override;
    void onExit() override;
};
