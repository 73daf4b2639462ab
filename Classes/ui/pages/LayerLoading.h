/// The picture that hides the stage while the next screen is made ready: a background, a tip and a blinking
/// mark. It takes every touch.
#pragma once

#include "engine/scene/Layer.h"

class LayerLoading : public engine::Layer {
public:
    static LayerLoading* create() { return engine::create<LayerLoading>(); }
    bool init() override;
    void onExit() override;
};
