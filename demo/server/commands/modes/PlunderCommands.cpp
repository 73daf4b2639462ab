// The plunder. A role's state: when his truce ends ("truceEnd"), the "chip" that he is after and the "enemies" who
// have it, named by "fightId"; the one whom he is "fighting"; the "misses" since his last chip; the resident who
// bears him a "grudge"; and his "records", the newest first.
//
// An enemy is a player who holds the chip, a resident (who is taken to hold any), or a band of monsters with an id
// below 0. The control raid?chip=ID lets a resident take that chip.

#include <climits>

#include "world/Module.h"

namespace {

constexpr int kEnergyCost = 10038, kTrucePrice = 10099, kTools = 10104;
constexpr int kTruceToken = 10006;
constexpr int kTruceSeconds = 4 * 3600;
constexpr int kRevengeSeconds = 600;
constexpr int kPlunderedPush = 99005;
constexpr Json::ArrayIndex kRecordsKept = 20;

/// By the grade "pro", from 1 on.
constexpr double kChances[] = {0.08, 0.15, 0.5, 0.8};
/// After so many misses the next plunder gets the chip.
constexpr int kMostMisses = 14;
constexpr int kCoinPerLevel = 20, kExperiencePerLevel = 2;
/// What each of ten plunders brings besides.
constexpr int kLoot[] = {10011, 10011, 12001, 12011, 12101, 12031, 12034};
constexpr double kChanceOfStrayChip = 0.15;

struct Band {
    const char* name;
    std::vector<int> monsters;
};
const Band kBands[] = {{"黑风寨喽啰", {51001, 51002, 51001}},
                       {"荒山兽群", {51003, 51005, 51003}},
                       {"芦苇荡水匪", {51007, 51008, 51008}},
                       {"东海逃兵", {51009, 51008, 51007}}};
/// The battle power against which a band fights with its own numbers.
constexpr double kEvenPower = 9000;

Json::Value& plunder(Role& role) {
    return role.state("plunder");
}

std::vector<int> tools() {
    return tables::numbers(tables::row("SYSTEM", kTools), "value");
}

std::vector<int> chipsOf(int tool) {
    return tables::numbers(tables::row("ALLITEM", tool), "transNeed");
}

std::vector<int> allChips() {
    std::vector<int> chips;
    for (int tool : tools())
        std::ranges::copy(chipsOf(tool), std::back_inserter(chips));
    return chips;
}

int truceLeft(const Role& role) {
    return static_cast<int>(
        std::max<int64_t>(role.state("plunder")["truceEnd"].asInt64() - calendar::now(), 0));
}

void addTruce(const Role& role, Json::Value& data) {
    data["avoidtime"] = truceLeft(role);
    data["avoidamount"] = role.count(kTruceToken);
}

bool canLose(const Role& role, int chip) {
    return role.isResident() || (role.count(chip) > 0 && truceLeft(role) == 0);
}

// --- records

enum Side { kSuffered, kMade };

void addRecord(Role& role, Side side, const Json::Value& other, int chip, bool succeeded) {
    if (role.isResident()) return;
    const std::tm now = calendar::local();
    char date[32];
    std::strftime(date, sizeof date, "%m-%d %H:%M", &now);
    Json::Value record;
    record["id"] = other["enemyId"];
    record["nickname"] = other["name"];
    record["petResId"] = other["petResId"];
    record["level"] = other["level"];
    record["itemId"] = chip;
    record["amount"] = record["succflag"] = succeeded ? 1 : 0;
    record["flag"] = side;
    record["datetime"] = date;
    Json::Value& records = plunder(role)["records"];
    records.insert(0, record);
    records.resize(std::min(records.size(), kRecordsKept));
}

Json::Value describe(const Role& role) {
    const Json::Value brief = role.brief();
    Json::Value enemy;
    enemy["enemyId"] = brief["id"];
    enemy["name"] = brief["name"];
    enemy["petResId"] = brief["resId"];
    enemy["level"] = brief["level"];
    enemy["atk"] = brief["battlePower"];
    enemy["matrixIds"] = matrixIds(role);
    return enemy;
}

/// The victim's side of a plunder.
void suffer(Role& victim, const Role& robber, int chip, bool succeeded) {
    addRecord(victim, kSuffered, describe(robber), chip, succeeded);
    if (!succeeded || victim.isResident()) return;
    Ledger ledger(victim);
    ledger.pay(chip, 1);
    Json::Value data;
    data["itemList"] = ledger.changes()["itemList"];
    victim.push(kPlunderedPush, data);
}

// --- enemies

Json::Value describeBand(const Role& role, int index, int grade) {
    const Band& band = kBands[index];
    Json::Value enemy;
    enemy["enemyId"] = -1 - index;
    enemy["name"] = band.name;
    enemy["petResId"] = tables::row("MONSTER", band.monsters[0]).getIntData("resID");
    enemy["level"] = role.level();
    enemy["atk"] = role.battlePower() / 2;
    enemy["matrixIds"] = Json::arrayValue;
    enemy["pro"] = grade;
    return enemy;
}

/// Two roles, players before residents and those of about his strength before others; then two bands.
Json::Value findEnemies(Request& request) {
    constexpr int kNearest = 6;
    Role& role = request.role;
    const int chip = request.number("fragId"), power = role.battlePower();
    require(std::ranges::count(allChips(), chip) > 0, "该物品无法掠夺");
    std::vector<Role*> holders = request.world.roles();
    std::erase_if(holders, [&](const Role* other) { return other == &role || !canLose(*other, chip); });
    std::ranges::stable_sort(holders, {}, [power](const Role* other) {
        return std::pair(other->isResident(), std::abs(other->battlePower() - power * 3 / 4));
    });
    const int second = dice::roll(2, kNearest), band = dice::roll(0, std::size(kBands) - 1);
    Json::Value enemies;
    for (auto [index, grade] : {std::pair{holders[0]->isResident() ? dice::roll(0, 1) : 0, 4}, {second, 3}})
        enemies.append(describe(*holders[index]))["pro"] = grade;
    enemies.append(describeBand(role, band, 2));
    enemies.append(describeBand(role, (band + 1) % std::size(kBands), 1));

    Json::Value& state = plunder(role);
    state["chip"] = chip;
    state["enemies"] = enemies;
    state["fightId"] = state["fightId"].asInt() + 1;
    Json::Value data;
    data["playerList"] = enemies;
    data["fightId"] = state["fightId"];
    return success(data);
}

template <class Wanted>
Json::Value findOffered(Role& role, Wanted wanted) {
    for (const Json::Value& enemy : plunder(role)["enemies"])
        if (wanted(enemy["enemyId"].asInt())) return enemy;
    refuse("请先选择掠夺对象");
}

// --- plundering

/// Gives what a won plunder brings, and writes it into the reply. True when that is the chip.
bool loot(Request& request, const Json::Value& enemy, bool chipIsThere, Json::Value& data) {
    Role& role = request.role;
    Json::Value& state = plunder(role);
    if (!data.isMember("getCoin")) {  // the reply names one amount for all of ten
        data["getCoin"] = role.level() * kCoinPerLevel;
        data["getExp"] = role.level() * kExperiencePerLevel;
    }
    request.ledger.gain(kCoin, data["getCoin"].asInt());
    request.ledger.gainLineUpExperience(data["getExp"].asInt());
    const bool robbed = chipIsThere && (state["misses"].asInt() >= kMostMisses ||
                                        dice::chance(kChances[enemy["pro"].asInt() - 1]));
    state["misses"] = robbed ? 0 : state["misses"].asInt() + 1;
    if (robbed) request.ledger.gain(state["chip"].asInt(), 1);
    data["robflag"] = data["fragAmount"] = robbed ? 1 : 0;
    data["fragId"] = robbed ? state["chip"].asInt() : -1;
    return robbed;
}

Json::Value withChanges(Request& request, Json::Value data) {
    const Json::Value changes = request.ledger.changes();
    for (const std::string& key : changes.getMemberNames())
        data[key] = changes[key];
    addTruce(request.role, data);
    return success(data);
}

Json::Value startFight(Request& request) {
    Role& role = request.role;
    const int id = request.number("enemyId");
    plunder(role)["fighting"] = findOffered(role, [id](int offered) { return offered == id; });
    // Its price is told, and so taken, with the result.
    require(request.ledger.canPay(kEnergy, tables::constant(kEnergyCost)), "精力不足");
    if (id > 0) plunder(role).removeMember("truceEnd");
    const Json::Value theirs =
        id > 0 ? lineUpFighters(request.world.role(id))
               : monsterFighters(kBands[-1 - id].monsters, role.battlePower() / kEvenPower);
    Json::Value data;
    data["fightInfo"] = fightInfo(lineUpFighters(role), theirs, true);
    return success(data);
}

Json::Value settleFight(Request& request) {
    Role& role = request.role;
    Json::Value& state = plunder(role);
    Json::Value enemy, data;
    require(state["fightId"] == request.number("fightId") && state.removeMember("fighting", &enemy),
            "无效的战斗记录");
    request.ledger.pay(kEnergy, tables::constant(kEnergyCost));
    const int chip = state["chip"].asInt();
    Role* victim = request.world.find(enemy["enemyId"].asInt());
    const bool won = request.number("succflag") > 0;
    const bool robbed = won && loot(request, enemy, !victim || canLose(*victim, chip), data);
    addRecord(role, kMade, enemy, chip, robbed);
    if (victim) suffer(*victim, role, chip, robbed);
    if (victim && victim->isResident()) state["grudge"] = victim->id();
    role.did(Deed::Plundered);
    data["flag"] = won ? 1 : 0;
    return withChanges(request, data);
}

/// Against the first band of the list, until the chip is won.
Json::Value plunderTen(Request& request) {
    constexpr int kTimes = 10;
    Role& role = request.role;
    const Json::Value band = findOffered(role, [](int id) { return id < 0; });
    const int cost = tables::constant(kEnergyCost), chip = plunder(role)["chip"].asInt();
    require(request.ledger.canPay(kEnergy, kTimes * cost), "精力不足");
    Json::Value data;
    bool robbed = false;
    int times = 0;
    for (; times < kTimes && !robbed; ++times) {
        request.ledger.pay(kEnergy, cost);
        robbed = loot(request, band, true, data);
        Goods items{{dice::pick(kLoot), 1}};
        if (int stray = dice::pick(allChips()); stray != chip && dice::chance(kChanceOfStrayChip))
            items.push_back({stray, 1});
        request.ledger.gain(items);
        if (robbed) items.push_back({chip, 1});
        data["getItemList"].append(toJson(items));
    }
    addRecord(role, kMade, band, chip, robbed);
    role.did(Deed::Plundered, 0, times);
    data["flag"] = 1;
    data["times"] = kTimes;
    data["getTimes"] = times;
    data["costEnergy"] = cost;
    return withChanges(request, data);
}

/// A resident who was attacked strikes back once, unless a truce holds him off.
void takeRevenge(World& world) {
    for (Role* role : world.roles()) {
        Json::Value grudge;
        if (!plunder(*role).removeMember("grudge", &grudge)) continue;
        std::vector<int> chips = allChips();
        std::erase_if(chips, [role](int chip) { return !canLose(*role, chip); });
        if (chips.empty()) continue;
        const Role& robber = world.role(grudge.asInt());
        const double odds = 1.0 * robber.battlePower() / (robber.battlePower() + role->battlePower());
        suffer(*role, robber, dice::pick(chips), dice::chance(odds));
    }
}

Json::Value raid(Visit& visit) {
    require(canLose(visit.role(), visit.number("chip")), "he can't lose that chip");
    suffer(visit.role(), *visit.world.residents().back(), visit.number("chip"), true);
    return success();
}

// --- the screen

Json::Value info(Request& request) {
    Json::Value data;
    addTruce(request.role, data);
    data["energy"] = request.role.count(kEnergy);
    return success(data);
}

Json::Value buyTruce(Request& request) {
    constexpr int kByToken = 1, kByGold = 2;
    const int way = request.number("flag");
    require(way == kByToken || way == kByGold, "无效的免战方式");
    request.ledger.pay({way == kByToken ? Good{kTruceToken, 1} : Good{kGold, tables::constant(kTrucePrice)}});
    plunder(request.role)["truceEnd"] =
        Json::Int64{calendar::now() + truceLeft(request.role) + kTruceSeconds};
    return withChanges(request, {});
}

/// The quick way makes as many as the chips allow.
Json::Value compose(Request& request) {
    const int tool = request.number("id");
    require(std::ranges::count(tools(), tool) > 0, "该物品无法合成");
    int sets = request.number("flag") == 1 ? INT_MAX : 1;
    for (int chip : chipsOf(tool))
        sets = std::min(sets, request.role.count(chip));
    require(sets > 0, "碎片不足");
    for (int chip : chipsOf(tool))
        request.ledger.pay(chip, sets);
    request.ledger.gain(tool, sets);
    return success(request.ledger.changes());
}

Json::Value listRecords(Request& request) {
    Json::Value data;
    data["recordList"] = json::getArray(plunder(request.role), "records");
    return success(data);
}

/// He comes with plenty of everything. Three sets of one tool are left to him, and a part of each other one.
void season(Role& role) {
    constexpr int kCompleteTool = 12112, kSets = 3;
    Ledger ledger(role);
    for (int tool : tools()) {
        const std::vector<int> chips = chipsOf(tool);
        for (size_t i = 0; i < chips.size(); ++i) {
            const int kept = tool == kCompleteTool ? kSets : i % 3 != 2;
            ledger.pay(chips[i], std::max(role.count(chips[i]) - kept, 0));
        }
    }
}

const Module kPlunder([](Module& module) {
    module.command(14021, info);
    module.command(14022, buyTruce);
    module.command(14023, compose);
    module.command(14042, findEnemies);
    module.command(14043, startFight);
    module.command(14044, settleFight);
    module.command(14046, listRecords);
    module.command(14047, plunderTen);
    module.control("raid", raid);
    module.every(kRevengeSeconds, takeRevenge);
    module.onSeasoned += season;
});

}  // namespace
