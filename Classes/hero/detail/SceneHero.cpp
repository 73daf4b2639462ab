/*
 * Builds the hero screen around one LayerHero opened at the given hero, and on leaving drops
 * cached armatures and the layout reader.
 */
#include "hero/detail/SceneHero.h"

#include "engine/anim/ArmatureData.h"
#include "engine/ui/LayoutReader.h"
#include "hero/detail/LayerHero.h"

bool SceneHero::init(int heroId) {
    return initWith([heroId] {
        LayerHero* layer = LayerHero::create();
        if (layer) layer->showHeroList(heroId);
        return layer;
    });
}

void SceneHero::onExit() {
    engine::ArmatureCache::removeAll();
    engine::LayoutReader::destroyInstance();
}
