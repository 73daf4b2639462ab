// The trial. A role keeps only his best floor ("top"); his run begins anew every day. It holds:
//
//     cleared, seals, rage, matrix     floors behind him, and what he carries from one to the next
//     wounds                           the share of hit points lost, by hero id
//     buffs                            how often each was bought, by its id
//     battle                           this floor's "opponents", the "hardLevel" taken, the "enemyHp" left
//     offer                            the buffs that may still be bought: their cost, by id
//     box                              the treasure: its "id", the "opened" places, the "refreshes" made

#include <cmath>

#include "world/Module.h"

namespace {

// Runs a daily climb in which wounds, rage and seals carry over from floor to floor. On a battle
// floor battleOf fixes three opponents, startFight sends the fighters, and settleFight stores what
// is left of both sides. On other floors openChest pays a reward and may bring a treasure. Both
// ways pass through clearFloor, which drops whatever belonged to the floor. Offers and treasures
// are therefore made after it, and last until the next floor is cleared.
constexpr int kHealing = 9055;
constexpr int kMinimumLevel = 10056;  // a row of SYSTEM
// A line-up has nine cells, of which at most five may hold a hero.
constexpr size_t kCells = 9, kOnField = 5;
// Indexed by the places already opened, so its length also limits how many can be opened.
constexpr int kOpenPrices[] = {10, 20, 40, 60, 80, 100};
constexpr int kRefreshPrices[] = {20, 50};

/// Its size is the "factorA" of its row in BUFF_INFO.
struct Bonus {
    int buff;
    const char* name;
    std::vector<const char*> numbers;  ///< the fighter's members that it raises
    bool isRate;                       ///< added to them; else a share of them
};
// The healing isn't listed here, as it removes a wound and raises no number of a fighter.
const Bonus kBonuses[] = {{9051, "攻击", {"atk"}, false},
                          {9052, "防御", {"pdd", "mdd"}, false},
                          {9053, "暴击", {"criPrb"}, true},
                          {9054, "闪避", {"miss"}, true}};

// Everything in here belongs to the day; what must outlast it goes into role.state("trial").
Json::Value& run(Role& role) {
    return role.today("trial");
}

int nextFloor(Role& role) {
    return run(role)["cleared"].asInt() + 1;
}

/// The row of the floor that he stands on, if it is of that kind.
const RowData& requireFloor(Role& role, bool battle) {
    // No row means that the last floor is behind him, so both kinds of request are refused.
    const RowData* row = tables::find("TRAIL", nextFloor(role));
    require(row, "已通关地底试炼");
    // Type 1 is a battle, and every other type counts as a chest floor.
    require((row->getIntData("type") == 1) == battle, battle ? "这一层没有对手" : "这一层没有宝箱");
    return *row;
}

void clearFloor(Role& role) {
    // Taken before "cleared" is written, since nextFloor would give one more afterwards.
    const int floor = nextFloor(role);
    run(role)["cleared"] = floor;
    // The next floor must build its own opponents. What was offered after the last floor ends here
    // too, bought or not.
    for (const char* past : {"battle", "offer", "box"})
        run(role).removeMember(past);
    // The day's run is lost but this stays, and the trial's ranking reads it.
    Json::Value& top = role.state("trial")["top"];
    top = std::max(top.asInt(), floor);
    role.did(Deed::WonTrialFloor, floor);
}

// --- his heroes

double sizeOf(Role& role, const Bonus& bonus) {
    const int bought = json::getInt(run(role)["buffs"], std::to_string(bonus.buff).c_str());
    // The size grows evenly with the purchases: 3 of a bonus with a factor of 0.05 make 0.15.
    return bought * tables::row("BUFF_INFO", bonus.buff).getFloatData("factorA");
}

Json::Value bonusList(Role& role) {
    Json::Value list(Json::objectValue);
    for (const Bonus& bonus : kBonuses)
        if (const double size = sizeOf(role, bonus); size > 0) list[bonus.name] = size;
    return list;
}

// A wound is a share, so it keeps its proportion when a hero grows. A wound of 0.25 leaves 1500 of
// 2000 hit points, and 1800 once he has 2400.
int hpLeft(Role& role, const Json::Value& hero) {
    const double wound = json::getDouble(run(role)["wounds"], hero["id"].asString().c_str());
    return static_cast<int>(std::lround(hero["hp"].asInt() * (1 - wound)));
}

/// The city's line-up until he has saved one; the fallen have left it.
Json::Value standingCells(Role& role) {
    Json::Value cells = run(role).get("matrix", role.record["matrix"]);
    // Works on a copy. The saved line-up keeps the fallen hero's cell, so he stands there again
    // once he is healed.
    for (Json::Value& cell : cells)
        if (const Json::Value* hero = role.findHero(cell.asInt()); !hero || hpLeft(role, *hero) == 0)
            cell = -1;
    return cells;
}

Json::Value ourFighters(Role& role) {
    Json::Value fighters(Json::arrayValue);
    const Json::Value cells = standingCells(role);
    // Counts cells and not heroes, because the index is the fighter's place on the field.
    for (int cell = 0; cell < static_cast<int>(cells.size()); ++cell) {
        const Json::Value* hero = role.findHero(cells[cell].asInt());
        // Empty cells hold -1, for which no hero is found.
        if (!hero) continue;
        Json::Value& fighter = fighters.append(heroFighter(*hero, cell));
        fighter["curHp"] = hpLeft(role, *hero);
        for (const Bonus& bonus : kBonuses)
            for (const char* number : bonus.numbers) {
                // Each number belongs to one bonus, so none is raised twice. An attack of 1000
                // with a size of 0.15 becomes 1150, while a rate simply has the size added.
                const double base = fighter[number].asDouble(), size = sizeOf(role, bonus);
                fighter[number] = bonus.isRate ? base + size : std::round(base * (1 + size));
            }
    }
    return fighters;
}

// --- his opponents: monsters, then two residents, all measured by his own power and the floor

int powerOf(const Json::Value& fighters) {
    int power = 0;
    // 1000 hit points, an attack of 100 and defences of 50 and 40 give 100 + 200 + 50 + 40 = 390.
    for (const Json::Value& one : fighters)
        power += one["hp"].asInt() / 10 + one["atk"].asInt() * 2 + one["pdd"].asInt() + one["mdd"].asInt();
    return power;
}

Json::Value chooseMonsters(int floor, double power) {
    constexpr int kPacks[][3] = {{51001, 51002, 51003}, {51005, 51003, 51004}, {51009, 51008, 51007}};
    // The packs take turns by floor: floor 1 meets the second, floor 2 the third, floor 3 the
    // first.
    const std::vector<int> pack(std::begin(kPacks[floor % 3]), std::end(kPacks[floor % 3]));
    Json::Value opponent;
    opponent["id"] = -1;
    opponent["name"] = "地底守卫";
    // The pack is built twice: first at its own strength to measure it, then with the factor that
    // brings it to the wanted power. If 3000 is wanted and the pack has 2000, the factor is 1.5.
    opponent["fighters"] = monsterFighters(pack, power / powerOf(monsterFighters(pack)));
    opponent["totalAtk"] = powerOf(opponent["fighters"]);
    // All nine cells start as empty, and the monsters then overwrite those that they stand on.
    for (size_t cell = 0; cell < kCells; ++cell)
        opponent["matrixIds"].append({})["id"] = -1;
    for (const Json::Value& monster : opponent["fighters"])
        opponent["matrixIds"][monster["pos"].asInt()]["id"] = monster["id"];
    return opponent;
}

/// Takes him out of the candidates, with all who are weaker.
Json::Value chooseResident(std::vector<Role*>& candidates, double power) {
    // Finds the weakest who is strong enough, which holds only if the candidates are sorted by
    // rising power. There must be at least one.
    auto chosen =
        std::ranges::find_if(candidates, [=](const Role* role) { return role->battlePower() >= power; });
    // If nobody is strong enough, the strongest is taken.
    if (chosen == candidates.end()) --chosen;
    const Role& resident = **chosen;
    // The last candidate isn't removed, so the list can't run empty. The next choice may then be
    // the same resident again.
    if (chosen + 1 != candidates.end()) candidates.erase(candidates.begin(), chosen + 1);
    Json::Value opponent;
    opponent["id"] = resident.id();
    opponent["name"] = resident.name();
    opponent["level"] = resident.level();
    opponent["totalAtk"] = resident.battlePower();
    opponent["matrixIds"] = matrixIds(resident);
    opponent["fighters"] = lineUpFighters(resident);
    return opponent;
}

Json::Value& battleOf(Role& role) {
    requireFloor(role, true);
    Json::Value& battle = run(role)["battle"];
    // The opponents are made once a floor. Later calls get the same ones, even if the role's power
    // has changed since.
    if (battle.isMember("opponents")) return battle;
    // The share of his power rises with the floor: 0.265 on floor 1 and 0.4 on floor 10. There the
    // two residents are sought at 0.52 and 0.72 of his power.
    const double power = role.battlePower() * (0.25 + 0.015 * nextFloor(role));
    std::vector<Role*> residents = role.world().residents();
    std::ranges::stable_sort(residents, {}, &Role::battlePower);
    Json::Value& opponents = battle["opponents"];
    opponents["1"] = chooseMonsters(nextFloor(role), power);
    opponents["1"]["level"] = std::max(role.level() / 2, 1);
    // The weaker must be chosen first, because each choice also removes those below it.
    opponents["2"] = chooseResident(residents, power * 1.3);
    opponents["3"] = chooseResident(residents, power * 1.8);
    return battle;
}

/// Two bonuses and the healing.
Json::Value makeOffer(Role& role) {
    constexpr int kCount = std::size(kBonuses);
    // The step of 1 to 3 around a ring of four can't end where it began, so the two differ. First
    // 3 and a step of 2 give 5 % 4 = 1.
    const int first = dice::roll(0, kCount - 1), second = (first + dice::roll(1, kCount - 1)) % kCount;
    const Good offers[] = {{kBonuses[first].buff, 2}, {kBonuses[second].buff, 4}, {kHealing, 2}};
    Json::Value list;
    for (auto [buff, cost] : offers) {
        // The cost is stored with the run, and buyBuff takes it from there and not from the
        // request.
        run(role)["offer"][std::to_string(buff)] = cost;
        Json::Value& entry = list.append({});
        entry["id"] = buff;
        entry["cost"] = cost;
    }
    return list;
}

// --- commands

Json::Value trialInfo(Request& request) {
    Role& role = request.role;
    const bool finished = !tables::find("TRAIL", nextFloor(role));
    Json::Value data;
    // Past the last floor there is no row to show, so the last one is named again.
    data["curId"] = nextFloor(role) - (finished ? 1 : 0);
    data["topId"] = role.state("trial")["top"].asInt();
    data["topFlag"] = finished ? 1 : 0;
    data["score"] = role.count(kTrialPoints);
    data["gold"] = role.count(kGold);
    data["starNum"] = run(role)["seals"].asInt();
    data["buffList"] = bonusList(role);
    return success(data);
}

Json::Value lineUp(Request& request) {
    Role& role = request.role;
    Json::Value data;
    for (const Json::Value& hero : role.heroes) {
        Json::Value& entry = data["petList"].append({});
        entry["petId"] = hero["id"];
        entry["battlePower"] = hero["battlePower"];
        entry["fullHp"] = hero["hp"];
        // Lists every hero with his wounds counted in, also those who aren't in the line-up.
        entry["hp"] = hpLeft(role, hero);
    }
    data["matrix"] = standingCells(role);
    data["nuqi"] = run(role)["rage"].asInt();
    return success(data);
}

Json::Value saveLineUp(Request& request) {
    Role& role = request.role;
    Json::Value cells;
    std::vector<int> standing;
    for (const Json::Value& cell : request.list("petList")) {
        // Any negative number means an empty cell and is stored as -1.
        const int id = std::max(json::toInt(cell), -1);
        cells.append(id);
        if (id < 0) continue;
        const Json::Value* hero = role.findHero(id);
        // Refuses heroes that he doesn't have, and one hero in two cells.
        require(hero && !std::ranges::count(standing, id), "阵型数据错误");
        require(hpLeft(role, *hero) > 0, "所选择英雄已阵亡");
        require((*hero)["level"].asInt() >= tables::constant(kMinimumLevel), "英雄等级不足");
        standing.push_back(id);
    }
    require(cells.size() == kCells && !standing.empty() && standing.size() <= kOnField, "阵型数据错误");
    // Written only after all checks, so a refused line-up leaves the saved one in place.
    run(role)["matrix"] = cells;
    return success();
}

Json::Value opponents(Request& request) {
    Json::Value& battle = battleOf(request.role);
    Json::Value data;
    // A copy: the fighters are taken out of the reply only, and startFight still finds them in the
    // battle.
    data["enemyInfo"] = battle["opponents"];
    for (Json::Value& opponent : data["enemyInfo"])
        opponent.removeMember("fighters");
    data["hardLevel"] = battle["hardLevel"].asInt();
    return success(data);
}

Json::Value startFight(Request& request) {
    Role& role = request.role;
    const Json::Value ours = ourFighters(role);
    require(!ours.empty(), "请选择上阵英雄");
    Json::Value& battle = battleOf(role);
    const int level = request.number("hardLevel"), taken = battle["hardLevel"].asInt();
    // The first start settles the choice. After a defeat he can try again, but only against the
    // same opponent.
    require(level >= 1 && level <= 3 && (taken == 0 || taken == level), "本层已选定了对手");
    battle["hardLevel"] = level;
    battle["fighting"] = true;
    Json::Value theirs = battle["opponents"][std::to_string(level)]["fighters"];
    for (Json::Value& enemy : theirs)
        enemy["curHp"] = battle["enemyHp"].get(enemy["id"].asString(), enemy["hp"]);
    Json::Value data;
    data["fightInfo"] = fightInfo(ours, theirs, true);
    data["fightInfo"]["petsInfo"]["nuqi"] = run(role)["rage"].asInt();
    return success(data);
}

Json::Value settleFight(Request& request) {
    Role& role = request.role;
    const RowData& row = requireFloor(role, true);
    // This reference ends with clearFloor, which removes the battle, so the level must be read
    // from it before that.
    Json::Value& battle = run(role)["battle"];
    require(battle["fighting"].asBool(), "无效的战斗记录");
    // Each start allows one settlement, whether it was won or lost.
    battle["fighting"] = false;
    run(role)["rage"] = std::max(request.number("nuqi"), 0);
    // Turns the hit points left into a share lost: 1500 of 2000 become 0.25. The clamp keeps it
    // between 0 and 1 whatever number was sent, and unknown heroes are skipped.
    for (const Json::Value& entry : request.list("petList"))
        if (const Json::Value* hero = role.findHero(json::getInt(entry, "petId")))
            run(role)["wounds"][(*hero)["id"].asString()] =
                std::clamp(1 - json::getDouble(entry, "hp") / (*hero)["hp"].asDouble(), 0.0, 1.0);
    // Kept for the next attempt after a defeat. After a victory it goes away with the battle.
    for (const Json::Value& entry : request.list("enemyList"))
        battle["enemyHp"][std::to_string(json::getInt(entry, "petId"))] =
            std::max(json::getInt(entry, "hp"), 0);

    int score = 0;
    Json::Value offer;
    if (request.number("succFlag") > 0) {
        const int level = battle["hardLevel"].asInt();
        // Score and seals are listed by difficulty, so levels 1 to 3 read the places 0 to 2.
        score = tables::numbers(row, "score").at(level - 1);
        run(role)["seals"] = run(role)["seals"].asInt() + tables::numbers(row, "star").at(level - 1);
        request.ledger.gain({{kTrialPoints, score}, {kCoin, row.getIntData("coin")}});
        clearFloor(role);
        // Must follow clearFloor, which would otherwise remove the new offer at once.
        if (row.getIntData("offer") == 1) offer = makeOffer(role);
    }
    Json::Value data = role.resources();
    data["getScore"] = score;
    data["eventTyp"] = offer.empty() ? -1 : 1;
    data["buffList"] = json::toArray(offer);
    return success(data);
}

Json::Value buyBuff(Request& request) {
    Role& role = request.role;
    Json::Value& state = run(role);
    const std::string buff = std::to_string(request.number("buffId"));
    require(state["offer"].isMember(buff), "没有这个佑护");
    const int seals = state["seals"].asInt() - state["offer"][buff].asInt();
    require(seals >= 0, "印章数量不足");
    state["seals"] = seals;
    // Each buff of an offer can be bought once.
    state["offer"].removeMember(buff);
    if (request.number("buffId") == kHealing) {
        const std::string hero = std::to_string(request.number("petId"));
        require(json::getDouble(state["wounds"], hero.c_str()) > 0, "该英雄没有受伤");
        // Without an entry the hero has his full hit points again. This also brings back one who
        // has fallen.
        state["wounds"].removeMember(hero);
    } else {
        // Buying the same buff on later floors adds up, and sizeOf multiplies by this count.
        state["buffs"][buff] = state["buffs"][buff].asInt() + 1;
    }
    Json::Value data;
    data["starNum"] = seals;
    data["buffList"] = bonusList(role);
    return success(data);
}

// --- chests and the treasure

/// Fills the wheel with another box than the one that is on it.
int drawBox(Json::Value& box) {
    std::vector<const RowData*> boxes = tables::rows("TREASURE");
    // A new wheel has no id yet, so nothing is left out. On a refresh the present box is, so the
    // table must hold another.
    std::erase_if(boxes, [&](const RowData* row) { return box["id"] == row->getIntData("id"); });
    box["id"] = dice::pick(boxes)->getIntData("id");
    // Only the opened places start anew. "refreshes" is left alone, so its limit holds for the
    // whole wheel.
    box["opened"] = Json::arrayValue;
    return box["id"].asInt();
}

Json::Value& requireBox(Role& role) {
    require(run(role).isMember("box"), "宝藏已经消失");
    return run(role)["box"];
}

Json::Value openChest(Request& request) {
    const RowData& row = requireFloor(request.role, false);
    request.ledger.gain(tables::goods(row, "reward"));
    // Must come before the box is drawn, since it removes any box in the run.
    clearFloor(request.role);
    Json::Value data = request.ledger.changes();
    data["eventTyp"] = -1;
    if (row.getIntData("offer") != 1) return success(data);
    data["eventTyp"] = 2;
    data["boxId"] = drawBox(run(request.role)["box"]);
    for (int price : kOpenPrices)
        data["costList"].append(std::to_string(price));
    for (int price : kRefreshPrices)
        data["refreshCostList"].append(std::to_string(price));
    return success(data);
}

Json::Value openTreasure(Request& request) {
    Json::Value& box = requireBox(request.role);
    const Goods items = tables::goods(tables::row("TREASURE", box["id"].asInt()), "itemBox");
    const size_t opened = box["opened"].size();
    // Ends with the items or with the six prices, whichever is fewer.
    require(opened < std::min(items.size(), std::size(kOpenPrices)), "宝藏已全部开启");
    request.ledger.pay(kGold, kOpenPrices[opened]);
    // Opened places get the weight 0 instead of being removed, so the index drawn is still the
    // item's place in the box. The others have equal chances.
    std::vector<int> weights(items.size(), 1);
    for (const Json::Value& place : box["opened"])
        weights.at(place.asUInt()) = 0;
    const size_t place = dice::weighted(weights);
    box["opened"].append(static_cast<int>(place));
    request.ledger.gain(items[place].id, items[place].amount);
    Json::Value data = request.ledger.changes();
    data["showItem"] = toJson({items[place]});
    return success(data);
}

Json::Value refreshTreasure(Request& request) {
    Json::Value& box = requireBox(request.role);
    // The first refresh costs 20 and the second 50; a third is refused.
    const unsigned made = box["refreshes"].asUInt();
    require(made < std::size(kRefreshPrices), "刷新次数不足");
    request.ledger.pay(kGold, kRefreshPrices[made]);
    box["refreshes"] = made + 1;
    Json::Value data;
    data["boxId"] = drawBox(box);
    data["gold"] = request.role.count(kGold);
    return success(data);
}

const Module kTrial([](Module& module) {
    module.command(14031, trialInfo);
    module.command(14032, lineUp);
    module.command(14033, saveLineUp);
    module.command(14035, startFight);
    module.command(14036, settleFight);
    module.command(14037, buyBuff);
    module.command(14039, openChest);
    module.command(14050, opponents);
    module.command(14051, openTreasure);
    module.command(14052, refreshTreasure);
    // Residents get a best floor for the ranking: level 30 gives 10, and from level 72 on it is
    // 24.
    module.onResident += [](Role& role) { role.state("trial")["top"] = std::min(role.level() / 3, 24); };
});

}  // namespace
