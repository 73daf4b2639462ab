/*
 * Turns the server's list of star camps into records that the screens can draw, joining the reply
 * with the game's tables and adding up what the inlaid stones give. A new list replaces the former
 * camps entirely; then the totals are computed, and last the observers are told. The reply to a
 * purchase patches the owned stones in place instead. Getters answer by position in the list, not
 * by camp id, and their references hold until the next list is read.
 */
#include "lineup/camp/StarsCampModel.h"

#include <algorithm>

#include "core/JsonRead.h"
#include "core/tables/DataManager.h"

namespace {

constexpr int kMoneyGold = 2;

// Places count from 0, but the table and the reply number them from 1: place 0 reads "hero1",
// "stoneId1", "stoneList1" and "buffList1".
One_Hero_Attribute readHero(const Json::Value& camp, const RowData& row, int place) {
    const std::string number = std::to_string(place + 1);
    One_Hero_Attribute hero;
    hero.templateId = row.getIntData("hero" + number);
    hero.stoneId = json::getInt(camp, ("stoneId" + number).c_str());
    for (const Json::Value& id : json::getArray(camp, ("stoneList" + number).c_str()))
        hero.ownedStones.push_back(json::toInt(id));
    const Json::Value& buffs = json::getArray(camp, ("buffList" + number).c_str());
    // The reply's order is collect, star, quality, jewel, which differs from the order in which
    // the fields are declared.
    hero.collectBuffId = json::toInt(buffs[0]);
    hero.starBuffId = json::toInt(buffs[1]);
    hero.qualityBuffId = json::toInt(buffs[2]);
    hero.jewelBuffId = json::toInt(buffs[3]);
    return hero;
}

}  // namespace

const RowData* findStone(int stoneId) {
    return stoneId == 0 ? nullptr : DataManager::getInstance()->searchAttbitureIntroduceById(stoneId);
}

bool isPricedInGold(const RowData& stone) {
    return stone.getIntData("moneyType") == kMoneyGold;
}

StoneNumbers StoneNumbers::of(const RowData& stone) {
    return {stone.getIntData("atk"), stone.getIntData("hp"), stone.getIntData("pdd"),
            stone.getIntData("mdd")};
}

bool One_Hero_Attribute::hasStone() const {
    return findStone(stoneId) != nullptr;
}

bool One_Hero_Attribute::owns(int id) const {
    return std::ranges::count(ownedStones, id) > 0;
}

void StarsCampModel::parseCampInfoData(const Json::Value& data) {
    mCamps.clear();
    for (const Json::Value& listed : json::getArray(data, "starList")) {
        const int id = json::getInt(listed, "starId");
        const RowData* row = DataManager::getInstance()->searchStarCampLinupById(id);
        // A camp that the table doesn't know is left out, so the ones after it move up a position.
        if (!row) continue;
        One_StarsCamp_Attribute& camp = mCamps.emplace_back();
        camp.id = id;
        camp.type = row->getIntData("type");
        camp.level = row->getIntData("level");
        // The columns cross over here: value4 holds pdd and value3 holds mdd.
        camp.ceilings = {.atk = row->getIntData("value1"),
                         .hp = row->getIntData("value2"),
                         .pdd = row->getIntData("value4"),
                         .mdd = row->getIntData("value3")};
        for (int place = 0; place < kHeroesInCamp; ++place)
            camp.heroes[place] = readHero(listed, *row, place);
    }
    // The server counts from 1: 3 selects position 2, and 0 selects position 0. setCleckWZ also
    // clears mBeginsVisit, so later lists keep the player's selection.
    if (mBeginsVisit) setCleckWZ(std::max(json::getInt(data, "starId"), 1) - 1);
    computeOneHeroAttrubute();
    mLoaded = true;
    notify(kListRead);
}

// Both bonusRate and the totals are added to, so this must run once on freshly built camps; a
// second run would count everything twice.
void StarsCampModel::computeOneHeroAttrubute() {
    for (One_StarsCamp_Attribute& camp : mCamps)
        for (One_Hero_Attribute& hero : camp.heroes) {
            const RowData* stone = findStone(hero.stoneId);
            if (!stone) continue;
            hero.stone = StoneNumbers::of(*stone);
            hero.stoneName = stone->getStringData("name");
            hero.stoneIcon = stone->getStringData("icon");
            for (int id : {hero.collectBuffId, hero.qualityBuffId, hero.starBuffId, hero.jewelBuffId})
                if (const RowData* buff = DataManager::getInstance()->searchHeroStoneById(id))
                    hero.bonusRate += buff->getFloatData("value");
            // In single precision, and cut off hero by hero: in double some totals come out one less.
            for (auto number :
                 {&StoneNumbers::atk, &StoneNumbers::hp, &StoneNumbers::pdd, &StoneNumbers::mdd}) {
                // With a bonusRate of 0.25 an atk of 30 gains 37.5; a total of 10 becomes 47, and
                // the next hero adds to that 47.
                const float gain = (hero.bonusRate + 1) * static_cast<float>(hero.stone.*number);
                camp.totals.*number = static_cast<int>(static_cast<float>(camp.totals.*number) + gain);
            }
        }
}

// The stone's id tells whose it is: 120351 / 10000 gives template 12. The check with owns keeps a
// repeated reply from listing the stone twice.
void StarsCampModel::parseCampShopDate() {
    // The list is read again only after an inlay: should that fail, the stone must not be offered for sale again.
    for (One_StarsCamp_Attribute& camp : mCamps)
        for (One_Hero_Attribute& hero : camp.heroes)
            if (camp.id == mShopCampId && hero.templateId == mShopStoneId / kRowsOfHero &&
                !hero.owns(mShopStoneId))
                hero.ownedStones.push_back(mShopStoneId);
    notify(kStoneBought);
}

const One_StarsCamp_Attribute& StarsCampModel::getOndeStarCampInfoByWz(int position) const {
    static const One_StarsCamp_Attribute kEmpty;
    return mCamps.empty() ? kEmpty : mCamps[hasCampAt(position) ? position : 0];
}

const One_Hero_Attribute& StarsCampModel::getOndeHeroInfoByWz(int position) const {
    return getSelectedCamp().heroes[position >= 0 && position < kHeroesInCamp ? position : 0];
}

int StarsCampModel::getYeShu() const {
    // Rounds up: 7 camps give (7 + 2) / 3 = 3 pages, and an empty list gives 0.
    return (static_cast<int>(mCamps.size()) + kCampsOnPage - 1) / kCampsOnPage;
}
