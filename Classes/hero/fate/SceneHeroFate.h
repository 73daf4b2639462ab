/// The scene of the fate screen; it is pushed.
#pragma once

#include "hero/fate/LayerHeroFate.h"
#include "ui/kit/ScreenScene.h"

class SceneHeroFate : public ScreenScene {
public:
    static SceneHeroFate* create() { return engine::create<SceneHeroFate>(); }
    bool init() override {
        return initWith([] { return LayerHeroFate::create(); });
    }
};
