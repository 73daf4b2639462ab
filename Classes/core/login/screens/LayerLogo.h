/// Shows the maker's logo for two seconds and fades into the login.
#pragma once

#include "engine/scene/Layer.h"

class LayerLogo : public engine::Layer {
public:
    static LayerLogo* create() { return engine::create<LayerLogo>(); }
    bool init() override;
    void onEnter() override;

private:
    void finish();
};
