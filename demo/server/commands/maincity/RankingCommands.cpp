// The leaderboards: by level, by battle power, by the place on the arena's ladder, and the guilds.

#include "commands/modes/Arena.h"
#include "commands/social/Guilds.h"
#include "world/Module.h"

namespace {

// Answers a request with the board it asks for, up to kRows places long, together with the asker's
// own standing. Player boards take their order from bestFirst, which sorts by level or power or
// takes over the arena's ladder; the guild board comes already ranked. A standing of 0 means that
// the asker has no place to show.
enum Board { kLevel = 1, kPower, kArena, kGuilds };
constexpr Json::ArrayIndex kRows = 100;

Json::Value describe(const Role& role) {
    const Json::Value brief = role.brief();
    Json::Value row;
    row["characterId"] = role.id();
    row["petResId"] = brief["resId"];
    row["nickname"] = role.name();
    row["group"] = role.number("bangpaiId") > 0 ? brief["bangpaiName"] : "暂无帮派";
    row["level"] = role.level();
    row["totalAtk"] = brief["battlePower"];
    row["vipLevel"] = brief["viplevel"];
    row["matrixIds"] = matrixIds(role);
    return row;
}

std::vector<Role*> bestFirst(World& world, int board) {
    if (board == kArena) return arena::ranked(world);
    std::vector<Role*> roles = world.roles();
    // Level decides first and power breaks ties: level 30 with power 900 comes before level 29
    // with 5000. On the power board the first half is 0 for everyone; full ties keep the world's
    // order.
    std::ranges::stable_sort(roles, std::greater{}, [board](const Role* role) {
        return std::pair{board == kLevel ? role->level() : 0, role->battlePower()};
    });
    return roles;
}

void rankPlayers(Request& request, int board, Json::Value& data) {
    const Role& me = request.role;
    data["myTotalAtk"] = board == kLevel ? me.level() : me.battlePower();
    data["myTopId"] = 0;
    for (const Role* role : bestFirst(request.world, board)) {
        if (data["topInfo"].size() == kRows) break;
        data["topInfo"].append(describe(*role));
        // The size after appending is the rank from 1; whoever stands below the last row shown
        // keeps 0.
        if (role == &me) data["myTopId"] = data["topInfo"].size();
    }
}

void rankGuilds(Request& request, Json::Value& data) {
    data["orderNum"] = data["totalAtk"] = 0;
    for (const Json::Value* guild : guilds::ranked(request.world)) {
        Json::Value row = guilds::describe(request.world, *guild);
        row["totalAtk"] = guilds::battlePower(request.world, *guild);
        if (row["id"].asInt() == request.role.number("bangpaiId")) {
            data["orderNum"] = row["orderNum"];
            data["totalAtk"] = row["totalAtk"];
        }
        // The loop runs on past the last row, since the asker's guild may stand lower and still
        // needs its numbers.
        if (data["topInfo"].size() < kRows) data["topInfo"].append(row);
    }
}

Json::Value leaderboard(Request& request) {
    const int board = request.number("type");
    require(board >= kLevel && board <= kGuilds, "没有这个排行榜");
    Json::Value data;
    data["type"] = board;
    data["topInfo"] = Json::arrayValue;
    if (board == kGuilds)
        rankGuilds(request, data);
    else
        rankPlayers(request, board, data);
    return success(data);
}

const Module kRanking([](Module& module) { module.command(12030, leaderboard); });

}  // namespace
