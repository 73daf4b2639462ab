#include "maincity/MainCityScene.h"

#include "Utils/SoundUtils.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

bool MainCityScene::init() {
    if (!Scene::init()) return false;
    auto* picture = engine::Sprite::create("Image/Bg/img_bg1_loading.jpg");
    picture->setPosition(engine::Director::getInstance().getWinSize().middle());
    addChild(picture);
    return true;
}

void MainCityScene::onEnter() {
    SoundUtils::playSoundMusic("main_1");
}
