#include "Commands.h"
#include "core/JsonRead.h"

namespace {

constexpr int kCells = 9;

/// Most commands need a role: wraps them with the check.
Command asPlayer(Json::Value (*command)(Player& player, const Json::Value& body)) {
    return [command](Request& request) {
        return request.player ? command(*request.player, request.body) : refusal("请先登录");
    };
}

Json::Value heroList(Player& player, const Json::Value&) {
    return success(player.heroes);
}

Json::Value backpack(Player& player, const Json::Value&) {
    Json::Value data;
    data["pkgUsesize"] = player.items.size();
    data["pkgsize"] = Player::kBagSize;
    data["itemList"] = player.items;
    return success(data);
}

Json::Value campaignRecord(Player& player, const Json::Value&) {
    Json::Value data;
    data["fightRecord"] = player.fightRecord;
    return success(data);
}

Json::Value taskList(Player& player, const Json::Value&) {
    Json::Value data;
    data["finishList"] = Json::arrayValue;
    data["activeList"] = Json::arrayValue;
    data["doinList"] = player.tasks;
    return success(data);
}

Json::Value lineUp(Player& player, const Json::Value&) {
    Json::Value data;
    data["pets"] = player.role["matrix"];
    return success(data);
}

Json::Value uploadLineUp(Player& player, const Json::Value& body) {
    const Json::Value& cells = json::getArray(body, "petList");
    if (cells.size() != kCells) return refusal("阵型数据错误");
    std::map<int, int> flags;
    for (int cell = 0; cell < kCells; ++cell) {
        int hero = json::toInt(cells[cell]);
        if (hero < 0) continue;
        if (!player.findHero(hero) || !flags.emplace(hero, cell + 1).second) return refusal("阵型数据错误");
    }
    if (flags.empty()) return refusal("至少需要一名英雄上阵");
    player.role["matrix"] = cells;
    Json::Value data = player.resources();
    data["petList"] = Json::arrayValue;
    data["itemList"] = Json::arrayValue;
    for (Json::Value& hero : player.heroes) {
        auto flag = flags.find(hero["id"].asInt());
        int wanted = flag == flags.end() ? 0 : flag->second;
        if (hero["battleflag"].asInt() == wanted) continue;
        hero["battleflag"] = wanted;
        data["petList"].append(hero);
    }
    return success(data);
}

Json::Value cardDraws(Player&, const Json::Value&) {
    Json::Value coin;
    coin["seconds"] = 0;
    coin["onecost"] = 10000;
    coin["tencost"] = 90000;
    coin["times"] = 0;
    coin["freecount"] = 5;
    coin["firstflag"] = 1;
    coin["tenflag"] = 1;
    Json::Value gold;
    gold["seconds"] = 0;
    gold["onecost"] = 288;
    gold["tencost"] = 2590;
    gold["times"] = 0;
    gold["tenflag"] = 1;
    Json::Value data;
    data["coindraw"] = coin;
    data["golddraw"] = gold;
    return success(data);
}

Json::Value boxDraw(Player&, const Json::Value&) {
    Json::Value data;
    data["freecount"] = 1;
    return success(data);
}

}  // namespace

void addCityCommands(Commands& commands) {
    commands[10005] = asPlayer(heroList);
    commands[12001] = asPlayer(backpack);
    commands[14001] = asPlayer(campaignRecord);
    commands[11007] = asPlayer(taskList);
    commands[10002] = asPlayer(lineUp);
    commands[10003] = asPlayer(uploadLineUp);
    commands[10010] = asPlayer(cardDraws);
    commands[10024] = asPlayer(boxDraw);
}
