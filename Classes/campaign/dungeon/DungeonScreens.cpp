#include "Utils/SoundUtils.h"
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
    SoundUtils::playSoundMusic("main_1");  // the screen has no music of its own to end the battle's
    Director::getInstance().replaceScene(SceneActivity::create(SceneActivity::isPushScene));
}
