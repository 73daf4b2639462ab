/// The scene of the tower and the trial.
#pragma once

#include "modes/tower/TowerRecords.h"
#include "ui/kit/ScreenScene.h"

class SceneTower : public ScreenScene {
public:
    static SceneTower* create(TOWER_TYPE page, bool isPush) {
        return engine::create<SceneTower>(page, isPush);
    }
    bool init(TOWER_TYPE page, bool isPush);
    void onEnter() override;

    /// How the last one was opened: a battle replaces it, and builds it again in the same way.
    static inline bool mIsPushScene = false;

private:
    using ScreenScene::init;
};
