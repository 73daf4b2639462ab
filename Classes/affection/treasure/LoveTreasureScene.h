/// The treasure map's scene, which is pushed over the affection window.
#pragma once

#include "affection/treasure/LoveTreasureLayer.h"
#include "ui/kit/ScreenScene.h"

class LoveTreasureScene : public ScreenScene {
public:
    static LoveTreasureScene* create(int mapId, int petId) {
        return engine::create<LoveTreasureScene>(mapId, petId);
    }
    /// It names the window's music, which a battle on the map interrupts.
    bool init(int mapId, int petId) { return initWith(LoveTreasureLayer::create(mapId, petId), "main_3"); }

private:
    using ScreenScene::init;
};
