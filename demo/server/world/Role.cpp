/*
 * Keeps the state of one player or resident as JSON and changes it for the commands. What replies
 * show sits in record, heroes and items, while clocks, id counter and the modules' parts are
 * private members that save writes out beside them. Heroes, items and letters draw their ids from
 * the one counter mLastId. Deeds, new days and logins are passed on to the modules, and login
 * calls passTime first so that points and day counters are current.
 */
#include "world/Role.h"

#include "world/Module.h"

namespace {

constexpr int kCells = 9;
constexpr size_t kMostOnField = 5;
// These two are ids of SYSTEM rows, not durations: tables::constant turns them into the seconds
// for one point.
constexpr int kSecondsPerStamina = 10077;
constexpr int kSecondsPerEnergy = 10078;
// Set to 0 on a new day; a counter that isn't listed here keeps its value overnight.
constexpr const char* kDayCounters[] = {"powerNum",       "energyNum",     "actionNum",      "coinNum",
                                        "activityNum",    "towerNum",      "arenashopNum",   "trailshopNum",
                                        "factionshopNum", "hunTiandanNum", "jiuZhuandanNum", "goldshopNum"};

template <class List>
List* findIn(List& list, const char* key, int value) {
    for (List& entry : list)
        if (entry[key].asInt() == value) return &entry;
    return nullptr;
}

}  // namespace

