/// The shared busy indicator: one at most, over everything, gone by itself after 45 seconds.
#pragma once

#include "engine/scene/ColorLayer.h"

namespace engine {
class Sprite;
}

class LayerWaiting : public engine::ColorLayer {
public:
    /// Shows of several callers don't add up: the first hide takes it away.
    static void showWaiting();
    static void hideWaiting();
    static bool isShown() { return mLayerWaiting && mLayerWaiting->isOnStage(); }
    static LayerWaiting* create() { return engine::create<LayerWaiting>(); }

    bool init() override;
    void onEnter() override;

private:
    void timerKillWaiting(float);

    static engine::Own<LayerWaiting> mLayerWaiting;
    engine::Sprite* mRing = nullptr;
};
