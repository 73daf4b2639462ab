// The figure, and what happens to it.
#include "battle/stage/fighter/UIFighter.h"

#include "Utils/SoundUtils.h"
#include "Utils/StringFormat.h"
#include "battle/SceneFight.h"
#include "battle/hud/LayerFightInfo.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/skills/AbstractSkill.h"
#include "battle/stage/BattleArmature.h"
#include "battle/stage/LayerFighter.h"
#include "battle/stage/fighter/UIFighterDamage.h"
#include "battle/stage/fighter/UIFighterHp.h"
#include "core/tables/DataManager.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

constexpr int kSmallFigure = 41008;  // drawn smaller than the others, and shown larger for it
// The name that the harm numbers share, by which addDamage finds those still showing.
constexpr char kHarm[] = "Harm";

}  // namespace

// The order matters: playActionWait needs the skeleton, and updateHP needs the bar.
bool UIFighter::init(int resId, E_SIDE side, int cell, bool isAssist) {
    mSide = side;
    mCell = cell;
    mResId = resId;

    mSkeleton = SpineAnimation::createFighterWithResId(resId);
    const float scale = resId == kSmallFigure ? 0.85f : 0.8f;
    // The enemy side has direction -1, so its usual 0.8 becomes -0.8 across and the figure faces
    // the other way.
    mSkeleton->setScale(scale * getDirection(), scale);
    mSkeleton->setSkin("skin1");
    const RowData* light = DataManager::getInstance()->searchFightBg(FightModel::getInstance()->getBgResId());
    // Tints the figure to suit the current background. Without a row or a colour it keeps its own
    // colours.
    if (const std::string tint = light ? light->getStringData("colorVal") : ""; !tint.empty())
        mSkeleton->setColor(StringFormat::parseCsvStringToColor(tint));
    addChild(mSkeleton, 3);
    playActionWait();

    mHpBar = UIFighterHp::create(-1);
    addChild(mHpBar, 4);
    updateHP(isAssist);
    mShadow = Sprite::create("Image/Fight/img_shadow.png");
    addChild(mShadow);
    return true;
}

// The cast is unchecked: the parent must be a LayerFighter, and before the figure is added this is
// null.
LayerFighter* UIFighter::getLayerFighter() const {
    return static_cast<LayerFighter*>(getParent());
}

Fighter* UIFighter::getFighterData(bool isAssist) const {
    const FightModel* model = FightModel::getInstance();
    return isAssist ? model->getAssistFighter(mSide, mCell) : model->getFighter(mSide, mCell);
}

bool UIFighter::isAlive() const {
    return FightModel::getInstance()->getAliveFighter(mSide, mCell) != nullptr;
}

// Asks the condition on each call of the schedule. The wait is ended before "then" runs, so "then"
// may begin another under the same key without having it cancelled.
void UIFighter::waitUntil(const std::string& key, std::function<bool()> condition, Callback then) {
    schedule(key, [this, key, condition = std::move(condition), then = std::move(then)](float) {
        if (!condition()) return;
        unschedule(key);
        then();
    });
}

// --- standing

void UIFighter::playActionWait() {
    if (!mDying) mSkeleton->setAnimation(0, mCheering ? "victory" : "wait", true);
}

void UIFighter::playActionWin() {
    mCheering = true;
    mHpBar->setVisible(false);  // the experience gained is about to be written there
    // A moving figure is left to finish. The next playActionWait picks "victory", since mCheering
    // is already set.
    if (!mMoving) playActionWait();
}

void UIFighter::updateHP(bool isAssist) {
    if (const Fighter* fighter = getFighterData(isAssist)) mHpBar->setPercent(fighter->getPercentHP());
}

void UIFighter::updateBuff(const BuffUpdateParam& update) {
    if (!mDying) mBuffs.updateBuff(update);
}

// --- hits

void UIFighter::startActionHit(const HarmParam& harm, int skillKind) {
    // Only a negative value is harm; anything else just shows its number, with no flinch and no
    // hit counted.
    if (harm.value < 0) {
        if (skillKind != AbstractSkill::SKILL_STAR)
            getLayerFighter()->getSceneFight()->getLayerFightInfo()->addHitCount(oppositeSide(mSide));
        // Flinching would cut off an animation whose end somebody waits for.
        if (!mMoving && !mAttacking && !mDying) {
            mSkeleton->setAnimation(0, "hit", false);
            mSkeleton->addAnimation(0, "wait", true);
        }
    }
    // The harm is shared out among the hits: -100 over 3 hits shows -33 each time. The rounding
    // touches only the numbers, as the bar is set from the rules in updateHP. The max keeps 0 hits
    // from dividing by zero.
    addDamage(harm.value / std::max(harm.hits, 1), harm.kind);
}

