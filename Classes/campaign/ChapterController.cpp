/*
 * Takes the player from entering the campaign to fighting, sweeping, claiming star boxes and
 * resetting barriers, while ChapterModel and BarrierModel hold the data. Requests go out through
 * sendRequest, and the constructor routes each reply to its handler. mDstChapter and mDstBarrier
 * say where to go, mCurChapter and mCurBarrier where the player is; −1 means none. The checks for
 * fights, sweeps and resets work on mCurBarrier, so a barrier has to be selected before them. What
 * a reply leaves out waits in mSweep and mPendingStarBox.
 */
#include "campaign/ChapterController.h"

#include <algorithm>
#include <climits>
#include <utility>

#include "campaign/BarrierModel.h"
#include "campaign/CampaignIds.h"
#include "campaign/ChapterModel.h"
#include "campaign/ICampaignView.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/TextNumbers.h"
#include "core/sdk/TalkingData.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "item/Changes.h"
#include "item/backpack/ToolModel.h"
#include "ui/boxes/CustomPop.h"

namespace {

constexpr int kStarReward = 14004;
constexpr int kSweep = 14005;
constexpr int kSweepSettlement = 14006;
constexpr int kReset = 14008;

constexpr const char* kRevealTimer = "ChapterController::procSweepSettlement";

ChapterModel& model() {
    return *ChapterModel::getInstance();
}

}  // namespace

// The timer's callback captures this, so it must not outlive the controller.
ChapterController::~ChapterController() {
    engine::Director::getInstance().getScheduler().unschedule(this, kRevealTimer);
}

// --- into the campaign

void ChapterController::handlePveData() {
    if (mFrame) mFrame->switchLayerChapter(CHAPTER_MAP, 1);
    // Without a record the jump has to wait; procFightRecord makes it when the first one arrives.
    // The tables are read before the request goes out.
    if (!model().isRecordLoaded()) {
        initLocalData();
        handleFightRecordData();
        return;
    }
    model().updateChapterStoryBase();
    model().updateChapterStoryState();
    jump2ChapterBarrier();
}

void ChapterController::handleFightRecordData() {
    sendRequest(kFightRecord);
}

void ChapterController::jump2ChapterBarrier() {
    if (!mMap) return;
    // mDstBarrier stays set here, because handleChapterDetail and onBarrierLevelSelected still
    // need it. Without a wanted barrier the map only moves to the wanted chapter, or else to the
    // latest.
    if (mDstBarrier != -1) {
        if (mDstChapter != -1) mMap->onChapterSelected(mDstChapter);
        mDstChapter = -1;
        return;
    }
    if (mDstChapter == -1) mDstChapter = model().getLatestChapter();
    if (mDstChapter != -1) mMap->switch2Chapter(chapterNumber(mDstChapter), CHAPTER_NODE_MIDDLE);
}

void ChapterController::setBarrierView(LayerBarrier* page) {
    mBarrierPage = page;
    // procFightRecord takes −1 as the sign that no page has to be shown anew.
    if (!page) mCurBarrier = -1;
}

// --- the barrier page

bool ChapterController::handleChapterDetail() {
    if (mCurChapter == -1) return false;
    model().updateChapterDetail(mCurChapter);
    const bool latest = mCurChapter == model().getLatestChapter();
    const tagFightRecordBarrier* last = model().findLastOpened(mCurChapter);
    // This barrier decides the difficulty: the wanted one, else the last opened of an earlier
    // chapter that isn't done, else the first. mDstBarrier is only read here and used up by
    // onBarrierLevelSelected, so this method has to run before that one.
    int shown = firstBarrierOf(mCurChapter);
    if (mDstBarrier != -1)
        shown = mDstBarrier;
    else if (!latest && last && !isChapterDone(mCurChapter))
        shown = last->id;
    // Without a wanted barrier the latest chapter starts on the normal difficulty, even if a
    // harder one is open.
    model().selectBarrierLevel(latest && mDstBarrier == -1 ? BARRIER_NORMAL : model().getBarrierLv(shown));
    return true;
}

