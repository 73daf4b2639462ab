/// The sign-in window: the month as a grid of rewards, beside the hero whose fragments it brings.
#pragma once

#include "core/Observer.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/PopupLayer.h"

namespace engine {
class ScrollView;
}

class LayerSign : public PopupLayer, public Observer, public HasPlaces {
public:
    static LayerSign* create() { return engine::create<LayerSign>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    void initScrollView();
    void showMonth();
    void setSignPanelList();
    void scrollToToday(int rows);
    void changSignPanelListItem(int position);
    void setGetHeroInfo();
    static void showPopReward();

    engine::ScrollView* mGrid = nullptr;
    int mToday = 0;  // the day whose row was brought into view
};
