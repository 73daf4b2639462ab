/// The plunder's scene. It lives on below the battles that it starts.
#pragma once

#include "ui/kit/ScreenScene.h"

class SceneRob : public ScreenScene {
public:
    /// `pushed`: its back button returns to the scene below, not to the city.
    static SceneRob* create(bool pushed) { return engine::create<SceneRob>(pushed); }
    bool init(bool pushed);
    void onEnter() override;

private:
    using ScreenScene::init;
};
