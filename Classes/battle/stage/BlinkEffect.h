/// The black and white flash over the whole screen with which a rush strikes home.
#pragma once

#include "engine/scene/Layer.h"

class BlinkEffect : public engine::Layer {
public:
    static BlinkEffect* create() { return engine::create<BlinkEffect>(); }
    bool init() override;
};
