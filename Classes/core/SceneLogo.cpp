#include "core/SceneLogo.h"

#include "core/LayerLogo.h"

bool SceneLogo::init() {
    if (!Scene::init()) return false;
    addChild(LayerLogo::create());
    return true;
}
