/// Plays a piece of the story over the screen, and takes every touch until it is told.
#pragma once

#include <string>

#include "ui/boxes/ModalLayer.h"

class AnimationLayer : public ModalLayer {
public:
    static AnimationLayer* create(const std::string& armatureName, const std::string& movementName) {
        return engine::create<AnimationLayer>(armatureName, movementName);
    }
    bool init(const std::string& armatureName, const std::string& movementName);

private:
    using ModalLayer::init;
};