Role::Role(World& world, int id, int userId, const std::string& name, int protagonist)
    : mWorld(&world),
      mUserId(userId),
      mDay(calendar::today()),
      mPowerSince(calendar::now()),
      mEnergySince(mPowerSince) {
    const std::pair<const char*, int> start[] = {
        {"id", id},
        {"sex", protagonist == kFemale ? 1 : 0},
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
        record[key] = value;
    for (const char* counter : kDayCounters)
        record[counter] = 0;
    record["name"] = name;
    record["bangpaiName"] = "";
    record["guideMap"] = Json::arrayValue;
    for (int cell = 0; cell < kCells; ++cell)
        record["matrix"].append(-1);

    // The protagonist has to be the first hero added, since protagonist() is heroes[0].
    Json::Value& hero = addHero(protagonist);
    hero["type"] = 1;
    hero["name"] = name;
    hero["battleflag"] = 5;  // the middle of the nine cells
    record["matrix"][4] = hero["id"];
}

Role::Role(World& world, const Json::Value& saved)
    : record(saved["record"]),
      heroes(saved["heroes"]),
      items(saved["items"]),
      mWorld(&world),
      mUserId(saved["userId"].asInt()),
      mLastId(saved["lastId"].asInt()),
      mDay(saved["day"].asInt()),
      mPowerSince(saved["powerSince"].asInt64()),
      mEnergySince(saved["energySince"].asInt64()),
      mState(saved["state"]),
      mToday(saved["today"]) {
    // Heroes must not be empty, as protagonist() reads heroes[0] without asking. The saved day and
    // clocks are kept, so the next passTime makes up for the time in between.
    require(record.isObject() && heroes.isArray() && !heroes.empty() && items.isArray() &&
                mState.isObject() && mToday.isObject(),
            "no role");
}

Json::Value Role::save() const {
    Json::Value saved;
    saved["record"] = record;
    saved["heroes"] = heroes;
    saved["items"] = items;
    saved["userId"] = mUserId;
    saved["lastId"] = mLastId;
    saved["day"] = mDay;
    saved["powerSince"] = mPowerSince;
    saved["energySince"] = mEnergySince;
    saved["state"] = mState;
    saved["today"] = mToday;
    return saved;
}

int Role::vipLimit(const char* column) const {
    return tables::row("VIP", number("vipLevel")).getIntData(column);
}

int Role::battlePower() const {
    int power = 0;
    for (const Json::Value* hero : lineUp())
        power += (*hero)["battlePower"].asInt();
    return power;
}

Json::Value Role::brief() const {
    Json::Value brief;
    for (const char* key : {"id", "name", "sex", "bangpaiId", "bangpaiName"})
        brief[key] = record[key];
    brief["level"] = level();
    brief["viplevel"] = record["vipLevel"];
    brief["battlePower"] = battlePower();
    brief["resId"] = protagonist()["templateId"];
    return brief;
}

Json::Value Role::resources() const {
    Json::Value data;
    for (const Currency& currency : currencies())
        data[currency.key] = record[currency.key];
    data["viplevel"] = record["vipLevel"];
    return data;
}

Json::Value* Role::findHero(int id) {
    return findIn(heroes, "id", id);
}

const Json::Value* Role::findHeroOf(int templateId) const {
    return findIn(heroes, "templateId", templateId);
}

Json::Value* Role::findItem(int id) {
    return findIn(items, "id", id);
}

const Json::Value* Role::findItem(int id) const {
    return findIn(items, "id", id);
}

// Currencies are read from the record, other goods summed over their entries: stacks of 30 and 20
// give 50. A warePetId below 1 means that nobody wears the piece, as hero ids start at 1.
int Role::count(int good) const {
    if (const char* key = currencyKey(good)) return number(key);
    int count = 0;
    for (const Json::Value& item : items)
        if (item["templateId"] == good && item["warePetId"].asInt() < 1) count += item["stack"].asInt();
    return count;
}

// The order is that of heroes, not of the cells. The pointers lead into heroes and must not
// outlive the removal of an entry.
std::vector<const Json::Value*> Role::lineUp() const {
    std::vector<const Json::Value*> standing;
    for (const Json::Value& hero : heroes)
        if (hero["battleflag"].asInt() > 0) standing.push_back(&hero);
    return standing;
}

// Checks the whole layout before it writes, so a refusal leaves the old one. A hero in cell 4 gets
// flag 5, which keeps 0 free for those off the field; emplace fails for a hero named twice.
void Role::setLineUp(const Json::Value& cells) {
    const char* wrong = "阵型数据错误";
    require(cells.isArray() && cells.size() == kCells, wrong);
    std::map<int, int> flags;  // the cell's number from 1 on, by hero
    for (int cell = 0; cell < kCells; ++cell)
        if (int hero = json::toInt(cells[cell]); hero >= 0)
            require(findHero(hero) && flags.emplace(hero, cell + 1).second, wrong);
    require(!flags.empty() && flags.size() <= kMostOnField, wrong);
    record["matrix"] = cells;
    // A hero without a cell gets 0, since operator[] adds a default entry. That makes flags grow,
    // so its size has to be checked before this.
    for (Json::Value& hero : heroes)
        hero["battleflag"] = flags[hero["id"].asInt()];
}

Json::Value& Role::addHero(int templateId) {
    // Looked up before the append, so an unknown template is refused without leaving a half-made
    // hero.
    const RowData& row = tables::row("PET_BASE", templateId);
    Json::Value& hero = heroes.append({});
    hero["id"] = ++mLastId;
    hero["templateId"] = templateId;
    hero["name"] = row.getStringData("name");
    hero["level"] = 1;
    hero["stars"] = row.getIntData("stars");
    hero["type"] = hero["exp"] = hero["battleflag"] = hero["advLvl"] = 0;
    for (const char* slot : kEquipmentSlots)
        hero[slot] = -1;
    hero["fateList"] = Json::arrayValue;
    computeHero(*this, hero);
    return hero;
}

Json::Value& Role::addItem(int templateId, int stack) {
    Json::Value& item = items.append({});
    item["id"] = ++mLastId;
    item["templateId"] = templateId;
    item["stack"] = stack;
    item["advLvl"] = tables::find("EQUIPMENT", templateId) ? 1 : 0;  // the strengthen level
    item["level"] = item["exp"] = 0;                                 // the temper level
    item["warePetId"] = -1;
    return item;
}

void Role::did(Deed::Kind kind, int subject, int amount) {
    Module::all().onDeed(*this, Deed{kind, subject, amount});
}

// Queued in the world rather than sent, so that World::attempt can drop it when the command is
// refused.
void Role::push(int command, const Json::Value& data) const {
    if (!isResident()) mWorld->pushes.push_back({mUserId, command, success(data)});
}

void Role::post(const std::string& title, const std::string& text, const Goods& attached) {
    if (isResident()) return;
    Json::Value& letter = state("inbox").append({});
    letter["id"] = ++mLastId;
    letter["time"] = calendar::now();
    letter["title"] = title;
    letter["text"] = text;
    letter["goods"] = toJson(attached);
    did(Deed::GotMail, mLastId);
}

// Adds the whole points that have fallen due and keeps the remaining time. With an interval of 360
// and 1000 seconds gone, 2 points come and since moves by 720, so 280 seconds still count. Once
// the maximum is reached, since becomes now and no time is saved up; points above the maximum
// stay. A clock set back brings 0.
void Role::regenerate(const char* points, const char* maximum, int interval, int64_t& since) {
    int64_t now = calendar::now();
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

void Role::passTime() {
    regenerate("power", "maxPower", tables::constant(kSecondsPerStamina), mPowerSince);
    regenerate("energy", "maxEnergy", tables::constant(kSecondsPerEnergy), mEnergySince);
    // Several days away count as one change of day. mToday and the counters are emptied before
    // onNewDay, so what modules write there stays.
    if (mDay == calendar::today()) return;
    mDay = calendar::today();
    mToday = Json::objectValue;
    for (const char* counter : kDayCounters)
        record[counter] = 0;
    Module::all().onNewDay(*this);
}

Json::Value Role::login() {
    passTime();
    did(Deed::LoggedIn);
    computeHeroes(*this);  // the tables may have changed since he was saved
    int64_t now = calendar::now();
    // A copy, so what modules add to data in onLogin doesn't end up in the record.
    Json::Value data = record;
    data["timestamp"] = now;
    // Milliseconds until the next point: in the example of regenerate, 720 + 360 - 1000 = 80
    // seconds, hence 80000. With full points it is a whole interval.
    data["powerTime"] = (mPowerSince + tables::constant(kSecondsPerStamina) - now) * 1000;
    data["energyTime"] = (mEnergySince + tables::constant(kSecondsPerEnergy) - now) * 1000;
    Module::all().onLogin(*this, data);
    return data;
}
