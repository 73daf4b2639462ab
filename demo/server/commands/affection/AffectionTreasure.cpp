// The treasure maps. Each can be played once a day, and each hero comes along once. A map's "plan" in
// "LOVE_TREASURE" is its seven rows of events; it is mirrored by the hero who comes along.

#include "commands/affection/Affection.h"

namespace affection {

namespace {

constexpr int kLevelRow = 10089;
constexpr int kSide = 7;
constexpr int kExtraSteps = 2;
constexpr int kTrapSteps = -2;

// The digits of a "plan" are these values, and they go to the client as they are, so the order is
// fixed by the data.
enum Event { kHero, kBattle, kBox, kSteps, kTrap, kObstacle, kWalked, kTreasure };
// kUnplayed has to be 0, because a map without an entry for the day reads as 0.
enum MapState { kUnplayed, kFound, kFailed };

Json::Value& stateOf(Role& role, int mapId) {
    return role.today("affection")["maps"][std::to_string(mapId)];
}

Json::Value layOut(const RowData& map, int petId) {
    std::string plan = map.getStringData("plan");
    // The bars only part the rows. Without them, 49 digits must be left, which the next check
    // makes sure of before they are indexed.
    std::erase(plan, '|');
    require(plan.size() == kSide * kSide, "藏宝图已损坏");
    // The two low bits choose the mirroring: 1 swaps left and right, 2 swaps top and bottom, 3
    // does both. With 1, cell 8 is row 1, column 1, and takes its event from row 1, column 5, the
    // plan's digit 12.
    const int turn = tables::row("LOVE_HERO", petId).getIntData("sort");
    Json::Value events;
    for (int cell = 0; cell < kSide * kSide; ++cell) {
        const int row = turn & 2 ? kSide - 1 - cell / kSide : cell / kSide;
        const int column = turn & 1 ? kSide - 1 - cell % kSide : cell % kSide;
        events.append(plan[row * kSide + column] - '0');
    }
    return events;
}

/// Asking for them is also how a map is given up.
Json::Value listMaps(Request& request) {
    Role& role = request.role;
    friendOf(role, request.number("petId"), kLevelRow);
    // The map keeps the state kFailed that chooseMap gave it, so giving up doesn't make it
    // playable again.
    role.today("affection").removeMember("board");
    Json::Value data;
    data["allPlayCount"] = mapsLeft(role);
    for (const RowData* map : tables::rows("LOVE_TREASURE")) {
        Json::Value& entry = data["mapIdList"].append({});
        entry["id"] = map->getIntData("id");
        entry["flg"] = stateOf(role, map->getIntData("id")).asInt();
    }
    return success(data);
}

Json::Value chooseMap(Request& request) {
    Role& role = request.role;
    const int petId = request.number("petId"), mapId = request.number("mapId");
    friendOf(role, petId, kLevelRow);
    const RowData& map = tables::row("LOVE_TREASURE", mapId);
    require(!dayWith(role, petId)["hunted"].asBool(), "每个角色只能参与一次");
    require(stateOf(role, mapId).asInt() == kUnplayed, "该宝物今日已探索");
    // Hero and map are both used up on setting out, not on arriving, so a hunt that is broken off
    // still counts.
    dayWith(role, petId)["hunted"] = true;
    stateOf(role, mapId) = kFailed;  // until he finds the treasure
    role.did(Deed::PlayedWithHero, petId);

    Json::Value board, data;
    board["petId"] = petId;
    board["mapId"] = mapId;
    board["events"] = layOut(map, petId);
    // The reply and the board start from the same number; move() counts the board's down.
    data["playStep"] = board["steps"] = map.getIntData("steps");
    for (const Json::Value& event : board["events"]) {
        Json::Value& cell = data["mapCfg"].append({});
        cell["event"] = event;
        cell["flg"] = event == kHero || event == kTreasure ? 1 : 0;
    }
    // From here on move() works on this stored board, which replaces an earlier one.
    role.today("affection")["board"] = board;
    return success(data);
}

/// What the cell that he has entered does to him.
void meetEvent(Request& request, Json::Value& board, int event, Json::Value& data) {
    const RowData& map = tables::row("LOVE_TREASURE", board["mapId"].asInt());
    // Gives the goods of a column and lists them in the reply under that column's own name.
    auto give = [&](const char* column) {
        request.ledger.gain(tables::goods(map, column));
        data[column] = listGoods(tables::goods(map, column), "itemId", "amount");
    };
    if (event == kSteps || event == kTrap) data["stepChange"] = event == kSteps ? kExtraSteps : kTrapSteps;
    if (event == kBox) give("boxItem");
    // Remembers the battle for isTreasureFight. The board doesn't wait for its result, and the
    // fight stays noted even when the hunt ends.
    if (event == kBattle)
        data["fightId"] = request.role.today("affection")["fight"] = map.getIntData("fightId");
    if (event != kTreasure) return;
    give("rewardItem");
    gainGoodwill(request, board["petId"].asInt(), map.getIntData("goodWill"), data);
    // Replaces the kFailed that has stood since the map was chosen.
    stateOf(request.role, board["mapId"].asInt()) = kFound;
}

Json::Value move(Request& request) {
    const int petId = request.number("petId"), from = request.number("curCoords"),
              to = request.number("tarCoords");
    Json::Value& board = request.role.today("affection")["board"];
    // Without a running hunt the board is null, and neither id matches.
    require(board["petId"] == petId && board["mapId"] == request.number("mapId"), "探宝已经结束");
    Json::Value& events = board["events"];
    auto isCell = [](int cell) { return cell >= 0 && cell < kSide * kSide; };
    // The board holds the hero's place only as the kHero cell, so the start of the move has to be
    // that cell.
    require(isCell(from) && isCell(to) && events[from] == kHero, "位置有误");
    // Rows and columns are compared apart, since neighbouring numbers needn't be neighbouring
    // cells: 6 ends the first row and 7 begins the second, which makes a distance of 7.
    require(std::abs(from / kSide - to / kSide) + std::abs(from % kSide - to % kSide) == 1,
            "只能移动至相邻格子");
    // Read before the hero's mark overwrites it.
    const int event = events[to].asInt();
    require(event != kObstacle, "遇到障碍,请绕路");
    // A cell he has left is empty from then on, so its event can't happen twice. Walking back over
    // it still costs a step.
    events[from] = kWalked;
    events[to] = kHero;

    Json::Value data;
    meetEvent(request, board, event, data);
    // A move costs one step. From 10 steps a plain cell leaves 9, a trap 7 and extra steps 11, and
    // the number doesn't go below 0.
    const int steps = std::max(board["steps"].asInt() - 1 + json::getInt(data, "stepChange"), 0);
    // Running out of steps ends the hunt with the map still at kFailed, while treasure found on
    // the last step counts.
    const bool over = event == kTreasure || steps == 0;
    data["playStep"] = board["steps"] = steps;
    data["playFlg"] = over ? 1 : 0;
    data["eventChange"]["coords"] = to;
    data["eventChange"]["event"] = kHero;
    data["eventChange"]["flg"] = 1;
    // Must come after the last use of "board" and "events", which refer into what is removed here.
    if (over) request.role.today("affection").removeMember("board");
    return answer(request, petId, data);
}

const Module kTreasureMaps([](Module& module) {
    module.command(15003, listMaps);
    module.command(15004, chooseMap);
    module.command(15005, move);
});

}  // namespace

int mapsLeft(Role& role) {
    // A map counts as played once it is chosen, whether or not its treasure was found.
    int left = 0;
    for (const RowData* map : tables::rows("LOVE_TREASURE"))
        left += stateOf(role, map->getIntData("id")).asInt() == kUnplayed;
    return left;
}

bool isTreasureFight(Request& request) {
    return json::get(request.role.today("affection"), "fight") == request.number("guankaId");
}

/// A victory also introduces him to the hero whose "metAt" names this battle.
Json::Value settleTreasureFight(Request& request) {
    Role& role = request.role;
    const int fightId = request.number("guankaId");
    // The battle must be the one noted as running. Clearing it next keeps the same result from
    // being settled again.
    require(role.state("commonFight") == fightId, "无效的战斗记录");
    role.state("commonFight") = Json::nullValue;
    role.today("affection").removeMember("fight");
    const bool won = request.number("flag") > 0;
    const RowData& fight = tables::row("BARRIER", fightId);
    // A defeat is settled as well, with no coins and no goods.
    const Goods drops = won ? tables::goods(fight, "reward") : Goods();
    const int coin = won ? fight.getIntData("coin") : 0;
    request.ledger.gain(kCoin, coin);
    request.ledger.gain(drops);
    Json::Value data = request.ledger.changes();
    data["getCoin"] = coin;
    data["getItemList"] = toJson(drops);
    // meet() stands last in the condition, so a defeat or another battle introduces nobody, and a
    // hero he already knows isn't reported as new.
    for (const RowData* hero : tables::rows("LOVE_HERO"))
        if (won && hero->getIntData("metAt") == fightId && meet(role, hero->getIntData("id")))
            data["qingyuanPetId"] = hero->getIntData("id");
    return success(data);
}

}  // namespace affection
