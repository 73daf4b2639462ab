/// The way into the city: its pictures are loaded behind the loading screen, and what every screen of the
/// city reads is fetched.
#pragma once

#include "engine/scene/Scene.h"

class MainCityLoadingScene : public engine::Scene {
public:
    static MainCityLoadingScene* create() { return engine::create<MainCityLoadingScene>(); }

    bool init() override;
    void onEnter() override;
    void update(float) override;
    /// Whether the city can be entered, as far as the server is concerned.
    static bool hasData();

private:
    void preloadPictures();
    void fetchData();

    bool mPicturesLoaded = false;
};
