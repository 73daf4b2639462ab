/*
 * Replaces the current scene with the city or its loading scene; a retreat also clears the scene
 * stack and brings a notice along.
 */
#include "engine/scene/Director.h"
#include "maincity/MainCityLoadingScene.h"
#include "maincity/MainCityScene.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomPop.h"

void Screens::enterCity() {
    engine::Director::getInstance().replaceScene(MainCityScene::create());
}

void Screens::enterCityLoading() {
    engine::Director::getInstance().replaceScene(MainCityLoadingScene::create());
}

void Screens::retreatToCity(const std::string& notice) {
    auto* city = MainCityLoadingScene::create();
    if (engine::Own<CustomPop> box = CustomPop::create(notice, nullptr, CUSTOM_POP_OK)) {
        // The notice has to move to the new scene; the owning pointer keeps it alive while it has
        // no parent.
        box->removeFromParent(false);
        city->addChild(box);
    }
    // With only the root left on the stack, the replacement leaves no older scene to go back to.
    engine::Director::getInstance().popToRootScene();
    engine::Director::getInstance().replaceScene(city);
}
