/*
 * Sets up the campaign scene: it passes the destination to `ChapterController`, adds the frame and
 * then has the controller handle its data. The back flags are static, so one set serves all
 * campaign scenes.
 */
#include "campaign/map/SceneChapter.h"

#include <utility>

#include "Utils/SoundUtils.h"
#include "campaign/ChapterController.h"
#include "campaign/map/LayerFrame.h"
#include "engine/draw/SpriteFrames.h"
#include "engine/draw/Texture.h"
#include "engine/ui/LayoutReader.h"
#include "guide/GuideManager.h"

namespace {

constexpr int kMapGuide = 10011;

}  // namespace

bool SceneChapter::init(const CampaignVisit& destination) {
    mDestination = destination;
    initUI();
    publishFlags();
    return true;
}

void SceneChapter::initUI() {
    auto* controller = ChapterController::getInstance();
    controller->setDstChapter(mDestination.chapterId);
    controller->setDstBarrier(mDestination.barrierId);
    addChild(LayerFrame::create());
    controller->handlePveData();
}

void SceneChapter::publishFlags() const {
    mChapterBackFlag = mDestination.chapterBack;
    mBarrierBackFlag = mDestination.barrierBack;
}

void SceneChapter::onEnter() {
    // Published again on each entry, since another campaign may have overwritten the shared flags
    // in between.
    publishFlags();
    const bool hasDestination = mDestination.chapterId != -1 || mDestination.barrierId != -1;
    // The exchange stands first so that the first entry is used up even without a destination;
    // coming back later starts no music here.
    if (std::exchange(mFirstEnter, false) && hasDestination) SoundUtils::playSoundMusic("main_1");
    GuideManager::getInstance()->startGuide(kMapGuide);
}

void SceneChapter::onExit() {
    engine::LayoutReader::destroyInstance();
    engine::SpriteFrames::removeAll();
    engine::TextureCache::removeUnused();
}