void UIFighter::startMotionDodge() {
    SoundUtils::playSoundEffect("shanbi");
    if (!mMoving && !mAttacking) playActionWait();
}

void UIFighter::startActionHitFinal(UIFighter* attacker, int skillKind) {
    updateHP(false);
    getLayerFighter()->getSceneFight()->slowMotion();
    // A pos of -1 means that the attacker healed nothing.
    if (const HarmParam& stolen = attacker->mAttack.selfHeal; stolen.pos != -1) {
        attacker->addDamage(stolen.value, stolen.kind);
        attacker->updateHP(false);
    }
    // The rules have already settled the death, so it is asked of them and not of the bar. The
    // control state is read only for a survivor.
    if (!isAlive()) return startActionDead();
    const int state = getFighterData(false)->getState();
    if (skillKind == AbstractSkill::SKILL_RUSH && state != 0) showTargetRushFlag(state);
}

void UIFighter::startBuffRoundEffect(const std::vector<HarmParam>& ticks) {
    std::vector<Action*> steps;
    for (const HarmParam& tick : ticks) {
        // Asked now: by the last tick the rules may have gone on to a death that is yet to be shown.
        const bool isLast = &tick == &ticks.back();
        // The tick is copied because the step may run long after the caller's list is gone.
        steps.push_back(call([this, tick, isLast, dies = !isAlive()] {
            if (isLast) updateHP(false);
            if (isLast && dies) {
                startActionDead();
                getLayerFighter()->getSceneFight()->slowMotion();
            }
            addDamage(tick.value, tick.kind);
        }));
        // Three ticks show at 0, 0.35 and 0.7 seconds, and the bar moves only with the third.
        steps.push_back(delay(0.35f));
    }
    if (!steps.empty()) runAction(sequence(std::move(steps)));
}

void UIFighter::addDamage(int value, RESULT_STATE state) {
    // The numbers of quick hits make room for one another.
    for (const auto& child : getChildren())
        if (child->getName() == kHarm) child->runAction(moveBy(0.06f, {0, 38}));
    // Added after the loop, so the new number starts at its own place while the older ones rise by
    // 38.
    addChild(UIFighterDamage::create(value, state), 7, kHarm);
}

void UIFighter::showTargetRushFlag(int state) {
    auto fadeAway = [this] {
        // Uses the member and not a copy of it, since the flag may not be loaded yet when this is
        // made.
        mRushFlag->runAction(sequence({delay(1.5f), together({fadeOut(0.15f), scaleTo(0.15f, 0)}), hide()}));
    };
    if (!mRushFlag) {
        mRushFlag = loadBattleArmature("AnicomboEnemy");
        mRushFlag->onMovement = [fadeAway](MovementEvent, const std::string&) { fadeAway(); };
        addChild(mRushFlag, 99, "ControlState");
    }
    // A fade left over from an earlier rush would hide the flag again in the middle of this
    // showing. It may also have left the flag hidden, shrunk and transparent, hence the three
    // resets.
    mRushFlag->stopAllActions();
    mRushFlag->setVisible(true);
    mRushFlag->setScale(1);
    mRushFlag->setOpacity(255);
    const char* const movements[] = {"Ani_Ren", "Ani_Di", "Ani_Tian"};
    // State 1 plays "Ani_Ren", the first entry. For a state that is no control state nothing is
    // played, so no movement event would come and the fade has to be started here.
    if (controlState(state))
        mRushFlag->play(movements[state - 1], Armature::Loop::Once);
    else
        fadeAway();
}

void UIFighter::startActionDead() {
    // Both the final hit and the last buff tick can lead here; the second call must not restart
    // the animation. Setting mDying first also keeps playActionWait and new buff marks away from
    // the dying figure.
    if (std::exchange(mDying, true)) return;
    stopMotion();
    removeAllUIBuff();
    if (Node* aura = getChildByName("AniBOSStexiao")) aura->removeFromParent();
    // The stage hears of the death only when the animation has ended, so the figure is shown
    // falling to the end.
    mSkeleton->setAnimation(0, "dead", false).onComplete = [this] {
        getLayerFighter()->onFighterDead(mSide, mCell);
    };
}
