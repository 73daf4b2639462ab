#include "campaign/ChapterModel.h"

#include <algorithm>
#include <utility>

#include "campaign/BarrierModel.h"
#include "campaign/CampaignIds.h"
#include "core/ClampToInt.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "shop/DailyPrice.h"
#include "ui/Screens.h"
#include "ui/popups/CommonBuyModel.h"

namespace {

constexpr const char* kVipColumn = "barrier";

}  // namespace

void ChapterModel::updateChapterInfo(std::map<int, tagChapterInfo> chapters) {
    mChapters = std::move(chapters);
    for (auto& [id, chapter] : mChapters)
        mStarRewards.try_emplace(id, tagUI_STAR_REWARD_PARAM{id, 0, 0});
}

void ChapterModel::updateChapterPosInfo(std::map<int, tagChapterPos> positions) {
    mPositions = std::move(positions);
}

engine::Vec2 ChapterModel::getChapterPos(int chapterId) const {
    auto position = mPositions.find(chapterId);
    return position != mPositions.end() ? engine::Vec2{position->second.x, position->second.y}
                                        : engine::Vec2{};
}

const tagChapterInfo* ChapterModel::findChapter(int chapterId) const {
    auto chapter = mChapters.find(chapterId);
    return chapter != mChapters.end() ? &chapter->second : nullptr;
}

// --- the player's progress

void ChapterModel::updateFightRecord(tagFightRecordChapterStory record) {
    record.finished = mRecord.finished;
    mRecord = record;
    if (record.barriers.empty()) openBarrier(kFirstBarrier);
    // The server names the barriers that were fought; what their victories opened follows from the rules.
    for (auto& [chapterId, barriers] : record.barriers) {
        if (barriers.empty() || barriers.rbegin()->second.star < 1) continue;
        const int last = barriers.rbegin()->first;
        int next = -1;
        if (getNextBarrier(last, next)) openBarrier(next);
        const BARRIER_LEVEL level = getBarrierLv(last);
        bool opened = false;
        if ((level >= BARRIER_HARD || getBarrierLv(next) == BARRIER_HARD) &&
            chapterOf(last) >= mRecord.curChapter)
            openChapterAfter(chapterOf(last), opened);
    }
    if (mRecordLoaded) {
        updateChapterStoryBase();
        updateChapterStoryState();
    }
    mRecordLoaded = true;
}

void ChapterModel::getFightRecordData(tagFightRecordChapterStory& out) const {
    out.curChapter = mRecord.curChapter;
    out.curBarrier = mRecord.curBarrier;
    out.barriers = mRecord.barriers;
}

const tagFightRecordBarrier* ChapterModel::findRecord(int barrierId) const {
    auto chapter = mRecord.barriers.find(chapterOf(barrierId));
    if (chapter == mRecord.barriers.end()) return nullptr;
    auto barrier = chapter->second.find(barrierId);
    return barrier != chapter->second.end() ? &barrier->second : nullptr;
}

tagFightRecordBarrier* ChapterModel::editRecord(int barrierId) {
    return const_cast<tagFightRecordBarrier*>(findRecord(barrierId));
}

const tagFightRecordBarrier* ChapterModel::findLastOpened(int chapterId) const {
    auto chapter = mRecord.barriers.find(chapterId);
    return chapter == mRecord.barriers.end() || chapter->second.empty() ? nullptr
                                                                        : &chapter->second.rbegin()->second;
}

int ChapterModel::getOpenedCount(int chapterId) const {
    auto chapter = mRecord.barriers.find(chapterId);
    return chapter != mRecord.barriers.end() ? static_cast<int>(chapter->second.size()) : 0;
}

