// Star camps and their stones. A role's state: {"starId": the camp he last dealt with, "camps": {camp: {hero's
// template: {"stoneId": the inlaid one, "stoneList": those he owns}}}}.
#include "world/Module.h"

namespace {

constexpr int kPlaces = 5;
constexpr int kMoneyGold = 2;
constexpr int kRowsOfHero = 10000;
/// The first element is on sale as soon as the camp is open.
constexpr int kElementLevels[] = {0, 45, 55, 65, 75};
// Where each kind of bonus begins among a hero's rows of "STONE_BUFF".
constexpr int kCollected = 1000, kByStars = 2000, kByQuality = 3000, kByStones = 4000;

int heroAt(const RowData& camp, int place) {
    return camp.getIntData("hero" + std::to_string(place));
}

bool holds(const Json::Value& list, int id) {
    return std::find(list.begin(), list.end(), Json::Value(id)) != list.end();
}

/// The highest step of a kind that is reached; 0 for none.
int bestBuff(int templateId, int kind, int reached) {
    for (int step = reached; step >= 0; --step)
        if (const int id = templateId * kRowsOfHero + kind + step; tables::find("STONE_BUFF", id)) return id;
    return 0;
}

/// For having the hero, for his stars, his quality (blue is step 10, purple 20), and the number of his stones.
std::vector<int> buffsOf(int templateId, const Json::Value* hero, const Json::Value& stones) {
    const int byStones = bestBuff(templateId, kByStones, static_cast<int>(stones["stoneList"].size()));
    if (!hero) return {0, 0, 0, byStones};
    const RowData* advance = tables::find("HERO_ADVANCED", templateId * 100 + (*hero)["advLvl"].asInt());
    return {bestBuff(templateId, kCollected, 0), bestBuff(templateId, kByStars, (*hero)["stars"].asInt()),
            advance ? bestBuff(templateId, kByQuality, (advance->getIntData("qua") - 2) * 10) : 0, byStones};
}

Json::Value& stonesOf(Role& role, int campId, int templateId) {
    return role.state("starCamp")["camps"][std::to_string(campId)][std::to_string(templateId)];
}

Json::Value list(Request& request) {
    const Role& role = request.role;
    const Json::Value& state = role.state("starCamp");
    Json::Value data;
    data["starId"] = state.get("starId", 1);
    for (const RowData* row : tables::rows("STAR_HERO")) {
        Json::Value& camp = data["starList"].append({});
        camp["starId"] = row->getIntData("id");
        for (int place = 1; place <= kPlaces; ++place) {
            const std::string number = std::to_string(place);
            const int templateId = heroAt(*row, place);
            const Json::Value& stones = state["camps"][row->getStringData("id")][std::to_string(templateId)];
            camp["stoneId" + number] = stones["stoneId"].asInt();
            camp["stoneList" + number] = stones.get("stoneList", Json::arrayValue);
            for (int buff : buffsOf(templateId, role.findHeroOf(templateId), stones))
                camp["buffList" + number].append(buff);
        }
    }
    return success(data);
}

/// The stones of the hero whom the request names. The next list selects his camp.
Json::Value& visitHero(Request& request) {
    const int campId = request.number("starId"), templateId = request.number("heroId");
    const RowData& camp = tables::row("STAR_HERO", campId);
    require(request.role.level() >= camp.getIntData("level"), "星盘尚未开放");
    bool belongs = false;
    for (int place = 1; place <= kPlaces; ++place)
        belongs |= heroAt(camp, place) == templateId;
    require(belongs && request.number("stoneId") / kRowsOfHero == templateId, "星石与英雄不符");
    request.role.state("starCamp")["starId"] = campId;
    return stonesOf(request.role, campId, templateId);
}

Json::Value buy(Request& request) {
    Json::Value& owned = visitHero(request)["stoneList"];
    const int id = request.number("stoneId");
    const RowData& stone = tables::row("STAR_STONE", id);
    const size_t element = (id % kRowsOfHero - 350) / 100;
    require(element < std::size(kElementLevels) && request.role.level() >= kElementLevels[element],
            "等级不足");
    require(!holds(owned, id), "已经拥有这颗星石");
    request.ledger.pay(stone.getIntData("moneyType") == kMoneyGold ? kGold : kCoin,
                       stone.getIntData("price"));
    owned.append(id);
    return success(request.ledger.changes());
}

Json::Value inlay(Request& request) {
    Json::Value& stones = visitHero(request);
    require(holds(stones["stoneList"], request.number("stoneId")), "尚未拥有这颗星石");
    stones["stoneId"] = request.number("stoneId");
    return success(request.ledger.changes());
}

/// A hero of two camps wears a stone in each.
void addBonus(const Role& role, const Json::Value& hero, HeroNumbers& numbers) {
    const int templateId = hero["templateId"].asInt();
    for (const Json::Value& camp : role.state("starCamp")["camps"]) {
        const Json::Value& stones = camp[std::to_string(templateId)];
        const RowData* stone = tables::find("STAR_STONE", stones["stoneId"].asInt());
        if (!stone) continue;
        double rate = 1;
        for (int id : buffsOf(templateId, &hero, stones))
            if (const RowData* buff = tables::find("STONE_BUFF", id)) rate += buff->getFloatData("value");
        numbers.add(*stone, "", rate);
    }
}

/// The first two heroes of the first camp have the two cheapest stones, and wear the better.
void season(Role& role) {
    for (int place : {1, 2}) {
        const int templateId = heroAt(tables::row("STAR_HERO", 1), place);
        Json::Value& stones = stonesOf(role, 1, templateId);
        stones["stoneList"] = Json::arrayValue;
        for (int number : {351, 352})
            stones["stoneId"] = stones["stoneList"].append(templateId * kRowsOfHero + number);
    }
}

const Module kStarCamp([](Module& module) {
    module.command(10014, list);
    module.command(10015, buy);
    module.command(10017, inlay);
    module.onHeroNumbers += addBonus;
    module.onSeasoned += season;
});

}  // namespace
