/// The figure of one fighter. Shows what the rules have decided and decides nothing: its attacks, the hits
/// that it takes, its buffs, its death.
///
/// An attack is over when the figure's animation has ended, no missile is on its way and the final impact has
/// struck. Only what was really started is waited for: a wrong table row or missing art can't hold the battle up.
#pragma once

#include <functional>
#include <vector>

#include "battle/rules/skills/tagSKILL_EFFECT.h"
#include "battle/stage/fighter/UIBuffDelegate.h"
#include "battle/stage/tagSKILL_PARAM.h"
#include "engine/scene/Node.h"

namespace engine {
class Armature;
}
class Fighter;
class LayerFighter;
class SkillResultParam;
class SpineAnimation;
class UIFighterHp;

class UIFighter : public engine::Node {
public:
    static UIFighter* create(int resId, E_SIDE side, int cell, bool isAssist) {
        return engine::create<UIFighter>(resId, side, cell, isAssist);
    }
    bool init(int resId, E_SIDE side, int cell, bool isAssist);

    E_SIDE getSide() const { return mSide; }
    int getIndex() const { return mCell; }
    LayerFighter* getLayerFighter() const;
    /// An assist is on a list of its own until it joins.
    Fighter* getFighterData(bool isAssist) const;
    /// By the rules, which are an attack ahead of the stage.
    bool isAlive() const;

    // Its ways.
    void startEntrance();
    /// Is moved as it stands, wherever it was going.
    void slide(engine::Action* way);
    /// Stands in its cell, or will never return there.
    bool isBack() const;

    // Its attack, and what the effects report of it. Reports of an earlier attack are dropped.
    void onAttackStart(SkillResultParam* result, tagSKILL_EFFECT* effect);
    void onSkillPreEffectEnd(int serial);
    void onFinalActEffectStart(int serial);
    void onSkillActEffectEnd(int serial);
    /// Once for each target.
    void giveLastHit(int serial, UIFighter* target);

    // What happens to it.
    void startActionHit(const HarmParam& harm, int skillKind);
    void startMotionDodge();
    void startBuffRoundEffect(const std::vector<HarmParam>& ticks);
    void updateBuff(const BuffUpdateParam& update);
    void removeAllUIBuff() { mBuffs.removeAllBuff(); }
    void updateHP(bool isAssist);
    void startActionDead();
    void playActionWin();

private:
    using Node::init;
    using Callback = std::function<void()>;

    /// A jump or a dash.
    struct Motion {
        engine::Vec2 target;
        float speed = 3000;  ///< points a second
        float height = 150;  ///< of a jump, for each 1000 points of its way
        bool jumps = true;
        bool easesOut = false;
        bool trail = false;
        float landing = 10;  ///< the pace of the landing; 0 for none
    };

    /// What the attack under way still waits for.
    struct Open {
        bool animation = false;
        int preEffects = 0;  ///< on the stage now
        int finalActEffects = 0;
        std::vector<UIFighter*> lastHits;
    };

    float getDirection() const { return mSide == SIDE_MINE ? 1 : -1; }
    engine::Vec2 getOriginPosition() const;
    void playActionWait();
    void waitUntil(const std::string& key, std::function<bool()> condition, Callback then);

    void startActionHitFinal(UIFighter* attacker, int skillKind);
    void addDamage(int value, RESULT_STATE state);
    void showTargetRushFlag(int state);

    // UIFighterMotion.cpp
    void startActionJump(const Motion& motion, const Callback& then);
    void leap(const Motion& motion, const Callback& then);
    void land(const Motion& motion, const Callback& then);
    void playInMotion(const std::string& animation, bool queued, Callback then);
    void stopMotion();
    engine::Action* withTrail(engine::Action* way, bool jumps) const;
    engine::Rgb getShadowColor() const;
    void startMotionBack();
    void onMotionBackEnd();

    // UIFighterAttack.cpp
    bool isRush() const;
    void startRushAniAndPause();
    void startSkillFlash();
    void startActiveSkillFlash();
    void startRushSkillFlash();
    void startP3SkillFlash();
    void startTransformation();
    void startMotionFront();
    int getDistanceCell() const;
    engine::Vec2 getDistancePosition() const;
    void onMotionFrontEnd(engine::Vec2 beyond);
    void startActionSkill();
    void onActionSkillEvent(const std::string& name);
    void startSkillEffect();
    bool isCurrent(int serial) const { return mAttacking && serial == mAttack.serial; }
    void onAttackFinish();

    E_SIDE mSide = SIDE_MINE;
    int mCell = -1;
    int mResId = -1;
    SpineAnimation* mSkeleton = nullptr;
    UIFighterHp* mHpBar = nullptr;
    engine::Node* mShadow = nullptr;
    engine::Armature* mRushFlag = nullptr;
    UIBuffDelegate mBuffs{*this};

    int mMotion = 0;  // counts them: the steps of one that was given up come to nothing
    bool mMoving = false;
    bool mAttacking = false;
    bool mDying = false;
    bool mCheering = false;
    tagSKILL_PARAM mAttack;
    tagSKILL_EFFECT mEffect;
    Open mOpen;
};
