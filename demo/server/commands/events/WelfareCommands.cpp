// The welfare hall. Rows of "ACTIVITY_SORT" whose "data" is 1 are the server's own, and sent to the game.
//
// `state("welfare")` holds "created", "loginTimes", "plan" (bought), "ranked" (the contest has paid), and under
// "acts" for each activity's id its "done" tasks, its "count", the ids "reached" and, if it is daily, its "day".
// The world's holds the plan's "buyers" and everybody's battle "power" by his id.
#include <algorithm>

#include "commands/events/Events.h"
#include "world/Module.h"

namespace {

// Reports and pays out a role's activities. Deeds reach hear, which adds to the progress that
// progressIn keeps for each activity; isMet reads that progress, and hand pays a reward and marks
// it as done for both claim and buyGift. Progress lives in the role's own state, while the buyers
// and the powers belong to the world and are shared by its roles. Rows of "ACTIVITY_SORT" are
// activities and those of "ACTIVITY" their tasks: in the first, "actTyp" is the kind from Type,
// but in the second it is the id of the activity.
constexpr int kPlanVipLevelRow = 10123;
constexpr int kPlanPriceRow = 10124;
constexpr int kResetHour = 5;
constexpr size_t kLeadersShown = 4;

// The order matters: progress and hear pick kinds by range, from kDailyA or kDailyB up to kC, so 7
// to 11 must stay together and no other kind may slip in between.
enum Type { kSeven = 1, kContest = 3, kPlan = 5, kNation, kDailyA, kA, kDailyB, kB, kC, kGifts = 14 };
enum Condition { kGoldPaidFor = 4, kGoldSpent = 7, kOnePayment = 8, kOwnHero = 9, kStagesWon = 10 };

Json::Value& hallOf(Role& role) {
    return role.state("welfare");
}

int64_t serverOpened(const World& world) {
    // Counts whole days back from today's midnight: on the world's fourth day, three days are
    // taken off.
    return calendar::midnight() - int64_t{calendar::today() - world.firstDay()} * calendar::kDay;
}

/// The demo's windows count from the server's opening (1) or the role's creation (2), and ask for no age.
bool isOpen(Role& role, const RowData& activity) {
    // A role without "created" counts from 0, so its age is huge and a window with an end is
    // closed to it.
    const int64_t since =
        activity.getIntData("timeTyp") == 1 ? serverOpened(role.world()) : hallOf(role)["created"].asInt64();
    // "openTime" is in days, but "endTime" is compared with the age in seconds. With an "openTime"
    // of 2 the age is negative, and the window shut, until two full days after the start.
    const int64_t age = calendar::now() - since - activity.getLongData("openTime") * calendar::kDay;
    const int length = activity.getIntData("endTime");
    // A negative length means that there is no end; an age equal to the length is still open.
    return age >= 0 && (length < 0 || age <= length);
}

std::vector<const RowData*> tasksOf(const RowData& activity) {
    std::vector<const RowData*> tasks = tables::rows("ACTIVITY");
    const int id = activity.getIntData("id");
    std::erase_if(tasks, [id](const RowData* task) { return task->getIntData("actTyp") != id; });
    return tasks;
}

Json::Value& progressIn(Role& role, const RowData& activity) {
    Json::Value& progress = hallOf(role)["acts"][activity.getStringData("id")];
    const int type = activity.getIntData("actTyp");
    // Before five in the morning it is still the day before: at 04:59 of day 100 this gives 99, at
    // 05:00 it gives 100.
    const int day = calendar::today() - (calendar::local().tm_hour < kResetHour ? 1 : 0);
    // On a new day the count, the done tasks and the reached ids go together, so the rewards can
    // be earned again. As this happens on access, callers must come through here and not read
    // "acts" themselves.
    if ((type == kDailyA || type == kDailyB) && progress["day"] != day) {
        progress.clear();
        progress["day"] = day;
    }
    // A fresh or just cleared entry gets empty lists, so that readers find arrays and not null.
    for (const char* list : {"done", "reached"})
        if (!progress.isMember(list)) progress[list] = Json::arrayValue;
    return progress;
}

void countLogin(Role& role) {
    Json::Value& hall = hallOf(role);
    // Set once, and to a midnight, so windows counted in days from it begin at midnight whatever
    // the hour of the first login.
    if (!hall.isMember("created")) hall["created"] = Json::Int64{calendar::midnight()};
    // Both hear and progress call this function; the flag lets a second call on the same day add
    // nothing.
    if (role.today("welfare").asBool()) return;
    role.today("welfare") = true;
    hall["loginTimes"] = hall["loginTimes"].asInt() + 1;
}

/// The roles' ids, the strongest first, as of the last time that each was seen here.
std::vector<int> ranking(Role& role) {
    Json::Value& powers = role.world().state("welfare")["power"];
    // Refreshing his own entry first also makes sure that he is on the list.
    powers[std::to_string(role.id())] = role.battlePower();
    std::vector<std::pair<int, int>> entries;
    // Negated powers turn the ascending sort into strongest first, and equal powers go by the
    // lower id: 900 for role 9 and 500 for roles 7 and 3 give 9, 3, 7.
    for (const std::string& id : powers.getMemberNames())
        entries.emplace_back(-powers[id].asInt(), std::stoi(id));
    std::sort(entries.begin(), entries.end());
    std::vector<int> ids;
    for (auto [power, id] : entries)
        ids.push_back(id);
    return ids;
}

// Counts from 1; a role missing from the list would get the place after the last.
int placeOf(const Role& role, const std::vector<int>& ranked) {
    return static_cast<int>(std::ranges::find(ranked, role.id()) - ranked.begin()) + 1;
}

// The answer comes from the tables alone, whoever asks; the role's own standing is sent by
// progress.
Json::Value supplement(Request&) {
    Json::Value data;
    data["ActiveTimeList"] = data["ActiveInfoList"] = Json::arrayValue;
    auto add = [](Json::Value& list, const RowData& row, std::initializer_list<const char*> numbers,
                  std::initializer_list<const char*> texts) {
        Json::Value& entry = list.append({});
        for (const char* key : numbers)
            entry[key] = row.getIntData(key);
        for (const char* key : texts)
            entry[key] = row.getStringData(key);
    };
    for (const RowData* activity : tables::rows("ACTIVITY_SORT")) {
        if (activity->getIntData("data") != 1) continue;
        add(data["ActiveTimeList"], *activity,
            {"id", "actTyp", "tag", "timeTyp", "serverTime", "roleTime", "openTime", "endTime", "sign", "res",
             "disappear"},
            {"tips", "tips2"});
        for (const RowData* task : tasksOf(*activity))
            add(data["ActiveInfoList"], *task, {"id", "actTyp", "refTyp"},
                {"tips", "amount1", "amount2", "price", "actInfo", "reward"});
    }
    return success(data);
}

void addRanking(Json::Value& data, Role& role) {
    const std::vector<int> ranked = ranking(role);
    data["myTopId"] = placeOf(role, ranked);
    data["myTotalAtk"] = role.battlePower();
    // With fewer than four roles ranked, just those are shown. His own place above is not limited
    // to the leaders.
    for (size_t i = 0; i < std::min(kLeadersShown, ranked.size()); ++i) {
        const Json::Value brief = role.world().role(ranked[i]).brief();
        Json::Value& leader = data["topInfo"].append({});
        leader["totalAtk"] = brief["battlePower"];
        leader["nickname"] = brief["name"];
        leader["vipLevel"] = brief["viplevel"];
        leader["petResId"] = brief["resId"];
    }
}

Json::Value progress(Request& request) {
    Role& role = request.role;
    countLogin(role);  // he may have stayed past midnight
    const Json::Value& vip = std::as_const(role).state("vip");
    const int64_t cardSeconds = vip["monthcard"].asInt64() - calendar::now();

    Json::Value data;
    data["createTime"] = hallOf(role)["created"];
    data["openTime"] = Json::Int64{serverOpened(request.world)};
    data["loginTimes"] = hallOf(role)["loginTimes"];
    // Exactly one day of seconds left gives 0, one second more gives 1, and -1 means that no card
    // is running.
    data["remaday"] = cardSeconds > 0 ? static_cast<int>((cardSeconds - 1) / calendar::kDay) : -1;
    data["card2Status"] = vip["extremeCard"].asBool();
    data["buyTyp5"] = hallOf(role)["plan"].asBool();
    data["level"] = role.level();
    data["allBuyCount"] = request.world.state("welfare")["buyers"].asInt();
    addRanking(data, role);
    for (const RowData* activity : tables::rows("ACTIVITY_SORT")) {
        const int type = activity->getIntData("actTyp");
        const std::string done = "actTyp" + std::to_string(type);
        // These kinds have one list of done tasks per kind, so a second activity of the same kind
        // would replace the first. The kinds below go into arrays with an entry for each activity.
        if (type == kSeven || type == kPlan || type == kNation || type == kGifts)
            data[done] = progressIn(role, *activity)["done"];
        if (type < kDailyA || type > kC) continue;
        const Json::Value& own = progressIn(role, *activity);
        Json::Value& record = data["commontyp" + std::to_string(type)].append({});
        // Here "actTyp" carries the activity's id, since the kind is already in the key, such as
        // "commontyp9".
        record["actTyp"] = activity->getIntData("id");
        record[done] = own["done"];
        if (type >= kDailyB) record["condition"] = type == kC ? own["reached"] : own["count"].asInt();
    }
    return success(data);
}

// Tests the condition alone; the window and earlier claims are left to hand. What "amount1" means
// depends on the kind: logins, a level, a number of buyers, a hero's id, a count or one exact
// amount. The contest and the gifts fall to the default and cannot be claimed, as they have
// settleContest and buyGift.
bool isMet(Role& role, const RowData& activity, const RowData& task) {
    const int needed = task.getIntData("amount1");
    switch (activity.getIntData("actTyp")) {
        case kSeven:
            return hallOf(role)["loginTimes"].asInt() >= needed;
        case kPlan:
            return hallOf(role)["plan"].asBool() && role.level() >= needed;
        case kNation:
            return role.world().state("welfare")["buyers"].asInt() >= needed;
        case kDailyA:
        case kA:
            return task.getIntData("refTyp") == kOwnHero ? role.findHeroOf(needed) != nullptr
                                                         : role.level() >= needed;
        case kDailyB:
        case kB:
            return progressIn(role, activity)["count"].asInt() >= needed;
        case kC:
            // An exact match: a single payment of 100 does not meet a task for 60.
            return events::holds(progressIn(role, activity)["reached"], needed);
        default:
            return false;
    }
}

/// Gives a task's reward, once.
Json::Value hand(Request& request, const RowData& activity, const RowData& task) {
    require(isOpen(request.role, activity), "活动已结束");
    Json::Value& done = progressIn(request.role, activity)["done"];
    require(!events::holds(done, task.getIntData("id")), "奖励已领取");
    done.append(task.getIntData("id"));

    Json::Value data;
    data["petIdList"] = Json::arrayValue;
    const Goods goods = events::goods(task, "reward");
    // Has to come before the gain, after which the heroes among the goods would already be his and
    // would not be listed as new.
    for (const Good& good : goods)
        if (tables::find("PET_BASE", good.id) && !request.role.findHeroOf(good.id))
            data["petIdList"].append(good.id);
    request.ledger.gain(goods);
    data["changeInfo"] = request.ledger.changes();
    return data;
}

Json::Value claim(Request& request) {
    const RowData& task = tables::row("ACTIVITY", request.number("taskId"));
    const RowData& activity = tables::row("ACTIVITY_SORT", task.getIntData("actTyp"));
    require(isMet(request.role, activity, task), "条件未达成");
    Json::Value data = hand(request, activity, task);
    data["taskId"] = task.getIntData("id");
    return success(data);
}

Json::Value buyGift(Request& request) {
    const RowData& gift = tables::row("ACTIVITY", request.number("taskId"));
    const RowData& activity = tables::row("ACTIVITY_SORT", gift.getIntData("actTyp"));
    // Without this, a task of another kind could be bought here with its condition unchecked.
    require(activity.getIntData("actTyp") == kGifts, "礼包不存在");
    require(request.role.number("vipLevel") >= gift.getIntData("amount1"), "VIP等级不足");
    // The last number in the cell is charged: a cell with 100 and 60 costs 60.
    request.ledger.pay(kGold, tables::numbers(gift, "price").back());
    // Taken after the payment, so the difference below is just the gold inside the gift: 1000 less
    // a price of 200 leaves 800, and a gift with 50 gives 850 - 800 = 50.
    const int goldLeft = request.role.count(kGold);
    Json::Value data = hand(request, activity, gift);
    data["getGoldTyp14"] = request.role.count(kGold) - goldLeft;
    data["actTyp14"] = progressIn(request.role, activity)["done"];
    return success(data);
}

bool mayBuyPlan(const Role& role) {
    return role.number("vipLevel") >= tables::constant(kPlanVipLevelRow);
}

// Raises the world's total on each call, even for a role that has the plan, so it must run once
// for a role. The tasks of kNation are measured by this total.
int addBuyer(Role& role) {
    hallOf(role)["plan"] = true;
    Json::Value& buyers = role.world().state("welfare")["buyers"];
    buyers = buyers.asInt() + 1;
    return buyers.asInt();
}

Json::Value buyPlan(Request& request) {
    require(mayBuyPlan(request.role), "VIP等级不足");
    require(!hallOf(request.role)["plan"].asBool(), "您已购买理财通");
    request.ledger.pay(kGold, tables::constant(kPlanPriceRow));
    Json::Value data;
    data["buyTyp5"] = true;
    data["allBuyCount"] = addBuyer(request.role);
    // This is the gold he has left, unlike "getGoldTyp14" in buyGift, which is a gain.
    data["getGold"] = request.role.count(kGold);
    return success(data);
}

// Turns a deed into the condition it counts for; 0 drops it, as with spending anything but gold.
// Open activities of the kinds kDailyB to kC listen, and each of them needs at least one task,
// since the first one's "refTyp" stands for all.
void hear(Role& role, const Deed& deed) {
    if (deed.kind == Deed::LoggedIn) return countLogin(role);
    const int counted = deed.kind == Deed::Recharged                        ? kGoldPaidFor
                        : deed.kind == Deed::WonStage                       ? kStagesWon
                        : deed.kind == Deed::Spent && deed.subject == kGold ? kGoldSpent
                                                                            : 0;
    if (!counted || role.isResident()) return;
    for (const RowData* activity : tables::rows("ACTIVITY_SORT")) {
        const int type = activity->getIntData("actTyp");
        if (type < kDailyB || type > kC || !isOpen(role, *activity)) continue;
        // All tasks of an activity count the same thing.
        const int condition = tasksOf(*activity).front()->getIntData("refTyp");
        // A payment of 60 adds 60 to the count where the condition is kGoldPaidFor, and puts 60
        // into "reached" where it is kOnePayment. A second payment of 60 changes only the count.
        Json::Value& own = progressIn(role, *activity);
        if (condition == counted) own["count"] = own["count"].asInt() + deed.amount;
        if (condition == kOnePayment && counted == kGoldPaidFor &&
            !events::holds(own["reached"], deed.amount))
            own["reached"].append(deed.amount);
    }
}

/// The contest pays by letter, on the first day after its end.
void settleContest(Role& role) {
    // Residents hold places in the ranking but get no letter, and a role without "created" has not
    // yet been through countLogin.
    if (role.isResident() || !hallOf(role).isMember("created") || hallOf(role)["ranked"].asBool()) return;
    for (const RowData* activity : tables::rows("ACTIVITY_SORT")) {
        if (activity->getIntData("actTyp") != kContest || isOpen(role, *activity)) continue;
        // Set even if no bracket fits his place, so that later days do not pay again.
        hallOf(role)["ranked"] = true;
        const int place = placeOf(role, ranking(role));
        // Both ends of a bracket belong to it: 4 to 10 pays the fourth and the tenth.
        for (const RowData* bracket : tasksOf(*activity))
            if (place >= bracket->getIntData("amount1") && place <= bracket->getIntData("amount2"))
                role.post("战力排行奖励", "您在战力排行中名列第" + std::to_string(place) + "，请收下奖励。",
                          events::goods(*bracket, "reward"));
    }
}

void enrolResidents(World& world) {
    // Gives the ranking its first entries and the tasks of kNation their first buyers. A resident
    // with the VIP level for it counts as having the plan without paying.
    for (Role* resident : world.residents()) {
        world.state("welfare")["power"][std::to_string(resident->id())] = resident->battlePower();
        if (mayBuyPlan(*resident)) addBuyer(*resident);
    }
}

void seasonHall(Role& role) {
    // The next login that countLogin counts makes it 3, and "created", being there already, is
    // left as it is.
    hallOf(role)["loginTimes"] = 2;
    hallOf(role)["created"] = Json::Int64{calendar::midnight()};
}

// claim and buyGift need separate numbers: isMet refuses gifts, and buyGift refuses all else.
const Module kWelfare([](Module& module) {
    module.command(11011, progress);
    module.command(11012, claim);
    module.command(11013, buyPlan);
    module.command(11015, supplement);
    module.command(11016, buyGift);
    module.onDeed += hear;
    module.onNewDay += settleContest;
    module.onNewWorld += enrolResidents;
    module.onSeasoned += seasonHall;
});

}  // namespace
