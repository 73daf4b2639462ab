/// The window of daily tasks and achievements: claims those that are done, and leads to where the others are.
#pragma once

#include "core/Observer.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/PopupLayer.h"

namespace engine {
class ScrollView;
}
class MainTaskParam;

class MainTaskLayer : public PopupLayer, public Observer, public HasPlaces {
public:
    /// To be added to the city's scene.
    static MainTaskLayer* create() { return engine::create<MainTaskLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override { return {mTab}; }
    void goTo(const std::vector<int>& place) override { switchTab(static_cast<TAB_TAG>(place[0]), false); }

private:
    enum TAB_TAG { TAB_NONE = 0, TAB_DAILY = 1, TAB_ACHIEVEMENT = 2 };

    void switchTab(TAB_TAG tab, bool rebuild);
    void updateTaskFlag();
    void initList();
    void onGotoClicked(int interface);
    static void showPopReward(const MainTaskParam& task);

    engine::ScrollView* mList = nullptr;
    TAB_TAG mTab = TAB_NONE;
};
