// The maze: steps that roll events, the treasure maps that these pay, their boxes, and limited-time offers.

#include "Utils/StringFormat.h"
#include "world/Module.h"

namespace {

// Turns stored points and elapsed time into steps, and steps into events, prizes and purchases. A
// step spends a point and leaves an event in the role's "maze" state; payEvent settles that event
// and may add a map piece. Enough pieces open a box through openBox, turnCard draws from it, and
// closeBox drops it. An offer event leaves an offer that buyOffer takes out of the state. The
// replies that show points call standing, which goes through mazeOf, so these are brought up to
// date before they are sent.
constexpr int kMaze = 10001;
constexpr int kOfferSeconds = 1800;
constexpr int kCards = 10;
enum EventType { kEnemy = 1, kTalk = 2, kBoss = 3, kOffer = 4 };

/// His state, with the move points that time has brought.
Json::Value& mazeOf(Role& role) {
    // With an interval of 300 and 700 seconds gone, two points are due, "since" moves on by 600,
    // and "needTime" becomes 200. The 100 seconds left over still count towards the next point.
    const RowData& rules = tables::row("MAZ_STEP", kMaze);
    const int most = rules.getIntData("move"), interval = rules.getIntData("seconds");
    Json::Value& maze = role.state("maze");
    const int64_t now = calendar::now(), since = maze["since"].asInt64();
    // A clock that stands before "since" gives no points instead of taking some away.
    const int64_t due = std::max<int64_t>(now - since, 0) / interval;
    const int had = maze["movePower"].asInt();
    // Time fills the points only up to the limit, but a count that is already above it is kept.
    const int points = std::max<int>(had, std::min<int64_t>(had + due, most));
    maze["movePower"] = points;
    // At the limit the waiting time is dropped, so the first point spent from there takes a whole
    // interval to come back.
    maze["since"] = points < most ? since + due * interval : now;
    maze["needTime"] = points < most ? maze["since"].asInt64() + interval - now : 0;
    return maze;
}

// Gives a reference for reading and writing. A map without pieces gets a null entry here, which
// reads as 0.
Json::Value& piecesOf(Json::Value& maze, int mapId) {
    return maze["maps"][std::to_string(mapId)];
}

/// What most replies hold.
Json::Value standing(Role& role) {
    Json::Value& maze = mazeOf(role);
    Json::Value data;
    data["nowdate"] = calendar::now();
    data["movePower"] = maze["movePower"];
    data["needTime"] = maze["needTime"];
    // Counts down to 0 and stays there. The offer itself may still be in the state after that.
    data["buyTime"] = std::max<int64_t>(maze["offer"]["until"].asInt64() - calendar::now(), 0);
    for (const RowData* row : tables::rows("MAZ_MAP")) {
        Json::Value& map = data["maplist"].append(Json::objectValue);
        map["id"] = row->getIntData("id");
        map["count"] = piecesOf(maze, row->getIntData("id")).asInt();
    }
    return data;
}

Json::Value overview(Request& request) {
    // Comes first because it brings the points up to date; the rest only reads the state.
    Json::Value data = standing(request.role);
    const Json::Value& maze = request.role.state("maze");
    data["id"] = kMaze;
    data["gold"] = request.role.number("gold");
    for (const char* key : {"drawItemId", "drawCount", "goldPrice"})
        data[key] = maze["offer"][key].asInt();
    data["openBoxId"] = maze["box"]["id"].asInt();
    data["boxItemList"] = json::toArray(maze["box"]["drawn"]);
    return success(data);
}

// Events queued by the control go first, in their order, and are used up. With an empty or absent
// queue, removeIndex gives false and the weights decide.
const RowData& rollEvent(Json::Value& maze) {
    if (Json::Value next; maze["nextEvents"].removeIndex(0, &next))
        return tables::row("MAZ_THING", next.asInt());
    const std::vector<const RowData*> events = tables::rows("MAZ_THING");
    std::vector<int> weights;
    for (const RowData* event : events)
        weights.push_back(event->getIntData("weight"));
    // The weights were filled in the order of the events, so the index drawn fits both lists.
    return *events[dice::weighted(weights)];
}

Json::Value step(Request& request) {
    Json::Value& maze = mazeOf(request.role);
    require(maze["movePower"].asInt() >= 1, "行动力不足");
    maze["movePower"] = maze["movePower"].asInt() - 1;
    const RowData& event = rollEvent(maze);
    // Replaces an event that was not yet paid; its reward can't be claimed afterwards.
    maze["event"] = event.getIntData("id");
    // Forgets an earlier victory, which could otherwise pass for one over this event's opponent.
    request.role.state("commonFight") = 0;
    if (event.getIntData("type") == kOffer) {
        std::vector<int> offer;
        StringFormat::parseCsvStringVecByDu(event.getStringData("goldItem"), offer);
        maze["offer"]["drawItemId"] = offer.at(0);
        maze["offer"]["drawCount"] = offer.at(1);
        maze["offer"]["goldPrice"] = offer.at(2);
        // Must be written before standing is called, so that the reply already shows the full 1800
        // seconds.
        maze["offer"]["until"] = calendar::now() + kOfferSeconds;
    }
    request.role.did(Deed::WalkedMaze);
    Json::Value data = standing(request.role);
    data["eventId"] = event.getIntData("id");
    return success(data);
}

Json::Value payEvent(Request& request) {
    Json::Value& maze = mazeOf(request.role);
    // The event id is removed once it is paid, so asking a second time for the same event is
    // refused here.
    require(maze["event"] == request.number("eventId"), "事件已经结束");
    const RowData& event = tables::row("MAZ_THING", request.number("eventId"));
    // Talk pays at once. Other types need "commonFight" to hold the fight id of this event.
    require(
        event.getIntData("type") == kTalk || request.role.state("commonFight") == event.getIntData("fightId"),
        "尚未战胜对手");
    maze.removeMember("event");
    if (const int map = event.getIntData("map"); map > 0)
        piecesOf(maze, map) = piecesOf(maze, map).asInt() + 1;

    // Built after the piece was added, so the map counts in the reply include it.
    Json::Value data = standing(request.role);
    Goods items;
    for (const Good& good : tables::goods(event, "reward")) {
        request.ledger.gain(good.id, good.amount);
        if (good.id == kGold)
            data["getGold"] = good.amount;
        else if (good.id == kCoin)
            data["getCoin"] = good.amount;
        else if (good.id == kExperience)
            data["getExp"] = good.amount;
        else
            items.push_back(good);
    }
    data["getItemList"] = toJson(items);
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

/// Each map opens the box of its own id.
Json::Value openBox(Request& request) {
    Json::Value& maze = mazeOf(request.role);
    const int mapId = request.number("mapId");
    // What would be left after paying: 5 pieces with 4 needed leave 1, while 3 give -1 and are
    // refused.
    const int left = piecesOf(maze, mapId).asInt() - tables::row("MAZ_MAP", mapId).getIntData("num");
    require(left >= 0, "藏宝图不足");
    piecesOf(maze, mapId) = left;
    // Starts from an empty object, so cards drawn from a box that was still open don't carry over.
    maze["box"] = Json::objectValue;
    maze["box"]["id"] = mapId;
    Json::Value data = standing(request.role);
    data["boxId"] = mapId;
    return success(data);
}

Json::Value turnCard(Request& request) {
    Json::Value& box = request.role.state("maze")["box"];
    const int pos = request.number("pos");
    require(box["id"] == request.number("boxId"), "宝箱已经关闭");
    require(pos >= 0 && pos < kCards, "没有这张牌");
    const RowData& row = tables::row("MAZ_BOX", box["id"].asInt());
    Goods prizes = tables::goods(row, "boxItem");
    // One pass does two things: it refuses a place that is already turned, and takes the prizes
    // already won out of the pool. Item and amount together name a prize, so one item in two
    // amounts counts as two prizes.
    for (const Json::Value& card : box["drawn"]) {
        require(card["pos"] != pos, "这张牌已经翻开");
        std::erase_if(prizes,
                      [&](Good prize) { return card["id"] == prize.id && card["count"] == prize.amount; });
    }
    // With 2 free draws and 1 card turned this is -1, so the draw is free. With 2 turned it is 0,
    // the index of the first price. If "goldDraw" is 3, the sixth draw is refused.
    const int paidBefore = static_cast<int>(box["drawn"].size()) - row.getIntData("freeDraw");
    require(paidBefore < row.getIntData("goldDraw"), "翻牌次数已用完");
    if (paidBefore >= 0) request.ledger.pay(kGold, tables::numbers(row, "goldPay").at(paidBefore));

    // Chosen only now, from what is left. The place that the player picked has no influence on the
    // prize.
    const Good prize = dice::pick(prizes);
    request.ledger.gain(prize.id, prize.amount);
    Json::Value data;
    Json::Value& card = box["drawn"].append(Json::objectValue);
    data["drawItemId"] = card["id"] = prize.id;
    data["drawItemCount"] = card["count"] = prize.amount;
    data["pos"] = card["pos"] = pos;
    data["openCount"] = box["drawn"].size();
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

// Prizes not yet drawn are given up. Without an open box nothing happens.
Json::Value closeBox(Request& request) {
    request.role.state("maze").removeMember("box");
    return success();
}

Json::Value buyOffer(Request& request) {
    // Taken out of the state before it is checked, so one offer can't be bought twice. A missing
    // offer has an end time of 0 and fails the next check.
    const Json::Value offer = std::exchange(request.role.state("maze")["offer"], {});
    require(offer["until"].asInt64() >= calendar::now(), "特卖已经结束");
    request.ledger.pay(kGold, offer["goldPrice"].asInt());
    request.ledger.gain(offer["drawItemId"].asInt(), offer["drawCount"].asInt());
    // Each hero in the changes also gets his "templateId" under the name "resID" for this reply.
    Json::Value data = request.ledger.changes();
    for (Json::Value& hero : data["petList"])
        hero["resID"] = hero["templateId"];
    return success(data);
}

/// maze?event=201 is rolled by one of the next steps, in the order of asking; maze?map=1&pieces=3; maze?points=0
Json::Value direct(Visit& visit) {
    Json::Value& maze = mazeOf(visit.role());
    if (visit.number("event")) maze["nextEvents"].append(visit.number("event"));
    if (visit.number("map")) piecesOf(maze, visit.number("map")) = visit.number("pieces");
    // Asks whether the member is there, since 0 is a value that one may want to set.
    if (visit.body.isMember("points")) maze["movePower"] = visit.number("points");
    return success();
}

// A new role has no "since", so mazeOf counts from 0 and fills his points to the limit.
const Module kMazeModule([](Module& module) {
    module.command(14024, overview);
    module.command(14025, step);
    module.command(14026, payEvent);
    module.command(14027, openBox);
    module.command(14028, turnCard);
    module.command(14029, closeBox);
    module.command(14041, buyOffer);
    module.control("maze", direct);
    module.onNewRole += mazeOf;
    module.onSeasoned += [](Role& role) {
        piecesOf(mazeOf(role), 1) = 2;
        piecesOf(mazeOf(role), 2) = 1;
    };
});

}  // namespace
