/// A game of one empty scene, for a player who is to see only what a test puts there.
#pragma once

#include "engine/scene/Director.h"
#include "engine/system/Application.h"

class EmptyGame : public engine::Application {
public:
    bool applicationDidFinishLaunching() override {
        engine::Director::getInstance().runScene(engine::Scene::create());
        return true;
    }
    void applicationDidEnterBackground() override {}
    void applicationWillEnterForeground() override {}
};
