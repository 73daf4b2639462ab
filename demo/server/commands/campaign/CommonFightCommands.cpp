// A battle against the monsters of a row of BARRIER that no campaign leads to. The module that sent the player
// there finds the row's id in his state "commonFight".

#include "world/Module.h"

namespace {

/// The battle power against which monsters fight with their own numbers. They grow with a stronger line-up.
constexpr double kEvenPower = 9000;

Json::Value startFight(Request& request) {
    Role& role = request.role;
    const int id = request.number("fightId");
    const std::vector<int> monsters = tables::numbers(tables::row("BARRIER", id), "monsterId");
    role.state("commonFight") = id;
    const double strength = std::max(role.battlePower() / kEvenPower, 1.0);
    Json::Value data;
    data["fightInfo"] = fightInfo(lineUpFighters(role), monsterFighters(monsters, strength), true);
    return success(data);
}

const Module kCommonFight([](Module& module) { module.command(14040, startFight); });

}  // namespace
