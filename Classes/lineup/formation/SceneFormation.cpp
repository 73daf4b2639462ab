#include "lineup/formation/SceneFormation.h"

#include "lineup/formation/LayerFormation.h"

bool SceneFormation::init(Formation_Mode mode) {
    if (!Scene::init()) return false;
    addChild(LayerFormation::create(mode));
    return true;
}
