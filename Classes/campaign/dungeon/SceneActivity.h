/// The scene of the daily activity dungeons.
#pragma once

#include "ui/kit/ScreenScene.h"

class SceneActivity : public ScreenScene {
public:
    static SceneActivity* create(bool pushed) { return engine::create<SceneActivity>(pushed); }
    bool init(bool pushed);
    void onEnter() override;

    /// Of the one that was on the stage last; it outlives it for the way back from a battle.
    static inline bool isPushScene = false;

private:
    using ScreenScene::init;
};
