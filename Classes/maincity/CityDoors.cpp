/*
 * Leads to the city or to its loading scene, each time in place of the current scene.
 */
#include "engine/scene/Director.h"
#include "maincity/MainCityLoadingScene.h"
#include "maincity/MainCityScene.h"
#include "ui/Screens.h"

void Screens::enterCity() {
    engine::Director::getInstance().replaceScene(MainCityScene::create());
}

void Screens::enterCityLoading() {
    engine::Director::getInstance().replaceScene(MainCityLoadingScene::create());
}
