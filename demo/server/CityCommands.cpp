/*
 * Answers what the city's screens ask about heroes, backpack, tasks, line-up and draws. Most
 * handlers only copy the player's state into a reply; uploadLineUp alone changes it. The two about
 * draws ignore the player and give fixed values.
 */
#include "Commands.h"
#include "core/JsonRead.h"

namespace {

Json::Value heroList(Player& player, const Json::Value&) {
    return success(player.heroes);
}

Json::Value backpack(Player& player, const Json::Value&) {
    Json::Value data;
    // Counts the entries of the list, not the amounts within them.
    data["pkgUsesize"] = player.items.size();
    data["pkgsize"] = Player::kBagSize;
    data["itemList"] = player.items;
    return success(data);
}

// The player's tasks go out together as "doinList"; the other two lists are present but empty.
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

// setLineUp fills in the heroes that moved, and these go back as changes, with an empty list for
// the backpack.
Json::Value uploadLineUp(Player& player, const Json::Value& body) {
    Json::Value moved;
    if (!player.setLineUp(json::getArray(body, "petList"), moved)) return refusal("阵型数据错误");
    return success(player.changes(Json::arrayValue, moved));
}

// Describes a draw that hasn't been used: no seconds to wait and no times counted.
Json::Value freshDraw(int oneCost, int tenCost) {
    Json::Value draw;
    draw["onecost"] = oneCost;
    draw["tencost"] = tenCost;
    draw["tenflag"] = 1;
    draw["seconds"] = draw["times"] = 0;
    return draw;
}

// Ten coin draws cost as much as nine single ones; ten for gold cost 2590 instead of 2880. Only
// the coin draw gets a free count and a first flag on top.
Json::Value cardDraws(Player&, const Json::Value&) {
    Json::Value data;
    data["coindraw"] = freshDraw(10000, 90000);
    data["coindraw"]["freecount"] = 5;
    data["coindraw"]["firstflag"] = 1;
    data["golddraw"] = freshDraw(288, 2590);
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
