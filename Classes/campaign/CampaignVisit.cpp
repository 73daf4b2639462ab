/*
 * Takes the controller's current chapter and barrier and SceneChapter's two static back flags as
 * one value, and writes the four back. Restoring uses the plain setters, so it selects nothing on
 * a page.
 */
#include "campaign/CampaignVisit.h"

#include "campaign/ChapterController.h"
#include "campaign/map/SceneChapter.h"

CampaignVisit CampaignVisit::current() {
    const ChapterController* controller = ChapterController::getInstance();
    return {controller->getCurChapter(), controller->getCurBarrier(), SceneChapter::mChapterBackFlag,
            SceneChapter::mBarrierBackFlag};
}

void CampaignVisit::restore() const {
    ChapterController::getInstance()->setCurChapter(chapterId);
    ChapterController::getInstance()->setCurBarrier(barrierId);
    SceneChapter::mChapterBackFlag = chapterBack;
    SceneChapter::mBarrierBackFlag = barrierBack;
}
