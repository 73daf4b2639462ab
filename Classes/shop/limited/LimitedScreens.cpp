#include "engine/scene/Director.h"
#include "shop/limited/LimitTimeHeroScene.h"
#include "ui/Screens.h"

void Screens::enterLimitTimeHero() {
    engine::Director::getInstance().replaceScene(LimitTimeHeroScene::create());
}