bool ChapterModel::openBarrier(int barrierId) {
    const int chapterId = chapterOf(barrierId);
    const tagFightRecordBarrier fresh{barrierId, 0, 0, 0};
    auto chapter = mRecord.barriers.find(chapterId);
    const bool exists = chapter != mRecord.barriers.end();
    if (chapterId < mRecord.curChapter) return exists && chapter->second.try_emplace(barrierId, fresh).second;
    if (chapterId > mRecord.curChapter) {
        if (!exists) mRecord.barriers[chapterId] = {{barrierId, fresh}};
        checkCurChapterAndBarrier(barrierId);
        return true;
    }
    if (mRecord.curBarrier >= barrierId) return false;
    if (exists) chapter->second.try_emplace(barrierId, fresh);
    checkCurChapterAndBarrier(barrierId);
    return exists;
}

void ChapterModel::checkCurChapterAndBarrier(int barrierId) {
    const int chapterId = chapterOf(barrierId);
    if (mRecord.curChapter < chapterId) {
        mRecord.curChapter = chapterId;
        mRecord.curBarrier = barrierId;
    } else if (mRecord.curChapter == chapterId &&
               barrierNumber(mRecord.curBarrier) < barrierNumber(barrierId)) {
        mRecord.curBarrier = barrierId;
    }
}

void ChapterModel::openChapterAfter(int chapterId, bool& opened) {
    if (mChapters.contains(chapterId + 1))
        opened = openBarrier(firstBarrierOf(chapterId + 1));
    else
        mRecord.finished = true;
}

bool ChapterModel::getNextBarrier(int barrierId, int& next) const {
    if (barrierId == -1) return false;
    next = barrierId;
    const int chapterId = chapterOf(barrierId);
    if (!findChapter(chapterId)) return false;
    if (barrierNumber(barrierId) < getBarrierCount(chapterId)) {
        next = barrierId + 1;
        return true;
    }
    if (!findChapter(chapterId + 1)) return false;
    next = firstBarrierOf(chapterId + 1);
    return true;
}

void ChapterModel::updateFightRecordFromBarrier(int barrierId, int stars, int times) {
    tagFightRecordBarrier* record = editRecord(barrierId);
    if (!record || stars < 1) return;
    record->daycount = clampToInt(int64_t{record->daycount} + times);
    record->star = std::max(record->star, stars);

    int next = -1;
    bool opened = getNextBarrier(barrierId, next) && openBarrier(next);
    const BARRIER_LEVEL level = getBarrierLv(barrierId), nextLevel = getBarrierLv(next);
    // The end of the normal part opens the hard one and the next chapter together.
    if (level == BARRIER_NORMAL && nextLevel == BARRIER_HARD && chapterOf(barrierId) >= mRecord.curChapter)
        openChapterAfter(chapterOf(barrierId), opened);
    if (opened && nextLevel > level) mNewLevel.insert(chapterOf(next));
}

bool ChapterModel::isBarrierPassed(int barrierId) const {
    const tagFightRecordBarrier* record = findRecord(barrierId);
    return record && record->star > 0;
}

// --- may he fight there?

int ChapterModel::isBarrierAllowed(int chapterId, int barrierId, int times, std::string& msg,
                                   bool recordOnly) const {
    auto refuse = [&msg](std::string reason) {
        msg = std::move(reason);
        return 0;
    };
    auto chapter = mRecord.barriers.find(chapterId);
    if (chapter == mRecord.barriers.end()) return refuse("无效的战斗记录");
    if (!chapter->second.contains(barrierId)) return refuse("前面关卡未完成");
    if (recordOnly) return 1;
    const tagBarrierInfo* barrier = BarrierModel::getInstance()->getBarrierStoryById(barrierId);
    if (!barrier) return refuse("无效的战斗记录");
    if (HeroModel::getInstance()->getMainHeroLevel() < barrier->enterLv)
        return refuse("等级达" + std::to_string(barrier->enterLv) + "级开放");
    if (MainModel::getInstance()->getMainParam().power < int64_t{times} * barrier->cost) {
        Screens::buyMore(COMMON_BUY_POWER);
        return 0;
    }
    if (getBarrierLeftTimes(barrierId) < times) return refuse("当日挑战次数已达上限");
    msg.clear();
    return 1;
}

