// The carnival. So that no newcomer misses it, its seven days and the eighth, for claiming, are each role's own.
//
// `state("carnival")` holds its "firstDay", the "counts" by the kind of goal, the "stages" won that a task asks
// for, the best arena "rank", the tasks "claimed" and "told" of, and the packs "bought" by their ids.
#include "commands/events/Events.h"
#include "world/Module.h"

namespace {

constexpr int kNewlyClaimable = 11010;
constexpr int kLastDay = 8;
constexpr int kSeasonedDay = 3;

// A task's "refTyp".
enum Goal { kDay = 1, kLevel = 2, kPack = 4, kStage = 5, kArenaRank = 8, kBattlePower = 22 };

// Ties a deed to the "refTyp" under which hear adds it up. standingIn reads these counts in its
// default case, so a goal that is merely counted needs only a line in the table.
struct Counter {
    int goal;
    Deed::Kind deed;
    bool highest = false;  ///< of the deeds' subjects; else their amounts add up
};
// Amounts of 100 and then 50 add up to 150, whereas trial floors 5, 9 and 7 leave 9. hear takes
// the first line that matches a deed, so a second one for the same deed would have no effect.
constexpr Counter kCounters[] = {
    {3, Deed::Recharged},      {10, Deed::WonStage},     {11, Deed::DrewCard},
    {12, Deed::FedHero},       {13, Deed::AdvancedHero}, {14, Deed::FoughtArena},
    {15, Deed::GaveGift},      {16, Deed::Prayed},       {17, Deed::Plundered},
    {18, Deed::MadeFriend},    {19, Deed::WalkedMaze},   {20, Deed::WonTrialFloor, true},
    {21, Deed::RaisedTactic},  {23, Deed::LitStar},      {24, Deed::FoughtBoss},
    {25, Deed::WashedArtifact}};

// Through a const value [] doesn't add missing keys, so looking can't disturb the isMember checks
// on "firstDay", "rank" and "told".
const Json::Value& carnivalOf(const Role& role) {
    return role.state("carnival");
}

/// From 1; 0 when it isn't running.
int dayOf(const Role& role) {
    if (!carnivalOf(role).isMember("firstDay")) return 0;
    // The first day itself is day 1: with a first day of 100, day number 106 gives 7, and 108
    // would give 9, which counts as not running.
    const int day = calendar::today() - carnivalOf(role)["firstDay"].asInt() + 1;
    return day >= 1 && day <= kLastDay ? day : 0;
}

// The progress is only shown to the player; whether a task can be claimed rests on "met" alone.
// Goals that have no amount to show leave the progress at 0.
struct Standing {
    int progress = 0;
    bool met = false;
};

Standing standingIn(const Role& role, const RowData& task) {
    const Json::Value& carnival = carnivalOf(role);
    const int needed = task.getIntData("amount1");
    auto towards = [needed](int progress) { return Standing{progress, progress >= needed}; };
    switch (task.getIntData("refTyp")) {
        // A pack is bought and never met, which also keeps it out of the pushes.
        case kPack:
            return {};
        case kDay:
            return towards(dayOf(role));
        case kLevel:
            return towards(role.level());
        case kBattlePower:
            return towards(role.battlePower());
        // For this goal "amount1" is the id of a stage and not a quantity.
        case kStage:
            return {0, events::holds(carnival["stages"], needed)};
        // A lower rank is better: 8 meets a task that asks for 10. Without the check for the
        // member, a role that has no rank would read as 0 and meet every such task.
        case kArenaRank:
            return {0, carnival.isMember("rank") && carnival["rank"].asInt() <= needed};
        default:
            // The key is the text of "refTyp", such as "10", just as hear writes it. A deed not
            // yet done reads as 0.
            return towards(carnival["counts"][task.getStringData("refTyp")].asInt());
    }
}

Json::Value mainInfo(Request& request) {
    Role& role = request.role;
    const int day = dayOf(role);
    // The last day itself still counts: day 8 adds one day to midnight, day 1 adds eight. When the
    // carnival isn't running the end is now, which leaves no time to count down.
    const int64_t end = day ? calendar::midnight() + (kLastDay - day + 1) * calendar::kDay : calendar::now();
    Json::Value data;
    data["curday"] = day;
    data["closeDate"] = Json::Int64{end};
    data["countdown"] = Json::Int64{end - calendar::now()};
    // Created as arrays at the start, so a list that gets no entry is sent as [] and not left out.
    data["doinList"] = data["active3List"] = data["buycount"] = Json::arrayValue;
    data["finish3List"] = carnivalOf(role).get("claimed", Json::arrayValue);
    for (const RowData* task : tables::rows("NEWAREA_ACTIVITY")) {
        const int id = task->getIntData("id");
        auto add = [&](const char* list, const char* key, int number) {
            Json::Value& entry = data[list].append({});
            entry["id"] = id;
            entry[key] = number;
        };
        // Each task lands in one place. Packs come first, so that even a sold-out one, which is
        // also in "claimed", is listed with its count; then the claimed tasks are passed over, and
        // the rest divide into met and unmet.
        if (task->getIntData("refTyp") == kPack)
            add("buycount", "count", carnivalOf(role)["bought"][std::to_string(id)].asInt());
        else if (events::holds(data["finish3List"], id))
            continue;
        else if (const Standing standing = standingIn(role, *task); standing.met)
            data["active3List"].append(id);
        else
            add("doinList", "amount", standing.progress);
    }
    // From now on these tasks aren't pushed again. The member's existence also shows
    // pushNewlyClaimable that the game has asked.
    role.state("carnival")["told"] = data["active3List"];
    return success(data);
}

Json::Value claimOrBuy(Request& request) {
    const int id = request.number("taskId");
    const RowData& task = tables::row("NEWAREA_ACTIVITY", id);
    Json::Value& carnival = request.role.state("carnival");
    const bool isPack = task.getIntData("refTyp") == kPack;
    // "show" is the day from which the task is open: one with 3 is refused on day 2 and accepted
    // on day 5. As dayOf gives 0 when the carnival isn't running, this also refuses such tasks
    // then.
    require(task.getIntData("show") <= dayOf(request.role), "不在活动时间内");
    // A pack enters "claimed" once its last purchase is made, so one list closes both kinds and
    // only the message differs.
    require(!events::holds(carnival["claimed"], id), isPack ? "礼包已售罄" : "奖励已领取");

    // Remains 0 for a task, which is therefore closed by its first claim. A pack with an "amount2"
    // of 3 goes through 2 and 1, and closes at the third purchase.
    int purchasesLeft = 0;
    if (isPack) {
        request.ledger.pay(kGold, tables::numbers(task, "price").back());
        Json::Value& bought = carnival["bought"][std::to_string(id)];
        bought = bought.asInt() + 1;
        purchasesLeft = task.getIntData("amount2") - bought.asInt();
    } else {
        require(standingIn(request.role, task).met, "条件未达成");
    }
    if (purchasesLeft == 0) carnival["claimed"].append(id);
    // The column depends on the kind: for a pack "amount1" holds the goods, where other tasks have
    // the amount to reach.
    request.ledger.gain(events::goods(task, isPack ? "amount1" : "item"));

    Json::Value data;
    data["taskId"] = id;
    data["buycount"] = purchasesLeft;
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

void pushNewlyClaimable(Role& role) {
    Json::Value& carnival = role.state("carnival");
    if (!carnival.isMember("told")) return;  // the game hasn't asked yet
    Json::Value data;
    for (const RowData* task : tables::rows("NEWAREA_ACTIVITY")) {
        const int id = task->getIntData("id");
        // Noting a task in "told" as it is sent makes it go out once, though this runs after every
        // deed that counts.
        if (events::holds(carnival["told"], id) || events::holds(carnival["claimed"], id)) continue;
        if (!standingIn(role, *task).met) continue;
        carnival["told"].append(id);
        data["taskList"].append(id);
    }
    // The data stays null, which counts as empty, if no task was added.
    if (!data.empty()) role.push(kNewlyClaimable, data);
}

/// Notes the stages that tasks ask for: this one, or with 0 all of them.
void noteStage(Json::Value& carnival, int stage) {
    for (const RowData* task : tables::rows("NEWAREA_ACTIVITY")) {
        const int asked = task->getIntData("amount1");
        if (task->getIntData("refTyp") != kStage || (stage != 0 && stage != asked)) continue;
        // Tasks that ask for the same stage share one entry, and winning it again adds none.
        // Stages that no task wants aren't kept.
        if (!events::holds(carnival["stages"], asked)) carnival["stages"].append(asked);
    }
}

void hear(Role& role, const Deed& deed) {
    // Only the first log-in sets the day; later ones find it there, so the carnival doesn't start
    // over.
    if (deed.kind == Deed::LoggedIn && !carnivalOf(role).isMember("firstDay"))
        role.state("carnival")["firstDay"] = calendar::today();
    // Outside the eight days nothing is counted, so the standings remain as they were at the end.
    if (dayOf(role) == 0) return;
    Json::Value& carnival = role.state("carnival");
    const Counter* counter = std::ranges::find(kCounters, deed.kind, &Counter::deed);
    if (counter != std::end(kCounters)) {
        Json::Value& count = carnival["counts"][std::to_string(counter->goal)];
        // For a counter of the highest, the deed's subject is the number compared; its amount
        // plays no part.
        count = counter->highest ? std::max(count.asInt(), deed.subject) : count.asInt() + deed.amount;
    } else if (deed.kind != Deed::ReachedLevel) {
        // A new level needs no counter, because standingIn reads the level from the role, but it
        // may meet a task and so goes on to the push. Other deeds without a counter end here, a
        // log-in among them.
        return;
    }
    if (deed.kind == Deed::WonStage) noteStage(carnival, deed.subject);
    // The best rank is the smallest: 50 and then 80 leave 50. The first rank is compared with
    // itself, as it is also the default. A subject of 0 counts as a fight but brings no rank.
    if (deed.kind == Deed::FoughtArena && deed.subject > 0)
        carnival["rank"] = std::min(carnival.get("rank", deed.subject).asInt(), deed.subject);
    pushNewlyClaimable(role);
}

/// For tests: carnival?day=7 makes today that day of the role's carnival.
Json::Value setDay(Visit& visit) {
    // The reverse of the sum in dayOf. A day beyond the eighth, such as 9, makes the carnival one
    // that is over.
    visit.role().state("carnival")["firstDay"] = calendar::today() - visit.number("day") + 1;
    return success();
}

const Module kCarnival([](Module& module) {
    module.command(11001, mainInfo);
    module.command(11002, claimOrBuy);
    module.control("carnival", setDay);
    module.onDeed += hear;
    module.onSeasoned += [](Role& role) {
        // Puts the first day two days back, so that today is day 3. As the member then exists, the
        // next log-in doesn't move it.
        role.state("carnival")["firstDay"] = calendar::today() - kSeasonedDay + 1;
        noteStage(role.state("carnival"), 0);
    };
});

}  // namespace
