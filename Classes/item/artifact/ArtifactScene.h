/// The scene of the artifact window.
#pragma once

#include "guide/GuideManager.h"
#include "item/artifact/ArtifactLayer.h"
#include "item/artifact/ArtifactModel.h"
#include "ui/kit/ScreenScene.h"

// Reloads the artifact model before handing over the maker of the window's layer, so the layer
// starts with freshly counted conditions. Entering the scene starts its guide.
class ArtifactScene : public ScreenScene {
public:
    static ArtifactScene* create() { return engine::create<ArtifactScene>(); }
    bool init() override {
        ArtifactModel::getInstance(true);
        return initWith([] { return ArtifactLayer::create(); }, "main_1", "");
    }
    void onEnter() override { GuideManager::getInstance()->startGuide(kGuide); }

private:
    static constexpr int kGuide = 10055;
};
