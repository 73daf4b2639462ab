/*
 * Builds the scene around a LayerTowerMain for the given page, keeps isPush in a static, and
 * starts a guide on entering.
 */
#include "modes/tower/SceneTower.h"

#include "guide/GuideManager.h"
#include "modes/tower/LayerTowerMain.h"

namespace {
constexpr int kChooserGuide = 10019;
}

bool SceneTower::init(TOWER_TYPE page, bool isPush) {
    mIsPushScene = isPush;
    return initWith([page, isPush] { return LayerTowerMain::create(page, isPush); }, "main_2", "");
}

void SceneTower::onEnter() {
    GuideManager::getInstance()->startGuide(kChooserGuide);
}
