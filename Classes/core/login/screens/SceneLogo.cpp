/*
 * Only holds the logo layer, which leads on by itself.
 */
#include "core/login/screens/SceneLogo.h"

#include "core/login/screens/LayerLogo.h"

bool SceneLogo::init() {
    if (!Scene::init()) return false;
    addChild(LayerLogo::create());
    return true;
}
