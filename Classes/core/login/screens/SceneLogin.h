/// The login: where every game begins and every logout ends.
#pragma once

#include "engine/scene/Scene.h"

class LayerLogin;

class SceneLogin : public engine::Scene {
public:
    static SceneLogin* create() { return engine::create<SceneLogin>(); }
    bool init() override;

private:
    LayerLogin* mLayer = nullptr;
};
