/*
 * Hosts the gallery's layer and, when left, empties the armature cache and drops the layout
 * reader's instance.
 */
#include "hero/gallery/SceneAllHero.h"

#include "engine/anim/ArmatureData.h"
#include "engine/ui/LayoutReader.h"
#include "hero/gallery/LayerAllHero.h"

bool SceneAllHero::init() {
    return initWith([] { return LayerAllHero::create(); });
}

void SceneAllHero::onExit() {
    engine::ArmatureCache::removeAll();
    engine::LayoutReader::destroyInstance();
}
