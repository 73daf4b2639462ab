/// The maze: a road on which every step brings an event, told in a talk box; and the treasure maps found there.
#pragma once

#include <functional>

#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "modes/maze/IMazeView.h"
#include "modes/maze/LayerMazeLimitBuy.h"
#include "modes/maze/LayerMazeLimitBuyItem.h"
#include "ui/boxes/ModalLayer.h"
#include "ui/kit/AccountView.h"

class MazeCardPanel;
class RowData;

class LayerMaze : public ModalLayer,
                  public Observer,
                  public TimeStampListener,
                  public HasPlaces,
                  public IMazeView,
                  public IMazeLimitBuyItemObserver,
                  public IMazeLimitBuyObserver {
public:
    static LayerMaze* create(bool pushed) { return engine::create<LayerMaze>(pushed); }
    bool init(bool pushed);
    ~LayerMaze() override;

    void onEnter() override;
    void onExit() override;
    void update(float) override;
    void updateSelf(void* param) override;
    void timeOut() override;
    std::vector<int> getPlace() const override { return {mRoadState != RoadState::Arriving}; }
    void goTo(const std::vector<int>& place) override;

    void onGetAllMazesResult(const int& result) override;
    void onRandomRoadResult(const int& result) override;
    void onRewardResult(_Maze_ReWard_Show reward) override;
    void onOpenBoxResult(const int& boxId) override;
    void onOpenUnCompleteBoxResult(const int& boxId) override;
    void onOpenBoxEndResult() override;
    void onRewardOpenCardResult(ChoosedItemReward card) override;
    void gotoFirst() override;

    void onMazeLimitClicked() override;
    void onMazeLimitBuyEnd() override;
    void onMazeLimitBuyWait() override;

private:
    using ModalLayer::init;
    enum class RoadState { Arriving, Free, Event };

    // LayerMaze.cpp: the window and the road.
    void initLayout();
    void leave();
    void setNotice(const std::string& text);
    void setTalkInfo(const std::string& name, const std::string& text);
    void updateMazeInfo();
    void showMapTips(const RowData& map, int index);
    void startCountDown(int seconds);
    /// Whether a touch on the talk box leads on; its arrow says so.
    bool canTalkOn() const;
    void onBtnTalkNext();
    void onMainClicked();
    void goAnimition();
    void showRoad();
    void continueOnRoad();
    void gotoFirstAfter(float seconds);
    /// Goes back to the road when the request is refused or given up.
    void await(int command);

    // LayerMazeEvents.cpp: what a step brings.
    void updateRandomInfo(int eventId);
    void hengFuAnimition(const char* banner, std::function<void()> then);
    void showCharacter(const RowData& event, std::function<void()> then);
    void talkEvent(const RowData& event);
    void meetEvent();
    void onChallenge();
    void onDetour();
    void fight();
    void boxEvent(int mapId);
    void addChooseCardPanel(int boxId);
    void showLimitBuyItem();
    void showLimitBuy(int secondsLeft, engine::Vec2 from);
    const RowData* getEventInHand() const;

    engine::Widget* mRoot = nullptr;
    engine::Widget* mOffers = nullptr;
    engine::Weak<MazeCardPanel> mCardPanel;
    engine::Weak<LayerMazeLimitBuyItem> mOfferIcon;
    engine::Weak<LayerMazeLimitBuy> mOfferPopup;
    engine::Vec2 mNextHome;
    RoadState mRoadState = RoadState::Arriving;
    int mEventInHand = 0;
    bool mEventDone = true;  ///< what is on the screen is settled: a touch on the talk box goes on
    bool mWalking = false;
    bool mIsPushed = false;
};
