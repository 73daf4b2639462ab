#include "engine/scene/Director.h"
#include "shop/draw/SceneTakeCard.h"
#include "ui/Screens.h"

void Screens::enterTakeCard() {
    engine::Director::getInstance().replaceScene(SceneTakeCard::create(false));
}

void Screens::pushTakeCard() {
    engine::Director::getInstance().pushScene(SceneTakeCard::create(true));
}
