#include "World.h"

#include <algorithm>

#include "core/DataManager.h"
#include "core/TextNumbers.h"
#include "engine/base/Clock.h"

namespace {

/// Who and what a new role has at hand, so that there is something to try everything with.
constexpr int kCompanions[] = {41001, 41002, 41003, 41004, 41005, 41006, 41007, 41008, 41009};

int systemValue(int id, int fallback) {
    RowData* row = DataManager::getInstance()->searchToolSystemById(id);
    return row ? std::max(row->getIntData("value"), 1) : fallback;
}

int neededExperience(int level) {
    RowData* row = DataManager::getInstance()->searchHeroExp(level);
    return row ? row->getIntData("heroExp") : 100;
}

/// A protagonist's skill is a slot with a choice of skills, the first of which comes with his level;
/// everybody else has the skill itself.
int learnedSkill(int skill, int heroLevel) {
    RowData* slot = DataManager::getInstance()->searchTalentSkillById(skill);
    if (!slot) return skill;
    return heroLevel >= leadingInt(slot->getStringData("openLevel"))
               ? leadingInt(slot->getStringData("skillId"))
               : -1;
}

}  // namespace

Player::Player(int id, const std::string& name, int protagonist)
    : mPowerSince(engine::Clock::wallSeconds()), mEnergySince(mPowerSince) {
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
    for (const char* counter :
         {"powerNum", "energyNum", "actionNum", "coinNum", "activityNum", "towerNum", "arenashopNum",
          "trailshopNum", "factionshopNum", "hunTiandanNum", "jiuZhuandanNum", "goldshopNum"})
        role[counter] = 0;
    role["name"] = name;
    role["bangpaiName"] = "";
    role["guideMap"] = Json::arrayValue;
    for (int cell = 0; cell < 9; ++cell)
        role["matrix"].append(-1);

    Json::Value& hero = addHero(protagonist);
    hero["type"] = 1;
    hero["name"] = name;
    hero["battleflag"] = 5;  // the middle of the nine cells
    role["matrix"][4] = hero["id"];
    for (int companion : kCompanions)
        addHero(companion);
    for (auto& [item, row] : DataManager::getInstance()->getTable("ALLITEM.d")->getTableData())
        if (int amount = row.getIntData("gift"); amount > 0) addItem(item, amount);
}

int Player::nextId() {
    return ++mLastId;
}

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

void Player::regenerate() {
    regenerate("power", "maxPower", systemValue(10077, 360), mPowerSince);
    regenerate("energy", "maxEnergy", systemValue(10078, 1800), mEnergySince);
}

Json::Value Player::login() {
    regenerate();
    int64_t now = engine::Clock::wallSeconds();
    role["timestamp"] = Json::Int64(now);
    role["powerTime"] = Json::Int64((mPowerSince + systemValue(10077, 360) - now) * 1000);
    role["energyTime"] = Json::Int64((mEnergySince + systemValue(10078, 1800) - now) * 1000);
    return role;
}

Json::Value Player::resources() {
    regenerate();
    Json::Value data;
    for (const char* key : {"gold", "coin", "energy", "power", "credit", "hunTiandan", "jiuZhuandan",
                            "quenching", "vipexp", "score", "trials"})
        data[key] = role[key];
    data["viplevel"] = role["vipLevel"];
    return data;
}

Json::Value* Player::findHero(int heroId) {
    for (Json::Value& hero : heroes)
        if (hero["id"].asInt() == heroId) return &hero;
    return nullptr;
}

Json::Value& Player::addHero(int templateId) {
    RowData* row = DataManager::getInstance()->searchCharacterById(templateId);
    auto cell = [row](const char* column, int fallback) {
        int value = row ? row->getIntData(column) : -1;
        return value < 0 ? fallback : value;
    };
    Json::Value& hero = heroes.append({});
    hero["id"] = nextId();
    hero["templateId"] = templateId;
    hero["type"] = 0;
    hero["name"] = row ? row->getStringData("name") : "";
    hero["level"] = 1;
    hero["stars"] = cell("stars", 1);
    hero["exp"] = 0;
    hero["maxExp"] = neededExperience(1);
    hero["battleflag"] = 0;
    hero["advLvl"] = 0;
    hero["hp"] = cell("hp", 1000);
    hero["atk"] = cell("atk", 100);
    hero["pdd"] = cell("pdd", 50);
    hero["mdd"] = cell("mdd", 50);
    for (const char* skill : {"atkID", "a_sklID", "p1_sklID", "p2_sklID", "p3_sklID"})
        hero[skill] = row ? learnedSkill(row->getIntData(skill), 1) : -1;
    for (const char* slot : {"weapon", "head", "body", "earring", "warhorse", "warbook"})
        hero[slot] = -1;
    hero["criPrb"] = 0.1;
    hero["criRes"] = 0.05;
    hero["criCoe"] = 1.5;
    hero["coeRes"] = 0.0;
    hero["ctrPrb"] = 0.1;
    hero["miss"] = 0.05;
    hero["hit"] = 1.0;
    hero["battlePower"] =
        hero["hp"].asInt() / 10 + hero["atk"].asInt() * 2 + hero["pdd"].asInt() + hero["mdd"].asInt();
    hero["fateList"] = Json::arrayValue;
    return hero;
}

Json::Value Player::addItem(int templateId, int amount) {
    Json::Value change;
    for (Json::ArrayIndex i = 0; i < items.size(); ++i) {
        if (items[i]["templateId"].asInt() != templateId) continue;
        int stack = items[i]["stack"].asInt() + amount;
        items[i]["stack"] = std::max(stack, 0);
        change = items[i];
        change["stat"] = stack > 0 ? "U" : "D";
        change["amount"] = amount;
        if (stack <= 0) items.removeIndex(i, nullptr);
        return change;
    }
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

Player* World::find(int server, int userId) {
    auto player = mPlayers.find({server, userId});
    return player == mPlayers.end() ? nullptr : &player->second;
}

Player* World::create(int server, int userId, const std::string& name, int protagonist) {
    auto [player, fresh] =
        mPlayers.insert_or_assign({server, userId}, Player(++mLastRole, name, protagonist));
    return &player->second;
}

bool World::isNameTaken(const std::string& name) const {
    return std::any_of(mPlayers.begin(), mPlayers.end(),
                       [&](const auto& player) { return player.second.role["name"].asString() == name; });
}
