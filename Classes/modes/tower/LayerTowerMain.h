/// The choice between tower and trial, over which the page of either is laid.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "modes/tower/TowerRecords.h"
#include "ui/kit/AccountView.h"

namespace engine {
class Widget;
}

class LayerTowerMain : public engine::Layer, public Observer, public HasPlaces {
public:
    static LayerTowerMain* create(TOWER_TYPE page, bool isPush) {
        return engine::create<LayerTowerMain>(page, isPush);
    }
    bool init(TOWER_TYPE page, bool isPush);
    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override { return {mPage ? mShown : TOWER_CHOOSER}; }
    void goTo(const std::vector<int>& place) override { openPage(TOWER_TYPE(place.front())); }

private:
    using Layer::init;

    void openPage(TOWER_TYPE page);
    void showChooser();
    /// Null takes it off.
    void showSweepBadge(const char* picture);

    engine::Widget* mRoot = nullptr;
    engine::Weak<engine::Node> mPage;
    TOWER_TYPE mShown = TOWER_CHOOSER;  ///< the page opened last
    bool mFirstEnter = true;
};
