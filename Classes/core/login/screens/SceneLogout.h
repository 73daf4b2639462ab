/// Leads from wherever the player is back to a fresh login, with nothing left of the role that was logged in.
#pragma once

#include "engine/scene/Scene.h"

class SceneLogout : public engine::Scene {
public:
    static SceneLogout* create() { return engine::create<SceneLogout>(); }
    /// Takes the place of the running scene.
    static void enter();
    bool init() override;
    void onEnter() override;
};
