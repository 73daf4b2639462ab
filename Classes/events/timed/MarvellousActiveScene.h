/// The scene of the list of timed activities.
#pragma once

#include "events/timed/MarvellousActiveLayer.h"
#include "ui/kit/ScreenScene.h"

class MarvellousActiveScene : public ScreenScene {
public:
    static MarvellousActiveScene* create() { return engine::create<MarvellousActiveScene>(); }

    bool init() override {
        return initWith([] { return MarvellousActiveLayer::create(); });
    }
};
