/*
 * Turns a hero's level, stars and advance into the numbers he fights with, and packs heroes and
 * monsters for the reply of a fight. computeHero sums table rows and the modules' bonuses in a
 * HeroNumbers and writes the results into the hero's own JSON, from which heroFighter copies them.
 * The member tables at the top drive both the reading of columns and the writing of results, so a
 * number has to be listed there to have an effect.
 */
#include "world/Heroes.h"

#include <cmath>

#include "world/Module.h"

namespace {

using Member = std::pair<const char*, double HeroNumbers::*>;
// Paired by position with kShares: computeHero raises the n-th amount by the n-th share, so both
// must keep the same order.
constexpr Member kAmounts[] = {{"hp", &HeroNumbers::hp},
                               {"atk", &HeroNumbers::atk},
                               {"pdd", &HeroNumbers::pdd},
                               {"mdd", &HeroNumbers::mdd}};
constexpr Member kShares[] = {{"hpCoe", &HeroNumbers::hpCoe},
                              {"atkCoe", &HeroNumbers::atkCoe},
                              {"pddCoe", &HeroNumbers::pddCoe},
                              {"mddCoe", &HeroNumbers::mddCoe}};
constexpr Member kRates[] = {
    {"criPrb", &HeroNumbers::criPrb}, {"criRes", &HeroNumbers::criRes}, {"criCoe", &HeroNumbers::criCoe},
    {"coeRes", &HeroNumbers::coeRes}, {"ctrPrb", &HeroNumbers::ctrPrb}, {"miss", &HeroNumbers::miss},
    {"hit", &HeroNumbers::hit},       {"damCoe", &HeroNumbers::damCoe}, {"damRes", &HeroNumbers::damRes}};

// The rates with which computeHero starts before any row is added. Battle power counts from here,
// so they bring nobody any power by themselves.
constexpr HeroNumbers kEverybody{
    .criPrb = 0.1, .criRes = 0.05, .criCoe = 1.5, .ctrPrb = 0.1, .miss = 0.05, .hit = 1};
/// Battle power for a whole point of any rate above everybody's.
constexpr double kPowerOfRates = 1000;

/// A protagonist's skill is a slot with a choice of skills, the first of which comes with his level;
/// everybody else has the skill itself.
int learnedSkill(int skill, int chosen, int heroLevel) {
    const RowData* slot = tables::find("SKILL_LEAD", skill);
    if (!slot) return skill;
    std::vector<int> choice = tables::numbers(*slot, "skillId");
    // A valid choice stays even below "openLevel". Otherwise -1 stands for a slot that isn't open
    // yet or has nothing to choose from.
    if (std::ranges::count(choice, chosen)) return chosen;
    return heroLevel >= slot->getIntData("openLevel") && !choice.empty() ? choice[0] : -1;
}

}  // namespace

void HeroNumbers::add(const RowData& row, const char* prefix, double times) {
    for (std::span<const Member> members : {std::span<const Member>(kAmounts), {kShares}, {kRates}})
        for (auto [name, member] : members) {
            std::string column = name;
            // With the prefix "gro", "atk" becomes "groAtk"; without one the name stays in lower
            // case. Cells below 0 add nothing.
            if (*prefix) column[0] = static_cast<char>(std::toupper(column[0]));
            this->*member += std::max(row.getFloatData(prefix + column), 0.f) * times;
        }
}

// A template that PET_BASE doesn't know leaves the hero untouched; a missing growth or advance row
// just adds nothing.
void computeHero(const Role& role, Json::Value& hero) {
    int templateId = hero["templateId"].asInt(), level = hero["level"].asInt();
    const RowData* base = tables::find("PET_BASE", templateId);
    if (!base) return;
    // Both keys join the template and the step: template 1001 with 3 stars reads row 100103.
    const RowData* growth = tables::find("HERO_STAR", templateId * 100 + hero["stars"].asInt());
    const RowData* advance = tables::find("HERO_ADVANCED", templateId * 100 + hero["advLvl"].asInt());
    // If the base attack is a slot of SKILL_LEAD, the slots are read from PET_BASE whatever the
    // advance; everybody else takes his skills from his advance row when there is one.
    const RowData* skills =
        advance && !tables::find("SKILL_LEAD", base->getIntData("atkID")) ? advance : base;
    // The stored skill goes in as the choice and the result is written over it, so computing again
    // keeps what was chosen.
    for (const char* skill : {"atkID", "a_sklID", "p1_sklID", "p2_sklID", "p3_sklID"})
        hero[skill] = learnedSkill(skills->getIntData(skill), hero[skill].asInt(), level);

    HeroNumbers numbers = kEverybody;  // a skill that he has just learned counts already
    numbers.add(*base);
    // Growth starts after level 1: a hero of level 10 gets it nine times.
    if (growth) numbers.add(*growth, "gro", level - 1);
    if (advance) numbers.add(*advance);
    Module::all().onHeroNumbers(role, hero, numbers);

    // The share applies to the whole sum, modules' bonuses included: an attack of 200 with an
    // "atkCoe" of 0.15 becomes 230.
    for (size_t i = 0; i < std::size(kAmounts); ++i)
        hero[kAmounts[i].first] =
            static_cast<int>(std::lround(numbers.*kAmounts[i].second * (1 + numbers.*kShares[i].second)));
    double rates = 0;
    for (auto [name, member] : kRates) {
        // Only the stored rate is rounded, to four decimals; the power below uses the exact one.
        hero[name] = std::round(numbers.*member * 1e4) / 1e4;
        rates += numbers.*member - kEverybody.*member;
    }
    // With 1000 hp, 200 atk, 50 pdd, 40 mdd and rates 0.05 above everybody's, this is 100 + 400 +
    // 50 + 40 + 50 = 640.
    hero["battlePower"] = hero["hp"].asInt() / 10 + hero["atk"].asInt() * 2 + hero["pdd"].asInt() +
                          hero["mdd"].asInt() + static_cast<int>(std::lround(rates * kPowerOfRates));
    if (const RowData* needed = tables::find("HERO_EXP", level))
        hero["maxExp"] = needed->getIntData("heroExp");
}

