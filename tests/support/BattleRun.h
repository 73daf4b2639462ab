/// A whole battle without a picture: two line-ups, the tables' rows and a seed go in, its course comes out as
/// text.
///
/// A fighter is H (the player's side) or M with its cell. Each skill is one line, with what it did to each
/// target:
///     H0 uses 11: M1 -10x2 state 1        10 HP lost in 2 hits, left in state 1
///     M3 uses 16: M3 +15x1 heal, M3 buff +22 -21
#pragma once

#include <string>
#include <vector>

#include "battle/rules/FightStateMachine.h"
#include "battle/rules/IFightUI.h"
#include "engine/base/Ref.h"

class SceneFight;

struct BattleSetup {
    // The rows of SKILL.d, BUFF_INFO.d, SKILL_EFFECT.d and MONSTER.d.
    std::string skills;
    std::string buffs;
    std::string effects = "id\n1";
    std::string monsters = "id";
    /// One fighter a row: "side", "pos" and the fields of the server's fighter objects. Columns that aren't
    /// there get the values of a plain fighter whose blows neither miss nor vary: a skill's flat damage alone
    /// counts.
    std::string fighters;
    /// The same; they join their side in `assistRound`.
    std::string assists;
    int assistSide = -1;
    int assistRound = -1;
    long seed = 1;
    bool autoFight = true;
    bool pvp = false;
    int winCond = 1;
    int winCount = -1;
};

/// How the stage answers: at once, or by waiting at every call until a later frame.
enum class Stage { AtOnce, Waiting };

class BattleRun final : private IFightUI {
public:
    explicit BattleRun(const BattleSetup& setup, Stage stage = Stage::AtOnce);
    /// With the fighters that a server's reply has put into the battle model, and the game's own tables.
    explicit BattleRun(long seed = 1, bool pvp = false);
    /// Only listens between a battle's scene, which must have entered, and its state machine.
    explicit BattleRun(SceneFight& scene);
    ~BattleRun();

    /// Plays to the end and gives the course.
    const std::string& play();
    /// Lets some frames pass, resuming the machine before each.
    void frames(int count);
    /// The player's switch, in the middle of the battle.
    void setAutoFight(bool on) { mMachine->setAutoFight(on); }

    bool isOver() const { return mEnds > 0; }
    bool isWon() const { return mWon; }
    int getStars() const { return mStars; }
    /// What the side had dealt in its round, as of the last attack.
    int getHits(E_SIDE side) const { return mHits[side]; }
    const std::string& getCourse() const { return mCourse; }

private:
    void start(const BattleSetup& setup);
    void onFightStart() override {}
    void onRoundStart(std::vector<AssistFighterInfo>& joined) override;
    void onAttack(SkillResultParam* result, tagSKILL_EFFECT* effect) override;
    void onChangeSide(E_SIDE side, bool alternating) override;
    void onRoundEnd(RoundParam param) override;
    void onFightEnd(bool win, int stars) override;
    void waitIfAsked();

    IFightUI* mScene = nullptr;
    Stage mStage = Stage::AtOnce;
    engine::Own<FightStateMachine> mMachine;
    std::string mCourse;
    int mHits[2] = {};  ///< as of the last attack; the end of a round finds them cleared
    int mEnds = 0;
    bool mWon = false;
    int mStars = 0;
};
