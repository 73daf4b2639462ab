/*
 * Furnishes roles by code: the newcomer's gifts, the seasoned and the crowded role, and the
 * residents of a new world. The helpers in the unnamed namespace write straight into the role's
 * JSON without recomputing what depends on it, so computeHeroes has to follow the last change,
 * here or in World::create. That function calls giveStartingGifts for users, while the World
 * constructor calls settleResidents when nothing was saved; crowd builds on what season leaves.
 */
#include "world/Population.h"

#include "world/Module.h"

namespace {

constexpr int kCompanions[] = {41001, 41002, 41003, 41004, 41005, 41006, 41007, 41008, 41009};

constexpr int kSeasonedLevel = 60;
constexpr int kSeasonedVipLevel = 6;
/// The seasoned role lacks them, so that somebody is left to recruit.
constexpr int kHeroesLeft[] = {41018, 41019, 41020};
constexpr unsigned kCrowdedHeroes = 200;
constexpr unsigned kCrowdedStacks = 500, kCrowdedPieces = 200;
// Some 160 million below the 2,147,483,647 of a 32-bit int, so a moderate gain still fits.
constexpr int kCrowdedPurse = 1'987'654'321;
/// What the further stacks are of: some for each tab of the backpack, and nothing that a tour counts.
constexpr int kHoarded[] = {10012, 14003, 14006, 12036, 12115, 12116, 16041, 16051, 16061};
/// Other players, who are never there: enough to fill every board.
constexpr int kCrowdedPlayers = 100, kFirstCrowdedUser = 20001;

constexpr int kStrongestResident = 72;
constexpr const char* kGuilds[] = {"听雨楼", "青云门", "烟波盟", "铁血堂", "桃花坞"};
/// Men and women in turn.
constexpr const char* kResidents[] = {
    "牧童阿牛", "采莲小妹", "店小二",   "豆蔻",   "柳三变",   "阿朱砂",   "卖炭翁", "杏花雨",
    "石小满",   "唐糖",     "夜归人",   "半夏",   "孟不醉",   "南宫燕",   "铁算盘", "温小婉",
    "韩千里",   "紫苏",     "一蓑烟雨", "洛轻尘", "莫问天",   "水云间",   "赵无眠", "夏侯樱",
    "醉卧沙场", "宋锦书",   "霍长缨",   "上官晴", "钟离野",   "踏雪寻梅", "谢孤舟", "司徒静",
    "北山樵",   "纳兰秋",   "裴照夜",   "公孙舞", "十步一剑", "虞晚照",   "岳镇海", "月下独酌",
    "萧万壑",   "凤栖梧",   "卫青崖",   "冷千霜", "燕横江",   "玉玲珑",   "独孤远", "九天玄音"};

bool tutorialSkipped = false;

/// The templates of all who can be recruited.
std::vector<int> ordinaryHeroes() {
    std::vector<int> templates;
    for (const RowData* row : tables::rows("PET_BASE"))
        if (int id = row->getIntData("id"); id != Role::kMale && id != Role::kFemale) templates.push_back(id);
    return templates;
}

/// Stars and advance as befit the level, with steps of both left to take.
void grow(Json::Value& hero, int level) {
    hero["level"] = level;
    // Stars are raised but not lowered: level 60 asks for 1 + 60 / 20 = 4, and a hero who has 5
    // keeps them.
    hero["stars"] = std::max(hero["stars"].asInt(), 1 + level / 20);
    int advance = 0;
    // Starts from step 0 whatever advLvl was. The walk ends at a missing row, at a step that asks
    // for more than a third of the level (20 at level 60) or at a negative cost; the steps passed
    // are the new advLvl.
    while (const RowData* step = tables::find("HERO_ADVANCED", hero["templateId"].asInt() * 100 + advance)) {
        if (step->getIntData("level") > level / 3 || step->getIntData("costCoin") < 0) break;
        ++advance;
    }
    hero["advLvl"] = advance;
}

/// The first slots get the best pieces that have no more than so many stars.
void equip(Role& role, Json::Value& hero, int slots, int stars) {
    std::map<int, const RowData*> best;  // by part
    for (const RowData* row : tables::rows("EQUIPMENT")) {
        int part = row->getIntData("partTyp");
        if (part < 1 || part > slots || row->getIntData("stars") > stars) continue;
        // best[part] creates a null entry that this same line fills, so the loop below meets no
        // null. A piece is replaced by strictly more stars, so among equals the lowest id stays.
        if (!best[part] || row->getIntData("stars") > best[part]->getIntData("stars")) best[part] = row;
    }
    for (auto [part, row] : best) {
        Json::Value& piece = role.addItem(row->getIntData("id"));
        piece["advLvl"] = std::min(hero["level"].asInt(), row->getIntData("maxLevel")) / 2;
        // Wearing is recorded on both sides, and the two have to agree: Role::count goes by the
        // piece's warePetId, the hero by his slot.
        piece["warePetId"] = hero["id"];
        hero[kEquipmentSlots[part - 1]] = piece["id"];
    }
}

/// The protagonist stays in the middle; of his first companions, the sturdiest stand in front.
void lineUp(Role& role, size_t companions) {
    // The four corners of the three by three cells, in the order in which they are filled. With
    // the protagonist in cell 4 this makes five heroes, the most that setLineUp accepts.
    constexpr int kCells[] = {0, 2, 8, 6};
    std::vector<const Json::Value*> chosen;
    for (Json::ArrayIndex i = 1; i <= std::min(companions, std::size(kCells)) && i < role.heroes.size(); ++i)
        chosen.push_back(&role.heroes[i]);
    // Falling hp, with ties left in the order of the list. These are the hp last computed, so
    // growth since then doesn't count.
    std::ranges::stable_sort(chosen, std::greater(), [](auto* hero) { return (*hero)["hp"].asInt(); });
    Json::Value cells;
    for (int cell = 0; cell < 9; ++cell)
        cells.append(cell == 4 ? role.protagonist()["id"] : -1);
    for (size_t i = 0; i < chosen.size(); ++i)
        cells[kCells[i]] = (*chosen[i])["id"];
    role.setLineUp(cells);
}

void setVipLevel(Role& role, int level) {
    Ledger(role).gain(kVipExperience, tables::row("VIP", level).getIntData("exp") - role.number("vipexp"));
}

/// The templates of what lies in a backpack.
std::vector<int> backpackItems() {
    std::vector<int> templates;
    for (const RowData* row : tables::rows("ALLITEM"))
        if (int id = row->getIntData("id");
            row->getIntData("locat") > 0 && !currencyKey(id) && id != kExperience)
            templates.push_back(id);
    return templates;
}

void finishTutorial(Role& role) {
    constexpr int kNoGroup = 999999;  // a mark that names no step of its chain ends the chain
    // Starts from an empty list, so a second call doesn't double the marks.
    Json::Value& marks = role.record["guideMap"] = Json::arrayValue;
    for (const RowData* step : tables::rows("NEWBIEGUIDE")) {
        if (step->getIntData("chainState") != 1) continue;
        Json::Value& mark = marks.append({});
        mark["chainId"] = step->getIntData("chainGro");
        mark["groupId"] = kNoGroup;
    }
}

}  // namespace

