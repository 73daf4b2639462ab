/// The campaign's link to the game server. It also knows where the campaign's screens are and where they are
/// to go, and checks what the player wants to fight, sweep or buy.
#pragma once

#include <string>

#include "campaign/CampaignRecords.h"
#include "core/Singleton.h"
#include "core/net/GameServerListener.h"

enum CHAPTER_JUMP_TYPE : int;  // campaign/ChapterModel.h
class ICampaignFrame;
class IChapterMap;
class LayerBarrier;

/// Why nothing can be swept; above 0 it is the number of sweeps.
enum SWEEP_REFUSAL : int {
    SWEEP_NO_TICKETS = -2,  ///< it can be paid with gold
    SWEEP_NO_POWER = -3,
    SWEEP_NO_TIMES = -4,
};

class ChapterController : public Singleton<ChapterController>, public GameServerListener {
public:
    static constexpr int kFightRecord = 14001;

    /// Entering the campaign: shows the progress, or asks the server for it.
    void handlePveData();
    void handleFightRecordData();
    /// Reads the tables, once a login.
    void initLocalData();

    // Where to go. Screens register themselves and must take themselves out.
    void setFrameView(ICampaignFrame* frame) { mFrame = frame; }
    ICampaignFrame* getFrameView() const { return mFrame; }
    void setChapterView(IChapterMap* map) { mMap = map; }
    IChapterMap* getChapterView() const { return mMap; }
    void setBarrierView(LayerBarrier* page);
    LayerBarrier* getBarrierView() const { return mBarrierPage; }
    void setDstChapter(int chapterId) { mDstChapter = chapterId; }
    void setDstBarrier(int barrierId) { mDstBarrier = barrierId; }
    void jump2ChapterBarrier();

    // The barrier page.
    void setCurChapter(int chapterId) { mCurChapter = chapterId; }
    int getCurChapter() const { return mCurChapter; }
    /// Unlike `onBarrierSelected`, it tells nobody.
    void setCurBarrier(int barrierId) { mCurBarrier = barrierId; }
    int getCurBarrier() const { return mCurBarrier; }
    bool handleChapterDetail();
    /// False when the player hasn't opened that difficulty yet.
    bool onBarrierLevelSelected(BARRIER_LEVEL level);
    void onBarrierSelected(int barrierId);
    /// With this barrier selected; from a battle, perhaps with the next.
    void showPageAnew(int barrierId, CHAPTER_JUMP_TYPE from);

    // The selected barrier.
    /// Its id when it may be fought, else −1 with the reason.
    int handleFight(std::string& msg);
    /// How many sweeps are possible, or a SWEEP_REFUSAL. The count is also given when only tickets are
    /// missing.
    int handlePreStartSweep(int times, std::string& msg, int& count);
    int getMaxSweepCount(int times, std::string& msg);
    bool handleStartSweep(int times, std::string& msg, int payWithGold);
    void handleStarReward(int starIndex);
    /// The gold that the next reset leaves; below 0 the player can't pay it.
    int handlePreResetBarrier();
    void handleResetBarrier();

private:
    friend class Singleton<ChapterController>;
    ChapterController();
    ~ChapterController() override;

    /// All its barriers are open and the last is passed.
    bool isChapterDone(int chapterId) const;
    void procChapterData();
    void procBarrierData();
    void procFightRecord(const Json::Value& root);
    void procChapterListData(const Json::Value& fightRecord);
    void procBarrierListData(const Json::Value& entry, tagFightRecordBarrier& out);
    void procStarReward(const Json::Value& data);
    void procSweep(const Json::Value& data);
    void procSettlement(const Json::Value& data);
    void procSweepSettlement(float);
    void procReset(const Json::Value& data);

    ICampaignFrame* mFrame = nullptr;
    IChapterMap* mMap = nullptr;
    LayerBarrier* mBarrierPage = nullptr;
    int mDstChapter = -1;
    int mDstBarrier = -1;
    int mCurChapter = -1;
    int mCurBarrier = -1;
    tagSweepState mSweep;
    std::vector<tagSweepSettlement> mSweepResults;
    size_t mShownResults = 0;
    int mPayWithGold = 0;
    struct {
        int chapterId = -1;
        int index = -1;
    } mPendingStarBox;
};
