/// The campaign's state: the chapters, how far the player has come, and which barrier opens after which.
#pragma once

#include <set>
#include <string>

#include "campaign/CampaignEvents.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "engine/base/Geometry.h"

/// How the barrier page chooses when it opens at a certain barrier.
enum CHAPTER_JUMP_TYPE : int {
    JUMP_FROM_BATTLE = 0,  ///< the next one, when that one is passed
    JUMP_FROM_SOURCE = 1,  ///< that one
};

/// Events: OBS_PARAM_TYPE_CM.
class ChapterModel : public Singleton<ChapterModel>, public Observable {
public:
    // From the tables, by chapter.
    void updateChapterInfo(std::map<int, tagChapterInfo> chapters);
    void updateChapterPosInfo(std::map<int, tagChapterPos> positions);
    engine::Vec2 getChapterPos(int chapterId) const;

    // The player's progress.
    void updateFightRecord(tagFightRecordChapterStory record);
    bool isRecordLoaded() const { return mRecordLoaded; }
    const tagFightRecordChapterStory& getRecord() const { return mRecord; }
    /// The latest chapter and barrier, and all that are open.
    void getFightRecordData(tagFightRecordChapterStory& out) const;
    int getLatestChapter() const { return mRecord.curChapter; }
    int getLatestBarrier() const { return mRecord.curBarrier; }
    /// Null when the barrier isn't open.
    const tagFightRecordBarrier* findRecord(int barrierId) const;
    /// The chapter's last open barrier; null when it has none.
    const tagFightRecordBarrier* findLastOpened(int chapterId) const;
    int getOpenedCount(int chapterId) const;
    bool openBarrier(int barrierId);
    /// Gives the barrier after this one, across chapters. False when there is none.
    bool getNextBarrier(int barrierId, int& next) const;
    /// A battle or so many sweeps at once; 0 stars is a defeat.
    void updateFightRecordFromBarrier(int barrierId, int stars, int times);
    void checkCurChapterAndBarrier(int barrierId);
    bool isBarrierPassed(int barrierId) const;
    bool isFinished() const { return mRecord.finished; }

    /// 1 when the player may fight there so many times, else 0 with the reason. Of the reasons, missing
    /// stamina has no text: the offer to buy some opens. `recordOnly` asks only whether the barrier is open.
    int isBarrierAllowed(int chapterId, int barrierId, int times, std::string& msg, bool recordOnly) const;

    // Battles a day. Resets begin the count anew; the VIP level says how many can be bought.
    int getBarrierLeftTimes(int barrierId) const;
    void updateBarrierResetCount(int barrierId);
    int getCurMaxTimes() const;
    int getNextValidVip(int& count) const;
    /// The lowest VIP level that may sweep.
    int getVipLvBySweepFunc() const;

    // Barriers and their difficulties.
    BARRIER_LEVEL getBarrierLv(int barrierId) const;
    int getBarrierCount(int chapterId) const;
    int getBarrierCountWithLv(int chapterId, BARRIER_LEVEL level) const;
    /// A barrier's place among those of its difficulty, from 1 on.
    int getBarrierLogicOrder(int barrierId) const;
    bool getChapterNewLv(int chapterId) const;
    void resetChapterNewLv(int chapterId) { mNewLevel.erase(chapterId); }

    // The three star boxes of a chapter, 1 to 3.
    /// The stars that the box asks for, −1 when there is none; its gifts are added to the list.
    int getStarRewardsByLv(int chapterId, int index, ItemAmounts& rewards) const;
    bool isGetStarReward(int chapterId, int index) const;
    /// Tells of the box when its chapter is the one that is shown.
    void updateGetStarRewardResult(int chapterId, int index, bool isShown);

    // What the screens show.
    void updateChapterStoryBase();
    void updateChapterStoryState();
    void updateChapterDetail(int chapterId);
    void selectBarrierLevel(BARRIER_LEVEL level);
    void updateBarrierList(tagUI_BARRIER_LIST_PARAM& param);
    void updateStarReward(int chapterId);
    int getMusicNameIndex(int chapterId) const;
    void setJumpType(CHAPTER_JUMP_TYPE type) { mJumpType = type; }
    CHAPTER_JUMP_TYPE getJumpType() const { return mJumpType; }
    void updateUI(OBS_PARAM_TYPE_CM event, EventData data);

    // The sweep that runs.
    void updateSweepState(const tagSweepState& state);
    const tagSweepState& getSweepState() const { return mSweepState; }
    void updateSweepSettlement(std::vector<tagSweepSettlement> results);

private:
    friend class Singleton<ChapterModel>;
    ChapterModel() = default;
    tagFightRecordBarrier* editRecord(int barrierId);
    const tagChapterInfo* findChapter(int chapterId) const;
    int countStars(int chapterId) const;
    int countClaimedBoxes(int chapterId) const;
    void openChapterAfter(int chapterId, bool& opened);

    std::map<int, tagChapterInfo> mChapters;
    std::map<int, tagChapterPos> mPositions;
    tagFightRecordChapterStory mRecord;
    bool mRecordLoaded = false;
    tagSweepState mSweepState;
    std::map<int, tagUI_STAR_REWARD_PARAM> mStarRewards;
    std::set<int> mNewLevel;  // chapters with a difficulty that the player hasn't looked at
    CHAPTER_JUMP_TYPE mJumpType = JUMP_FROM_BATTLE;
};
