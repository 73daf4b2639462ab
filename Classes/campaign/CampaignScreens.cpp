/*
 * Opens the campaign by putting a SceneChapterLoading on the stage, either in place of the running
 * scene or pushed over it. Where a jump type is needed, it is set on ChapterModel first, because
 * ChapterController reads it when choosing the barrier to select.
 */
#include "campaign/CampaignIds.h"
#include "campaign/ChapterModel.h"
#include "campaign/map/SceneChapter.h"
#include "campaign/map/SceneChapterLoading.h"
#include "engine/scene/Director.h"
#include "ui/Screens.h"

using engine::Director;

void Screens::enterCampaign() {
    Director::getInstance().replaceScene(SceneChapterLoading::create(-1, -1, false, false));
}

void Screens::pushCampaign() {
    Director::getInstance().pushScene(SceneChapterLoading::create(-1, -1, true, false));
}

void Screens::pushBarrier(int chapterId, int barrierId) {
    ChapterModel::getInstance()->setJumpType(JUMP_FROM_SOURCE);
    Director::getInstance().pushScene(SceneChapterLoading::create(chapterId, barrierId, true, true));
}

// The chapter follows from the barrier: 102003 gives 10002.
void Screens::returnToCampaign(int barrierId) {
    ChapterModel::getInstance()->setJumpType(JUMP_FROM_BATTLE);
    Director::getInstance().replaceScene(SceneChapterLoading::create(
        chapterOf(barrierId), barrierId, SceneChapter::mChapterBackFlag, SceneChapter::mBarrierBackFlag));
}
