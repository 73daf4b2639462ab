/// The maze's scene. It lives on below the battles that it starts.
#pragma once

#include "modes/maze/LayerMaze.h"
#include "ui/kit/ScreenScene.h"

class SceneMaze : public ScreenScene {
public:
    /// `pushed`: its back button returns to the scene below, not to the city.
    static SceneMaze* create(bool pushed) { return engine::create<SceneMaze>(pushed); }
    bool init(bool pushed) {
        return initWith([pushed] { return LayerMaze::create(pushed); }, "chapter_3");
    }

private:
    using ScreenScene::init;
};