bool ChapterController::isChapterDone(int chapterId) const {
    const tagFightRecordBarrier* last = model().findLastOpened(chapterId);
    // Both halves are needed: of 10 barriers, 10 opened with the last at 0 stars isn't done, nor
    // is 9 opened with the last at 3.
    return last && last->star > 0 && model().getOpenedCount(chapterId) >= model().getBarrierCount(chapterId);
}

bool ChapterController::onBarrierLevelSelected(BARRIER_LEVEL level) {
    const tagFightRecordBarrier* last = model().findLastOpened(mCurChapter);
    const BARRIER_LEVEL top = last ? model().getBarrierLv(last->id) : BARRIER_NORMAL;
    if (level > top) return false;
    if (level == top) model().resetChapterNewLv(mCurChapter);

    tagUI_BARRIER_LIST_PARAM param;
    param.chapterId = mCurChapter;
    param.topLevel = top;
    param.level = level;
    int select = firstBarrierOf(mCurChapter);
    if (mDstBarrier != -1) {
        // Read and cleared in one step, so that a later change of difficulty selects by progress
        // again.
        select = std::exchange(mDstBarrier, -1);
        // After a victory at 101003 the selection moves to 101004 and reveals it, unless that one
        // is already passed. A next barrier in another chapter isn't on this page, so the
        // selection then stays where it was.
        int next = -1;
        // Back from a victory the player goes on with the next one.
        if (model().getJumpType() == JUMP_FROM_BATTLE && model().isBarrierPassed(select) &&
            model().getNextBarrier(select, next) && !model().isBarrierPassed(next) &&
            chapterOf(next) == chapterOf(select))
            select = param.reveal = next;
    } else if (mCurChapter == model().getLatestChapter()) {
        select = model().getLatestBarrier();
    } else if (last && !isChapterDone(mCurChapter)) {
        select = last->id;
    }
    param.scrollTo = param.select = select;
    model().updateBarrierList(param);
    return true;
}

void ChapterController::onBarrierSelected(int barrierId) {
    if (chapterOf(barrierId) != mCurChapter) return;
    mCurBarrier = barrierId;
    BarrierModel::getInstance()->updateBarrierStoryShow(barrierId, model().findRecord(barrierId));
}

void ChapterController::showPageAnew(int barrierId, CHAPTER_JUMP_TYPE from) {
    // Destination and jump type come first, as onBarrierLevelSelected reads both to choose the
    // selection.
    mDstBarrier = barrierId;
    model().setJumpType(from);
    model().updateChapterDetail(mCurChapter);
    onBarrierLevelSelected(model().getBarrierLv(barrierId));
}

// --- fights, sweeps, boxes and resets

int ChapterController::handleFight(std::string& msg) {
    return model().isBarrierAllowed(mCurChapter, mCurBarrier, 1, msg, false) == 1 ? mCurBarrier : -1;
}

// The result is the smallest of three limits: 10 wanted, 47 stamina at 6 each and 3 battles left
// give min(10, 7, 3) = 3. Stamina is checked first, so its message wins when both have run out.
int ChapterController::getMaxSweepCount(int times, std::string& msg) {
    const tagBarrierInfo* barrier = BarrierModel::getInstance()->getBarrierStoryById(mCurBarrier);
    // One that costs nothing can be swept as often as the day allows.
    const int affordable = barrier && barrier->cost > 0
                               ? MainModel::getInstance()->getMainParam().power / barrier->cost
                               : INT_MAX;
    if (affordable < 1) {
        msg = "体力不足";
        return SWEEP_NO_POWER;
    }
    const int left = model().getBarrierLeftTimes(mCurBarrier);
    if (left < 1) {
        msg = "当日挑战次数已达上限";
        return SWEEP_NO_TIMES;
    }
    return std::min({times, affordable, left});
}

