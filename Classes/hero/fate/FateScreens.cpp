/*
 * Pushes a newly created fate scene onto the director's scene stack.
 */
#include "engine/scene/Director.h"
#include "hero/fate/SceneHeroFate.h"
#include "ui/Screens.h"

void Screens::pushHeroFate() {
    engine::Director::getInstance().pushScene(SceneHeroFate::create());
}
