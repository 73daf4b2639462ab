/// The barrier page: a chapter's barriers at one difficulty as a strip of cards, and what can be done at the
/// selected one.
#pragma once

#include <map>

#include "campaign/barrier/StarBoxes.h"
#include "core/Observer.h"
#include "engine/scene/Layer.h"

namespace engine {
class ScrollView;
}
class BarrierNode;
class VipBuyPanels;

class LayerBarrier : public engine::Layer, public Observer {
public:
    /// Of the chapter that the controller shows; null when there is none.
    static LayerBarrier* create() { return engine::create<LayerBarrier>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;

    // For the sweep dialog.
    void updatePower(int power);
    void updateDayCount();
    /// The day's battles are used up: offers a reset, or the VIP level that allows one.
    void checkBuyCondition();

private:
    ~LayerBarrier() override;
    void initUI();
    void initStrip();
    engine::Armature* addGlow(const std::string& file, engine::Node* beside);
    void playEnterAnimation();
    void setFrameEnabled(bool enabled);
    void takeControllerBack();

    void updateChapterInfo(const tagUI_CHAPTER_DETAIL_PARAM& detail);
    void selectBarrierLv(BARRIER_LEVEL level);
    void updateBarrierList(const tagUI_BARRIER_LIST_PARAM& list);
    int getNearestListed(int barrierId) const;
    void onBarrierSelected(int barrierId);
    void fixBarrierPosition(int barrierId);
    void updateBarrierInfo(const tagUI_BARRIER_INFO_PARAM& info);

    bool checkLeftTimesWithVip();
    bool checkSweepOpen(int times) const;
    void challenge();
    void sweep(int times);
    void reset();
    void goBack();

    engine::Widget* mRoot = nullptr;
    engine::ScrollView* mStrip = nullptr;
    std::array<engine::Button*, 2> mTabs{};  // by difficulty
    engine::Armature* mTabGlow = nullptr;
    engine::Armature* mFightAnimation = nullptr;
    VipBuyPanels* mResetPanels = nullptr;
    StarBoxes mStarBoxes;
    std::map<int, BarrierNode*> mCards;

    int mChapterId = -1;
    BARRIER_LEVEL mLevel = BARRIER_NORMAL;
    int mSelected = -1;
    tagUI_BARRIER_INFO_PARAM mInfo;  // of the selected one
    bool mFirstEnter = true;
    bool mKeepMusic = true;
};
