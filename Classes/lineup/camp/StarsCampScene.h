/// The scene of the list of star camps.
#pragma once

#include "lineup/camp/StarsCampLayer.h"
#include "lineup/camp/StarsCampModel.h"
#include "ui/kit/ScreenScene.h"

// Tells the model that a visit begins before it builds the list's layer, so the next list selects
// the server's camp.
class StarsCampScene : public ScreenScene {
public:
    static StarsCampScene* create() { return engine::create<StarsCampScene>(); }
    bool init() override {
        StarsCampModel::getInstance()->beginVisit();
        return initWith([] { return StarsCampLayer::create(); }, "main_1");
    }
};
