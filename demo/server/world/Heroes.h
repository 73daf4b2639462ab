/// What a hero is worth, computed in one place, and heroes and monsters as a fight's reply sends them.
#pragma once

#include <json/value.h>

#include <vector>

class Role;
class RowData;

/// A hero's members that hold the ids of what he wears, in the order of the equipment's "partTyp" from 1 on.
inline constexpr const char* kEquipmentSlots[] = {"head", "body", "weapon", "earring", "warhorse", "warbook"};

/// A hero's numbers while the tables and the modules (`Module::onHeroNumbers`) add to them.
struct HeroNumbers {
    double hp = 0, atk = 0, pdd = 0, mdd = 0;
    /// Shares by which the sums above are raised in the end: 0.1 is a tenth more.
    double hpCoe = 0, atkCoe = 0, pddCoe = 0, mddCoe = 0;
    double criPrb = 0, criRes = 0, criCoe = 0, coeRes = 0, ctrPrb = 0, miss = 0, hit = 0, damCoe = 0,
           damRes = 0;

    /// Adds those cells of a row whose columns are named like the members above. With a prefix such as "gro",
    /// the columns are "groHp", "groAtk" and so on.
    void add(const RowData& row, const char* prefix = "", double times = 1);
};

/// Writes the hero's numbers, skills and battle power anew from his level, stars, advance and all bonuses. A
/// protagonist keeps a skill that was chosen for him. `Ledger::changes` does this for all heroes.
void computeHero(const Role& role, Json::Value& hero);
void computeHeroes(Role& role);

/// His nine cells as other players see them: {"id": template × 100 + advance level, or -1, "stars"}.
Json::Value matrixIds(const Role& role);

/// The cell counts from 0.
Json::Value heroFighter(const Json::Value& hero, int cell);
Json::Value lineUpFighters(const Role& role);
/// A row of "MONSTER"; hit points, attack and defences are multiplied by the strength.
Json::Value monsterFighter(int monster, int cell, double strength = 1);
/// Up to nine; the middle of each row fills first.
Json::Value monsterFighters(const std::vector<int>& monsters, double strength = 1);
/// A reply's "fightInfo", without rage and without assists.
Json::Value fightInfo(const Json::Value& ours, const Json::Value& theirs, bool maySkip);
