// Achievements and daily tasks. Their books are `state("tasks")` and `today("tasks")`: {"counts": by the task's
// kind, "claimed" and "told": by its id}.

#include "world/Module.h"

namespace {

// Works out how far each row of "TASK" has come, tells the client when one can be claimed, and
// pays its reward. Deeds arrive at hearOf, which raises the counters and then looks through the
// table for tasks newly claimable; the two commands read the same books through Task. The marks
// "told" and "claimed" keep a task from being pushed or paid twice out of one book.
constexpr int kPush = 11005;
constexpr int kDaily = 2;  // a "missTyp"

/// The values of "refTyp" that ask how things stand.
enum Kind { kHeroes = 2, kLevel = 3, kMeal = 22, kVipGift = 24, kMonthCard = 28, kExtremeCard = 45 };

/// Those that count a deed.
const std::map<Deed::Kind, int> kCounted = {
    {Deed::WonStage, 4},    {Deed::DrewCard, 5},        {Deed::Prayed, 6},
    {Deed::FoughtArena, 7}, {Deed::GaveGift, 8},        {Deed::WonTowerFloor, 9},
    {Deed::Plundered, 10},  {Deed::SentFriendGift, 11}, {Deed::WalkedMaze, 12},
    {Deed::LitStar, 13},    {Deed::FoughtBoss, 14},     {Deed::WashedArtifact, 15},
    {Deed::Donated, 16},    {Deed::AdvancedHero, 17},   {Deed::StrengthenedEquipment, 18},
    {Deed::SignedIn, 19},
};

// Joins one table row to one role for a moment. It holds only references, so it mustn't outlive
// either.
class Task {
public:
    Task(Role& role, const RowData& row) : mRole(role), mRow(row) {}

    int number(const char* column) const { return mRow.getIntData(column); }
    // Read through a const book, so that asking leaves no empty members behind.
    bool is(const char* mark) const { return std::as_const(book())[mark][key("id")].asBool(); }
    void mark(const char* mark) { book()[mark][key("id")] = true; }
    bool isClaimable() const { return !is("claimed") && progress() >= number("amount1"); }

    int progress() const {
        const Json::Value& vip = std::as_const(mRole).state("vip");
        const int hour = calendar::local().tm_hour;
        switch (number("refTyp")) {
            case kHeroes:
                return static_cast<int>(mRole.heroes.size());
            case kLevel:
                return mRole.level();
            case kMeal:  // from the hour "amount1" to the hour "amount2"
                // With 12 and 14 it gives 12 or 13 during the meal, enough for isClaimable; before
                // 12 the hour is too small, and from 14 on the result is 0.
                return hour < number("amount2") ? hour : 0;
            case kVipGift:
                return 1;
            case kMonthCard:
                return vip["monthcard"].asInt64() > calendar::now();
            case kExtremeCard:
                return vip["extremeCard"].asBool();
            default:
                return std::as_const(book())["counts"][key("refTyp")].asInt();
        }
    }

    Goods reward() const {
        // A role at VIP level 0 takes row 1.
        const RowData& vip = tables::row("VIP", std::max(1, mRole.number("vipLevel")));
        Goods goods =
            number("refTyp") == kVipGift ? tables::goods(vip, "taskitem") : tables::goods(mRow, "item");
        for (auto [good, column] :
             {std::pair{kStamina, "strength"}, {kGold, "gold"}, {kCoin, "coin"}, {kExperience, "exp"}})
            if (number(column) > 0) goods.push_back({good, number(column)});
        return goods;
    }

private:
    Json::Value& book() const {
        // A daily task keeps its marks and counts in the day's book, so it can be claimed again
        // when that starts afresh.
        return number("missTyp") == kDaily ? mRole.today("tasks") : mRole.state("tasks");
    }
    std::string key(const char* column) const { return std::to_string(number(column)); }

    Role& mRole;
    const RowData& mRow;
};

Json::Value taskList(Request& request) {
    Json::Value data;
    data["finishList"] = data["activeList"] = data["doinList"] = Json::arrayValue;
    for (const RowData* row : tables::rows("TASK")) {
        Task task(request.role, *row);
        if (task.is("claimed")) {
            data["finishList"].append(task.number("id"));
        } else if (task.isClaimable()) {
            data["activeList"].append(task.number("id"));
            // He sees it in this list, so hearOf needn't push it afterwards.
            task.mark("told");
        } else {
            Json::Value& entry = data["doinList"].append({});
            entry["id"] = task.number("id");
            entry["amount"] = task.progress();
        }
    }
    return success(data);
}

Json::Value claim(Request& request) {
    Task task(request.role, tables::row("TASK", request.number("taskId")));
    const RowData* before = tables::find("TASK", task.number("exId"));
    require(!task.is("claimed"), "奖励已经领取");
    require(request.role.level() >= task.number("avLevel"), "等级不足");
    // A task without an earlier one finds no row, so before is null and the check passes.
    require(!before || Task(request.role, *before).is("claimed"), "请先完成前置任务");
    require(task.isClaimable(), "任务尚未完成");
    // Marked before the gain: should that raise a deed, hearOf no longer finds this task
    // claimable.
    task.mark("claimed");
    request.ledger.gain(task.reward());
    Json::Value data;
    data["taskId"] = task.number("id");
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

void count(Role& role, int kind, int amount) {
    // Both books grow with each deed, because one kind may serve daily and lasting tasks alike.
    for (Json::Value* book : {&role.state("tasks"), &role.today("tasks")}) {
        Json::Value& sum = (*book)["counts"][std::to_string(kind)];
        sum = sum.asInt() + amount;
    }
}

void hearOf(Role& role, const Deed& deed) {
    if (role.isResident()) return;
    // Deeds without a counter go on only if they can change what progress() reads directly: the
    // level, the VIP cards or the number of heroes. The rest stop here and spare a walk through
    // the table.
    if (auto counted = kCounted.find(deed.kind); counted != kCounted.end())
        count(role, counted->second, deed.amount);
    else if (deed.kind != Deed::ReachedLevel && deed.kind != Deed::Recharged &&
             !(deed.kind == Deed::Gained && role.findHeroOf(deed.subject)))
        return;

    Json::Value data;
    for (const RowData* row : tables::rows("TASK")) {
        Task task(role, *row);
        if (task.is("told") || !task.isClaimable()) continue;
        task.mark("told");
        data["taskList"].append(task.number("id"));
    }
    // data stays null unless a task was added, so no empty push is sent.
    if (!data.isNull()) role.push(kPush, data);
}

const Module kTasks([](Module& module) {
    module.command(11006, claim);
    module.command(11007, taskList);
    module.onDeed += hearOf;
    module.onSeasoned +=
        [](Role& role) { role.state("tasks")["counts"][std::to_string(kCounted.at(Deed::WonStage))] = 47; };
});

}  // namespace
