/// A hero's figure on a cell of the line-up screen. It stands on its feet; its colour reaches the skeleton.
#pragma once

#include "engine/scene/Node.h"
#include "lineup/formation/ComboStateIcons.h"
#include "lineup/formation/FormationTypes.h"

class FormationHero : public engine::Node {
public:
    /// Null for a hero whom the player doesn't have.
    static FormationHero* create(const tagUI_HERO_LIST_PARAM& hero) {
        return engine::create<FormationHero>(hero);
    }
    bool init(const tagUI_HERO_LIST_PARAM& hero);

    void updateCombo(const tagUI_HERO_LIST_PARAM& hero) { mStates.show(hero.preState, hero.postState); }

private:
    using Node::init;
    void addHpBar(float percent);

    ComboStateIcons mStates;
};
