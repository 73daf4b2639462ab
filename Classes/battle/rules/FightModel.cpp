/*
 * Keeps the line-ups as plain lists and finds a fighter by searching for its cell, so an empty
 * cell has no entry and a dead fighter keeps its place. Assists stand in a list of their own until
 * addAssistFighter() moves them into a side, from where they count like the rest. At a round's end
 * the buffs tick and then lose a round, and both steps write what happened into the same
 * RoundParam.
 */
#include "battle/rules/FightModel.h"

#include <algorithm>
#include <climits>
#include <utility>

#include "battle/rules/AbstractBuff.h"
#include "battle/rules/StarSprite.h"

namespace {

/// HP that the fighters lost since the start, and what they had then.
std::pair<int64_t, int64_t> lostAndHad(const FightModel::Fighters& fighters) {
    int64_t lost = 0;
    int64_t had = 0;
    for (auto& fighter : fighters) {
        // A fighter healed above its starting HP counts negative: from 1000 to 1200 takes 200 off
        // the side's losses.
        lost += fighter->getStartHp() - fighter->getHp();
        had += fighter->getStartHp();
    }
    return {lost, had};
}

/// Damage and healing over time of one fighter, until it dies of them.
std::vector<HarmParam> tickBuffs(Fighter& fighter) {
    // The order matters: healing comes first and can carry a fighter through the bleeding and
    // poison that follow. With 100 HP and room to heal, +50 and then -120 leaves 30, while the
    // other way round it would die.
    static constexpr std::pair<BUFF_TYPE, RESULT_STATE> kPasses[] = {
        {BUFF_HEAL, RESULT_HEAL}, {BUFF_BLEED, RESULT_BLEED}, {BUFF_POISON, RESULT_POISON}};

    std::vector<HarmParam> harms;
    auto buffs = fighter.getVecBuff();  // death empties the fighter's own list
    // Looked up once before the passes, so one bleeding buff cancels all healing buffs of this
    // tick.
    bool bleeds = fighter.hasBuff(BUFF_BLEED);
    for (auto [type, kind] : kPasses) {
        if (type == BUFF_HEAL && bleeds) continue;
        for (auto& buff : buffs) {
            if (buff->getType() != type) continue;
            int value = buff->doRoundTick();
            fighter.onHarm(value);
            harms.push_back({fighter.getPos(), fighter.getSide(), kind, value, 0});
            // The harm that kills is still recorded; the buffs after it are not applied.
            if (!fighter.isAlive()) return harms;
        }
    }
    return harms;
}

}  // namespace

FightModel::FightModel() = default;
FightModel::~FightModel() = default;

Fighter* FightModel::find(const Fighters& fighters, int pos) {
    // Finds dead fighters too. Callers that need a living one go through getAliveFighter().
    for (auto& fighter : fighters)
        if (fighter->getPos() == pos) return fighter;
    return nullptr;
}

Fighter* FightModel::getAliveFighter(E_SIDE side, int pos) const {
    Fighter* fighter = getFighter(side, pos);
    return fighter && fighter->isAlive() ? fighter : nullptr;
}

Fighter* FightModel::getAssistFighter(E_SIDE side, int pos) const {
    for (auto& fighter : mAssists)
        if (fighter->getPos() == pos && fighter->getSide() == side) return fighter;
    return nullptr;
}

void FightModel::setAssistPlan(int side, int round) {
    mAssistSide = side;
    mAssistRound = round;
}

void FightModel::addAssistFighter(int round, std::vector<AssistFighterInfo>& joined) {
    // The default plan has round -1, which matches no real round, so without a plan nobody joins.
    if (round != mAssistRound || round < 1 || mAssistSide < 0) return;
    Fighters& side = mAssistSide == SIDE_MINE ? mHeroes : mMonsters;
    for (auto& fighter : mAssists) {
        // The search also sees assists added a moment ago: of two with the same cell the first
        // joins.
        if (find(side, fighter->getPos())) continue;
        side.push_back(fighter);
        joined.push_back({fighter->getSide(), fighter->getPos()});
    }
    // Emptied even if some were dropped, so a second call in the same round adds nobody.
    mAssists.clear();
}

