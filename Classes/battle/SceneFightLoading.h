/// The way into a battle. Whoever opens it sends the request for the fight; the scene waits for the fighters,
/// loads their pictures, and gives way to the battle.
#pragma once

#include "battle/rules/FightTypes.h"
#include "core/Observer.h"
#include "engine/scene/Scene.h"

class SceneFightLoading : public engine::Scene, public Observer {
public:
    static SceneFightLoading* create(FIGHT_TYPE type, int id) {
        return engine::create<SceneFightLoading>(type, id);
    }
    bool init(FIGHT_TYPE type, int id);
    void onEnter() override;
    void update(float) override;
    void updateSelf(void*) override { startAsyncLoading(); }

    /// Gives the preloader what the battle of the battle model will show.
    static void queueImages();

protected:
    ~SceneFightLoading() override;

private:
    using Node::init;
    void initFightType();
    void startAsyncLoading();

    FIGHT_TYPE mFightType = FIGHT_BARRIER;
    int mFightId = 0;
    bool mLoading = false;
    bool mLoaded = false;
};