int ChapterModel::getBarrierLeftTimes(int barrierId) const {
    const tagBarrierInfo* barrier = BarrierModel::getInstance()->getBarrierStoryById(barrierId);
    const tagFightRecordBarrier* record = findRecord(barrierId);
    return barrier && record ? clampToInt(int64_t{barrier->time} - record->daycount) : 0;
}

void ChapterModel::updateBarrierResetCount(int barrierId) {
    tagFightRecordBarrier* record = editRecord(barrierId);
    if (!record) return;
    record->daycount = 0;
    record->buycount = clampToInt(int64_t{record->buycount} + 1);
    BarrierModel::getInstance()->updateBarrierStoryShow(barrierId, record);
}

int ChapterModel::getCurMaxTimes() const {
    return DailyPrice::limit(kVipColumn);
}

int ChapterModel::getNextValidVip(int& count) const {
    return DailyPrice::nextVip(kVipColumn, count);
}

int ChapterModel::getVipLvBySweepFunc() const {
    for (auto& [level, row] : DataManager::getInstance()->getDTVip()->getTableData())
        if (row.getIntData("sweep") >= 1) return level;
    return 0;
}

// --- difficulties

BARRIER_LEVEL ChapterModel::getBarrierLv(int barrierId) const {
    const tagBarrierInfo* barrier = BarrierModel::getInstance()->getBarrierStoryById(barrierId);
    return barrier ? barrier->level : BARRIER_NORMAL;
}

int ChapterModel::getBarrierCount(int chapterId) const {
    const tagChapterInfo* chapter = findChapter(chapterId);
    return chapter ? static_cast<int>(chapter->raids.size()) : 0;
}

int ChapterModel::getBarrierCountWithLv(int chapterId, BARRIER_LEVEL level) const {
    const tagChapterInfo* chapter = findChapter(chapterId);
    if (!chapter) return 0;
    return static_cast<int>(std::count_if(chapter->raids.begin(), chapter->raids.end(),
                                          [&](int barrierId) { return getBarrierLv(barrierId) == level; }));
}

int ChapterModel::getBarrierLogicOrder(int barrierId) const {
    const tagChapterInfo* chapter = findChapter(chapterOf(barrierId));
    if (!chapter) return 1;
    int order = 0;
    BARRIER_LEVEL level = BARRIER_NORMAL;
    for (int id : chapter->raids) {
        order = getBarrierLv(id) == std::exchange(level, getBarrierLv(id)) ? order + 1 : 1;
        if (id == barrierId) return order;
    }
    return 1;
}

bool ChapterModel::getChapterNewLv(int chapterId) const {
    return mNewLevel.contains(chapterId);
}

// --- star boxes

int ChapterModel::getStarRewardsByLv(int chapterId, int index, ItemAmounts& rewards) const {
    const tagChapterInfo* chapter = findChapter(chapterId);
    if (!chapter || index < 1 || index > static_cast<int>(chapter->starBoxes.size())) return -1;
    auto& [stars, gifts] = chapter->starBoxes[index - 1];
    rewards.insert(gifts.begin(), gifts.end());
    return stars;
}

bool ChapterModel::isGetStarReward(int chapterId, int index) const {
    // A chapter that was opened since the login has no flags yet.
    auto chapter = mRecord.starBoxes.find(chapterId);
    if (chapter == mRecord.starBoxes.end()) return false;
    auto box = chapter->second.find(index);
    return box != chapter->second.end() && box->second;
}

void ChapterModel::updateGetStarRewardResult(int chapterId, int index, bool isShown) {
    mRecord.starBoxes[chapterId][index] = true;
    if (isShown) updateUI(CM_STAR_REWARDED, &index);
}

int ChapterModel::countClaimedBoxes(int chapterId) const {
    int claimed = 0;
    for (int index : {1, 2, 3})
        claimed += isGetStarReward(chapterId, index);
    return claimed;
}

int ChapterModel::countStars(int chapterId) const {
    int64_t stars = 0;
    if (auto chapter = mRecord.barriers.find(chapterId); chapter != mRecord.barriers.end())
        for (auto& [id, barrier] : chapter->second)
            stars += barrier.star;
    return clampToInt(stars);
}
