/// The choice between tower and trial, over which the page of either is laid.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "modes/tower/TowerRecords.h"

namespace engine {
class Widget;
}

class LayerTowerMain : public engine::Layer, public Observer {
public:
    static LayerTowerMain* create(TOWER_TYPE page, bool isPush) {
        return engine::create<LayerTowerMain>(page, isPush);
    }
    bool init(TOWER_TYPE page, bool isPush);
    void onEnter() override;
    void onExit() override;
    void updateSelf(void* param) override;

private:
    using Layer::init;

    void openPage(TOWER_TYPE page);
    /// Null takes it off.
    void showSweepBadge(const char* picture);

    engine::Widget* mRoot = nullptr;
    engine::Weak<engine::Node> mPage;
    TOWER_TYPE mFirstPage = TOWER_CHOOSER;
    bool mFirstEnter = true;
};
