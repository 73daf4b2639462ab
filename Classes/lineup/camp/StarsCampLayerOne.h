/// The selected star camp: its emblem with the five heroes, their stones, and the totals.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"

namespace engine {
class Widget;
}

class StarsCampLayerOne : public engine::Layer, public Observer {
public:
    static StarsCampLayerOne* create() { return engine::create<StarsCampLayerOne>(); }
    bool init() override;

    void updateSelf(void* param) override;

private:
    void initMid();
    void updateLeft();
    void updateMid();
    void updateRight();
    void jumpToOnHeroInfo(int place);

    engine::Widget* mRoot = nullptr;
    engine::Widget* mEmblem = nullptr;
};