void setTutorialSkipped(bool skipped) {
    tutorialSkipped = skipped;
}

void giveStartingGifts(Role& role) {
    if (tutorialSkipped) finishTutorial(role);
    for (int companion : kCompanions)
        role.addHero(companion);
    for (const RowData* row : tables::rows("ALLITEM")) {
        int id = row->getIntData("id"), amount = row->getIntData("gift");
        // Equipment comes as single pieces, since each has its own levels and wearer: a gift of 3
        // makes three entries of 1, while 50 of anything else make one entry of 50.
        int stack = tables::find("EQUIPMENT", id) ? 1 : amount;
        for (; amount > 0; amount -= stack)
            role.addItem(id, stack);
    }
}

Role& roleOf(World& world, int userId) {
    if (Role* role = world.findByUser(userId)) return *role;
    std::string name = "逍遥客";
    for (int number = 2; world.findByName(name); ++number)
        name = "逍遥客" + std::to_string(number);
    return world.create(userId, name, Role::kMale);
}

void season(Role& role) {
    for (int id : ordinaryHeroes())
        if (!role.findHeroOf(id) && !std::ranges::count(kHeroesLeft, id)) role.addHero(id);
    // Comes before the loop, which reads battleflag to tell who stands.
    lineUp(role, 4);
    int benched = 0;
    for (Json::Value& hero : role.heroes) {
        bool stands = hero["battleflag"] != 0;
        // The protagonist gets level 60, those beside him 55, and the bench 45, 41, 37 and so on,
        // down to 1 from the twelfth on.
        grow(hero, hero["type"] == 1 ? kSeasonedLevel
                   : stands          ? kSeasonedLevel - 5
                                     : std::max(45 - 4 * benched++, 1));
        if (stands && hero["weapon"] == -1) equip(role, hero, hero["type"] == 1 ? 6 : 4, 2);
    }
    for (int id : backpackItems()) {
        int wanted = tables::find("EQUIPMENT", id) ? 1 : 200;
        // Worn pieces don't count, so a spare is added even when a hero wears the same. Existing
        // stacks are raised to the wanted size but not cut.
        if (role.count(id) == 0) role.addItem(id, wanted);
        for (Json::Value& item : role.items)
            if (item["templateId"] == id) item["stack"] = std::max(item["stack"].asInt(), wanted);
    }
    for (int currency :
         {kGold, kArenaScore, kTrialPoints, kGuildCredit, kHunTiandan, kJiuZhuandan, kTemperShards})
        role.record[currencyKey(currency)] = 50000;
    role.record["coin"] = 5000000;
    role.record["power"] = role.record["maxPower"] = 120;
    role.record["energy"] = role.record["maxEnergy"] = 30;
    setVipLevel(role, kSeasonedVipLevel);
    finishTutorial(role);
    computeHeroes(role);
    // Modules meet grown and computed heroes here; whatever they and the deeds below change is
    // covered by the second computeHeroes.
    Module::all().onSeasoned(role);
    // What he did lately, as all hear it who count such things: something to claim for each.
    role.did(Deed::WonStage, 0, 6);
    role.did(Deed::Recharged, 0, 300);
    role.did(Deed::Spent, kGold, 120);
    computeHeroes(role);
}

