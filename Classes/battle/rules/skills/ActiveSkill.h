/// A skill that costs its side's rage and then cools down for some rounds. Launched by the player or the AI,
/// it runs at the next turn of its side.
#pragma once

#include "battle/rules/skills/AbstractSkill.h"

class ActiveSkill : public AbstractSkill {
public:
    static ActiveSkill* create(int skillId);
    using AbstractSkill::onAttack;

    bool init(int skillId) override;
    bool onJudgeStart() override;
    void onAttack() override;

    /// Launched, and not yet used.
    bool isActived() const { return mActived; }
    bool isSpEnough() const;
    bool isReady() const;
    /// Pays the rage; does nothing unless the skill is ready.
    void launchSkill();
    void decreaseCD();
    int getSp() const { return mSp; }
    /// Rounds until it is ready again.
    int getCD() const { return mCd; }

private:
    ActiveSkill() : AbstractSkill(SKILL_ACTIVE) {}

    int mSp = -1;
    int mSklCd = -1;   // rounds that it cools down after each use
    int mAddTpy = -1;  ///< state that it leaves on the weakest target
    int mCd = 0;
    bool mActived = false;
    int mSTarTyp = -1;  ///< the second range, which gets a buff alone
    int mSRngmTyp = -1;
    int mSBufID = -1;
};
