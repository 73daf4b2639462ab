#include "maincity/MainCityScene.h"

#include "Utils/SoundUtils.h"
#include "campaign/ChapterController.h"
#include "engine/anim/ArmatureData.h"
#include "engine/draw/Texture.h"
#include "engine/ui/LayoutReader.h"
#include "guide/GuideManager.h"
#include "maincity/MainBuildingLayer.h"
#include "maincity/display/MainInfoLayer.h"
#include "ui/kit/AskServer.h"

namespace {

constexpr int kCityScreen = 10001;  // as the tutorial's table calls it

}  // namespace

bool MainCityScene::init() {
    if (!Scene::init()) return false;
    mMap = MainBuildingLayer::create();
    mDisplay = MainInfoLayer::create();
    if (!mMap || !mDisplay) return false;
    addChild(mMap);
    addChild(mDisplay);
    return true;
}

void MainCityScene::onEnterTransitionDidFinish() {
    // Not in onEnter: by now everything in the city has entered, a step of the tutorial that stands here since
    // the last visit among it.
    SoundUtils::playSoundMusic("main_1");
    renewWhenOld();
    mMap->jumpToCurrent();
    startGuide();
    ChapterController::getInstance()->initLocalData();
    engine::TextureCache::removeUnused();
}

void MainCityScene::startGuide() {
    const GuideNode* step = GuideManager::getInstance()->isGuideExecutable(kCityScreen);
    if (!step) return;
    // The step points at something in the city: it has to be seen.
    const float places[] = {MainBuildingLayer::getInitialPercent(), 0, 1};
    const auto start = [] { GuideManager::getInstance()->startGuide(kCityScreen); };
    if (step->scrollArea >= 0 && step->scrollArea < 3)
        mMap->scrollToPercent(places[step->scrollArea], start);
    else
        start();
}

void MainCityScene::onExit() {
    // What the city was read from is read again at the next visit.
    engine::ArmatureCache::removeAll();
    engine::LayoutReader::destroyInstance();
}