void FightModel::getAllAliveFighter(E_SIDE side, std::vector<Fighter*>& out) const {
    // Appends to `out` without emptying it first.
    for (auto& fighter : fighters(side))
        if (fighter->isAlive()) out.push_back(fighter);
}

int FightModel::getMyAliveFighterCount() const {
    return static_cast<int>(
        std::count_if(mHeroes.begin(), mHeroes.end(), [](auto& fighter) { return fighter->isAlive(); }));
}

int FightModel::getMyDeadFighterCount() const {
    // Counts assists that have joined the heroes, but not those still waiting.
    return static_cast<int>(mHeroes.size()) - getMyAliveFighterCount();
}

bool FightModel::isAllFighterDead(E_SIDE side) const {
    // An unknown side counts as all dead here and as all alive in isAllFighterAlive(). An empty
    // line-up gives true in both as well.
    if (side != SIDE_MINE && side != SIDE_ENEMY) return true;
    auto& all = fighters(side);
    return std::none_of(all.begin(), all.end(), [](auto& fighter) { return fighter->isAlive(); });
}

bool FightModel::isAllFighterAlive(E_SIDE side) const {
    if (side != SIDE_MINE && side != SIDE_ENEMY) return true;
    auto& all = fighters(side);
    return std::all_of(all.begin(), all.end(), [](auto& fighter) { return fighter->isAlive(); });
}

int64_t FightModel::getTotalHp(E_SIDE side) const {
    int64_t total = 0;
    for (auto& fighter : fighters(side))
        total += fighter->getHp();
    return total;
}

int64_t FightModel::getTotalMaxHp(E_SIDE side) const {
    int64_t total = 0;
    for (auto& fighter : fighters(side))
        total += fighter->getMaxHp();
    return total;
}

void FightModel::clearAllFighterState() {
    for (auto& fighter : mHeroes)
        fighter->clearState();
    for (auto& fighter : mMonsters)
        fighter->clearState();
}

void FightModel::setStarSprite(StarSprite* sprite, E_SIDE side) {
    mStarSprites[side] = sprite;
}

void FightModel::resetStage() {
    mStage = {};
}

void FightModel::setWinCondAndCount(int condition, int count) {
    mStage.winCond = condition;
    mStage.winCount = count;
}

void FightModel::setBgChange(int newBgId, int condition, int round) {
    mStage.newBgId = newBgId;
    mStage.bgChangeCondition = condition;
    mStage.sceneRound = round;
}

int FightModel::getTotalDamage() const {
    // The sum is kept in 64 bits and cut to the range of int here, so losses of 3 billion come out
    // as 2147483647.
    return static_cast<int>(std::clamp<int64_t>(lostAndHad(mMonsters).first, INT_MIN, INT_MAX));
}

float FightModel::getCompletionPercent() const {
    auto [lost, had] = lostAndHad(mMonsters);
    // Covers an empty line-up, which would divide by zero, and monsters healed above their start,
    // which would give a negative share.
    if (lost <= 0 || had <= 0) return 0;
    // Losing 2500 of 10000 gives 25.
    return std::min(static_cast<float>(lost) / static_cast<float>(had) * 100.0f, 100.0f);
}

void FightModel::onBuffRoundTick(RoundParam& round) {
    tickSideBuffRound(SIDE_MINE, round);
    tickSideBuffRound(SIDE_ENEMY, round);
}

void FightModel::tickSideBuffRound(E_SIDE side, RoundParam& round) {
    for (int cell = 0; cell < kFightCells; ++cell) {
        Fighter* fighter = getAliveFighter(side, cell);
        // Fighters without buffs leave their place in `harms` untouched. The dead are skipped, so
        // buffs do nothing more to them.
        if (fighter && !fighter->getVecBuff().empty()) round.harms[side][cell] = tickBuffs(*fighter);
    }
}

void FightModel::decreaseAllBuffRound(RoundParam& round) {
    for (auto& fighter : mHeroes)
        fighter->decreaseBuffRound(round.buffs[SIDE_MINE]);
    for (auto& fighter : mMonsters)
        fighter->decreaseBuffRound(round.buffs[SIDE_ENEMY]);
}
