/*
 * Replaces the running scene with the list's instead of stacking it on top.
 */
#include "engine/scene/Director.h"
#include "events/timed/MarvellousActiveScene.h"
#include "ui/Screens.h"

void Screens::enterMarvellousActive() {
    engine::Director::getInstance().replaceScene(MarvellousActiveScene::create());
}
