/// The shared busy indicator: one at most, over everything, gone by itself after 45 seconds. While the game server
/// owes a reply, it goes on from scene to scene.
#pragma once

#include "engine/scene/ColorLayer.h"

class LayerWaiting : public engine::ColorLayer {
public:
    /// Shows of several callers don't add up: the first hide takes it away.
    static void showWaiting();
    static void hideWaiting();
    /// For a scene that is made with requests which it can do without: the sign doesn't follow onto it.
    static void stayBehind();
    static LayerWaiting* create() { return engine::create<LayerWaiting>(); }

    bool init() override;
    void onExit() override;

private:
    static void followScene();
    void timerKillWaiting(float);

    static engine::Own<LayerWaiting> mLayerWaiting;
    bool mStaysBehind = false;
};