void crowd(Role& role) {
    season(role);
    // More of the heroes whom he has: somebody is still left to recruit.
    std::vector<int> heroes = ordinaryHeroes(), pieces = backpackItems();
    std::erase_if(heroes, [&](int id) { return !role.findHeroOf(id); });
    std::erase_if(pieces, [](int id) { return !tables::find("EQUIPMENT", id); });
    // Counts from the heroes already there, so 200 is the total. The templates go round, and so do
    // the levels: i = 59 gives level 60, i = 60 level 1 again.
    for (unsigned i = role.heroes.size(); i < kCrowdedHeroes; ++i)
        grow(role.addHero(heroes[i % heroes.size()]), 1 + i % kSeasonedLevel);
    for (unsigned i = 0; i < kCrowdedStacks; ++i)
        role.addItem(kHoarded[i % std::size(kHoarded)], 1 + i % 99);
    for (unsigned i = 0; i < kCrowdedPieces; ++i)
        role.addItem(pieces[i % pieces.size()]);
    for (int currency :
         {kGold, kCoin, kArenaScore, kTrialPoints, kGuildCredit, kHunTiandan, kJiuZhuandan, kTemperShards})
        role.record[currencyKey(currency)] = kCrowdedPurse;
    // Users already present are passed over, so crowding another role of the same world adds no
    // further players.
    for (int i = 0; i < kCrowdedPlayers; ++i)
        if (!role.world().findByUser(kFirstCrowdedUser + i))
            role.world().create(kFirstCrowdedUser + i, "过客" + std::to_string(i + 1), Role::kMale);
    Module::all().onCrowded(role);
    computeHeroes(role);
}

// With 48 names the level is 3 + rank / 2 + 46 * rank * rank / 2209 in whole numbers: 3 at rank 0,
// 10 at rank 10, 26 at rank 24 and 72 at rank 47.
void settleResidents(World& world) {
    constexpr int kCount = std::size(kResidents), kGuildCount = std::size(kGuilds);
    std::vector<int> templates = ordinaryHeroes();
    for (int rank = 0; rank < kCount; ++rank) {
        Role& role = world.create(0, kResidents[rank], rank % 2 ? Role::kFemale : Role::kMale);
        // Slowly at first: a newcomer needs many of his own size.
        int level = 3 + rank / 2 +
                    (kStrongestResident - 3 - (kCount - 1) / 2) * rank * rank / ((kCount - 1) * (kCount - 1));
        int companions = std::min(2 + rank / 4, 4);
        for (int i = 0; i < companions; ++i)
            role.addHero(templates[(rank * 7 + i) % templates.size()]);
        lineUp(role, companions);
        for (Json::Value& hero : role.heroes)
            grow(hero, level);
        if (level >= 10) equip(role, role.protagonist(), 4, level / 20);
        setVipLevel(role, level / 8);
        // Of seven ranks in a row, five go to the guilds and two stay without: rank 12 gives 5 and
        // joins none, rank 14 gives 0 and joins the guild with id 1. Ids start at 1 because 0
        // stands for no guild.
        if (int guild = rank % (kGuildCount + 2); guild < kGuildCount && level >= 10) {
            role.record["bangpaiId"] = guild + 1;
            role.record["bangpaiName"] = kGuilds[guild];
        }
        Module::all().onResident(role);
        computeHeroes(role);
    }
}
