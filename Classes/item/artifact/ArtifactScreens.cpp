/*
 * Replaces the running scene with a new artifact scene.
 */
#include "engine/scene/Director.h"
#include "item/artifact/ArtifactScene.h"
#include "ui/Screens.h"

void Screens::enterArtifact() {
    engine::Director::getInstance().replaceScene(ArtifactScene::create());
}
