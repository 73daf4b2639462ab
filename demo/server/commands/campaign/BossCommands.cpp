// The world boss. The world's state is the event that runs, or the last one: whether it is "open", "until" when
// that holds, the "bosses" with their "hp" and "killer", and the "fighters" by their role's id.
//
// For tests:  boss?open=0&seconds=60    opens a new event or closes it; it stays so for so long
//             boss?killed=3&hp=1        so many have fallen, and the next has that much left
//             boss?damage=50000         the player's own

#include "world/Module.h"

namespace {

struct Boss {
    int monster;
    int level;
    int attribute;
    int coin;  ///< for its killer
};
// In the order in which they are fought. An index into this list is also the index into the
// event's "bosses".
constexpr Boss kBosses[] = {
    {54001, 9, 1, 50000}, {54002, 12, 3, 100000}, {54003, 15, 2, 150000}, {54004, 25, 1, 200000}};
constexpr int kBossCount = std::size(kBosses);

constexpr int kOpenSeconds = 3 * 3600;
constexpr int kClosedSeconds = 20 * 60;
constexpr int kCoolDownSeconds = 90;
constexpr int kMostInspirations = 5;
// For each inspiration, so the most that can be had is half as much attack again.
constexpr double kInspirationBonus = 0.1;
constexpr size_t kRanked = 50;
/// Of the first boss, what the residents have taken when an event opens.
constexpr double kResidentsShare = 0.5;
// This and the next are rows to look prices up by, not the prices.
constexpr int kClearPrice = 10096;
constexpr int kInspirePrices = 10097;
constexpr int kOpensOrCloses = 99004;

// --- the event

Json::Value& fighterOf(Json::Value& event, const Role& role) {
    // Looking at the event is enough to be added; rankingOf leaves out those without damage.
    Json::Value& fighter = event["fighters"][std::to_string(role.id())];
    fighter["id"] = role.id();
    fighter["name"] = role.name();
    fighter["level"] = role.level();
    fighter["resID"] = role.protagonist()["templateId"];
    fighter["atk"] = role.battlePower();
    return fighter;
}

/// Whether it was the last blow. What he dealt counts, also when others have killed the boss meanwhile.
bool strike(Json::Value& event, const Role& role, int index, int damage) {
    Json::Value& total = fighterOf(event, role)["damage"];
    total = total.asInt() + damage;
    Json::Value& left = event["bosses"][index]["hp"];
    // With 300 left, a blow of 300 kills. Another player's 200, from a battle begun earlier, still
    // adds to his total, but finds 0 here and doesn't make him the killer too.
    const int before = left.asInt();
    left = std::max(before - damage, 0);
    return before > 0 && left == 0;
}

// Switches the event and sets when it switches next. Closing leaves bosses and fighters in place,
// so the ranking and the rewards last through the pause.
void announce(World& world, bool open) {
    Json::Value& event = world.state("boss");
    event["open"] = open;
    event["until"] = calendar::now() + (open ? kOpenSeconds : kClosedSeconds);
    Json::Value data;
    data["openFlag"] = open ? 1 : 0;
    for (const Role* role : world.online())
        role->push(kOpensOrCloses, data);
}

void openEvent(World& world) {
    // Starting from an empty object drops the old fighters with their damage, claims and unsettled
    // battles.
    Json::Value& event = world.state("boss") = Json::objectValue;
    for (const Boss& boss : kBosses)
        event["bosses"].append({})["hp"] = tables::row("MONSTER", boss.monster).getIntData("hp");
    std::vector<Role*> residents = world.residents();
    // Residents keep to the level that players need for the first boss.
    std::erase_if(residents, [](const Role* role) { return role->level() < kBosses[0].level; });
    double power = 0;
    for (const Role* role : residents)
        power += role->battlePower();
    // Shares the damage out by battle power. Of 100000 hp the residents take 50000; with a joint
    // power of 1000 that is 50 a point, so one with 300 deals 15000. If no resident qualifies, the
    // quotient isn't used.
    const double damagePerPower = event["bosses"][0]["hp"].asInt() * kResidentsShare / power;
    for (const Role* role : residents)
        strike(event, *role, 0, static_cast<int>(role->battlePower() * damagePerPower));
    // Comes last, so that the event is complete when the players hear of it.
    announce(world, true);
}

bool isOpen(World& world) {
    return world.state("boss")["open"].asBool();
}

/// The event as it is by now.
Json::Value& eventOf(World& world) {
    // The event moves on when somebody asks for it. One that ended at 12:00 and is asked for at
    // 12:05 closes until 12:25; asked for at 12:20 or later, it gives way to a new one. A closed
    // event whose time is up opens, and so does a state without "until", which reads as 0.
    if (calendar::now() >= world.state("boss")["until"].asInt64()) {
        // A server that was down through the whole pause has no need of another.
        if (isOpen(world) && calendar::now() < world.state("boss")["until"].asInt64() + kClosedSeconds)
            announce(world, false);
        else
            openEvent(world);
    }
    return world.state("boss");
}

Json::Value& openEventOf(World& world) {
    // Brings the event up to date first, so that one whose time has just run out is refused.
    Json::Value& event = eventOf(world);
    require(isOpen(world), "活动已结束");
    return event;
}

/// The index of the boss whose turn it is; kBossCount when all have fallen.
int firstAlive(const Json::Value& event) {
    int index = 0;
    // strike() stops at exactly 0, which is what marks a fallen boss. The bound is tested first,
    // so no boss past the last is looked up.
    while (index < kBossCount && event["bosses"][index]["hp"].asInt() == 0)
        ++index;
    return index;
}

// --- what a player sees of it

std::vector<Json::Value> rankingOf(const Json::Value& event) {
    std::vector<Json::Value> ranking;
    for (const Json::Value& fighter : event["fighters"])
        if (fighter["damage"].asInt() > 0) ranking.push_back(fighter);
    // Equal damage keeps the order of the stored fighters, so their places don't change from one
    // request to the next.
    std::ranges::stable_sort(ranking, std::greater(),
                             [](auto& fighter) { return fighter["damage"].asInt(); });
    return ranking;
}

Json::Value rankEntry(const Json::Value& fighter, size_t index) {
    Json::Value entry;
    for (const char* key : {"name", "level", "resID", "atk"})
        entry[key] = fighter[key];
    entry["orderNum"] = static_cast<int>(index) + 1;
    // Sent as text here and in ownRank, while describe() sends the player's own "totalDam" as a
    // number.
    entry["totalDam"] = fighter["damage"].asString();
    return entry;
}

Json::Value ownRank(const std::vector<Json::Value>& ranking, const Role& role) {
    auto own = std::ranges::find(ranking, role.id(), [](auto& fighter) { return fighter["id"].asInt(); });
    Json::Value data;
    // Places count from 1, so 0 says that he has dealt no damage yet.
    data["myOrderNum"] = own != ranking.end() ? static_cast<int>(own - ranking.begin()) + 1 : 0;
    data["myTotalDam"] = own != ranking.end() ? (*own)["damage"].asString() : "0";
    return data;
}

int coolDownOf(const Json::Value& fighter) {
    // Without "readyAt" the difference is negative and becomes 0, which means ready.
    return static_cast<int>(std::max<int64_t>(fighter["readyAt"].asInt64() - calendar::now(), 0));
}

double bonusOf(const Json::Value& fighter) {
    return fighter["inspired"].asInt() * kInspirationBonus;
}

Json::Value describeBosses(const Json::Value& event) {
    Json::Value list;
    for (int index = 0, current = firstAlive(event); index < kBossCount; ++index) {
        const Boss& boss = kBosses[index];
        // Appends a copy, which brings "hp" and "killer" along and keeps the members added below
        // out of the world's state.
        Json::Value& entry = list.append(event["bosses"][index]);
        entry["id"] = boss.monster;
        entry["name"] = tables::row("MONSTER", boss.monster).getStringData("name");
        entry["needLvl"] = boss.level;
        entry["prop"] = boss.attribute;
        entry["rewardCoin"] = boss.coin;
        // 2 for fallen, 1 for the boss whose turn it is, 0 for those to come. When the last has
        // fallen, the current index is past the end and they are all 2.
        entry["stat"] = index < current ? 2 : index == current ? 1 : 0;
    }
    return list;
}

Json::Value describe(Json::Value& event, const Role& role) {
    const std::vector<Json::Value> ranking = rankingOf(event);
    const Json::Value& fighter = fighterOf(event, role);
    const bool open = event["open"].asBool();
    Json::Value data = ownRank(ranking, role);
    data["openflag"] = open ? 1 : 0;
    data["seconds"] = event["until"].asInt64() - calendar::now();
    data["top3"] = Json::arrayValue;
    // While the event is open these are full entries; in the pause they are the names alone.
    for (size_t i = 0; i < std::min<size_t>(ranking.size(), 3); ++i)
        data["top3"].append(open ? rankEntry(ranking[i], i) : ranking[i]["name"]);
    data["bossInfo"] = describeBosses(event);
    data["atkInc"] = bonusOf(fighter);
    data["guwuTimes"] = fighter["inspired"].asInt();
    data["CDSeconds"] = coolDownOf(fighter);
    data["totalDam"] = fighter["damage"].asInt();
    data["reward"] = json::getArray(fighter, "claimed");
    return data;
}

// --- commands

Json::Value mainInfo(Request& request) {
    return success(describe(eventOf(request.world), request.role));
}

Json::Value startFight(Request& request) {
    Json::Value& event = openEventOf(request.world);
    const int index = firstAlive(event);
    // The index is checked first, as there is no boss to compare with once the last has fallen.
    // The request must name the boss whose turn it is.
    require(index < kBossCount && kBosses[index].monster == request.number("bossId"), "该BOSS现在无法挑战");
    require(request.role.level() >= kBosses[index].level, "主角等级不足");
    Json::Value& fighter = fighterOf(event, request.role);
    require(coolDownOf(fighter) == 0, "挑战冷却中");
    // Replaces a battle that was begun and not settled, so there is one at most.
    Json::Value& fighting = fighter["fighting"] = Json::objectValue;
    fighting["boss"] = index;
    // What the boss had at the start is the most that settleFight will credit, even if others have
    // struck him since.
    fighting["hp"] = event["bosses"][index]["hp"];

    Json::Value ours = lineUpFighters(request.role), theirs;
    // Inspiration acts on the attack alone: with five of them, 200 becomes 300.
    for (Json::Value& hero : ours)
        hero["atk"] = static_cast<int>(hero["atk"].asInt() * (1 + bonusOf(fighter)));
    // The boss enters with what he has left, not with his full strength.
    theirs.append(monsterFighter(kBosses[index].monster, 4))["curHp"] = event["bosses"][index]["hp"];
    Json::Value data;
    data["fightInfo"] = fightInfo(ours, theirs, false);
    return success(data);
}

/// A battle that began in time counts, also when the time has run out since.
Json::Value settleFight(Request& request) {
    Json::Value& event = eventOf(request.world);
    Role& role = request.role;
    Json::Value fighting;
    // Taking the record out lets a battle be settled once. If a new event has opened meanwhile,
    // the record went with the old one and the result is refused.
    require(fighterOf(event, role).removeMember("fighting", &fighting), "无效的战斗记录");
    const int index = json::getInt(fighting, "boss");
    // The number comes from the request, so it is held between 0 and what the boss had at the
    // start: with 400 left then, a reported 900 counts as 400.
    const int damage = std::clamp(request.number("totalDam"), 0, json::getInt(fighting, "hp"));
    const bool killed = strike(event, role, index, damage);
    // Runs from the settlement, not from the start of the battle.
    fighterOf(event, role)["readyAt"] = calendar::now() + kCoolDownSeconds;
    role.did(Deed::FoughtBoss, kBosses[index].monster);

    if (killed) {
        event["bosses"][index]["killer"] = role.name();
        // The killer's coins go by post and not through the ledger, so this reply doesn't list
        // them.
        role.post("击杀首领", "你给了首领最后一击，这是你应得的赏银。", {{kCoin, kBosses[index].coin}});
    }
    // The fall of the last boss ends the event early. If the time has run out before, it is closed
    // already and mustn't be announced again.
    const bool ends = killed && firstAlive(event) == kBossCount && isOpen(request.world);
    Json::Value data;
    data["winflag"] = killed ? 1 : 0;
    data["endflag"] = ends ? 1 : 0;
    data["CDSeconds"] = kCoolDownSeconds;
    if (ends) {
        // Described before closing, so that "top3" still holds full entries.
        data["info"] = describe(event, role);
        announce(request.world, false);
    }
    return success(data);
}

Json::Value inspire(Request& request) {
    Json::Value& fighter = fighterOf(openEventOf(request.world), request.role);
    const int times = fighter["inspired"].asInt();
    require(times < kMostInspirations, "鼓舞次数已达上限");
    // The price goes by the inspirations he already has, so it is asked for before the count goes
    // up.
    request.ledger.pay(kGold, tables::risingPrice(kInspirePrices, times));
    Json::Value data;
    data["guwuTimes"] = fighter["inspired"] = times + 1;
    data["atkInc"] = bonusOf(fighter);
    data["gold"] = request.role.count(kGold);
    return success(data);
}

Json::Value clearCoolDown(Request& request) {
    Json::Value& fighter = fighterOf(openEventOf(request.world), request.role);
    // Keeps him from paying when there is nothing to clear.
    require(coolDownOf(fighter) > 0, "现在没有冷却");
    request.ledger.pay(kGold, tables::constant(kClearPrice));
    fighter.removeMember("readyAt");
    Json::Value data;
    data["gold"] = request.role.count(kGold);
    return success(data);
}

/// Until the next event opens.
Json::Value claim(Request& request) {
    // Takes the event whether open or not, so rewards can still be fetched in the pause. openEvent
    // clears the damage and the claims together.
    Json::Value& fighter = fighterOf(eventOf(request.world), request.role);
    Json::Value& claimed = fighter["claimed"];
    // An id asks for that reward; -1 asks for all that his damage has reached.
    const int wanted = request.number("rewardId");
    const auto before = claimed.size();
    for (const RowData* reward : tables::rows("BOSS_REWARD")) {
        const int id = reward->getIntData("id");
        if ((wanted != -1 && wanted != id) || fighter["damage"].asInt() < reward->getIntData("damage"))
            continue;
        // Passes over what he has had, so asking for all again brings just the new ones.
        if (std::find(claimed.begin(), claimed.end(), Json::Value(id)) != claimed.end()) continue;
        claimed.append(id);
        request.ledger.gain(tables::goods(*reward, "item"));
    }
    // A growing list is the sign that something was given. An unknown id, too little damage and a
    // repeated claim all end here.
    require(claimed.size() > before, "没有可领取的奖励");
    Json::Value data;
    data["reward"] = claimed;
    data["changeInfo"] = request.ledger.changes();
    data["petList"] = data["changeInfo"]["petList"];
    return success(data);
}

Json::Value damageRanking(Request& request) {
    const std::vector<Json::Value> ranking = rankingOf(eventOf(request.world));
    // Looked up in the whole ranking, so a player in place 73 learns his rank though the list
    // stops at 50.
    Json::Value data = ownRank(ranking, request.role);
    for (size_t i = 0; i < std::min(ranking.size(), kRanked); ++i)
        data["top50"].append(rankEntry(ranking[i], i));
    return success(data);
}

Json::Value direct(Visit& visit) {
    // Comes before the other settings, because opening replaces the whole state and would undo
    // them.
    if (json::has(visit.body, "open"))
        visit.number("open") ? openEvent(visit.world) : announce(visit.world, false);
    Json::Value& event = visit.world.state("boss");
    if (int seconds = visit.number("seconds")) event["until"] = calendar::now() + seconds;
    // At most three can be set as fallen, so that the next one, whose "hp" may be set below,
    // exists.
    const int killed = std::clamp(visit.number("killed"), 0, kBossCount - 1);
    for (int index = 0; index < killed; ++index) {
        event["bosses"][index]["hp"] = 0;
        event["bosses"][index]["killer"] = visit.world.residents().back()->name();
    }
    if (int hp = visit.number("hp")) event["bosses"][killed]["hp"] = hp;
    // Sets his total instead of adding to it, and leaves the boss's "hp" as it is.
    if (int damage = visit.number("damage")) fighterOf(event, visit.role())["damage"] = damage;
    return success();
}

const Module kWorldBoss([](Module& module) {
    module.command(17001, mainInfo);
    module.command(17002, startFight);
    module.command(17003, settleFight);
    module.command(17004, inspire);
    module.command(17005, clearCoolDown);
    module.command(17006, claim);
    module.command(17007, damageRanking);
    module.control("boss", direct);
    // Asking regularly lets the event open and close, and the players hear of it, even when nobody
    // sends a command.
    module.every(10, eventOf);
    module.onNewWorld += openEvent;
    module.onNewRole += [](Role& role) {
        // A new player who joins during the pause gets a new event at once. Residents are left
        // out, so creating them doesn't open one.
        if (!role.isResident() && !isOpen(role.world())) openEvent(role.world());
    };
    module.onLogin += [](Role& role, Json::Value& data) {
        data["bossOpenFlag"] = eventOf(role.world())["open"].asBool() ? 1 : 0;
    };
});

}  // namespace
