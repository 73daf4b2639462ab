/// What one hit, tick or heal came to: a word and a number that pop up over the fighter and float away.
#pragma once

#include "battle/rules/FightTypes.h"
#include "engine/scene/Node.h"

class UIFighterDamage : public engine::Node {
public:
    static UIFighterDamage* create(int value, RESULT_STATE state) {
        return engine::create<UIFighterDamage>(value, state);
    }
    bool init(int value, RESULT_STATE state);
    /// Loads all words and digits now, not with the first hit.
    static void preload();

    void onEnterTransitionDidFinish() override;

private:
    using Node::init;
    float mPeakScale = 1.5f;
};
