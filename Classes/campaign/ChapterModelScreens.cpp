// What the chapter model tells its screens.
#include "campaign/BarrierModel.h"
#include "campaign/CampaignIds.h"
#include "campaign/ChapterModel.h"
#include "core/MainModel.h"

void ChapterModel::updateUI(OBS_PARAM_TYPE_CM event, EventData data) {
    notify(event, data);
}

void ChapterModel::updateChapterStoryBase() {
    tagUI_CHAPTER_STORY_PARAM param;
    for (auto& [id, chapter] : mChapters)
        param.stars[id] = {0, getBarrierCount(id)};
    updateUI(CM_CHAPTER_STORY, &param);
}

void ChapterModel::updateChapterStoryState() {
    tagUI_CHAPTER_STORY_PARAM param;
    param.curChapter = mRecord.curChapter;
    for (auto& [id, barriers] : mRecord.barriers) {
        const int stars = countStars(id);
        if (mChapters.contains(id)) param.stars[id] = {stars, getBarrierCount(id) * 3};
        ItemAmounts gifts;
        const int needed = getStarRewardsByLv(id, countClaimedBoxes(id) + 1, gifts);
        param.boxReady[id] = needed != -1 && stars >= needed;
    }
    updateUI(CM_CHAPTER_STORY, &param);
}

void ChapterModel::updateChapterDetail(int chapterId) {
    const tagChapterInfo* chapter = findChapter(chapterId);
    auto reward = mStarRewards.find(chapterId);
    if (!chapter || reward == mStarRewards.end()) return;
    const tagMainParam& player = MainModel::getInstance()->getMainParam();
    const tagFightRecordBarrier* last = findLastOpened(chapterId);
    tagUI_CHAPTER_DETAIL_PARAM param;
    param.chapterId = chapterId;
    param.name = chapter->name;
    param.coin = player.coin;
    param.power = player.power;
    param.topLevel = chapter->raids.empty() ? BARRIER_NORMAL : getBarrierLv(chapter->raids.back());
    param.newLevel = getChapterNewLv(chapterId);
    param.openLevel = last ? getBarrierLv(last->id) : BARRIER_NORMAL;
    if (last) reward->second = {chapterId, countStars(chapterId), getBarrierCount(chapterId) * 3};
    updateUI(CM_CHAPTER_DETAIL, &param);
    updateStarReward(chapterId);
}

void ChapterModel::updateStarReward(int chapterId) {
    auto reward = mStarRewards.find(chapterId);
    if (reward != mStarRewards.end()) updateUI(CM_STAR_REWARD, &reward->second);
}

void ChapterModel::selectBarrierLevel(BARRIER_LEVEL level) {
    updateUI(CM_BARRIER_LEVEL, &level);
}

void ChapterModel::updateBarrierList(tagUI_BARRIER_LIST_PARAM& param) {
    const tagChapterInfo* chapter = findChapter(param.chapterId);
    if (!chapter) return;
    param.barriers.clear();
    for (int id : chapter->raids) {
        const tagBarrierInfo* barrier = BarrierModel::getInstance()->getBarrierStoryById(id);
        if (!barrier || barrier->level != param.level) continue;
        const tagFightRecordBarrier* record = findRecord(id);
        tagUI_BARRIER_PARAM& card = param.barriers.emplace_back();
        card.chapterId = param.chapterId;
        card.barrierId = id;
        card.level = barrier->level;
        card.name = barrier->name;
        card.hasBoss = barrier->bossShow != -1;
        card.bossShow = barrier->bossShow;
        card.resId = barrier->resId;
        card.star = record ? record->star : 0;
        card.rewardFirst = barrier->rewardFirst;
        card.opened = record;
    }
    updateUI(CM_BARRIER_LIST, &param);
}

int ChapterModel::getMusicNameIndex(int chapterId) const {
    static const std::map<int, int> kMusic = {
        {1, 1},  {7, 1},  {13, 1}, {14, 1}, {19, 1}, {23, 1}, {27, 1}, {31, 1}, {36, 1},  //
        {2, 2},  {4, 2},  {10, 2}, {12, 2}, {16, 2},                                      //
        {6, 3},  {17, 3}, {22, 3}, {26, 3}, {33, 3}, {38, 3},                             //
        {8, 4},  {15, 4}, {21, 4}, {28, 4}, {30, 4}, {35, 4}, {40, 4},                    //
        {3, 5},  {5, 5},  {9, 5},  {18, 5}, {25, 5}, {29, 5}, {34, 5}, {39, 5},           //
        {11, 6}, {20, 6}, {24, 6}, {32, 6}, {37, 6},
    };
    auto music = kMusic.find(chapterNumber(chapterId));
    return music != kMusic.end() ? music->second : 0;
}

void ChapterModel::updateSweepState(const tagSweepState& state) {
    mSweepState = state;
    updateUI(CM_SWEEP_STATE, &mSweepState);
}

void ChapterModel::updateSweepSettlement(std::vector<tagSweepSettlement> results) {
    for (auto& result : results)
        if (const tagBarrierInfo* barrier =
                BarrierModel::getInstance()->getBarrierStoryById(result.barrierId))
            result.power = -barrier->cost;
    updateUI(CM_SWEEP_RESULT, &results);
}