int ChapterController::handlePreStartSweep(int times, std::string& msg, int& count) {
    const int possible = getMaxSweepCount(times, msg);
    if (possible <= 0) return possible;
    // Set before the tickets are counted: 5 possible sweeps with 4 tickets give SWEEP_NO_TICKETS
    // and a count of 5. After the other refusals count is left untouched.
    count = possible;
    const bool enough = ToolModel::getInstance()->searchNumByTemplateId(kSweepTicket) >= possible;
    return enough ? possible : SWEEP_NO_TICKETS;
}

bool ChapterController::handleStartSweep(int times, std::string& msg, int payWithGold) {
    if (isRequestPending(kSweep)) return false;  // the answer doesn't name its barrier
    if (model().isBarrierAllowed(mCurChapter, mCurBarrier, times, msg, false) != 1) return false;
    const tagBarrierInfo* barrier = BarrierModel::getInstance()->getBarrierStoryById(mCurBarrier);
    const float seconds = BarrierModel::getInstance()->getSweepTime();
    // procSettlement takes the barrier from here. The fields sweeping and counted aren't named, so
    // they start again at false and 0; procSweep sets the first when the reply comes.
    mSweep = {.chapterId = mCurChapter,
              .barrierId = mCurBarrier,
              .level = barrier->level,
              .times = times,
              .cost = barrier->cost,
              .seconds = seconds,
              .totalSeconds = seconds * static_cast<float>(times)};
    mPayWithGold = payWithGold;
    sendRequest(kSweep, {{"guankaId", mCurBarrier}, {"times", times}, {"flag", payWithGold}});
    return true;
}

void ChapterController::handleStarReward(int starIndex) {
    if (isRequestPending(kStarReward)) return;  // the answer doesn't name its box
    mPendingStarBox = {mCurChapter, starIndex};
    sendRequest(kStarReward, {{"zhangjieId", mCurChapter}, {"starIndex", starIndex}});
}

int ChapterController::handlePreResetBarrier() {
    const int cost = BarrierModel::getInstance()->getBarrierResetCost(mCurBarrier);
    // Subtracted in 64 bits and then clamped, so that the difference can't overflow an int.
    return clampToInt(int64_t{MainModel::getInstance()->getMainParam().gold} - cost);
}

void ChapterController::handleResetBarrier() {
    sendRequest(kReset, {{"guankaId", mCurBarrier}});
}

// --- replies

ChapterController::ChapterController() {
    // This handler tests result and unpacks data itself, hence the unchecked route.
    routeUnchecked(kFightRecord, &ChapterController::procFightRecord);
    route(kStarReward, &ChapterController::procStarReward);
    route(kSweep, &ChapterController::procSweep);
    route(kSweepSettlement, &ChapterController::procSettlement);
    route(kReset, &ChapterController::procReset);
}

void ChapterController::procFightRecord(const Json::Value& root) {
    if (!json::getBool(root, "result")) {
        CustomPop::show(json::getString(root, "msg"));
        return;
    }
    // These three are taken before procChapterListData replaces the record; the last is a full
    // copy, to compare with the new one.
    const bool isFirst = !model().isRecordLoaded();
    const int opened = model().getOpenedCount(mCurChapter);
    const tagFightRecordChapterStory before = model().getRecord();
    procChapterListData(json::get(json::get(root, "data"), "fightRecord"));
    if (mMap && isFirst) jump2ChapterBarrier();
    // Loaded anew below an open page, which keeps its place unless there is a new one.
    if (mCurBarrier == -1 || model().getRecord() == before) return;
    // More opened barriers than before count as a return from battle, which lets the selection go
    // on to the new one. Any other change keeps the selected barrier.
    showPageAnew(mCurBarrier,
                 model().getOpenedCount(mCurChapter) > opened ? JUMP_FROM_BATTLE : JUMP_FROM_SOURCE);
}

