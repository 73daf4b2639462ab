/// The city: where the player comes home to, and from where he goes everywhere.
#pragma once

#include "engine/scene/Scene.h"

class MainBuildingLayer;
class MainInfoLayer;

class MainCityScene : public engine::Scene {
public:
    static MainCityScene* create() { return engine::create<MainCityScene>(); }

    bool init() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;

    MainBuildingLayer* getMap() const { return mMap; }
    MainInfoLayer* getDisplay() const { return mDisplay; }

private:
    void startGuide();

    MainBuildingLayer* mMap = nullptr;
    MainInfoLayer* mDisplay = nullptr;
};
