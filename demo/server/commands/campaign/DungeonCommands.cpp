// The daily activity dungeons. A role's state: his best "stars" by stage, and the stage that he is "fighting";
// today, by activity: the battles "used" and "bought".

#include "world/Module.h"

namespace {

constexpr int kBuyPrices = 10070;
constexpr int kHeroesType = 1;  ///< must be won; the other types pay by the damage done
/// What the guards lose for each of their own kind in the player's line-up.
constexpr double kKinshipRelief = 0.1;

// The order of the list carries meaning: sweep takes the last stage passed as the hardest, and
// passTheEasierStages leaves out the final one.
std::vector<int> stagesOf(const RowData& activity) {
    return tables::numbers(activity, "fightId");
}

// Finds the activity from the stage, as the requests to start and settle a battle name only the
// stage. refuse must not return, for nothing follows it.
const RowData& activityOf(int stage) {
    for (const RowData* activity : tables::rows("ACTIVITY_SHOW"))
        if (std::ranges::count(stagesOf(*activity), stage)) return *activity;
    refuse("没有这个关卡");
}

// A counter that isn't there yet reads as 0 through asInt, so a day needs no preparation.
Json::Value& dayOf(Role& role, const RowData& activity) {
    return role.today("dungeon")[activity.getStringData("id")];
}

// Null until stars are first written, which asInt reads as 0.
Json::Value& starsOf(Role& role, int stage) {
    return role.state("dungeon")["stars"][std::to_string(stage)];
}

// The first stage's "time" stands for the whole activity, whose stages share one allowance. An
// activity without stages makes at(0) throw.
int battlesADay(const RowData& activity) {
    return tables::row("BARRIER", stagesOf(activity).at(0)).getIntData("time");
}

int battlesLeft(Role& role, const RowData& activity) {
    Json::Value& day = dayOf(role, activity);
    // With 2 battles a day, 1 bought and 2 used, 1 is left.
    return battlesADay(activity) + day["bought"].asInt() - day["used"].asInt();
}

/// The stage's row, if he may fight there.
const RowData& admit(Role& role, const RowData& activity, int stage) {
    const RowData& row = tables::row("BARRIER", stage);
    require(role.level() >= row.getIntData("enterLv"), "主角等级不足");
    require(role.count(kStamina) >= row.getIntData("cost"), "体力不足");
    // Counted by activity, unlike the campaign's limit, which each stage has for itself.
    require(battlesLeft(role, activity) > 0, "今日挑战次数已用完");
    return row;
}

/// What a battle costs and brings, as the reply's data. The part of the rewards is 0 to 1.
Json::Value finish(Request& request, const RowData& activity, const RowData& stage, double part) {
    // A battle is used up here, when it is settled or swept, and not when it starts.
    Json::Value& used = dayOf(request.role, activity)["used"];
    used = used.asInt() + 1;
    Goods drops = tables::goods(stage, "reward");
    // The cast cuts off the fraction, and the maximum keeps every kind of drop in the reward: 10
    // at a part of 0.35 become 3, and at 0 still 1. This comes before the gain, so the ledger and
    // the reply agree.
    for (Good& drop : drops)
        drop.amount = std::max(1, static_cast<int>(drop.amount * part));
    request.ledger.pay(kStamina, stage.getIntData("cost"));
    request.ledger.gain(drops);
    // Coins and experience are paid in full, whatever the part.
    request.ledger.gain(kCoin, stage.getIntData("coin"));
    request.ledger.gainLineUpExperience(stage.getIntData("exp"));
    // Not the campaign's WonStage, so these battles don't add to the carnival's count of stages
    // won.
    request.role.did(Deed::FoughtDungeon, stage.getIntData("id"));
    Json::Value data = request.ledger.changes();
    data["getCoin"] = stage.getIntData("coin");
    data["getExp"] = stage.getIntData("exp");
    data["getItemList"] = toJson(drops);
    return data;
}

Json::Value listActivities(Request& request) {
    Json::Value data;
    data["unitPrice"] = tables::risingPrice(kBuyPrices, 0);
    for (const RowData* activity : tables::rows("ACTIVITY_SHOW")) {
        Json::Value& entry = data["guankaList"].append({});
        entry["id"] = activity->getIntData("id");
        entry["saleTimes"] = dayOf(request.role, *activity)["bought"].asInt();
        // Includes the bought battles, while the total below doesn't: with 2 a day, 1 bought and
        // none used, the reply has 1, 3 and 2.
        entry["useableTimes"] = battlesLeft(request.role, *activity);
        entry["totalTimes"] = battlesADay(*activity);
        for (int stage : stagesOf(*activity)) {
            Json::Value& record = entry["gkList"].append({});
            record["id"] = stage;
            record["star"] = starsOf(request.role, stage).asInt();
        }
    }
    return success(data);
}

Json::Value buyBattle(Request& request) {
    Json::Value& bought =
        dayOf(request.role, tables::row("ACTIVITY_SHOW", request.number("guankaId")))["bought"];
    require(bought.asInt() < request.role.vipLimit("activity"), "今日购买次数不足");
    // The price goes by the purchases made before this one, so it has to be taken before the count
    // rises.
    request.ledger.pay(kGold, tables::risingPrice(kBuyPrices, bought.asInt()));
    bought = bought.asInt() + 1;
    Json::Value data;
    data["guankaId"] = request.number("guankaId");
    data["gold"] = request.role.count(kGold);
    return success(data);
}

double strengthAgainst(const Role& role, const RowData& activity) {
    double strength = 1;
    if (activity.getIntData("type") != kHeroesType) return strength;
    // Each hero whose template is among the guards takes off a tenth, so three of them leave 0.7.
    // A guard listed twice doesn't count double, but two heroes of one template both do.
    const std::vector<int> guards = tables::numbers(activity, "monsterShow");
    for (const Json::Value* hero : role.lineUp())
        if (std::ranges::count(guards, (*hero)["templateId"].asInt())) strength -= kKinshipRelief;
    return strength;
}

Json::Value startFight(Request& request) {
    Role& role = request.role;
    const int stage = request.number("guankaId");
    const RowData& activity = activityOf(stage);
    const RowData& row = admit(role, activity, stage);
    // Has to come before the fighters are built, as both lineUpFighters and strengthAgainst read
    // the line-up.
    if (request.number("flag")) role.setLineUp(request.list("petIdList"));
    // Lets settleFight recognise the battle. A later start replaces it.
    role.state("dungeon")["fighting"] = stage;
    Json::Value data;
    data["petList"] = request.ledger.changes()["petList"];
    data["fightInfo"] =
        fightInfo(lineUpFighters(role),
                  monsterFighters(tables::numbers(row, "monsterId"), strengthAgainst(role, activity)),
                  starsOf(role, stage).asInt() > 0);
    return success(data);
}

double completionOf(const RowData& stage, int damage) {
    // A double, so that the division below keeps its fraction: 300 of 1200 is 0.25. Damage beyond
    // the total counts as 1.
    double hp = 0;
    for (int monster : tables::numbers(stage, "monsterId"))
        hp += tables::row("MONSTER", monster).getIntData("hp");
    return std::clamp(damage / hp, 0.0, 1.0);
}

Json::Value settleFight(Request& request) {
    Role& role = request.role;
    const int stage = request.number("guankaId");
    require(role.state("dungeon")["fighting"] == stage, "无效的战斗记录");
    // Removed even if the battle turns out lost, so another try needs a new start.
    role.state("dungeon").removeMember("fighting");
    const RowData& activity = activityOf(stage);
    const RowData& row = tables::row("BARRIER", stage);
    int stars = std::clamp(request.number("flag"), 0, 3);
    double part = 1;
    if (activity.getIntData("type") != kHeroesType) {
        // A victory counts as complete without a look at the damage; only a defeat is measured by
        // it.
        part = stars > 0 ? 1 : completionOf(row, request.number("totalDam"));
        // Less than half gives 1 star, from 0.5 on 2, from 0.99 on 3. These types therefore never
        // end with 0 stars, and a defeat pays too.
        stars = part < 0.5 ? 1 : part < 0.99 ? 2 : 3;
    }
    // Only the type that must be won gets here. The defeat costs neither stamina nor one of the
    // day's battles, since finish isn't reached.
    if (stars == 0) return success(request.ledger.changes());
    starsOf(role, stage) = std::max(starsOf(role, stage).asInt(), stars);
    return success(finish(request, activity, row, part));
}

/// The request names no stage: it is the hardest that he has passed, and pays a third for each of his stars.
Json::Value sweep(Request& request) {
    // Here the number names the activity, whereas in startFight and settleFight the same field
    // names a stage.
    const RowData& activity = tables::row("ACTIVITY_SHOW", request.number("guankaId"));
    int stage = 0;
    // Doesn't stop at the first match: the last stage with stars replaces the earlier ones.
    for (int id : stagesOf(activity))
        if (starsOf(request.role, id).asInt() > 0) stage = id;
    require(stage != 0 && activity.getIntData("type") != kHeroesType, "无法扫荡");
    const RowData& row = admit(request.role, activity, stage);
    // Dividing by 3.0 keeps the fraction, which whole numbers would lose: 2 stars give about 0.67,
    // so a drop of 10 becomes 6.
    Json::Value data = finish(request, activity, row, starsOf(request.role, stage).asInt() / 3.0);
    data["guankaId"] = request.number("guankaId");
    return success(data);
}

// The last stage of each activity gets no stars, so a sweep takes the one before it until he
// passes the last himself.
void passTheEasierStages(Role& role) {
    for (const RowData* activity : tables::rows("ACTIVITY_SHOW"))
        for (int stage : stagesOf(*activity))
            if (stage != stagesOf(*activity).back()) starsOf(role, stage) = 3;
}

// There is no handler for a new day, unlike in the campaign: the battles used and bought are kept
// in the role's record of today.
const Module kDungeons([](Module& module) {
    module.command(14007, listActivities);
    module.command(14060, buyBattle);
    module.command(14061, startFight);
    module.command(14062, settleFight);
    module.command(14063, sweep);
    module.onSeasoned += passTheEasierStages;
});

}  // namespace
