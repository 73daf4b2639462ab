/// The plunder: the tools that can be put together, the chips of the chosen one, and the panels over both.
#pragma once

#include <functional>
#include <map>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"
#include "modes/plunder/RobController.h"
#include "modes/plunder/RobRecords.h"
#include "ui/kit/AccountView.h"

class UIToolHeader;

class LayerRob : public engine::Layer, public Observer, public HasPlaces {
public:
    static LayerRob* create(bool pushed) { return engine::create<LayerRob>(pushed); }
    bool init(bool pushed);
    void updateSelf(void* param) override;
    void onEnter() override;
    void onExit() override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

    /// Around the circle's centre, clockwise from the top; none for fewer than three or more than six.
    static std::vector<engine::Vec2> calcChipsPosition(size_t count);

private:
    using Layer::init;

    void ask();
    void initToolsAndChips();
    void selectTool(int toolId);
    void updateChips(bool fade);
    void updateChipsAfterAnimation();
    void chooseChip(int chipId, int held);
    void compose(ROB_COMPOSE_FLAG flag);
    void onCountDown(int seconds);
    void showTokens();

    // LayerRobPanels.cpp
    void initPanels();
    /// `done`: when it has popped in.
    static void openPanel(engine::Widget* panel, const std::function<void()>& done = nullptr);
    void showRob();
    /// Unless they are there.
    void askForEnemies();
    void showEnergy();
    void updateEnemy();
    void onRob(int enemyId);
    void onRobTen();
    void updateRobTenResult(const tagROB_TEN_RESULT& ten);
    void showDetail(int toolId);
    void showRest();
    void updateRobRecord(const std::vector<tagROB_RECORDS_INFO>& records);

    engine::Widget* mRoot = nullptr;
    engine::Widget* mChipView = nullptr;
    engine::Widget* mPnlRob = nullptr;
    engine::Widget* mPnlResult = nullptr;
    engine::Widget* mPnlDetail = nullptr;
    engine::Widget* mPnlRest = nullptr;
    engine::Widget* mPnlRecord = nullptr;
    std::map<int, UIToolHeader*> mToolIcons;
    int mSelectedTool = -1;
    int mSelectedChip = 0;
    int mResults = 0;  ///< of ten plunders each, shown so far
    bool mInTruce = false;
    bool mSkipNextEnter = true;
};
