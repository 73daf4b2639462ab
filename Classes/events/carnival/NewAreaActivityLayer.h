/// The carnival's screen: seven days, each with three tabs of tasks and a discount pack.
#pragma once

#include "Utils/ItemCount.h"
#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

namespace engine {
class ScrollView;
}
struct NewAreaActivityData;

class NewAreaActivityLayer : public engine::Layer,
                             public Observer,
                             public TimeLocalListener,
                             public HasPlaces {
public:
    static NewAreaActivityLayer* create() { return engine::create<NewAreaActivityLayer>(); }

    bool init() override;
    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;
    void timeTick(int seconds) override;
    std::vector<int> getPlace() const override { return {mDays.getSelected(), mTabs.getSelected()}; }
    void goTo(const std::vector<int>& place) override;

    /// "0天0小时0分59秒"
    static std::string formatTime(int seconds);
    /// Opens the screen that a task's `skip` names, if its gate lets the player through.
    static void goToOtherScene(int skip);

private:
    // From 1; 0 before the first is chosen.
    int getDay() const { return mDays.getSelected() + 1; }
    int getTab() const { return mTabs.getSelected() + 1; }

    void updateCurDayState();
    void openUITimer();
    void redraw();
    void showRedFlag();
    void updateBtnLabel();
    void updateScrollView();
    void fillRow(engine::Widget* row, const NewAreaActivityData& task);
    void updateBuyView();

    bool checkDayHasCome() const;
    void buyPack();
    void showGetReward();

    engine::Widget* mRoot = nullptr;
    engine::ScrollView* mList = nullptr;
    engine::Own<engine::Widget> mRow;
    TabRow mDays;
    TabRow mTabs;
    ItemCounts mClaimed;  ///< what the claim that is on its way will bring
};
