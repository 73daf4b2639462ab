// What makes a hero stronger, and recruiting one from his fragments.
#include "core/ClampToInt.h"
#include "world/Module.h"

namespace {

// Handles what a player does to strengthen or gain a hero. Each command takes the hero or item
// from the request's ledger, tests its conditions, then pays or links things up, and answers with
// the ledger's changes. advance and starUp find their costs through stepToLeave. Heroes and their
// fragments refer to each other in "ALLITEM": "transNeed" leads from a hero to his fragments,
// "transItem" from the fragments to the hero.
constexpr int kAlmightyChips = 10051;
constexpr int kFirstExpItem = 10011, kLastExpItem = 10014;
constexpr int kHorse = 5, kBook = 6;
constexpr int kHorseLevelRow = 10113, kBookLevelRow = 10114;

/// The hero's row in a table that has one for each of his steps; refuses when that step is his last.
const RowData& stepToLeave(const char* table, const Json::Value& hero, const char* step,
                           const char* atTheTop) {
    // Hero 11001 at step 3 has the id 1100103, and 1100104 must exist for him to go on. The cost
    // stands in the row of the step he leaves, not of the one he reaches. Two digits hold the
    // step, so it must stay below 100.
    const int id = hero["templateId"].asInt() * 100 + hero[step].asInt();
    require(tables::find(table, id + 1), atTheTop);
    return tables::row(table, id);
}

int chipsOf(int templateId) {
    return tables::row("ALLITEM", templateId).getIntData("transNeed");
}

Json::Value advance(Request& request) {
    Json::Value& hero = request.ledger.hero(request.number("petId"));
    const RowData& step = stepToLeave("HERO_ADVANCED", hero, "advLvl", "已觉醒到最高级");
    require(hero["level"].asInt() >= step.getIntData("level"), "英雄等级不足");
    request.ledger.pay(tables::materials(step));
    hero["advLvl"] = hero["advLvl"].asInt() + 1;
    request.role.did(Deed::AdvancedHero, hero["templateId"].asInt());
    return success(request.ledger.changes());
}

Json::Value starUp(Request& request) {
    Json::Value& hero = request.ledger.hero(request.number("petId"));
    const RowData& step = stepToLeave("HERO_STAR", hero, "stars", "已达到最高星级");
    require(step.getIntData("matId") > 0, "该英雄不能用碎片升星");
    request.ledger.pay(step.getIntData("matId"), step.getIntData("amount"));
    hero["stars"] = hero["stars"].asInt() + 1;
    request.role.did(Deed::RaisedHeroStar, hero["templateId"].asInt());
    return success(request.ledger.changes());
}

Json::Value exchangeChips(Request& request) {
    const int chips = chipsOf(request.ledger.hero(request.number("petId"))["templateId"].asInt());
    const int count = request.number("count");
    require(chips > 0, "该英雄没有碎片");
    // Keeps a zero or negative count from reaching pay and gain; the exchange is one for one.
    require(count > 0, "数量错误");
    request.ledger.pay(kAlmightyChips, count);
    request.ledger.gain(chips, count);
    return success(request.ledger.changes());
}

Json::Value feed(Request& request) {
    Json::Value& hero = request.ledger.hero(request.number("petId"));
    // Despite its name, "itemList" is read as one object with an "id" and an "amount".
    const Arguments food{json::get(request.body, "itemList")};
    const int item = food.number("id"), amount = food.number("amount");
    require(item >= kFirstExpItem && item <= kLastExpItem && amount > 0, "这不是经验道具");
    require(hero["type"] != 1, "主角不能使用经验道具");
    // At the protagonist's own level a hero may still be fed until he is one point short of
    // "maxExp": with 100, an "exp" of 98 is let in and 99 is refused. The test looks at the state
    // before the feeding, not at what the items will add.
    require(hero["level"].asInt() < request.role.level() || hero["exp"].asInt() + 1 < hero["maxExp"].asInt(),
            "不能超过主角等级");
    request.ledger.pay(item, amount);
    // Multiplied in 64 bits before it is narrowed: 3,000,000 items worth 1,000 each make
    // 3,000,000,000, more than a 32-bit int holds.
    const int64_t experience = int64_t{amount} * tables::row("ALLITEM", item).getIntData("value");
    request.ledger.gainExperience(hero, clampToInt(experience));
    request.role.did(Deed::FedHero, hero["templateId"].asInt(), amount);
    return success(request.ledger.changes());
}

Json::Value putOn(Request& request) {
    Json::Value& hero = request.ledger.hero(request.number("petId"));
    Json::Value& item = request.ledger.item(request.number("itemId"));
    const RowData* equipment = tables::find("EQUIPMENT", item["templateId"].asInt());
    require(equipment, "这不是装备");
    require(item["warePetId"].asInt() < 1, "装备正在使用中");
    const int part = equipment->getIntData("partTyp");
    if (part == kHorse || part == kBook)
        require(request.role.level() >= tables::constant(part == kHorse ? kHorseLevelRow : kBookLevelRow),
                "主角等级不足");
    // Parts count from 1, the slots from 0. A value below 1 means that the slot is empty; an item
    // already worn there is not swapped out.
    Json::Value& slot = hero[kEquipmentSlots[part - 1]];
    require(slot.asInt() < 1, "该部位已有装备");
    // The link is kept on both sides, and the two checks above each read one of them, so both must
    // be set together.
    slot = item["id"];
    item["warePetId"] = hero["id"];
    return success(request.ledger.changes());
}

Json::Value recruit(Request& request) {
    // The request names the item by its own id, while the table and the payment go by its template
    // id.
    const int chips = request.ledger.item(request.number("itemId"))["templateId"].asInt();
    const RowData& row = tables::row("ALLITEM", chips);
    const int hero = row.getIntData("transItem");
    require(tables::find("PET_BASE", hero), "这不是英雄碎片");
    require(!request.role.findHeroOf(hero), "已拥有该英雄");
    request.ledger.pay(chips, row.getIntData("amount"));
    request.ledger.gain(hero, 1);
    return success(request.ledger.changes());
}

/// Of the heroes whom the seasoned role lacks, the last is still out of his reach.
void leaveOneToCollect(Role& role) {
    // Each match overwrites the one before, so the last stays; -1 means that there was none.
    int chips = -1;
    for (const RowData* row : tables::rows("PET_BASE"))
        if (int hero = row->getIntData("id"); !role.findHeroOf(hero) && chipsOf(hero) > 0)
            chips = chipsOf(hero);
    // Half of what recruit asks for, rounded down: 15 leaves 7. Only stacks that he already has
    // are changed.
    for (Json::Value& item : role.items)
        if (item["templateId"] == chips)
            item["stack"] = tables::row("ALLITEM", chips).getIntData("amount") / 2;
}

// leaveOneToCollect reads the role's heroes and items, so they must be in place before onSeasoned
// fires.
const Module kHeroes([](Module& module) {
    module.command(10007, advance);
    module.command(10008, starUp);
    module.command(10009, exchangeChips);
    module.command(10016, feed);
    module.command(12006, putOn);
    module.command(12009, recruit);
    module.onSeasoned += leaveOneToCollect;
});

}  // namespace
