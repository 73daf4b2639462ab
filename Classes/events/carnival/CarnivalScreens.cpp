#include "engine/scene/Director.h"
#include "events/carnival/NewAreaActivityScene.h"
#include "ui/Screens.h"

void Screens::enterNewAreaActivity() {
    engine::Director::getInstance().replaceScene(NewAreaActivityScene::create());
}
