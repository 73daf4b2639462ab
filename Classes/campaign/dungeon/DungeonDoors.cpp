#include "campaign/dungeon/SceneActivity.h"
#include "engine/scene/Director.h"
#include "ui/Screens.h"

using engine::Director;

void Screens::enterActivity() {
    Director::getInstance().replaceScene(SceneActivity::create(false));
}

void Screens::pushActivity() {
    Director::getInstance().pushScene(SceneActivity::create(true));
}

void Screens::returnToActivity() {
    Director::getInstance().replaceScene(SceneActivity::create(SceneActivity::isPushScene));
}
