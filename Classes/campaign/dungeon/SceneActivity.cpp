#include "campaign/dungeon/SceneActivity.h"

#include "campaign/dungeon/LayerActivity.h"
#include "guide/GuideManager.h"

namespace {

constexpr int kDungeonGuide = 10015;

}  // namespace

bool SceneActivity::init(bool pushed) {
    return initWith([pushed] { return LayerActivity::create(pushed); });
}

void SceneActivity::onEnter() {
    GuideManager::getInstance()->startGuide(kDungeonGuide);
}
