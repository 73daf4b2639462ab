/*
 * Decides which campaign stages a player may fight, builds both sides of a battle and books what
 * it brings. Progress lives in player.fightRecord, keyed by chapter: "gkrecord" holds an entry for
 * a stage, "rewards" the star boxes already opened. startFight checks the stage and notes it in
 * player.fightingStage, and settleFight accepts a result for that stage alone, so the two must
 * come in this order. A sweep needs no battle, but passes the same checks and pays through the
 * same helpers. Handlers refuse before they charge or pay anything.
 */
#include <algorithm>

#include "Commands.h"
#include "Utils/StringFormat.h"
#include "core/JsonRead.h"
#include "core/tables/DataManager.h"

namespace {

constexpr int kFirstStage = 101001;
constexpr int kSweepTicket = 10010;

// The two digits above the last three give the chapter: 102003 / 1000 = 102, 102 % 100 = 2, so
// "10002". The hundred thousands are dropped, so stages 101001 and 201001 share the record of
// chapter "10001".
std::string chapterOf(int stage) {
    return std::to_string(stage / 1000 % 100 + 10000);
}

// A missing row gives an empty list, so callers can pass a table lookup straight in.
std::vector<int> listCell(RowData* row, const std::string& column) {
    std::vector<int> list;
    if (row) StringFormat::parseCsvStringVec(row->getStringData(column), list);
    return list;
}

// The result points into the player's record, so writes through it are kept; null means that the
// stage has no entry yet.
Json::Value* findStage(Player& player, int stage) {
    // Asked first because operator[] on a Json::Value that isn't const would add the missing
    // chapter to the record.
    if (!player.fightRecord.isMember(chapterOf(stage))) return nullptr;
    for (Json::Value& entry : player.fightRecord[chapterOf(stage)]["gkrecord"])
        if (entry["id"].asInt() == stage) return &entry;
    return nullptr;
}

// An entry alone isn't enough: recordOf creates it with no stars.
bool isPassed(Player& player, int stage) {
    Json::Value* entry = findStage(player, stage);
    return entry && (*entry)["star"].asInt() > 0;
}

/// A stage is open when the one before it is passed; a chapter's first, when the last one of the chapter
/// before it that is of the first difficulty is.
bool isOpen(Player& player, int stage) {
    // It has no predecessor; without this line the search would go on to chapter 10000.
    if (stage == kFirstStage) return true;
    // Within a chapter the numbers run on: 101005 is open once 101004 is passed.
    if (stage % 1000 > 1) return isPassed(player, stage - 1);
    int last = 0;
    // For 102001 this reads the stages of chapter 10001. The loop runs to the end, so the last row
    // with level 1 in the order of the list wins.
    for (int id :
         listCell(DataManager::getInstance()->searchChapterById(std::stoi(chapterOf(stage)) - 1), "raids")) {
        RowData* row = DataManager::getInstance()->searchBarrierById(id);
        if (row && row->getIntData("level") == 1) last = id;
    }
    // Zero means that no such stage was found, and then the chapter stays closed.
    return last && isPassed(player, last);
}

// Finds the entry of a stage or creates it. A new one starts with no stars, by which settleFight
// recognises the first victory.
Json::Value& recordOf(Player& player, int stage) {
    if (Json::Value* entry = findStage(player, stage)) return *entry;
    Json::Value& chapter = player.fightRecord[chapterOf(stage)];
    // A chapter that already has entries keeps its list of opened boxes.
    if (!chapter.isMember("rewards")) chapter["rewards"] = Json::arrayValue;
    Json::Value entry;
    entry["id"] = stage;
    entry["daycount"] = entry["buycount"] = entry["star"] = 0;
    // The reference is to the copy inside the record, not to the local entry, so the caller's
    // changes last.
    return chapter["gkrecord"].append(entry);
}

/// Why the player can't fight there so many times, or nothing.
std::string obstacle(Player& player, int stage, int times) {
    // The first check that fails gives the text. The row is tested for null at once, since the
    // later checks read it.
    RowData* row = DataManager::getInstance()->searchBarrierById(stage);
    if (!row || row->getIntData("type") != 0) return "没有这个关卡";
    if (!isOpen(player, stage)) return "前面关卡未完成";
    // The level that counts is that of the first hero in the list, whoever is in the line-up.
    if (player.heroes[0]["level"].asInt() < row->getIntData("enterLv")) return "主角等级不足";
    // The cost must be covered for the whole series: at a cost of 6, ten times need 60.
    if (player.number("power") < row->getIntData("cost") * times) return "体力不足";
    Json::Value* entry = findStage(player, stage);
    // A stage without an entry counts as not fought today. With a limit of 5 and 3 fights done, 2
    // more pass and 3 are refused.
    if ((entry ? (*entry)["daycount"].asInt() : 0) + times > row->getIntData("time"))
        return "当日挑战次数已达上限";
    // Callers take the empty text as leave to go on.
    return "";
}

// Starts from a copy of the hero, so the fields added for the battle don't end up in the player's
// data.
Json::Value heroFighter(const Json::Value& hero) {
    Json::Value fighter = hero;
    RowData* row = DataManager::getInstance()->searchCharacterById(hero["templateId"].asInt());
    fighter["resID"] = hero["templateId"];
    // The flag counts from 1 and cells from 0. startFight passes only heroes with a flag above 0,
    // so the cell is never negative.
    fighter["pos"] = hero["battleflag"].asInt() - 1;
    fighter["curHp"] = hero["hp"];
    fighter["damCoe"] = fighter["damRes"] = 0.0;
    // Pairs of the key in the reply and the column in the table, because "jobTyp" is read from
    // "jobType".
    const std::pair<const char*, const char*> classes[] = {
        {"tagTyp", "tagTyp"}, {"atkTyp", "atkTyp"}, {"jobTyp", "jobType"}, {"sexTyp", "sexTyp"}};
    for (auto [key, column] : classes)
        fighter[key] = row ? row->getIntData(column) : 0;
    return fighter;
}

// Everything but the cell and a few constants comes from the table row. Whole numbers and
// fractions are read in separate loops, so a new column must go into the one that fits its type.
Json::Value monsterFighter(RowData& row, int cell) {
    Json::Value fighter;
    for (const char* key : {"id", "resID", "tagTyp", "atkTyp", "hp", "atk", "pdd", "mdd", "atkID", "a_sklID",
                            "p1_sklID", "p3_sklID"})
        fighter[key] = row.getIntData(key);
    for (const char* key : {"criPrb", "criRes", "criCoe", "ctrPrb", "miss", "hit"})
        fighter[key] = row.getFloatData(key);
    fighter["name"] = row.getStringData("name");
    fighter["curHp"] = fighter["hp"];
    fighter["damCoe"] = fighter["damRes"] = 0.0;
    fighter["jobTyp"] = 2;
    fighter["sexTyp"] = 0;
    fighter["pos"] = cell;
    return fighter;
}

Json::Value record(Player& player, const Json::Value&) {
    Json::Value data;
    data["fightRecord"] = player.fightRecord;
    return success(data);
}

// Charges nothing: power and the daily count are booked in settleFight, and only after a victory.
Json::Value startFight(Player& player, const Json::Value& body) {
    int stage = json::getInt(body, "guankaId");
    if (std::string why = obstacle(player, stage, 1); !why.empty()) return refusal(why);
    Json::Value moved(Json::arrayValue);
    // Without "flag" the line-up stays as it is and "petList" goes back empty. A new one is set
    // before the fighters are gathered, since they are chosen by their battle flag.
    if (json::getInt(body, "flag") && !player.setLineUp(json::getArray(body, "petIdList"), moved))
        return refusal("阵型数据错误");
    // Reached only after the last refusal, so a refused start leaves an earlier fight open to
    // settlement.
    player.fightingStage = stage;

    Json::Value heroes(Json::arrayValue), monsters(Json::arrayValue);
    for (const Json::Value& hero : player.heroes)
        if (hero["battleflag"].asInt() > 0) heroes.append(heroFighter(hero));
    // The middle of each row fills first.
    constexpr int kCells[] = {1, 0, 2, 4, 3, 5, 7, 6, 8};
    DataManager* tables = DataManager::getInstance();
    // The cell follows from the number of monsters already placed, so an id without a row leaves
    // no gap. The first goes to cell 1, the second to 0, the fourth to 4; whatever comes after
    // nine is left out.
    for (int id : listCell(tables->searchBarrierById(stage), "monsterId"))
        if (RowData* row = tables->searchMonsterById(id); row && monsters.size() < std::size(kCells))
            monsters.append(monsterFighter(*row, kCells[monsters.size()]));

    Json::Value fight;
    fight["petsInfo"]["nuqi"] = fight["monstersInfo"]["nuqi"] = 0;
    fight["petsInfo"]["petList"] = heroes;
    fight["monstersInfo"]["monsterList"] = monsters;
    fight["assitsInfo"]["iff"] = fight["assitsInfo"]["monsterRound"] = -1;
    fight["assitsInfo"]["assitList"] = Json::arrayValue;
    // Set only for a stage that has been won before.
    fight["skipFlag"] = isPassed(player, stage) ? 1 : 0;
    Json::Value data;
    data["fightInfo"] = fight;
    data["petList"] = moved;
    return success(data);
}

/// What one victory brings. Appends the changes of the backpack and the gains by item.
void reward(Player& player, RowData* stage, Json::Value& itemList, std::map<int, int>& gains) {
    // The price is taken here, once for each victory, and not when the fight starts.
    player.add("power", -stage->getIntData("cost"));
    player.add("coin", stage->getIntData("coin"));
    // An item listed twice is given twice: two changes in itemList, but one gain with the amount
    // 2.
    for (int item : listCell(stage, "reward")) {
        itemList.append(player.addItem(item, 1));
        ++gains[item];
    }
}

// Each hero in the line-up gets the full amount, not a share. Only those for whom addExperience
// returns true are reported, copied after the change.
Json::Value gainExperience(Player& player, int amount) {
    Json::Value grown(Json::arrayValue);
    for (Json::Value& hero : player.heroes)
        if (hero["battleflag"].asInt() > 0 && player.addExperience(hero, amount)) grown.append(hero);
    return grown;
}

// The chapter is const, so looking up a missing "gkrecord" adds nothing and the sum is 0.
int countStars(const Json::Value& chapter) {
    int stars = 0;
    for (const Json::Value& stage : chapter["gkrecord"])
        stars += stage["star"].asInt();
    return stars;
}

// Here "flag" is the number of stars, held between 0 and 3; 0 is a defeat, which only ends the
// fight and leaves power, record and backpack alone.
Json::Value settleFight(Player& player, const Json::Value& body) {
    int stage = json::getInt(body, "guankaId"), stars = std::clamp(json::getInt(body, "flag"), 0, 3);
    RowData* row = DataManager::getInstance()->searchBarrierById(stage);
    if (!row || player.fightingStage != stage) return refusal("无效的战斗记录");
    // Cleared for victory and defeat alike, so the same fight can't be settled twice.
    player.fightingStage = 0;
    Json::Value items(Json::arrayValue), heroes(Json::arrayValue);
    std::map<int, int> gains;
    if (stars > 0) {
        Json::Value& entry = recordOf(player, stage);
        // Must be asked before the stars are raised below, or the bonus for the first victory
        // would never be paid. A table cell without 11001 adds 0 gold.
        if (entry["star"].asInt() == 0) {
            std::map<int, int> first;
            StringFormat::parseCsvStringMap(row->getStringData("rewardFirst"), first);
            player.add("gold", first[11001]);
        }
        entry["daycount"] = entry["daycount"].asInt() + 1;
        // The best result stays: 3 stars followed by 1 remain 3.
        entry["star"] = std::max(entry["star"].asInt(), stars);
        reward(player, row, items, gains);
        heroes = gainExperience(player, row->getIntData("exp"));
    }
    Json::Value data = player.changes(items, heroes);
    data["getCoin"] = stars > 0 ? row->getIntData("coin") : 0;
    data["getExp"] = stars > 0 ? row->getIntData("exp") : 0;
    int starNum = 0;
    // Summed over the chapters after the new stars are in, so the total includes this fight.
    for (const Json::Value& chapter : player.fightRecord)
        starNum += countStars(chapter);
    data["starNum"] = starNum;
    data["getItemList"] = Json::arrayValue;
    for (auto [id, amount] : gains) {
        Json::Value gain;
        gain["id"] = id;
        gain["amount"] = amount;
        data["getItemList"].append(gain);
    }
    Json::Value reply = success(data);
    // Set on the reply itself, beside the data and not within it.
    reply["rewards"] = Json::arrayValue;
    return reply;
}

// Books several victories at a stage that is already passed. Both the stage and the payment are
// checked for the whole series first, so it is done in full or not at all.
Json::Value sweep(Player& player, const Json::Value& body) {
    int stage = json::getInt(body, "guankaId"), times = json::getInt(body, "times");
    if (times < 1 || times > 10 || !isPassed(player, stage)) return refusal("无法扫荡");
    if (std::string why = obstacle(player, stage, times); !why.empty()) return refusal(why);
    Json::Value items(Json::arrayValue), list(Json::arrayValue);
    // A nonzero "flag" pays with gold, otherwise one ticket is used for each round.
    if (json::getInt(body, "flag")) {
        RowData* price = DataManager::getInstance()->searchToolSystemById(10106);
        int gold = price ? price->getIntData("value") * times : 0;
        if (player.number("gold") < gold) return refusal("元宝不足");
        player.add("gold", -gold);
    } else {
        if (player.countItem(kSweepTicket) < times) return refusal("扫荡券不足");
        items.append(player.addItem(kSweepTicket, -times));
    }
    // Needs no test for null: obstacle has refused a stage without a row.
    RowData* row = DataManager::getInstance()->searchBarrierById(stage);
    Json::Value& entry = recordOf(player, stage);
    // The stars stay as they were, since nothing was fought.
    entry["daycount"] = entry["daycount"].asInt() + times;
    for (int i = 0; i < times; ++i) {
        // Fresh for each round, because the reply lists the gains round by round, while items
        // collects the backpack's changes of the whole series.
        std::map<int, int> gains;
        reward(player, row, items, gains);
        Json::Value result;
        result["coin"] = row->getIntData("coin");
        result["exp"] = row->getIntData("exp");
        // A round without items thus gives an empty object and not null.
        result["itemlist"] = Json::objectValue;
        for (auto [id, amount] : gains)
            result["itemlist"][std::to_string(id)] = amount;
        list.append(result);
    }
    // Experience is given in one sum, 3 rounds of 50 as 150, so a hero appears once at most among
    // the changes. The results above still show the amount of a single round.
    Json::Value data = player.changes(items, gainExperience(player, row->getIntData("exp") * times));
    data["times"] = times;
    data["cleanUpItemList"] = list;
    return success(data);
}

// Gives the reward for the stars gathered in one chapter, once for each box.
Json::Value openStarBox(Player& player, const Json::Value& body) {
    int chapter = json::getInt(body, "zhangjieId"), box = json::getInt(body, "starIndex");
    RowData* row = DataManager::getInstance()->searchChapterById(chapter);
    std::string key = std::to_string(chapter), number = std::to_string(box);
    // The box number becomes part of column names such as "starNum2", hence the range. The chapter
    // must be in the record before operator[] is used on it, which would add it.
    if (!row || box < 1 || box > 3 || !player.fightRecord.isMember(key)) return refusal("没有这个宝箱");
    // A reference into the record, so that the box appended below stays marked as opened.
    Json::Value& opened = player.fightRecord[key]["rewards"];
    if (countStars(player.fightRecord[key]) < row->getIntData("starNum" + number)) return refusal("星星不足");
    if (std::find(opened.begin(), opened.end(), Json::Value(box)) != opened.end())
        return refusal("宝箱已领取");
    opened.append(box);

    Json::Value items(Json::arrayValue);
    std::map<int, int> rewards;
    StringFormat::parseCsvStringMap(row->getStringData("reward" + number), rewards);
    for (auto [item, amount] : rewards) {
        // Gold and coins are numbers of the role and not things in the backpack, so they don't
        // show up in items.
        if (item == 11001)
            player.add("gold", amount);
        else if (item == 11002)
            player.add("coin", amount);
        else
            items.append(player.addItem(item, amount));
    }
    Json::Value data;
    data["zhangjieId"] = chapter;
    data["changeInfo"] = player.changes(items, Json::arrayValue);
    return success(data);
}

// Sells a new set of daily attempts for a stage, at a price that depends on how often this was
// bought before.
Json::Value resetStage(Player& player, const Json::Value& body) {
    int stage = json::getInt(body, "guankaId");
    Json::Value* entry = findStage(player, stage);
    std::vector<int> prices = listCell(DataManager::getInstance()->searchToolSystemById(10071), "value");
    RowData* vip = DataManager::getInstance()->searchVipDescriptionById(player.number("vipLevel"));
    // The empty price list must be ruled out here, since prices.size() - 1 below would wrap
    // around.
    if (!entry || prices.empty()) return refusal("无法重置");
    auto bought = static_cast<size_t>((*entry)["buycount"].asInt());
    // The limit comes from the player's VIP row; without such a row this check sets none.
    if (vip && static_cast<int>(bought) >= vip->getIntData("barrier")) return refusal("今日重置次数已用完");
    // The last price holds for any further reset: with 10, 20 and 50, the third costs 50 and so
    // does the fifth.
    int price = prices[std::min(bought, prices.size() - 1)];
    if (player.number("gold") < price) return refusal("元宝不足");
    player.add("gold", -price);
    (*entry)["buycount"] = static_cast<int>(bought) + 1;
    (*entry)["daycount"] = 0;
    Json::Value data;
    // Read after the payment, so the client gets what is left.
    data["gold"] = player.role["gold"];
    data["guankaId"] = stage;
    return success(data);
}

}  // namespace

// Assignment replaces an existing entry, so a number used by another module would silently take
// over its command.
void addCampaignCommands(Commands& commands) {
    commands[14001] = asPlayer(record);
    commands[14002] = asPlayer(startFight);
    commands[14003] = asPlayer(settleFight);
    commands[14004] = asPlayer(openStarBox);
    commands[14005] = asPlayer(sweep);
    commands[14008] = asPlayer(resetStage);
}
