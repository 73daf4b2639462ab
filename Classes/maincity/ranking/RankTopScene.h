/// The scene of the leaderboards.
#pragma once

#include "maincity/ranking/RankTopLayer.h"
#include "ui/kit/ScreenScene.h"

class RankTopScene : public ScreenScene {
public:
    /// The caller pushes it or lets it replace the running scene, as he says here.
    static RankTopScene* createScene(bool isPush) { return engine::create<RankTopScene>(isPush); }
    bool init(bool isPush) {
        return initWith([isPush] { return RankTopLayer::create(isPush); }, "main_1", "");
    }

private:
    using ScreenScene::init;
};