void computeHeroes(Role& role) {
    for (Json::Value& hero : role.heroes)
        computeHero(role, hero);
}

Json::Value matrixIds(const Role& role) {
    Json::Value cells;
    for (int cell = 0; cell < 9; ++cell) {
        cells[cell]["id"] = -1;
        cells[cell]["stars"] = 0;
    }
    for (const Json::Value* hero : role.lineUp()) {
        // "battleflag" counts the cells from 1, the array from 0.
        Json::Value& cell = cells[(*hero)["battleflag"].asInt() - 1];
        cell["id"] = (*hero)["templateId"].asInt() * 100 + (*hero)["advLvl"].asInt();
        cell["stars"] = (*hero)["stars"];
    }
    return cells;
}

// Copies the hero's numbers as they stand, so they must have been computed before. He enters with
// full hit points.
Json::Value heroFighter(const Json::Value& hero, int cell) {
    Json::Value fighter = hero;
    const RowData& row = tables::row("PET_BASE", hero["templateId"].asInt());
    fighter["resID"] = hero["templateId"];
    fighter["pos"] = cell;
    fighter["curHp"] = hero["hp"];
    fighter["jobTyp"] = row.getIntData("jobType");
    for (const char* key : {"tagTyp", "atkTyp", "sexTyp"})
        fighter[key] = row.getIntData(key);
    return fighter;
}

Json::Value lineUpFighters(const Role& role) {
    Json::Value fighters(Json::arrayValue);
    for (const Json::Value* standing : role.lineUp()) {
        // Works on a copy: the role stays unchanged, and the fighters are up to date even if the
        // stored numbers aren't.
        Json::Value hero = *standing;
        computeHero(role, hero);
        fighters.append(heroFighter(hero, hero["battleflag"].asInt() - 1));
    }
    return fighters;
}

Json::Value monsterFighter(int monster, int cell, double strength) {
    const RowData& row = tables::row("MONSTER", monster);
    Json::Value fighter;
    for (const char* key : {"id", "resID", "tagTyp", "atkTyp", "atkID", "a_sklID", "p1_sklID", "p3_sklID"})
        fighter[key] = row.getIntData(key);
    // Fractions are cut off: 105 at a strength of 1.5 gives 157. The rates below ignore the
    // strength and don't start from kEverybody.
    for (auto [key, member] : kAmounts)
        fighter[key] = static_cast<int>(row.getIntData(key) * strength);
    for (auto [key, member] : kRates)
        fighter[key] = std::max(row.getFloatData(key), 0.f);
    fighter["name"] = row.getStringData("name");
    fighter["curHp"] = fighter["hp"];
    fighter["jobTyp"] = 2;
    fighter["sexTyp"] = 0;
    fighter["pos"] = cell;
    return fighter;
}

Json::Value monsterFighters(const std::vector<int>& monsters, double strength) {
    // Three monsters take the cells 1, 0 and 2; a tenth is left out.
    constexpr int kCells[] = {1, 0, 2, 4, 3, 5, 7, 6, 8};
    Json::Value fighters(Json::arrayValue);
    for (size_t i = 0; i < std::min(monsters.size(), std::size(kCells)); ++i)
        fighters.append(monsterFighter(monsters[i], kCells[i], strength));
    return fighters;
}

Json::Value fightInfo(const Json::Value& ours, const Json::Value& theirs, bool maySkip) {
    Json::Value fight;
    fight["petsInfo"]["nuqi"] = fight["monstersInfo"]["nuqi"] = 0;
    fight["petsInfo"]["petList"] = ours;
    fight["monstersInfo"]["monsterList"] = theirs;
    fight["assitsInfo"]["iff"] = fight["assitsInfo"]["monsterRound"] = -1;
    fight["assitsInfo"]["assitList"] = Json::arrayValue;
    fight["skipFlag"] = maySkip ? 1 : 0;
    return fight;
}
