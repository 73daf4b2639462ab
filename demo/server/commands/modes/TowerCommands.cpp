// The tower, and the rankings of tower and trial. A role's state: how many floors he has "cleared" since his last
// reset, his best ("top"), the floor that he is "fighting", and when his sweep ends ("sweepEnd").

#include "world/Module.h"

namespace {

// Lets a role climb floors one by one, by fighting or by a timed sweep, and ranks roles by their
// best floor. Both ways end in clearFloor, which moves "cleared" and "top" on and pays the
// rewards. startFight notes the floor for settleFight, and startSweep notes an end time for
// settleSweep. While that time is stored, even if it has passed, fights, resets and further sweeps
// are refused. A reset sends "cleared" back to 0 and leaves "top", which is what makes a sweep
// possible.
constexpr int kIdBase = 200000;
constexpr int kResetPrices = 10075;
constexpr int kFreeResets = 1;
constexpr int kFloorsBeforeSweep = 10;
constexpr int kSweepSeconds = 30;  // a floor
constexpr size_t kRankingLength = 50;

Json::Value& tower(Role& role) {
    return role.state("tower");
}

int cleared(Role& role) {
    return tower(role)["cleared"].asInt();
}

// The table decides where the tower ends: it is finished when the next floor has no row.
bool isFinished(Role& role) {
    return !tables::find("BARRIER", kIdBase + cleared(role) + 1);
}

// Stays true after the time has run out, until settleSweep removes the entry.
bool hasSweep(Role& role) {
    return tower(role).isMember("sweepEnd");
}

// Gives 0 both without a sweep and with one that is over; hasSweep tells the two apart.
int sweepSecondsLeft(Role& role) {
    if (!hasSweep(role)) return 0;
    return static_cast<int>(std::max<int64_t>(tower(role)["sweepEnd"].asInt64() - calendar::now(), 0));
}

int freeResetsLeft(Role& role) {
    return kFreeResets - role.today("tower")["freeResets"].asInt();
}

/// Gives what the next floor brings, and adds it to a settlement. Gives its items.
Goods clearFloor(Request& request, Json::Value& settlement) {
    Role& role = request.role;
    const int floor = cleared(role) + 1;
    const RowData& row = tables::row("BARRIER", kIdBase + floor);
    // Each call moves one floor on, so settleSweep can repeat it until the best floor is reached.
    tower(role)["cleared"] = floor;
    // After a reset the floors are climbed again below the old best, which must not sink.
    tower(role)["top"] = std::max(tower(role)["top"].asInt(), floor);
    Goods items = tables::goods(row, "rewardShow");
    request.ledger.gain(items);
    request.ledger.gain(kCoin, row.getIntData("coin"));
    request.ledger.gainLineUpExperience(row.getIntData("exp"));
    // Adds to what the settlement holds, so a sweep reports the sum of its floors. A missing entry
    // counts as 0.
    settlement["getCoin"] = settlement["getCoin"].asInt() + row.getIntData("coin");
    settlement["getExp"] = settlement["getExp"].asInt() + row.getIntData("exp");
    role.did(Deed::WonTowerFloor, floor);
    return items;
}

Json::Value towerInfo(Request& request) {
    Role& role = request.role;
    Json::Value data;
    // With 12 floors cleared this is 200013. If floor 12 is the last one it stays at 200012, as no
    // row follows.
    data["curId"] = kIdBase + cleared(role) + (isFinished(role) ? 0 : 1);
    data["topId"] = kIdBase + tower(role)["top"].asInt();
    data["topFlag"] = isFinished(role) ? 1 : 0;
    data["resetcount"] = freeResetsLeft(role);
    data["needSeconds"] = sweepSecondsLeft(role);
    data["cleanUpFlag"] = hasSweep(role) && sweepSecondsLeft(role) == 0 ? 1 : 0;
    return success(data);
}

Json::Value startFight(Request& request) {
    Role& role = request.role;
    const int floor = cleared(role) + 1;
    require(!hasSweep(role), "扫荡中，无法手动挑战");
    // Only the floor right above the cleared ones can be fought; none can be skipped or repeated.
    require(request.number("guankaId") == kIdBase + floor && !isFinished(role), "无法挑战这一层");
    const RowData& row = tables::row("BARRIER", kIdBase + floor);
    require(role.level() >= row.getIntData("enterLv"), "主角等级不足");
    // Must come before the fighters are built, so that the new line-up is the one that fights.
    if (request.number("flag")) role.setLineUp(request.list("petIdList"));
    tower(role)["fighting"] = kIdBase + floor;
    // The monsters' factor grows evenly: 0.68 on floor 1, 1.4 on floor 10.
    const double strength = 0.6 + 0.08 * floor;
    Json::Value data;
    data["petList"] = request.ledger.changes()["petList"];
    data["fightInfo"] =
        fightInfo(lineUpFighters(role), monsterFighters(tables::numbers(row, "monsterId"), strength), true);
    return success(data);
}

Json::Value settleFight(Request& request) {
    Role& role = request.role;
    const int id = request.number("guankaId");
    // The floor must be the one that was started and still be the next. After a reset in between,
    // floor 10 no longer fits, because the next is floor 1.
    require(tower(role)["fighting"] == id && id == kIdBase + cleared(role) + 1, "无效的战斗记录");
    // Removed after a defeat too, so each start can be settled once.
    tower(role).removeMember("fighting");
    Json::Value gains;
    const Goods items = request.number("flag") > 0 ? clearFloor(request, gains) : Goods{};
    // Asked after clearFloor, so that the changes include the floor's rewards.
    Json::Value data = request.ledger.changes();
    data["getCoin"] = gains["getCoin"].asInt();
    data["getExp"] = gains["getExp"].asInt();
    data["getItemList"] = toJson(items);
    return success(data);
}

Json::Value startSweep(Request& request) {
    Role& role = request.role;
    // The sweep covers the floors between the present one and the best: a top of 12 with 9 cleared
    // makes 3 floors and 90 seconds.
    const int top = tower(role)["top"].asInt(), floors = top - cleared(role);
    require(!hasSweep(role), "正在扫荡中");
    require(top >= kFloorsBeforeSweep, "通关10层后开启扫荡");
    require(floors > 0, "没有可以扫荡的楼层");
    tower(role)["sweepEnd"] = Json::Int64{calendar::now() + floors * kSweepSeconds};
    Json::Value data;
    data["needSeconds"] = floors * kSweepSeconds;
    return success(data);
}

Json::Value settleSweep(Request& request) {
    Role& role = request.role;
    // The player's countdown and this clock needn't tick at the same moment.
    require(hasSweep(role) && sweepSecondsLeft(role) <= 1, "扫荡尚未结束");
    tower(role).removeMember("sweepEnd");
    Json::Value data, items(Json::objectValue);
    // Ends because each clearFloor raises "cleared" by one, while "top" doesn't move below the old
    // best. Equal items of several floors are added up under their id: 2 and then 3 make 5.
    while (cleared(role) < tower(role)["top"].asInt())
        for (auto [id, amount] : clearFloor(request, data))
            items[std::to_string(id)] = items[std::to_string(id)].asInt() + amount;
    data["getItemList"] = items;
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

Json::Value reset(Request& request) {
    Role& role = request.role;
    // A finished sweep must be settled first, or its floors would be counted again from the
    // bottom.
    require(!hasSweep(role) && cleared(role) > 0, "现在无法重置");
    if (freeResetsLeft(role) > 0) {
        Json::Value& used = role.today("tower")["freeResets"];
        used = used.asInt() + 1;
    } else {
        // "towerNum" counts the paid resets alone. It is held against the VIP limit and also picks
        // the rising price, so it is raised only after paying.
        require(role.number("towerNum") < role.vipLimit("tower"), "今日爬塔重置次数已用完");
        request.ledger.pay(kGold, tables::risingPrice(kResetPrices, role.number("towerNum")));
        role.add("towerNum", 1);
    }
    // "top" is left as it is, so the way back up can be swept.
    tower(role)["cleared"] = 0;
    Json::Value data;
    data["curId"] = kIdBase + 1;
    data["gold"] = role.count(kGold);
    return success(data);
}

/// By the "top" of that module's state; of equals the stronger one first.
Json::Value ranking(Request& request, const char* module) {
    auto top = [module](const Role* role) { return role->state(module)["top"].asInt(); };
    std::vector<Role*> roles = request.world.roles();
    // Roles without a cleared floor aren't ranked; for such a player "orderNum" is -1.
    std::erase_if(roles, [&](const Role* role) { return top(role) == 0; });
    std::ranges::stable_sort(roles, std::greater(),
                             [&](const Role* role) { return std::pair(top(role), role->battlePower()); });
    Json::Value data;
    // Looked up before the list is cut, so a player in place 73 learns his place although only 50
    // entries are sent.
    const auto own = std::ranges::find(roles, request.role.id(), &Role::id);
    data["orderNum"] = own != roles.end() ? static_cast<int>(own - roles.begin()) + 1 : -1;
    data["topId"] = top(&request.role);
    // Set beforehand so that an empty ranking is still sent as an array.
    data["orderList"] = Json::arrayValue;
    roles.resize(std::min(roles.size(), kRankingLength));
    for (const Role* role : roles) {
        const Json::Value brief = role->brief();
        Json::Value& entry = data["orderList"].append({});
        entry["petResId"] = brief["resId"];
        entry["nickname"] = brief["name"];
        entry["totalAtk"] = brief["battlePower"];
        entry["vipLevel"] = brief["viplevel"];
        entry["group"] = brief["bangpaiName"];
        entry["topId"] = top(role);
        entry["matrixIds"] = matrixIds(*role);
    }
    return success(data);
}

const Module kTower([](Module& module) {
    module.command(14014, towerInfo);
    module.command(14015, startFight);
    module.command(14016, settleFight);
    module.command(14017, startSweep);
    module.command(14018, settleSweep);
    module.command(14019, [](Request& request) { return ranking(request, "tower"); });
    module.command(14020, reset);
    module.command(14038, [](Request& request) { return ranking(request, "trial"); });
    // Gives residents a place in the ranking: level 30 gets floor 15, and from level 80 on it
    // stays at 40.
    module.onResident += [](Role& role) { tower(role)["top"] = std::min(role.level() / 2, 40); };
    // He may fight on, or sweep the rest of the way to his best floor.
    module.onSeasoned += [](Role& role) {
        tower(role)["cleared"] = 9;
        tower(role)["top"] = 12;
    };
});

}  // namespace