void ChapterController::procStarReward(const Json::Value& data) {
    const Json::Value& changes = json::get(data, "changeInfo");
    // Merged before the chapter is compared, so the gifts arrive even if the reply doesn't fit the
    // pending box.
    mergeChanges(changes, {Change::Player, Change::Items, Change::Heroes});
    const int chapterId = json::getInt(data, "zhangjieId");
    if (chapterId != mPendingStarBox.chapterId) return;
    const bool isShown = chapterId == mCurChapter;
    // The exchange empties the pending box, so a second reply for this chapter would no longer
    // match and would mark nothing.
    model().updateGetStarRewardResult(chapterId, std::exchange(mPendingStarBox, {}).index, isShown);
    if (isShown) model().updateStarReward(chapterId);
    model().updateChapterStoryState();
}

void ChapterController::procSweep(const Json::Value& data) {
    mSweep.sweeping = true;
    model().updateSweepState(mSweep);
    if (mPayWithGold == 1)
        TalkingData::onPurchase("付费扫荡", json::getInt(data, "times"),
                                BarrierModel::getInstance()->getSweepPrice());
    procSettlement(data);
}

void ChapterController::procSettlement(const Json::Value& data) {
    const int times = std::max(0, json::getInt(data, "times"));
    mSweepResults.clear();
    for (auto& battle : json::getArray(data, "cleanUpItemList")) {
        const int number = static_cast<int>(mSweepResults.size()) + 1;
        if (number > times) break;
        tagSweepSettlement& result = mSweepResults.emplace_back();
        result.barrierId = mSweep.barrierId;
        result.number = number;
        result.coin = json::getInt(battle, "coin");
        result.exp = json::getInt(battle, "exp");
        const Json::Value& items = json::get(battle, "itemlist");
        // A battle without an item object keeps its coins and experience; getMemberNames must not
        // be called on an array or a plain value.
        if (!items.isObject()) continue;
        for (auto& item : items.getMemberNames())
            result.items.emplace_back(leadingInt(item), json::getInt(items, item.c_str()));
    }

    mergeChanges(data, {Change::Heroes, Change::Player});
    model().updateChapterDetail(mCurChapter);
    // Here times is the running total of the sweep, and only its growth is passed on: a reply with
    // 3 followed by one with 5 adds 3, then 2. This has to come before counted is overwritten.
    model().updateFightRecordFromBarrier(mSweep.barrierId, 3, std::max(0, times - mSweep.counted));
    mSweep.counted = times;
    ToolModel* tools = ToolModel::getInstance();
    tools->updateBackpackUsedCount(json::getInt(data, "pkgUsesize"), json::getInt(data, "pkgsize"));
    tools->updateToolJsonData(json::get(data, "itemList"));

    // The results are shown one after the other.
    mShownResults = 1;
    // At least one tick is asked for even without results, because procSweepSettlement is what
    // ends the sweep. The short delay brings the first result almost at once.
    engine::Director::getInstance().getScheduler().schedule(
        this, kRevealTimer, [this](float seconds) { procSweepSettlement(seconds); },
        {.interval = BarrierModel::getInstance()->getSweepTime(),
         .times = std::max(1, static_cast<int>(mSweepResults.size())),
         .delay = 0.001f});
}

void ChapterController::procSweepSettlement(float) {
    // Each tick passes on the results so far, one more than the last. With 3 results the third
    // tick raises mShownResults to 4, which is above the size and ends the sweep; with none the
    // first tick does.
    const size_t count = std::min(mShownResults, mSweepResults.size());
    model().updateSweepSettlement({mSweepResults.begin(), mSweepResults.begin() + count});
    ++mShownResults;
    engine::logInfo("campaign", "+++++++++++++++++ sweep %zu, size = %zu", mShownResults, count);
    if (mSweepResults.size() >= mShownResults) return;
    mSweep.sweeping = false;
    mSweep.counted = 0;
    model().updateSweepState(mSweep);
}

void ChapterController::procReset(const Json::Value& data) {
    const int barrierId = json::getInt(data, "guankaId");
    MainModel::getInstance()->updateData(data);
    // The cost is asked for before the count of resets goes up, so that it belongs to this reset
    // and not to the next.
    TalkingData::onPurchase("重置剧情关", 1, BarrierModel::getInstance()->getBarrierResetCost(barrierId));
    model().updateBarrierResetCount(barrierId);
}
