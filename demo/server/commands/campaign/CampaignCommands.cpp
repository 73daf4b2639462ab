// The campaign. A role's state: "chapters" as 14001 sends them, and the stage that he is "fighting".

#include "commands/affection/Affection.h"
#include "world/Module.h"

namespace {

// isOpen lets this one through at once, as no stage comes before it. By the general rule it would
// look for chapter 10000.
constexpr int kFirstStage = 101001;
constexpr int kSweepTicket = 10010;
constexpr int kResetPrices = 10071;
constexpr int kSweepPrice = 10106;
/// It carries a newcomer through the chapters without a pause.
constexpr int kStaminaForALevel = 12;

// The division drops the last three digits, which number the stage within its chapter, and the
// remainder keeps two of those before them: 101001 gives 101, then 1, then 10001. Ids that differ
// only further left fall into the same chapter.
int chapterOf(int stage) {
    return stage / 1000 % 100 + 10000;
}

// The reference leads into the role's state, so that callers change the record through it. A
// newcomer gets an empty object here, which fightRecord sends as {} and not as null.
Json::Value& chapters(Role& role) {
    Json::Value& all = role.state("campaign")["chapters"];
    if (all.isNull()) all = Json::objectValue;
    return all;
}

// Null when he has no record of the stage. Callers may write through the pointer.
Json::Value* findStage(Role& role, int stage) {
    std::string chapter = std::to_string(chapterOf(stage));
    // Asked first because [] on a Json object adds a missing key. A mere look would otherwise
    // leave an empty chapter in the state, and openStarBox takes a chapter's presence as a sign
    // that he has been there.
    if (!chapters(role).isMember(chapter)) return nullptr;
    for (Json::Value& entry : chapters(role)[chapter]["gkrecord"])
        if (entry["id"] == stage) return &entry;
    return nullptr;
}

// Makes the record when there is none, so it is for writing; to look without leaving a trace, use
// findStage.
Json::Value& recordOf(Role& role, int stage) {
    if (Json::Value* entry = findStage(role, stage)) return *entry;
    Json::Value& chapter = chapters(role)[std::to_string(chapterOf(stage))];
    if (!chapter.isMember("rewards")) chapter["rewards"] = Json::arrayValue;
    Json::Value entry;
    entry["id"] = stage;
    // With star at 0 a new record doesn't count as passed until a victory writes its stars.
    entry["daycount"] = entry["buycount"] = entry["star"] = 0;
    return chapter["gkrecord"].append(entry);
}

bool isPassed(Role& role, int stage) {
    Json::Value* entry = findStage(role, stage);
    return entry && (*entry)["star"].asInt() > 0;
}

/// A stage is open when the one before it is passed; a chapter's first, when the last one of the chapter
/// before it that is of the first difficulty is.
bool isOpen(Role& role, int stage) {
    if (stage == kFirstStage) return true;
    // Within a chapter the ids run on by one: 101005 asks for 101004.
    if (stage % 1000 > 1) return isPassed(role, stage - 1);
    // Stays 0 if the chapter before has no stage of level 1. No record answers to stage 0, so the
    // new chapter remains closed.
    int last = 0;
    // Each match replaces the one before, so the order of "raids" decides which stage is the last.
    // For a first stage of chapter 10002 this reads the row of 10001.
    for (int id : tables::numbers(tables::row("CHAPTER", chapterOf(stage) - 1), "raids"))
        if (tables::row("BARRIER", id).getIntData("level") == 1) last = id;
    return isPassed(role, last);
}

/// The stage's row, if he may fight there so many times.
const RowData& admit(Role& role, int stage, int times) {
    // The id comes from the request and may be in no row, hence find and a pointer. The test for
    // null has to stay ahead of the checks below, which read the row.
    const RowData* row = tables::find("BARRIER", stage);
    require(row && row->getIntData("type") == 0, "没有这个关卡");
    require(isOpen(role, stage), "前面关卡未完成");
    require(role.level() >= row->getIntData("enterLv"), "主角等级不足");
    // Only a check: win takes the stamina, once for each victory. Ten sweeps of a stage that costs
    // 6 need 60 at the outset.
    require(role.count(kStamina) >= row->getIntData("cost") * times, "体力不足");
    // Without a record he hasn't fought there today. With a "time" of 5 and 3 fights behind him, 2
    // more are admitted and 3 are refused.
    Json::Value* entry = findStage(role, stage);
    require((entry ? (*entry)["daycount"].asInt() : 0) + times <= row->getIntData("time"),
            "当日挑战次数已达上限");
    return *row;
}

/// What one victory costs and brings. Gives the items that dropped.
Goods win(Request& request, const RowData& stage) {
    // The day's count rises here and not in startFight, so a lost or abandoned fight uses up none
    // of the day's attempts and, as the stamina is also paid below, costs nothing.
    Json::Value& entry = recordOf(request.role, stage.getIntData("id"));
    entry["daycount"] = entry["daycount"].asInt() + 1;
    Goods drops = tables::goods(stage, "reward");
    request.ledger.pay(kStamina, stage.getIntData("cost"));
    request.ledger.gain(kCoin, stage.getIntData("coin"));
    request.ledger.gain(drops);
    request.ledger.gainLineUpExperience(stage.getIntData("exp"));
    // Told once for each victory, a sweep's too. The carnival hears it, counts it and compares the
    // stage's id with those that its tasks ask for.
    request.role.did(Deed::WonStage, stage.getIntData("id"));
    return drops;
}

int countStars(const Json::Value& chapter) {
    int stars = 0;
    for (const Json::Value& stage : chapter["gkrecord"])
        stars += stage["star"].asInt();
    return stars;
}

Json::Value fightRecord(Request& request) {
    Json::Value data;
    data["fightRecord"] = chapters(request.role);
    return success(data);
}

/// The stage's reinforcements take the cells that its monsters leave free.
Json::Value stageFight(Role& role, const RowData& stage) {
    std::vector<int> monsters = tables::numbers(stage, "monsterId");
    // Taken before the reinforcements join the list, as it is what tells the two groups apart
    // afterwards.
    const size_t fromTheStart = monsters.size();
    for (int monster : tables::numbers(stage, "reinforcements"))
        monsters.push_back(monster);
    Json::Value first(Json::arrayValue), later(Json::arrayValue);
    // Relies on monsterFighters keeping the order of the ids, one fighter for each. With four
    // monsters and two reinforcements, "first" fills up to four and the other two go to "later".
    for (const Json::Value& fighter : monsterFighters(monsters))
        (first.size() < fromTheStart ? first : later).append(fighter);
    Json::Value fight = fightInfo(lineUpFighters(role), first, isPassed(role, stage.getIntData("id")));
    if (later.empty()) return fight;
    fight["assitsInfo"]["iff"] = 1;
    fight["assitsInfo"]["monsterRound"] = stage.getIntData("reinforceRound");
    fight["assitsInfo"]["assitList"] = later;
    return fight;
}

Json::Value startFight(Request& request) {
    Role& role = request.role;
    int stage = request.number("guankaId");
    // Comes before any change, so a refused fight alters neither the line-up nor the stage noted
    // as being fought.
    const RowData& row = admit(role, stage, 1);
    // Has to precede stageFight, which reads the line-up from the role.
    if (request.number("flag")) role.setLineUp(request.list("petIdList"));
    // settleFight accepts this stage alone. Starting another fight overwrites it, and the earlier
    // one can't be settled any more.
    role.state("campaign")["fighting"] = stage;
    Json::Value data;
    data["petList"] = request.ledger.changes()["petList"];
    data["fightInfo"] = stageFight(role, row);
    return success(data);
}

Json::Value settleFight(Request& request) {
    // Treasure fights are settled by the same command. They must branch off before the check of
    // "fighting", which knows only the campaign's own stage.
    if (affection::isTreasureFight(request)) return affection::settleTreasureFight(request);
    Role& role = request.role;
    // The flag is the number of stars, 0 being a defeat. Whatever is outside the range is brought
    // to its nearer end: 7 counts as 3.
    int stage = request.number("guankaId"), stars = std::clamp(request.number("flag"), 0, 3);
    require(role.state("campaign")["fighting"] == stage, "无效的战斗记录");
    // One start allows one settlement: a repeated request finds no stage here and is refused.
    role.state("campaign").removeMember("fighting");
    const RowData& row = tables::row("BARRIER", stage);
    Goods items;
    if (stars > 0) {
        // Must be asked before the stars are written below, since isPassed reads those very stars.
        if (!isPassed(role, stage)) items = tables::goods(row, "rewardFirst");
        request.ledger.gain(items);
        Json::Value& best = recordOf(role, stage)["star"];
        // A worse result later doesn't lower the record: 3 stars followed by 1 remain 3.
        best = std::max(best.asInt(), stars);
        // win puts its drops into the ledger itself. They join the list only for the reply, after
        // the first reward has been gained, so nothing is given twice.
        std::ranges::copy(win(request, row), std::back_inserter(items));
    }
    Json::Value data = request.ledger.changes();
    data["getCoin"] = stars > 0 ? row.getIntData("coin") : 0;
    data["getExp"] = stars > 0 ? row.getIntData("exp") : 0;
    data["getItemList"] = toJson(items);
    int starNum = 0;
    for (const Json::Value& chapter : chapters(role))
        starNum += countStars(chapter);
    data["starNum"] = starNum;
    Json::Value reply = success(data);
    reply["rewards"] = Json::arrayValue;
    return reply;
}

Json::Value sweep(Request& request) {
    int stage = request.number("guankaId"), times = request.number("times");
    // The range is checked before admit multiplies by it: with a negative number of times the
    // stamina and the day's limit would both seem to suffice.
    require(times >= 1 && times <= 10 && isPassed(request.role, stage), "无法扫荡");
    const RowData& row = admit(request.role, stage, times);
    // A flag other than 0 pays in gold, otherwise each battle takes a ticket. Both are charged for
    // all battles at once, before the first is won.
    if (request.number("flag"))
        request.ledger.pay(kGold, tables::constant(kSweepPrice) * times);
    else
        request.ledger.pay(kSweepTicket, times);
    Json::Value results;
    for (int i = 0; i < times; ++i) {
        Json::Value& result = results.append({});
        result["coin"] = row.getIntData("coin");
        result["exp"] = row.getIntData("exp");
        // Set beforehand so that a victory without drops still has an object in the reply.
        result["itemlist"] = Json::objectValue;
        for (auto [id, amount] : win(request, row))
            result["itemlist"][std::to_string(id)] = amount;
    }
    Json::Value data = request.ledger.changes();
    data["times"] = times;
    data["cleanUpItemList"] = results;
    return success(data);
}

Json::Value openStarBox(Request& request) {
    int id = request.number("zhangjieId"), box = request.number("starIndex");
    // The number of the box also picks the columns: box 2 reads "starNum2" and "reward2". The
    // chapter must be known to exist before [] is used on it below, which would add it.
    require(box >= 1 && box <= 3 && chapters(request.role).isMember(std::to_string(id)), "没有这个宝箱");
    const RowData& row = tables::row("CHAPTER", id);
    Json::Value& chapter = chapters(request.role)[std::to_string(id)];
    // The stars are a threshold and aren't spent: all three boxes are measured against the same
    // total.
    require(countStars(chapter) >= row.getIntData("starNum" + std::to_string(box)), "星星不足");
    Json::Value& opened = chapter["rewards"];
    require(std::find(opened.begin(), opened.end(), Json::Value(box)) == opened.end(), "宝箱已领取");
    opened.append(box);
    request.ledger.gain(tables::goods(row, "reward" + std::to_string(box)));
    Json::Value data;
    data["zhangjieId"] = id;
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

Json::Value resetStage(Request& request) {
    Json::Value* entry = findStage(request.role, request.number("guankaId"));
    require(entry, "无法重置");
    // The resets of this stage since the day began. The price is taken at this count, before it
    // rises, so the first reset is charged at step 0.
    int bought = (*entry)["buycount"].asInt();
    require(bought < request.role.vipLimit("barrier"), "今日重置次数已用完");
    request.ledger.pay(kGold, tables::risingPrice(kResetPrices, bought));
    (*entry)["buycount"] = bought + 1;
    (*entry)["daycount"] = 0;
    Json::Value data;
    data["gold"] = request.role.count(kGold);
    data["guankaId"] = (*entry)["id"];
    return success(data);
}

// Clearing "buycount" also brings the price of a reset back to its first step. Stars and opened
// boxes stay.
void forgetTheDaysFights(Role& role) {
    for (Json::Value& chapter : chapters(role))
        for (Json::Value& stage : chapter["gkrecord"])
            stage["daycount"] = stage["buycount"] = 0;
}

/// The very last one is left for him to win, and the star boxes to open.
void passAllStages(Role& role) {
    // Gathered over all chapters first, because only the end of the whole list shows which stage
    // is the very last.
    std::vector<int> stages;
    for (const RowData* chapter : tables::rows("CHAPTER"))
        for (int stage : tables::numbers(*chapter, "raids"))
            stages.push_back(stage);
    // Written as i + 1 because the size is unsigned: on an empty list, size() - 1 would wrap round
    // to a huge number.
    for (size_t i = 0; i + 1 < stages.size(); ++i)
        recordOf(role, stages[i])["star"] = 3;
}

void refreshOnLevelUp(Role& role, const Deed& deed) {
    if (deed.kind == Deed::ReachedLevel) role.add("power", kStaminaForALevel * deed.amount);
}

const Module kCampaign([](Module& module) {
    module.command(14001, fightRecord);
    module.command(14002, startFight);
    module.command(14003, settleFight);
    module.command(14004, openStarBox);
    module.command(14005, sweep);
    module.command(14008, resetStage);
    // The events are joined with +=, beside the handlers of other modules; the carnival listens to
    // the same deeds.
    module.onDeed += refreshOnLevelUp;
    module.onNewDay += forgetTheDaysFights;
    module.onSeasoned += passAllStages;
});

}  // namespace
