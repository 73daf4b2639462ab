/*
 * Gives the base scene a factory that creates the talent layer.
 */
#include "lineup/talent/TalentScene.h"

#include "lineup/talent/TalentLayer.h"

bool TalentScene::init() {
    return initWith([] { return TalentLayer::create(); }, "main_1", "");
}
