/// A skill that fires by itself on an event of the battle, and may turn its owner into a monster.
#pragma once

#include "battle/rules/skills/AbstractSkill.h"

class TriggerSkill : public AbstractSkill {
public:
    static TriggerSkill* create(int skillId);
    using AbstractSkill::onAttack;

    bool init(int skillId) override;
    void onAttack() override;

    /// Has fired and isn't armed again yet.
    bool isTrigger() const { return mTriggered; }

    /// Fires before anybody's turn, at the start of the battle or of a round.
    bool strikesFirst() const { return mTriTyp == TRIGGER_ROUND_START || mTriTyp == TRIGGER_FIGHT_START; }

    // One test for each event. The first four use the skill at once when it fires, the others leave that to
    // the state machine.
    bool triggerFightStart();
    bool triggerRound();
    bool triggerRoundStart();
    bool triggerBeforeAttack(AbstractSkill* skill);
    bool triggerRoundBeforeEnemy();
    bool triggerTargetDead(AbstractSkill* skill);
    bool triggerHitCount();

    /// Arms the skill again, if it is of a kind that fires every round.
    void onRoundEnd();

private:
    enum TRIGGER_TYPE : int {
        TRIGGER_ROUND_START = 1,
        TRIGGER_TARGET_DEAD = 2,
        TRIGGER_FIGHT_START = 3,
        TRIGGER_HIT_COUNT = 4,
        TRIGGER_BEFORE_ATTACK = 5,
        TRIGGER_ROUND_BEFORE_ENEMY = 6,
        TRIGGER_ROUND = 7,
    };

    TriggerSkill() : AbstractSkill(SKILL_TRIGGER) {}
    bool isArmed(TRIGGER_TYPE type) const { return mTriTyp == type && !mTriggered; }
    bool fireIf(bool due);

    int mTriTyp = -1;
    int mTriAmn = -1;  ///< the round or the hit count that it waits for
    bool mTriggered = false;
    int mMoster = -1;  ///< the monster that the owner turns into
    int mSkin = -1;
};
