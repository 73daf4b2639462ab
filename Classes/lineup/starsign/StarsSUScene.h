/// The scene of the star sign.
#pragma once

#include "ui/kit/ScreenScene.h"

class StarsSUScene : public ScreenScene {
public:
    static StarsSUScene* create(bool isPushed) { return engine::create<StarsSUScene>(isPushed); }
    bool init(bool isPushed);

private:
    using ScreenScene::init;
};
