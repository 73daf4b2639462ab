/// The scene of the line-up screen.
#pragma once

#include "engine/scene/Scene.h"
#include "lineup/formation/FormationTypes.h"

class SceneFormation : public engine::Scene {
public:
    static SceneFormation* create(Formation_Mode mode) { return engine::create<SceneFormation>(mode); }
    bool init(Formation_Mode mode);

private:
    using Scene::init;
};
