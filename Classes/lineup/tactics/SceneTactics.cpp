/*
 * Hands the base scene a factory for the tactics layer and starts the screen's guide when the
 * scene is entered.
 */
#include "lineup/tactics/SceneTactics.h"

#include "guide/GuideManager.h"
#include "lineup/tactics/LayerTactics.h"

namespace {

constexpr int kGuide = 10051;

}  // namespace

bool SceneTactics::init(bool closeByPop) {
    return initWith([closeByPop] { return LayerTactics::create(closeByPop); }, "main_1", "");
}

void SceneTactics::onEnter() {
    GuideManager::getInstance()->startGuide(kGuide);
}
