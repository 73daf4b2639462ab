/*
 * Turns a server object into one hero's record, joins it with rows of the data tables, and answers
 * from the result whether he can advance, gain a star or change his equipment. The server's values
 * come first, since templateId, stars and advLvl pick the table rows. A rise of the protagonist is
 * found by comparing old with new values in the middle of the reading, which ties the steps to
 * their order. The red-dot tests weigh the costs that the last table read left here against what
 * MainModel and ToolModel say the player holds.
 */
#include "hero/HeroParam.h"

#include <algorithm>
#include <functional>

#include "Utils/SystemUtils.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/login/LoginController.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/SmithyModel.h"
#include "maincity/LevelUpController.h"

namespace {

constexpr int kChannelOfLevelReports = 1002;

// Ties a JSON key to the member that takes its value, so that one loop reads a whole group. Only
// int members fit.
struct Field {
    const char* key;
    int HeroParam::*member;
};

// Read before the rest: the test for a risen star and the table rows depend on these.
const Field kIdentity[] = {
    {"id", &HeroParam::id},
    {"templateId", &HeroParam::templateId},
    {"advLvl", &HeroParam::advLvl},
    {"stars", &HeroParam::stars},
    {"atkID", &HeroParam::atkID},
    {"a_sklID", &HeroParam::a_sklID},
    {"p1_sklID", &HeroParam::p1_sklID},
    {"p2_sklID", &HeroParam::p2_sklID},
    {"p3_sklID", &HeroParam::p3_sklID},
    {"battleflag", &HeroParam::battleflag},
};

// Read only after the snapshot for a risen star is taken. The values that HeroBaseAttriParam
// copies must stay in this group, or the snapshot would already hold the new ones.
const Field kStrength[] = {
    {"atk", &HeroParam::atk},
    {"pdd", &HeroParam::pdd},
    {"mdd", &HeroParam::mdd},
    {"hp", &HeroParam::hp},
    {"head", &HeroParam::head},
    {"body", &HeroParam::body},
    {"weapon", &HeroParam::weapon},
    {"earring", &HeroParam::earring},
    {"warhorse", &HeroParam::warhorse},
    {"warbook", &HeroParam::warbook},
    {"battlePower", &HeroParam::battlePower},
};

// These come as fractions and are kept as whole percents, cut off and not rounded: 0.125 becomes
// 12.
const Field kRates[] = {
    {"criPrb", &HeroParam::criPrb}, {"criRes", &HeroParam::criRes}, {"criCoe", &HeroParam::criCoe},
    {"coeRes", &HeroParam::coeRes}, {"ctrPrb", &HeroParam::ctrPrb}, {"miss", &HeroParam::miss},
    {"hit", &HeroParam::hit},
};

/// In the order of EQUIP_ITEM_TYPE.
int HeroParam::*const kWorn[] = {&HeroParam::head,    &HeroParam::body,     &HeroParam::weapon,
                                 &HeroParam::earring, &HeroParam::warhorse, &HeroParam::warbook};

// Goes through the parts from EQUIP_HEAD to EQUIP_BOOK and stops at the first that holds. It
// counts on the enum having no gaps between them.
bool anyPart(const std::function<bool(EQUIP_ITEM_TYPE)>& holds) {
    for (int part = EQUIP_HEAD; part <= EQUIP_BOOK; ++part)
        if (holds(static_cast<EQUIP_ITEM_TYPE>(part))) return true;
    return false;
}

void reportLevelUp(int level) {
    TalkingData::setLevel(level);
    LevelUpController::getInstance()->confirmLevelUp(level);
    HeroModel::getInstance()->notifyObservers(nullptr);
    if (SystemUtils::getChannelId() == kChannelOfLevelReports)
        LoginController::getInstance()->submitExtraData(4);
}

}  // namespace

// Also serves to refresh a record that is already filled: the old stars and level are still in the
// members when it starts, and are compared with the new ones.
void HeroParam::initFromServerData(const Json::Value& hero) {
    // The type goes first, because isMainHero() tests it and the next line already asks.
    type = json::getInt(hero, "type");
    const int oldStars = isMainHero() ? stars : 0;
    for (auto& field : kIdentity)
        this->*field.member = json::getInt(hero, field.key);
    name = json::getString(hero, "name");

    // Whoever hears of the new level asks this record for it.
    const int oldLevel = std::exchange(level, json::getInt(hero, "level"));
    // An old level of 0 means that the record was not filled before, so a first load reports
    // nothing: 0 to 30 is silent, 30 to 31 is reported.
    if (isMainHero() && oldLevel != 0 && level > oldLevel) reportLevelUp(level);
    exp = json::getInt(hero, "exp");
    maxExp = json::getInt(hero, "maxExp");

    // The stars are new by now while hp, atk, pdd, mdd and battlePower are still the old ones, so
    // the snapshot has to be taken before the next loop.
    const bool starsRose = isMainHero() && stars > oldStars;
    if (starsRose) HeroModel::getInstance()->setBaseAttriParam(HeroBaseAttriParam::of(*this));
    for (auto& field : kStrength)
        this->*field.member = json::getInt(hero, field.key);
    for (auto& field : kRates)
        this->*field.member = truncateToInt(json::getDouble(hero, field.key) * 100);

    if (isMainHero()) {
        fateList.clear();
        for (auto& fate : json::getArray(hero, "fateList"))
            fateList.push_back(json::toInt(fate));
    }
    initFromLocalData();
    // Told last, so that observers find the new strength and growth here beside the old values in
    // the snapshot.
    if (starsRose) HeroModel::getInstance()->notifyObservers(nullptr);
}

