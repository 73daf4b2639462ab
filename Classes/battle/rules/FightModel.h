/// Everything that one battle works on: both line-ups, each side's rage and hits, the round, what it takes to
/// win, and the background. Filled by the fight's reply and the loading scene, gone with the battle.
#pragma once

#include <cstdint>
#include <vector>

#include "battle/rules/FightTypes.h"
#include "battle/rules/Fighter.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "engine/base/Ref.h"

class StarSprite;

class FightModel : public Singleton<FightModel> {
public:
    using Fighters = std::vector<engine::Own<Fighter>>;

    /// Tells when the fighters of a new battle are here.
    Observable& getObservable() { return mObservable; }

    // The line-ups, in the order of the reply. Assists wait until their round.
    void clearHero() { mHeroes.clear(); }
    void addHero(Fighter* fighter) { mHeroes.emplace_back(fighter); }
    const Fighters& getHeroList() const { return mHeroes; }
    void clearMonster() { mMonsters.clear(); }
    void addMonster(Fighter* fighter) { mMonsters.emplace_back(fighter); }
    const Fighters& getMonsterList() const { return mMonsters; }
    void clearAssist() { mAssists.clear(); }
    void addAssist(Fighter* fighter) { mAssists.emplace_back(fighter); }
    const Fighters& getAssistList() const { return mAssists; }
    /// Which side the assists join, and in which round; -1 for none.
    void setAssistPlan(int side, int round);
    /// Lets the assists of that round join. One whose cell is taken, even by a dead fighter, is dropped.
    void addAssistFighter(int round, std::vector<AssistFighterInfo>& joined);

    // Fighters by cell; null when the cell is empty.
    Fighter* getHeroByIndex(int pos) const { return find(mHeroes, pos); }
    Fighter* getMonsterByIndex(int pos) const { return find(mMonsters, pos); }
    Fighter* getFighter(E_SIDE side, int pos) const { return find(fighters(side), pos); }
    Fighter* getAliveFighter(E_SIDE side, int pos) const;
    Fighter* getAssistFighter(E_SIDE side, int pos) const;

    // The state of a whole side.
    void getAllAliveFighter(E_SIDE side, std::vector<Fighter*>& out) const;
    int getMyAliveFighterCount() const;
    int getMyDeadFighterCount() const;
    bool isAllFighterDead(E_SIDE side) const;
    bool isAllFighterAlive(E_SIDE side) const;
    int64_t getTotalHp(E_SIDE side) const;
    int64_t getTotalMaxHp(E_SIDE side) const;
    void clearAllFighterState();

    // Rage, 0 to 100.
    int getSp(E_SIDE side) const { return mSp[side]; }
    void setSp(E_SIDE side, int sp) { mSp[side] = sp; }
    int getTotalMaxSp() const { return 100; }

    // Hits dealt in this round.
    int getHitCount(E_SIDE side) const { return mHitCount[side]; }
    void clearMyHitCount() { mHitCount[SIDE_MINE] = 0; }
    void addMyHitCount(int hits) { mHitCount[SIDE_MINE] += hits; }
    void clearEnemyHitCount() { mHitCount[SIDE_ENEMY] = 0; }
    void addEnemyHitCount(int hits) { mHitCount[SIDE_ENEMY] += hits; }

    int getRound() const { return mRound; }
    void setRound(int round) { mRound = round; }
    void setSkipFlag(int flag) { mSkipFlag = flag; }
    bool canSkip() const { return mSkipFlag == 1; }
    StarSprite* getStarSprite(E_SIDE side) const { return mStarSprites[side]; }
    void setStarSprite(StarSprite* sprite, E_SIDE side);

    // The stage's terms. A new battle starts from the defaults: to win is to defeat all.
    void resetStage();
    /// 1 defeat all enemies, 2 keep at least `count` heroes alive, 3 win within `count` rounds.
    void setWinCondAndCount(int condition, int count);
    int getWinCond() const { return mStage.winCond; }
    int getWinCount() const { return mStage.winCount; }
    void setBgResId(int id) { mStage.bgResId = id; }
    int getBgResId() const { return mStage.bgResId; }
    /// The background changes in that round: at its start (condition 0) or before the enemies act (1).
    void setBgChange(int newBgId, int condition, int round);
    int getNewBgId() const { return mStage.newBgId; }
    int getBgChangeCondition() const { return mStage.bgChangeCondition; }
    int getSceneRound() const { return mStage.sceneRound; }

    // What the monsters lost since the start.
    int getTotalDamage() const;
    /// As a share of what they had: 0 to 100.
    float getCompletionPercent() const;

    // The end of a round.
    void onBuffRoundTick(RoundParam& round);
    void decreaseAllBuffRound(RoundParam& round);

private:
    struct Stage {
        int winCond = 1;
        int winCount = -1;
        int bgResId = -1;
        int newBgId = -1;
        int bgChangeCondition = -1;
        int sceneRound = 0;
    };

    FightModel();
    ~FightModel();
    friend class Singleton<FightModel>;

    static Fighter* find(const Fighters& fighters, int pos);
    const Fighters& fighters(E_SIDE side) const { return side == SIDE_MINE ? mHeroes : mMonsters; }
    void tickSideBuffRound(E_SIDE side, RoundParam& round);

    Observable mObservable;
    Fighters mHeroes;
    Fighters mMonsters;
    Fighters mAssists;
    int mAssistSide = 0;
    int mAssistRound = -1;
    int mSp[2] = {};
    int mHitCount[2] = {};
    int mRound = 0;
    int mSkipFlag = 0;
    engine::Own<StarSprite> mStarSprites[2];
    Stage mStage;
};
