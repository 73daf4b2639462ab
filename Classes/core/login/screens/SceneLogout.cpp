/*
 * Shows the loading layer first and logs out in a scheduled call after entering, so the scene
 * isn't replaced while it is still being entered.
 */
#include "core/login/screens/SceneLogout.h"

#include "core/login/LoginController.h"
#include "core/login/screens/SceneLogin.h"
#include "engine/scene/Director.h"
#include "ui/pages/LayerLoading.h"

void SceneLogout::enter() {
    engine::Director::getInstance().replaceScene(create());
}

bool SceneLogout::init() {
    if (!Scene::init()) return false;
    addChild(LayerLoading::create());
    return true;
}

void SceneLogout::onEnter() {
    scheduleOnce("SceneLogout::onEnter", [](float) {
        LoginController::getInstance()->logoutAccount();
        auto& director = engine::Director::getInstance();
        // Scenes stacked above the root go first; replaceScene exchanges only the running one.
        director.popToRootScene();
        director.replaceScene(SceneLogin::create());
    });
}
