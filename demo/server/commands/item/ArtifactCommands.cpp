// Artifacts. A role's state: those "awake" as 16010 sends them, and the last refine while it is "unsaved". All
// his heroes share their attributes.

#include <cmath>

#include "world/Module.h"

namespace {

// Wakes artifacts one after another and improves their attributes by refining. activate adds an
// artifact once meetsConditions allows it, refine charges for the rolls and stores the changes
// they give, save adds these to the artifact, and addBonuses passes the saved values on to the
// heroes' numbers. A refine has no effect until it is saved, and a role has one unsaved refine at
// a time, whichever artifact it is for.
constexpr int kFirstId = 11;  // of the table's first row
constexpr int kStone = 10008;
// Rows of "SYSTEM".
constexpr int kCoinRow = 10000;
constexpr int kGoldRow = 10001;
constexpr int kStoneRow = 10057;

// Joins a table column, the key of the saved value and the field it raises, so that refine and
// addBonuses can run over one list.
struct Attribute {
    const char* key;
    double HeroNumbers::*number;
    double grain;  ///< its smallest change
};
// The rates move in steps of a hundredth of a percent, the plain numbers in steps of 1.
constexpr double kRate = 0.0001;
constexpr Attribute kAttributes[] = {
    {"atk", &HeroNumbers::atk, 1},           {"hp", &HeroNumbers::hp, 1},
    {"pdd", &HeroNumbers::pdd, 1},           {"mdd", &HeroNumbers::mdd, 1},
    {"criPrb", &HeroNumbers::criPrb, kRate}, {"criRes", &HeroNumbers::criRes, kRate},
    {"criCoe", &HeroNumbers::criCoe, kRate}, {"coeRes", &HeroNumbers::coeRes, kRate},
    {"miss", &HeroNumbers::miss, kRate},     {"hit", &HeroNumbers::hit, kRate},
    {"ctrPrb", &HeroNumbers::ctrPrb, kRate}};

const RowData& rowOf(int id) {
    // Ids are read as positions: 13 gives the third row, so the table must list them in order and
    // without gaps.
    const std::vector<const RowData*> rows = tables::rows("ARTIFACT");
    require(id >= kFirstId && id - kFirstId < std::ssize(rows), "神器不存在");
    return *rows[id - kFirstId];
}

Json::Value* findAwake(Role& role, int id) {
    for (Json::Value& artifact : role.state("artifacts")["awake"])
        if (artifact["itemId"].asInt() == id) return &artifact;
    return nullptr;
}

struct Campaign {
    int stars = 0;
    int furthestWon = 0;
};

Campaign campaignOf(const Role& role) {
    Campaign campaign;
    for (const Json::Value& chapter : role.state("campaign")["chapters"])
        for (const Json::Value& stage : chapter["gkrecord"]) {
            campaign.stars += stage["star"].asInt();
            // A stage without a star does not count as won. The highest id is taken, whatever the
            // order of the records.
            if (stage["star"].asInt() > 0)
                campaign.furthestWon = std::max(campaign.furthestWon, stage["id"].asInt());
        }
    return campaign;
}

/// By a cell "count|threshold".
bool hasHeroes(const Role& role, const std::vector<int>& cell, const char* measure) {
    // A cell with fewer than two numbers asks for nothing. "3|5" for "stars" asks for at least
    // three heroes with five stars or more.
    if (cell.size() < 2) return true;
    int count = 0;
    for (const Json::Value& hero : role.heroes)
        count += hero[measure].asInt() >= cell[1];
    return count >= cell[0];
}

bool meetsConditions(const Role& role, const RowData& row) {
    const Campaign campaign = campaignOf(role);
    // "heroNum" leaves one hero out, so 6 heroes meet a 5; the cast comes first to keep the
    // subtraction signed. "barrier" is met as soon as that stage is next: with 10 as the highest
    // won, 11 passes.
    return role.level() >= row.getIntData("level") &&
           static_cast<int>(role.heroes.size()) - 1 >= row.getIntData("heroNum") &&
           hasHeroes(role, tables::numbers(row, "heroStar"), "stars") &&
           hasHeroes(role, tables::numbers(row, "heroAD"), "advLvl") &&
           campaign.furthestWon + 1 >= row.getIntData("barrier") && campaign.stars >= row.getIntData("star");
}

Json::Value list(Request& request) {
    Json::Value data;
    data["artList"] = json::getArray(request.role.state("artifacts"), "awake");
    data["starLvl"] = campaignOf(request.role).stars;
    return success(data);
}

Json::Value activate(Request& request) {
    const int id = request.number("artId");
    const RowData& row = rowOf(id);
    require(!findAwake(request.role, id), "神器已激活");
    // Artifacts wake in the order of their ids, and only the first needs none before it.
    require(id == kFirstId || findAwake(request.role, id - 1), "请先激活前一件神器");
    require(meetsConditions(request.role, row), "激活条件未达成");
    // Starts with its id alone; attributes that no save has added yet read as 0.
    Json::Value artifact;
    artifact["itemId"] = id;
    request.role.state("artifacts")["awake"].append(artifact);
    return success(Json::objectValue);
}

/// Each refine moves it by some hundredths of its cap: for gold further, and never down.
double rollChange(const Attribute& attribute, double value, double cap, int times, bool forGold) {
    int percent = 0;
    for (int i = 0; i < times; ++i)
        percent += forGold ? dice::roll(1, 5) : dice::roll(-1, 3);
    // The rolls are summed first and held to the range once: ten that add up to 30 would take 95
    // of 100 to 125, which becomes 100.
    const double reached = std::clamp(value + cap * percent / 100, 0.0, cap);
    // Gives the change, not the new value. Both ends are rounded so that saved values stay on the
    // grain: 10 with a cap of 250 and 3 percent reaches 17.5, which rounds to 18, a change of 8.
    return (std::round(reached / attribute.grain) - std::round(value / attribute.grain)) * attribute.grain;
}

Json::Value refine(Request& request) {
    const int id = request.number("artId"), times = request.number("times"), type = request.number("refType");
    const Json::Value* artifact = findAwake(request.role, id);
    require(artifact != nullptr, "神器未激活");
    require((times == 1 || times == 10) && (type == 1 || type == 2), "洗炼方式有误");
    const bool forGold = type == 2;

    Json::Value unsaved;
    unsaved["itemId"] = id;
    const RowData& row = rowOf(id);
    // An attribute whose cap is not above 0 is left out of the result for this artifact.
    for (const Attribute& attribute : kAttributes)
        if (const double cap = row.getFloatData(attribute.key); cap > 0)
            unsaved["props"][attribute.key] =
                rollChange(attribute, (*artifact)[attribute.key].asDouble(), cap, times, forGold);
    // Replaces an earlier unsaved refine, which is then lost.
    request.role.state("artifacts")["unsaved"] = unsaved;
    // Both costs are for a single refine, so ten at once cost ten times as much.
    request.ledger.pay(kStone, tables::constant(kStoneRow) * times);
    request.ledger.pay(forGold ? kGold : kCoin, tables::constant(forGold ? kGoldRow : kCoinRow) * times);
    request.role.did(Deed::WashedArtifact, 0, times);

    Json::Value data = request.ledger.changes();
    data["props"] = unsaved["props"];
    return success(data);
}

Json::Value save(Request& request) {
    const int id = request.number("artId");
    Json::Value unsaved;
    // Taken out before it is used, so one refine cannot be added twice. Its changes still fit the
    // artifact, since here the values change only in save, and each save uses up the stored
    // result.
    request.role.state("artifacts").removeMember("unsaved", &unsaved);
    Json::Value* artifact = findAwake(request.role, id);
    require(artifact && json::getInt(unsaved, "itemId") == id, "没有可保存的洗炼结果");
    for (const std::string& key : unsaved["props"].getMemberNames())
        (*artifact)[key] = (*artifact)[key].asDouble() + unsaved["props"][key].asDouble();
    return success(request.ledger.changes());
}

void addBonuses(const Role& role, const Json::Value&, HeroNumbers& numbers) {
    // The hero is not looked at, and an attribute that an artifact lacks reads as 0 and adds
    // nothing.
    for (const Json::Value& artifact : role.state("artifacts")["awake"])
        for (const Attribute& attribute : kAttributes)
            numbers.*attribute.number += artifact[attribute.key].asDouble();
}

const Module kArtifacts([](Module& module) {
    module.command(16010, list);
    module.command(16011, activate);
    module.command(16012, refine);
    module.command(16013, save);
    module.onHeroNumbers += addBonuses;
});

}  // namespace
