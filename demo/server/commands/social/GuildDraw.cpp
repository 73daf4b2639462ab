// A role's day holds "sets": for each set of boxes that he has begun, what he won; and the "open" boxes of the
// last one.
#include "commands/social/GuildDraw.h"

#include "commands/social/Guilds.h"
#include "social/guild/GuildCommand.h"
#include "world/Module.h"

namespace {

// The first box of a set is free, the second costs 10 gold, the third 20.
constexpr int kPriceStep = 10;  // gold more for each box that is open
// With the special item and eight others left, the special one has 1 chance in 33 (8 * 4 + 1); as
// the others are won its share grows.
constexpr int kCommonWeight = 4, kSpecialWeight = 1;

Json::Value& drawOf(Role& role) {
    return role.today("guildDraw");
}

int priceOf(Role& role) {
    return kPriceStep * static_cast<int>(drawOf(role)["open"].size());
}

/// The sets follow one another through the table, from another row each day.
const RowData& currentSet(Role& role) {
    // Before the first set of the day the size is 0 and counts as 1, so the set shown beforehand
    // is the one that he then plays. On day 3 his second set of 5 rows is row (3 + 2 - 1) % 5 = 4,
    // which is also the first set of day 4.
    const std::vector<const RowData*> rows = tables::rows("GROUP_ACTSHOW");
    const unsigned set = std::max(drawOf(role)["sets"].size(), 1u);
    return *rows[(calendar::today() - role.world().firstDay() + set - 1) % rows.size()];
}

void beginSet(Role& role) {
    // The level of the guild's activity building sets how many sets a day allows. The check comes
    // before any change, so a refusal leaves the last set as it was.
    const int allowed = guilds::buildingRow(guilds::of(role), kBuildActivity).getIntData("reset");
    Json::Value& draw = drawOf(role);
    require(static_cast<int>(draw["sets"].size()) < allowed, "今日寻龙次数已用完");
    // Earlier sets stay for the history and the daily limit. Emptying "open" covers all boxes
    // again and brings the price back to 0.
    draw["sets"].append(Json::arrayValue);
    draw["open"] = Json::arrayValue;
}

/// One of the set's prizes that he hasn't won yet.
Good pickPrize(const RowData& set, const Json::Value& won) {
    Goods prizes = tables::goods(set, "itemBox");
    for (const Json::Value& item : won)
        std::erase_if(prizes, [&](Good prize) { return item["itemId"] == prize.id; });
    // A set can hold fewer prizes than there are boxes, and then it ends here.
    require(!prizes.empty(), "宝物已经寻完");
    std::vector<int> weights;
    for (Good prize : prizes)
        weights.push_back(prize.id == set.getIntData("specialitem") ? kSpecialWeight : kCommonWeight);
    return prizes[dice::weighted(weights)];
}

Json::Value openBox(Request& request, int box) {
    Role& role = request.role;
    Json::Value& draw = drawOf(role);
    guilds::of(role);
    require(!draw["sets"].empty(), "请先开始寻龙");
    require(box >= 0 && box < guild::kBoxCount, "没有这片云");
    for (const Json::Value& open : draw["open"])
        require(open != box, "这片云已经拨开");
    // The price counts the boxes opened before this one, so the box must be added to "open" only
    // after paying.
    request.ledger.pay(kGold, priceOf(role));
    Json::Value& won = draw["sets"][draw["sets"].size() - 1];
    const Good prize = pickPrize(currentSet(role), won);
    request.ledger.gain(prize.id, prize.amount);
    draw["open"].append(box);
    Json::Value item;
    item["itemId"] = prize.id;
    item["amount"] = prize.amount;
    return won.append(item);
}

Json::Value draw(Request& request) {
    Json::Value data;
    // The one number "flag" is either kStartDraw or the box to open. Starting works only for the
    // first set of the day; later ones begin through refresh.
    if (request.number("flag") == kStartDraw) {
        require(drawOf(request.role)["sets"].empty(), "寻龙已经开始");
        beginSet(request.role);
    } else {
        data["showItem"].append(openBox(request, request.number("flag")));
        data["changeInfo"] = request.ledger.changes();
    }
    data["activity"] = describeGuildDraw(request.role);
    return success(data);
}

Json::Value refresh(Request& request) {
    // The last set needn't be finished: boxes that are still covered are given up.
    beginSet(request.role);
    Json::Value data;
    data["activity"] = describeGuildDraw(request.role);
    return success(data);
}

Json::Value history(Request& request) {
    Json::Value data;
    data["itemList"] = json::getArray(drawOf(request.role), "sets");
    return success(data);
}

const Module kGuildDrawModule([](Module& module) {
    module.command(kGuildDraw, draw);
    module.command(kGuildRefreshBoxes, refresh);
    module.command(kGuildDrawHistory, history);
});

}  // namespace

Json::Value describeGuildDraw(Role& role) {
    // The count includes the set in play. With none begun the boxes are shown face up, and the
    // price is that of the next box.
    const unsigned sets = drawOf(role)["sets"].size();
    Json::Value activity;
    activity["type"] = sets > 0 ? GroupActivityData::kCovered : GroupActivityData::kFaceUp;
    activity["actCount"] = sets;
    activity["actList"] = json::getArray(drawOf(role), "open");
    activity["price"] = priceOf(role);
    activity["dropoutId"] = currentSet(role).getIntData("id");
    return activity;
}
