/// The selected star camp: its emblem with the five heroes, their stones, and the totals.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "ui/kit/AccountView.h"

namespace engine {
class Widget;
}

class StarsCampLayerOne : public engine::Layer, public Observer, public HasPlaces {
public:
    static StarsCampLayerOne* create() { return engine::create<StarsCampLayerOne>(); }
    bool init() override;

    void updateSelf(void* param) override;
    /// The camp, and the hero whose popup is open.
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    void showCamp();
    void initMid();
    void updateLeft();
    void updateMid();
    void updateRight();
    void jumpToOnHeroInfo(int place);

    engine::Widget* mRoot = nullptr;
    engine::Widget* mEmblem = nullptr;
};
