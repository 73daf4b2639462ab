/*
 * Opens SceneRob, either replacing the running scene with false or stacked above it with true.
 */
#include "engine/scene/Director.h"
#include "modes/plunder/SceneRob.h"
#include "ui/Screens.h"

using engine::Director;

void Screens::enterRob() {
    Director::getInstance().replaceScene(SceneRob::create(false));
}

void Screens::pushRob() {
    Director::getInstance().pushScene(SceneRob::create(true));
}
