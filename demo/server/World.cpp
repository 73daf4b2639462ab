/*
 * Builds and changes the record of each role, and keeps the roles by server and user id. The
 * game's data tables give starting goods, hero values and experience steps, with fallbacks for
 * rows that are missing. Nothing ticks by itself: login() and resources() first call passTime(),
 * which works out from the clock what has come back since the last call. addItem() gives entries
 * that changes() then gathers into one reply with the resources. Heroes and items draw their ids
 * from one counter per role, and the protagonist has to stay the first hero, since the others'
 * level limit is read from there.
 */
#include "World.h"

#include <algorithm>
#include <tuple>

#include "core/JsonRead.h"
#include "core/TextNumbers.h"
#include "core/tables/DataManager.h"
#include "engine/base/Clock.h"

namespace {

/// Who and what a new role has at hand, so that there is something to try everything with.
constexpr int kCompanions[] = {41001, 41002, 41003, 41004, 41005, 41006, 41007, 41008, 41009};

constexpr int kHighestLevel = 100;
// Members of the role that start at 0 and go back to 0 when the day changes; a name added here
// gets both.
constexpr const char* kDayCounters[] = {"powerNum",       "energyNum",     "actionNum",      "coinNum",
                                        "activityNum",    "towerNum",      "arenashopNum",   "trailshopNum",
                                        "factionshopNum", "hunTiandanNum", "jiuZhuandanNum", "goldshopNum"};

/// The day by the server's own calendar, which turns at midnight in UTC.
int64_t today() {
    return engine::Clock::wallSeconds() / 86400;
}

// The value is at least 1, because regenerate() divides by the intervals that come from here. The
// fallback serves only when the row is missing.
int systemValue(int id, int fallback) {
    RowData* row = DataManager::getInstance()->searchToolSystemById(id);
    return row ? std::max(row->getIntData("value"), 1) : fallback;
}

/// Seconds until a point of stamina or energy has come back.
int powerInterval() {
    return systemValue(10077, 360);
}
int energyInterval() {
    return systemValue(10078, 1800);
}

int neededExperience(int level) {
    RowData* row = DataManager::getInstance()->searchHeroExp(level);
    return row ? row->getIntData("heroExp") : 100;
}

/// A protagonist's skill is a slot with a choice of skills, the first of which comes with his level;
/// everybody else has the skill itself.
int learnedSkill(int skill, int heroLevel) {
    // An id without a row in the talent table is a skill itself and is open at any level; for a
    // slot, -1 means that the level is still too low.
    RowData* slot = DataManager::getInstance()->searchTalentSkillById(skill);
    if (!slot) return skill;
    return heroLevel >= leadingInt(slot->getStringData("openLevel"))
               ? leadingInt(slot->getStringData("skillId"))
               : -1;
}

/// What a hero is worth at his level and stars; a protagonist learns skills on the way.
void setAttributes(Json::Value& hero) {
    DataManager* data = DataManager::getInstance();
    int templateId = hero["templateId"].asInt(), level = hero["level"].asInt();
    RowData* base = data->searchCharacterById(templateId);
    RowData* growth = data->searchStarUpById(templateId, hero["stars"].asInt());
    // Attribute, its growth column, and the start value for a template that has no row.
    const std::tuple<const char*, const char*, int> attributes[] = {
        {"hp", "groHp", 1000}, {"atk", "groAtk", 100}, {"pdd", "groPdd", 50}, {"mdd", "groMdd", 50}};
    for (auto [name, column, usual] : attributes) {
        int start = base ? std::max(base->getIntData(name), 1) : usual;
        // Level 1 has the bare start value: with a start of 120 and a growth of 8, level 5 gives
        // 120 + 8 * 4 = 152. Without a growth row the value stays as it is at every level.
        hero[name] = start + (growth ? std::max(growth->getIntData(column), 0) : 0) * (level - 1);
    }
    // Needs the four values set above. The usual ones give 1000 / 10 + 100 * 2 + 50 + 50 = 400.
    hero["battlePower"] =
        hero["hp"].asInt() / 10 + hero["atk"].asInt() * 2 + hero["pdd"].asInt() + hero["mdd"].asInt();
    for (const char* skill : {"atkID", "a_sklID", "p1_sklID", "p2_sklID", "p3_sklID"})
        hero[skill] = base ? learnedSkill(base->getIntData(skill), level) : -1;
}

}  // namespace

