/// The impact of a skill on one target: its events deliver the hits.
#pragma once

#include "battle/stage/UIAbstractSkillEffect.h"

class UIActSkillEffect : public UIAbstractSkillEffect {
public:
    /// To be added to the stage.
    static UIActSkillEffect* create(const tagSKILL_PARAM& attack, const tagSKILL_EFFECT& effect,
                                    UIFighter* target, bool isFinal);
    /// Puts one on each target. With the attack's last hit the last of them is final, if it may be.
    static void strikeAll(const tagSKILL_PARAM& attack, const tagSKILL_EFFECT& effect, bool mayBeFinal);

    void onEnter() override;

private:
    void onEvent(const std::string& name);
    void doFinal();
    void onEnd();

    HarmParam mHarm;
    bool mStarted = false;
};
