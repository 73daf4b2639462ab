#include "Commands.h"
#include "core/JsonRead.h"

namespace {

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
    Json::Value moved;
    if (!player.setLineUp(json::getArray(body, "petList"), moved)) return refusal("阵型数据错误");
    return success(player.changes(Json::arrayValue, moved));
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
    commands[11007] = asPlayer(taskList);
    commands[10002] = asPlayer(lineUp);
    commands[10003] = asPlayer(uploadLineUp);
    commands[10010] = asPlayer(cardDraws);
    commands[10024] = asPlayer(boxDraw);
}