// mEnergySince copies mPowerSince, which works because the header declares mPowerSince first;
// members are initialised in that order.
Player::Player(int id, const std::string& name, int protagonist)
    : mPowerSince(engine::Clock::wallSeconds()), mEnergySince(mPowerSince), mDay(today()) {
    const std::pair<const char*, int> start[] = {
        {"id", id},
        {"sex", protagonist == 41098 ? 1 : 0},
        {"gold", 1000},
        {"coin", 50000},
        {"power", 60},
        {"maxPower", 60},
        {"energy", 20},
        {"maxEnergy", 20},
        {"vipLevel", 0},
        {"vipexp", 0},
        {"maxVipexp", 60},
        {"hunTiandan", 200},
        {"jiuZhuandan", 100},
        {"credit", 0},
        {"quenching", 100},
        {"score", 300},
        {"trials", 300},
        {"totalPay", 0},
        {"bangpaiId", 0},
        {"payReward", 0},
        {"bossOpenFlag", 0},
        {"showMonthCard", 1},
        {"showActiveCode", 1},
    };
    for (auto [key, value] : start)
        role[key] = value;
    for (const char* counter : kDayCounters)
        role[counter] = 0;
    role["name"] = name;
    role["bangpaiName"] = "";
    role["guideMap"] = Json::arrayValue;
    for (int cell = 0; cell < 9; ++cell)
        role["matrix"].append(-1);

    // The protagonist goes in before the companions, as addExperience() takes heroes[0] for him.
    // He gets id 1, the nine companions 2 to 10, and the gifts below go on from 11.
    Json::Value& hero = addHero(protagonist);
    hero["type"] = 1;
    hero["name"] = name;
    hero["battleflag"] = 5;  // the middle of the nine cells
    role["matrix"][4] = hero["id"];
    for (int companion : kCompanions)
        addHero(companion);
    for (auto& [task, row] : DataManager::getInstance()->getDTTask()->getTableData()) {
        Json::Value entry;
        entry["id"] = task;
        entry["amount"] = 0;
        tasks.append(entry);
    }
    // Only goods with a "gift" above 0 are handed out, and addItem() stops opening new stacks once
    // the backpack is full.
    for (auto& [item, row] : DataManager::getInstance()->getTable("ALLITEM.d")->getTableData())
        if (int amount = row.getIntData("gift"); amount > 0) addItem(item, amount);
}

int Player::nextId() {
    return ++mLastId;
}

// Whole intervals become points and the rest goes on counting: at 50 of 60 with an interval of
// 360, 1000 seconds give 2 points and move "since" by 720, so 280 seconds are kept. At the maximum
// "since" becomes now, so that a full role saves up no time. Points above the maximum are left
// alone, and a clock that went back gives nothing.
void Player::regenerate(const char* points, const char* maximum, int interval, int64_t& since) {
    int64_t now = engine::Clock::wallSeconds();
    int missing = number(maximum) - number(points);
    int64_t gained = std::max<int64_t>(now - since, 0) / interval;
    if (missing <= 0 || gained >= missing) {
        add(points, std::max(missing, 0));
        since = now;
    } else {
        add(points, static_cast<int>(gained));
        since += gained * interval;
    }
}

