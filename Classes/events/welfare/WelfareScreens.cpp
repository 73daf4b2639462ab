/*
 * Enters the welfare hall by replacing the running scene with a newly created OperateActScene.
 */
#include "engine/scene/Director.h"
#include "events/welfare/OperateActScene.h"
#include "ui/Screens.h"

void Screens::enterOperateAct() {
    engine::Director::getInstance().replaceScene(OperateActScene::create());
}
