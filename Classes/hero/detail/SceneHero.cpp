#include "hero/detail/SceneHero.h"

#include "engine/anim/ArmatureData.h"
#include "engine/ui/LayoutReader.h"
#include "hero/detail/LayerHero.h"

bool SceneHero::init(int heroId) {
    LayerHero* layer = LayerHero::create();
    if (!initWith(layer)) return false;
    layer->showHeroList(heroId);
    return true;
}

void SceneHero::onExit() {
    engine::ArmatureCache::removeAll();
    engine::LayoutReader::destroyInstance();
}
