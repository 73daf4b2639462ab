/// The scene of one star camp.
#pragma once

#include "lineup/camp/StarsCampLayerOne.h"
#include "ui/kit/ScreenScene.h"

// Wraps the layer of one camp in a scene; its init begins no new visit in the model.
class StarsCampSceneOne : public ScreenScene {
public:
    static StarsCampSceneOne* create() { return engine::create<StarsCampSceneOne>(); }
    bool init() override {
        return initWith([] { return StarsCampLayerOne::create(); }, "main_1");
    }
};
