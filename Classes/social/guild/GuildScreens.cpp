/*
 * Opens the guild list or the player's own guild, each as a new scene replacing the running one.
 */
#include "engine/scene/Director.h"
#include "social/guild/hall/MyGroupScene.h"
#include "social/guild/list/JoinGroupScene.h"
#include "ui/Screens.h"

void Screens::enterJoinGroup() {
    engine::Director::getInstance().replaceScene(JoinGroupScene::create());
}

void Screens::enterMyGroup() {
    engine::Director::getInstance().replaceScene(MyGroupScene::create());
}
