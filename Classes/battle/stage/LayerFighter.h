/// The stage of a battle: the figures of both sides on two mirrored grids. Hands each step of the battle to
/// the figures that it concerns, and remembers the last two attacks, by which a figure stages the next.
///
/// Seen from the side, a line-up's rows stand as columns, the front row nearest the middle; its columns are
/// lanes, from the top.
#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "battle/rules/FightTypes.h"
#include "engine/scene/Layer.h"

class Fighter;
class SceneFight;
class SkillResultParam;
class UIFighter;
struct tagSKILL_EFFECT;
struct tagSKILL_PARAM;

class LayerFighter : public engine::Layer {
public:
    static constexpr int kFrontCell = 1;  ///< in the middle lane
    static constexpr int kMiddleCell = 4;

    /// With a figure for each fighter of the battle model, waiting off the screen.
    static LayerFighter* create() { return engine::create<LayerFighter>(); }
    bool init() override;

    // The steps of the battle.
    void startEntranceAnimation(const std::function<void()>& callback);
    void startAssistEntrance(const std::vector<AssistFighterInfo>& joined,
                             const std::function<void()>& callback);
    void onRoundStart();
    /// The scene hears `onAttackFinish` when the attack has been shown.
    void onAttackStart(SkillResultParam* result, tagSKILL_EFFECT* effect);
    void onRoundEnd(const RoundParam& round);
    void startWinAnimation(E_SIDE side);
    void removeAllUIBuff();

    // After a skipped battle.
    void placeAssists(const std::vector<AssistFighterInfo>& joined);
    void setDeadFighterUnvisible();
    void updateAllFighterHpBar();

    // What the figures tell and ask for.
    void onAttackFinish();
    void onFighterDead(E_SIDE side, int cell);
    /// A close-up: the attacker and its targets move together, all others leave the screen.
    void startMoveOutAnimation(const tagSKILL_PARAM& attack);
    void startMoveInAnimation(const tagSKILL_PARAM& attack);

    // Places.
    engine::Vec2 getPositionByIndex(E_SIDE side, int cell) const { return getPlace(side, cell, false); }
    engine::Vec2 get3dPositionByIndex(E_SIDE side, int cell) const { return getPlace(side, cell, true); }
    /// On the grid, or on the smaller one of a close-up.
    engine::Vec2 getPlace(E_SIDE side, int cell, bool closeUp) const;
    /// Where an effect stands that strikes a whole side.
    engine::Vec2 getEffectActPosition(E_SIDE side, bool closeUp) const;
    static int getZorderByIndex(int cell) { return cell / 3 + 10 * (cell % 3) + 20; }
    /// Null when no figure stands there.
    UIFighter* getFighterByIndex(E_SIDE side, int cell) const;
    /// The cells and places of a side's figures.
    std::vector<std::pair<int, engine::Vec2>> getAllAliveFighterIndex(E_SIDE side) const;
    bool isSideBack(E_SIDE side) const;
    bool isAllFighterBack() const { return isSideBack(SIDE_MINE) && isSideBack(SIDE_ENEMY); }
    SceneFight* getSceneFight() const;

    // The attack before the present one.
    UIFighter* getLastAttacker() const { return getFighterByIndex(mLast.side, mLast.cell); }
    /// The control state that it left, and on whom.
    int getLastState() const { return mLast.state; }
    UIFighter* getLastStateFighter() const { return mLast.stateFighter; }
    bool isConsequentAttack() const { return mLast.side == mCurrent.side && mLast.cell == mCurrent.cell; }
    bool isStartRushAttack() const;
    bool isEndRushAttack() const;
    bool isLastCurSkillNormal() const;
    /// Of two attacks of one side: the present one is an active skill; the one before it was a rush.
    bool isLastSkillActive() const;
    bool isLastSkillRush() const;
    bool isLastSkillActiveOrRush() const { return isLastSkillActive() || isLastSkillRush(); }

private:
    struct Attack {
        E_SIDE side = SIDE_MINE;
        int cell = -1;
        int kind = -1;
        int state = 0;
        UIFighter* stateFighter = nullptr;
    };

    UIFighter* addFighter(const Fighter& fighter, bool isAssist);
    std::vector<UIFighter*> getFighters(E_SIDE side) const;
    std::vector<UIFighter*> getFighters() const;
    void updateBuff(const BuffUpdates (&updates)[2]);

    engine::Rect mVisible;
    UIFighter* mFighters[2][kFightCells] = {};
    UIFighter* mAssists[2][kFightCells] = {};  // until they jump in
    Attack mLast;
    Attack mCurrent;
    BuffUpdates mAttackBuffs[2];
    RoundParam mRoundEnd;
};
