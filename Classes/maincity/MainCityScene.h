/// The city: where the player comes home to, and from where he goes everywhere.
#pragma once

#include "engine/scene/Scene.h"

class MainBuildingLayer;

class MainCityScene : public engine::Scene {
public:
    static MainCityScene* create() { return engine::create<MainCityScene>(); }

    bool init() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;

private:
    void initLogoutButton();
    void startGuide();

    MainBuildingLayer* mMap = nullptr;
};
