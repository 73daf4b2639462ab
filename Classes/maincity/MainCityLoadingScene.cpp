#include "maincity/MainCityLoadingScene.h"

#include "Utils/ResourceLoader.h"
#include "engine/scene/Director.h"
#include "maincity/MainCityScene.h"
#include "ui/LayerLoading.h"

bool MainCityLoadingScene::init() {
    if (!Scene::init()) return false;
    addChild(LayerLoading::create());
    scheduleUpdate();
    return true;
}

void MainCityLoadingScene::onEnter() {
    preloadPictures();
}

void MainCityLoadingScene::preloadPictures() {
    auto* loader = ResourceLoader::getInstance();
    for (const char* sheet : {"UImainui2", "UInewmain", "Ani_zhuchengjiemian_DI"})
        loader->addAsyncUIRes(sheet);
    for (const char* picture : {"Image/UInewmain/floor.png", "Image/UInewmain/JingTouGuang.png"})
        loader->addAsyncImageRes(picture);
    // A kick or a logout can take the scene away while its pictures are on their way.
    loader->startAsyncLoading([self = engine::Weak(this)] {
        if (self) self->mPicturesLoaded = true;
    });
}

void MainCityLoadingScene::update(float) {
    if (!mPicturesLoaded) return;
    engine::Director::getInstance().replaceScene(MainCityScene::create());
    unscheduleUpdate();
}