// A table without a matching row leaves the members that it would fill as they were.
void HeroParam::initFromLocalData() {
    DataManager* tables = DataManager::getInstance();
    if (RowData* row = tables->searchCharacterById(templateId)) {
        tagTyp = row->getIntData("tagTyp");
        atkTyp = row->getIntData("atkTyp");
        jobType = row->getIntData("jobType");
        sexTyp = row->getIntData("sexTyp");
        apt = row->getIntData("apt");
    }
    readStarRow();
    readAdvanceRow();
    if (RowData* row = tables->searchToolById(templateId)) resId = row->getIntData("resId");
}

void HeroParam::readStarRow() {
    RowData* row = DataManager::getInstance()->searchStarUpById(templateId, stars);
    if (!row) return;
    groAtk = row->getIntData("groAtk");
    groHp = row->getIntData("groHp");
    groPdd = row->getIntData("groPdd");
    groMdd = row->getIntData("groMdd");
    // The protagonist takes no chips for a star, so his chip members are left alone.
    if (isMainHero()) return;
    chipId = row->getIntData("matId");
    // A matId of -1 means that no item leads to a further star. The amount is then 0, and
    // isHeroStarUpValid() has to test chipId as well, or 0 chips would be enough.
    chipResId = chipId == -1 ? -1 : ToolModel::getInstance()->getToolResidByTemplateId(chipId);
    chipAmount = chipId == -1 ? 0 : row->getIntData("amount");
}

void HeroParam::readAdvanceRow() {
    RowData* row = DataManager::getInstance()->searchHeroAdvanceById(templateId, advLvl);
    if (!row) return;
    qua = row->getIntData("qua");
    costCoin = row->getIntData("costCoin");
    advNeedLevel = row->getIntData("level");
    advMats.clear();
    for (auto [idColumn, amountColumn] :
         {std::pair{"mat1Id", "amount1"}, {"mat2Id", "amount2"}, {"mat3Id", "amount3"}}) {
        const int material = row->getIntData(idColumn);
        // An unused column holds an id below 1. When all three are unused advMats stays empty,
        // which isHeroAdvValid() takes as no advance to make.
        if (material < 1) continue;
        advMats.push_back({material, ToolModel::getInstance()->getToolResidByTemplateId(material),
                           row->getIntData(amountColumn)});
    }
}

bool HeroParam::isFateActived(int fateId) const {
    return std::find(fateList.begin(), fateList.end(), fateId) != fateList.end();
}

std::string HeroParam::getName() const {
    return isMainHero() ? "主角" : name;
}

std::string HeroParam::getAdvName() const {
    RowData* row = DataManager::getInstance()->searchHeroAdvanceById(templateId, advLvl);
    return row ? row->getStringData("name") : "";
}

bool HeroParam::isHeroAdvValid() const {
    return !advMats.empty() && MainModel::getInstance()->getMainParam().coin >= costCoin &&
           level >= advNeedLevel && std::all_of(advMats.begin(), advMats.end(), [](const AdvMatParam& need) {
               const tagTOOL_INFO* held = ToolModel::getInstance()->GetToolInfoBytemplateId(need.id);
               return held && held->stack >= need.amount;
           });
}

bool HeroParam::isHeroStarUpValid() const {
    return !isMainHero() && stars < kMaxHeroStars && chipId > 0 &&
           ToolModel::getInstance()->searchNumByTemplateId(chipId) >= chipAmount;
}

// The part must lie between EQUIP_HEAD and EQUIP_BOOK, as it becomes an index into kWorn without a
// check.
int HeroParam::getWorn(EQUIP_ITEM_TYPE part) const {
    return this->*kWorn[part - EQUIP_HEAD];
}

bool HeroParam::isHeroEquipAdvValid() const {
    return anyPart([this](EQUIP_ITEM_TYPE part) {
        return getWorn(part) > 0 && SmithyModel::getInstance()->checkEquState(getWorn(part)) != 0;
    });
}

bool HeroParam::isHeroEquipPutOn() const {
    return anyPart([this](EQUIP_ITEM_TYPE part) {
        return getWorn(part) < 0 && ToolModel::getInstance()->searchPutOnEquip(part) > 0;
    });
}

bool HeroParam::hasRedDot() const {
    return isHeroAdvValid() || isHeroEquipAdvValid() || isHeroEquipPutOn() || isHeroStarUpValid();
}
