#include "modes/plunder/SceneRob.h"

#include "guide/GuideManager.h"
#include "modes/plunder/LayerRob.h"

namespace {
constexpr int kGuidePlunder = 10030;
}

bool SceneRob::init(bool pushed) {
    // The music is named for the return from a battle, which has played its own.
    return initWith([pushed] { return LayerRob::create(pushed); }, "main_2");
}

void SceneRob::onEnter() {
    GuideManager::getInstance()->startGuide(kGuidePlunder);
}
