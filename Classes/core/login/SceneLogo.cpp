/*
 * Puts the logo layer into a scene of its own.
 */
#include "core/login/SceneLogo.h"

#include "core/login/LayerLogo.h"

bool SceneLogo::init() {
    if (!Scene::init()) return false;
    addChild(LayerLogo::create());
    return true;
}
