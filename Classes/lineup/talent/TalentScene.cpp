#include "lineup/talent/TalentScene.h"

#include "lineup/talent/TalentLayer.h"

bool TalentScene::init() {
    return initWith(TalentLayer::create(), "main_1", "");
}
