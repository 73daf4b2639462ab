/*
 * Holds the story's barriers by chapter and id, and answers what sweeping and resetting them
 * costs. To show a barrier it merges the table data with the player's record and power into one
 * parameter and notifies the observers. Prices come from the system table, and the resets already
 * bought from ChapterModel.
 */
#include "campaign/BarrierModel.h"

#include <algorithm>
#include <utility>

#include "campaign/CampaignIds.h"
#include "campaign/ChapterModel.h"
#include "core/ClampToInt.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "shop/DailyPrice.h"

namespace {

// Rows of SYSTEM.d.
constexpr int kSweepTimeRow = 10010;
constexpr int kSweepPriceRow = 10106;
constexpr int kResetPricesRow = 10071;

constexpr float kDefaultSweepTime = 2;

}  // namespace

void BarrierModel::updateBarrierStoryInfo(tagBarrierInfo barrier) {
    // Read before the move, which may empty the barrier.
    const int id = barrier.id;
    mBarriers[chapterOf(id)].try_emplace(id, std::move(barrier));
}

tagBarrierInfo* BarrierModel::getBarrierStoryById(int barrierId) {
    auto chapter = mBarriers.find(chapterOf(barrierId));
    if (chapter == mBarriers.end()) return nullptr;
    auto barrier = chapter->second.find(barrierId);
    return barrier != chapter->second.end() ? &barrier->second : nullptr;
}

void BarrierModel::updateBarrierStoryShow(int barrierId, const tagFightRecordBarrier* record) {
    // An unknown chapter sends no event. An unknown barrier in a known chapter sends one with the
    // default values.
    if (!mBarriers.contains(chapterOf(barrierId))) return;
    tagUI_BARRIER_INFO_PARAM param;
    if (const tagBarrierInfo* barrier = getBarrierStoryById(barrierId)) {
        param.hasRecord = record;
        param.id = barrierId;
        param.label = barrierLabel(barrierId, barrier->name);
        param.type = barrier->type;
        param.power = MainModel::getInstance()->getMainParam().power;
        param.cost = barrier->cost;
        param.coin = barrier->coin;
        param.exp = barrier->exp;
        param.time = barrier->time;
        param.des = barrier->des;
        param.bossShow = barrier->bossShow;
        if (record) param.daycount = record->daycount;
        if (record) param.star = record->star;
        // The three reward lists run in parallel, so the other two must be at least as long as the
        // icons. An id that occurs twice keeps its last entry.
        for (size_t i = 0; i < barrier->rewardShowIcon.size(); ++i)
            param.drops[barrier->rewardShow[i]] = {barrier->rewardShowIcon[i], barrier->rewardShowQua[i]};
    }
    // The parameter lives on the stack, so observers must copy what they want to keep.
    updateUI(CM_BARRIER_INFO, &param);
}

void BarrierModel::updateUI(OBS_PARAM_TYPE_CM event, EventData data) {
    notify(event, data);
}

float BarrierModel::getSweepTime() {
    const int seconds = DataManager::getInstance()->getSystemNumber(kSweepTimeRow, -1);
    // The fallback of -1 marks a missing value and leads to 2 seconds; a 0 in the table stays 0.
    return seconds < 0 ? kDefaultSweepTime : static_cast<float>(seconds);
}

int BarrierModel::getSweepPrice() {
    return DataManager::getInstance()->getSystemNumber(kSweepPriceRow);
}

int BarrierModel::getBarrierResetCost(int barrierId) {
    const tagFightRecordBarrier* record = ChapterModel::getInstance()->findRecord(barrierId);
    return record ? DailyPrice::next(kResetPricesRow, record->buycount) : 0;
}

int BarrierModel::getCurVipLeftTimes(int barrierId) {
    const tagFightRecordBarrier* record = ChapterModel::getInstance()->findRecord(barrierId);
    if (!record) return 0;
    // Subtracted in 64 bits so that it can't overflow: 5 allowed and 2 bought leave 3.
    return clampToInt(int64_t{ChapterModel::getInstance()->getCurMaxTimes()} - record->buycount);
}
