#include "core/SceneLogin.h"

#include "core/LayerLogin.h"

bool SceneLogin::init() {
    if (!Scene::init()) return false;
    mLayer = LayerLogin::create();
    addChild(mLayer);
    return true;
}