void Player::passTime() {
    regenerate("power", "maxPower", powerInterval(), mPowerSince);
    regenerate("energy", "maxEnergy", energyInterval(), mEnergySince);
    // Compared for being different, not later, so a clock set back by a day clears the counts too.
    if (mDay == today()) return;
    mDay = today();
    for (const char* counter : kDayCounters)
        role[counter] = 0;
    for (Json::Value& chapter : fightRecord)
        for (Json::Value& stage : chapter["gkrecord"])
            stage["daycount"] = stage["buycount"] = 0;
}

// passTime() comes first so that both "since" values are up to date; what is left until the next
// point is then counted from them. With 280 of 360 seconds gone, "powerTime" is 80 * 1000. These
// two are in milliseconds, "timestamp" is in seconds.
Json::Value Player::login() {
    passTime();
    int64_t now = engine::Clock::wallSeconds();
    role["timestamp"] = Json::Int64(now);
    role["powerTime"] = Json::Int64((mPowerSince + powerInterval() - now) * 1000);
    role["energyTime"] = Json::Int64((mEnergySince + energyInterval() - now) * 1000);
    return role;
}

Json::Value Player::resources() {
    passTime();
    Json::Value data;
    for (const char* key : {"gold", "coin", "energy", "power", "credit", "hunTiandan", "jiuZhuandan",
                            "quenching", "vipexp", "score", "trials"})
        data[key] = role[key];
    // This reply spells the key in small letters, unlike the role's own "vipLevel", so it can't
    // join the loop above.
    data["viplevel"] = role["vipLevel"];
    return data;
}

// The pointer leads into the stored record, so writing through it changes the hero; null when the
// role has no such hero.
Json::Value* Player::findHero(int heroId) {
    for (Json::Value& hero : heroes)
        if (hero["id"].asInt() == heroId) return &hero;
    return nullptr;
}

Json::Value& Player::addHero(int templateId) {
    RowData* row = DataManager::getInstance()->searchCharacterById(templateId);
    Json::Value& hero = heroes.append({});
    hero["id"] = nextId();
    hero["templateId"] = templateId;
    hero["type"] = 0;
    hero["name"] = row ? row->getStringData("name") : "";
    hero["level"] = 1;
    hero["stars"] = row ? std::max(row->getIntData("stars"), 0) : 1;
    hero["exp"] = 0;
    hero["maxExp"] = neededExperience(1);
    hero["battleflag"] = 0;
    hero["advLvl"] = 0;
    for (const char* slot : {"weapon", "head", "body", "earring", "warhorse", "warbook"})
        hero[slot] = -1;
    hero["criPrb"] = 0.1;
    hero["criRes"] = 0.05;
    hero["criCoe"] = 1.5;
    hero["coeRes"] = 0.0;
    hero["ctrPrb"] = 0.1;
    hero["miss"] = 0.05;
    hero["hit"] = 1.0;
    hero["fateList"] = Json::arrayValue;
    // Has to follow the template id, level and stars, from which it computes the rest.
    setAttributes(hero);
    return hero;
}

// With 100 needed for every level, a hero of level 1 with 50 who gets 270 has 320, and ends at
// level 4 with 20. If his limit is level 3, he stops there with 120, which is cut to 99, one short
// of the next level. A further gain then changes nothing and gives false.
bool Player::addExperience(Json::Value& hero, int amount) {
    bool lead = hero["type"].asInt() == 1;
    int highest = lead ? kHighestLevel : heroes[0]["level"].asInt();  // the protagonist is the first of them
    int level = hero["level"].asInt(), exp = hero["exp"].asInt() + amount;
    for (; exp >= neededExperience(level) && level < highest; ++level)
        exp -= neededExperience(level);
    exp = std::min(exp, neededExperience(level) - 1);
    if (level == hero["level"].asInt() && exp == hero["exp"].asInt()) return false;
    hero["level"] = level;
    hero["exp"] = exp;
    hero["maxExp"] = neededExperience(level);
    setAttributes(hero);
    return true;
}

