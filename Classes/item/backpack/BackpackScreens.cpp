/*
 * Opens the backpack's scene, or stays put if creating it fails.
 */
#include "engine/scene/Director.h"
#include "item/backpack/SceneTool.h"
#include "ui/Screens.h"

void Screens::enterBackpack() {
    if (auto* scene = SceneTool::create()) engine::Director::getInstance().replaceScene(scene);
}
