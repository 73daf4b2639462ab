/// What goes before a skill's impact: a missile that flies to its target, or a spell that gathers in a place.
#pragma once

#include "battle/stage/UIAbstractSkillEffect.h"

class UIPreSkillEffect : public UIAbstractSkillEffect {
public:
    /// The values of "preTagTyp".
    enum Aim { OneForAll = 1, OneForEach = 2 };

    /// To be added to the stage.
    static UIPreSkillEffect* create(const tagSKILL_PARAM& attack, const tagSKILL_EFFECT& effect,
                                    UIFighter* target, bool isFinal);
    void onEnter() override;

private:
    void onEvent(const std::string& name);
    void startActEffect();
    void onEnd();
};
