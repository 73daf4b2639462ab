/// A hero's card in the list of the line-up screen.
#pragma once

#include <vector>

#include "engine/ui/Button.h"
#include "lineup/formation/ComboStateIcons.h"
#include "lineup/formation/FormationTypes.h"

class UIToolHeader;

class HeroListNode : public engine::Button {
public:
    /// Null for a hero whom the player doesn't have.
    static HeroListNode* create(const tagUI_HERO_LIST_PARAM* hero) {
        return engine::create<HeroListNode>(hero);
    }
    bool init(const tagUI_HERO_LIST_PARAM* hero);

    void updateOnfieldState(bool onField);
    void updateSelected(bool selected);
    void updateCombo(const tagUI_HERO_LIST_PARAM* hero);
    /// A hero of one of these templates shows a mark in place of his rush skill.
    void updateActivityFlag(const std::vector<int>& templateIds);

private:
    using Button::init;
    void showFoot();

    tagUI_HERO_LIST_PARAM mHero;
    int mTemplateId = 0;
    UIToolHeader* mHead = nullptr;
    ComboStateIcons mStates;
    engine::Picture* mNotActivated = nullptr;
    engine::Picture* mSameHero = nullptr;
};
