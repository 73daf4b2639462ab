/// The friends window on a scene of its own, for those who come from outside the city.
#pragma once

#include "social/friends/LayerFriend.h"
#include "ui/kit/Layouts.h"
#include "ui/kit/ScreenScene.h"

class SceneFriend : public ScreenScene {
public:
    static SceneFriend* create() { return engine::create<SceneFriend>(); }

    bool init() override {
        if (!initWith([] { return LayerFriend::create(); }, "", "")) return false;
        const engine::Size size = getContentSize();
        addPicture(this, kHallBackdrop, {size.width / 2, size.height / 2}, -1);
        return true;
    }
};
