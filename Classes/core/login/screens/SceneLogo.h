/// The first scene: the maker's logo.
#pragma once

#include "engine/scene/Scene.h"

class SceneLogo : public engine::Scene {
public:
    static SceneLogo* create() { return engine::create<SceneLogo>(); }
    bool init() override;
};
