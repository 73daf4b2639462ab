/// The scene of the card draws, in the city's inn.
#pragma once

#include "shop/draw/LayerTakeCard.h"
#include "ui/kit/ScreenScene.h"

class SceneTakeCard : public ScreenScene {
public:
    static SceneTakeCard* create(bool pushed) { return engine::create<SceneTakeCard>(pushed); }
    bool init(bool pushed) {
        return initWith([pushed] { return LayerTakeCard::create(pushed); }, "store_1");
    }

private:
    using ScreenScene::init;
};
