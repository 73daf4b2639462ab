#include "maincity/MainCityLoadingScene.h"

#include "Utils/ResourceLoader.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "core/login/LoginController.h"
#include "core/net/SocketCommunicator.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "maincity/MainCityScene.h"
#include "maincity/tasks/MainTaskController.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/LayerWaiting.h"
#include "ui/pages/LayerLoading.h"

bool MainCityLoadingScene::init() {
    if (!Scene::init()) return false;
    addChild(LayerLoading::create());
    scheduleUpdate();
    return true;
}

void MainCityLoadingScene::onEnter() {
    preloadPictures();
    fetchData();
    MainTaskController::getInstance()->sendGetTaskListMsg();
    LayerWaiting::hideWaiting();
    // Without this, a player whose request was refused would stand before a screen that never ends.
    schedule("MainCityLoadingScene::fetchData",
             [this](float) {
                 if (!SocketCommunicator::getInstance()->isWaiting() && !CustomPop::standsOn(*this))
                     fetchData();
             },
             {.interval = 5});
    engine::TextureCache::removeUnused();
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

void MainCityLoadingScene::fetchData() {
    if (!HeroModel::getInstance()->isLoaded()) LoginController::getInstance()->sendGetHeroDataMsg();
    if (!ToolModel::getInstance()->isInit()) LoginController::getInstance()->sendGetToolsMsg();
    if (!ChapterModel::getInstance()->isRecordLoaded()) ChapterController::getInstance()->handlePveData();
    // The loading screen itself shows that something is awaited.
    LayerWaiting::hideWaiting();
}

bool MainCityLoadingScene::hasData() {
    return HeroModel::getInstance()->isLoaded() && ToolModel::getInstance()->isInit() &&
           ChapterModel::getInstance()->isRecordLoaded();
}

void MainCityLoadingScene::update(float) {
    if (!mPicturesLoaded || !hasData()) return;
    // It would go with this scene: a player whose account was taken over would walk into a city that is dead.
    if (CustomPop::standsOn(*this)) return;
    engine::Director::getInstance().replaceScene(MainCityScene::create());
    unscheduleUpdate();
}