Json::Value Player::changes(const Json::Value& itemList, const Json::Value& petList) {
    Json::Value data = resources();
    data["itemList"] = Json::arrayValue;
    for (const Json::Value& item : itemList)
        if (!item.isNull()) data["itemList"].append(item);  // the backpack was full
    data["petList"] = petList;
    // Counts stacks, not single goods, just as kBagSize does.
    data["pkgUsesize"] = items.size();
    data["pkgsize"] = kBagSize;
    return data;
}

// All cells are checked before anything is written, so a refused line-up leaves the role and
// "moved" untouched. Each hero must belong to the role and may stand in one cell only, and at
// least one cell must be filled.
bool Player::setLineUp(const Json::Value& cells, Json::Value& moved) {
    constexpr int kCells = 9;
    if (cells.size() != kCells) return false;
    std::map<int, int> flags;  // the cell's number from 1 on, by hero
    for (int cell = 0; cell < kCells; ++cell) {
        int hero = json::toInt(cells[cell]);
        if (hero >= 0 && (!findHero(hero) || !flags.emplace(hero, cell + 1).second)) return false;
    }
    if (flags.empty()) return false;
    role["matrix"] = cells;
    moved = Json::arrayValue;
    for (Json::Value& hero : heroes) {
        auto flag = flags.find(hero["id"].asInt());
        // A hero in none of the cells gets 0, so "moved" also tells of those who left the line-up.
        int wanted = flag == flags.end() ? 0 : flag->second;
        if (hero["battleflag"].asInt() == wanted) continue;
        hero["battleflag"] = wanted;
        moved.append(hero);
    }
    return true;
}

Json::Value Player::addItem(int templateId, int amount) {
    Json::Value change;
    for (Json::ArrayIndex i = 0; i < items.size(); ++i) {
        if (items[i]["templateId"].asInt() != templateId) continue;
        // Taking more than there is empties the stack instead of failing, so whoever needs the
        // full amount asks countItem() first.
        int stack = items[i]["stack"].asInt() + amount;
        items[i]["stack"] = std::max(stack, 0);
        // A copy, so that "stat" and "amount" stay out of the stored item and the entry outlives
        // its removal. Taking 5 from a stack of 5 gives "D" with a stack of 0 and an amount of -5.
        change = items[i];
        change["stat"] = stack > 0 ? "U" : "D";
        change["amount"] = amount;
        if (stack <= 0) items.removeIndex(i, nullptr);
        return change;
    }
    // Null means that nothing changed, and changes() leaves it out. A full backpack refuses only
    // new stacks; those it has can still grow.
    if (amount <= 0 || items.size() >= kBagSize) return change;
    Json::Value item;
    item["id"] = nextId();
    item["templateId"] = templateId;
    item["stack"] = amount;
    item["advLvl"] = 0;
    item["warePetId"] = -1;
    item["exp"] = 0;
    item["level"] = 1;
    change = items.append(item);
    change["stat"] = "I";
    change["amount"] = amount;
    return change;
}

int Player::countItem(int templateId) const {
    int count = 0;
    for (const Json::Value& item : items)
        if (item["templateId"].asInt() == templateId) count += item["stack"].asInt();
    return count;
}

Player* World::find(int server, int userId) {
    auto player = mPlayers.find({server, userId});
    return player == mPlayers.end() ? nullptr : &player->second;
}

// A role that the user already has on this server is replaced. Role ids start at 100001 and go on
// rising after clear(), so none is given twice.
Player* World::create(int server, int userId, const std::string& name, int protagonist) {
    auto [player, fresh] =
        mPlayers.insert_or_assign({server, userId}, Player(++mLastRole, name, protagonist));
    return &player->second;
}

// Looks through the roles of all servers, not just one, and compares the exact spelling.
bool World::isNameTaken(const std::string& name) const {
    return std::any_of(mPlayers.begin(), mPlayers.end(),
                       [&](const auto& player) { return player.second.role["name"].asString() == name; });
}
