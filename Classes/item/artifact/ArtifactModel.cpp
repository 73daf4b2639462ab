/*
 * Builds the artifacts from the tables and the player's heroes, then merges the server's replies
 * into them. initLocalData() fills mArtifacts and the refine prices, and updateDataFromSvr() adds
 * which artifacts are awake and how far they are refined. The replies to waking, refining and
 * saving act on the artifact that mCurArtifactID names, so that has to be set before they arrive.
 * A refine is held beside the values as a pending change, which a save adds and a cancel drops.
 * The update methods end with a notify(), while resetCancelRefine() is silent.
 */
#include "item/artifact/ArtifactModel.h"

#include "Utils/ResourceUtils.h"
#include "Utils/StringFormat.h"
#include "campaign/ChapterModel.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"

namespace {

// Rows of SYSTEM.d.
constexpr int kCoinCostRow = 10000;
constexpr int kGoldCostRow = 10001;
constexpr int kStoneCostRow = 10057;

struct AttriKind {
    AttriType type;
    const char* key;
    const char* name;
    const char* icon;
};
// The order of this table becomes the order of fightAttribute, so it has to stay sorted by type.
// The keys are both column names of the table and field names in the replies.
constexpr AttriKind kAttriKinds[] = {
    {ATTRI_ATK, "atk", "攻击", "img_gongji.png"},
    {ATTRI_HP, "hp", "血量", "img_xueliang.png"},
    {ATTRI_PDD, "pdd", "物防", "img_wufang.png"},
    {ATTRI_MDD, "mdd", "法防", "img_mofang.png"},
    {ATTRI_CRI_PRB, "criPrb", "暴击", "img_shuxing_baoji.png"},
    {ATTRI_CRI_RES, "criRes", "抗暴", "img_shuxing_baokang.png"},
    {ATTRI_CRI_COE, "criCoe", "暴伤", "img_shuxing_baoshang.png"},
    {ATTRI_COE_RES, "coeRes", "暴伤减免", "img_gongji.png"},
    {ATTRI_MISS, "miss", "闪避", "img_shuxing_shanbi.png"},
    {ATTRI_HIT, "hit", "命中", "img_shuxing_mingzhong.png"},
    {ATTRI_CTR_PRB, "ctrPrb", "连击率", "img_shuxing_lianji.png"},
};

/// From a cell "count|threshold".
Condition countHeroes(const std::string& cell, int HeroParam::*measure) {
    std::vector<int> numbers;
    StringFormat::parseCsvStringVec(cell, numbers);
    // A cell with fewer than two numbers is filled up with zeros, so both indexes below exist.
    // With "3|5" the condition needs 3 heroes, and cur counts those whose measure is 5 or more.
    numbers.resize(2);
    Condition condition{.need = numbers[0]};
    for (const auto& hero : HeroModel::getInstance()->getHeroList())
        if (hero.get()->*measure >= numbers[1]) ++condition.cur;
    return condition;
}

int getCurBarrier() {
    tagFightRecordChapterStory record;
    ChapterModel::getInstance()->getFightRecordData(record);
    return record.curBarrier;
}

// A column that holds -1 asks for nothing and adds no condition. The order of the checks fixes
// each condition's number, and with it its description and gem, so moving one check changes what
// the player sees beside it.
std::vector<Condition> initActiveCondition(const RowData& row) {
    const HeroModel* heroes = HeroModel::getInstance();
    std::vector<Condition> conditions;
    if (int need = row.getIntData("level"); need != -1)
        conditions.push_back({.need = need, .cur = heroes->getMainHeroLevel()});
    if (int need = row.getIntData("heroNum"); need != -1)
        conditions.push_back({.need = need, .cur = heroes->getHeroCount() - 1});  // without the protagonist
    if (std::string cell = row.getStringData("heroStar"); cell != "-1")
        conditions.push_back(countHeroes(cell, &HeroParam::stars));
    if (std::string cell = row.getStringData("heroAD"); cell != "-1")
        conditions.push_back(countHeroes(cell, &HeroParam::advLvl));
    if (int need = row.getIntData("barrier"); need != -1)
        conditions.push_back({.need = need, .cur = getCurBarrier(), .showProgress = false});
    // Its cur stays 0 until updateDataFromSvr() brings the star level.
    if (int need = row.getIntData("star"); need != -1)
        conditions.push_back({.need = need, .fromServer = true});

    std::vector<std::string> descriptions;
    StringFormat::split(descriptions, row.getStringData("des"), "|");
    // The blanks are dropped so that descriptions match conditions by position: "-1|A|-1|B" with
    // two conditions gives A to the first and B to the second. The resize leaves conditions
    // without a text blank and cuts off surplus texts.
    std::erase(descriptions, "-1");
    descriptions.resize(conditions.size());
    for (int i = 0; i < std::ssize(conditions); ++i) {
        conditions[i].order = i + 1;
        conditions[i].des = descriptions[i];
    }
    return conditions;
}

// A cap of 0 means that the artifact lacks the attribute, which is then neither read from replies
// nor refined.
std::vector<FightAttri> initFightAttri(const RowData& row) {
    std::vector<FightAttri> attributes;
    for (const AttriKind& kind : kAttriKinds)
        if (float cap = row.getFloatData(kind.key); cap != 0)
            attributes.push_back({.maxValue = cap, .name = kind.name, .key = kind.key, .type = kind.type});
    return attributes;
}

// The field is chosen by the caller: value for the server's list, refineValue for the result of a
// refine.
void readAttributes(ArtifactParam& artifact, const Json::Value& numbers, float FightAttri::*field) {
    for (FightAttri& attribute : artifact.fightAttribute)
        attribute.*field = static_cast<float>(json::getDouble(numbers, attribute.key.c_str()));
}

std::vector<float> getValues(const ArtifactParam& artifact) {
    std::vector<float> values;
    for (const FightAttri& attribute : artifact.fightAttribute)
        values.push_back(attribute.value);
    return values;
}

// Clears the changes along with the flag, so that nothing of a finished refine can be added later.
void endRefine(ArtifactParam& artifact) {
    artifact.refined = false;
    for (FightAttri& attribute : artifact.fightAttribute)
        attribute.refineValue = 0;
}

}  // namespace

ArtifactModel* ArtifactModel::getInstance(bool reload) {
    // A model that doesn't exist yet is built by the next line, and its constructor loads the
    // tables itself; the test spares it from loading twice.
    if (reload && exists()) Singleton::getInstance()->initLocalData();
    return Singleton::getInstance();
}

void ArtifactModel::initLocalData() {
    DataManager* tables = DataManager::getInstance();
    mArtifacts.clear();
    // Ids are places counted from 1, not the table's own keys, so artifact n is always at index n
    // - 1. getArtifactByOrder() relies on that. Rebuilding the vector invalidates pointers to
    // artifacts that were handed out before.
    for (const auto& [id, row] : tables->getDTArtifact()->getTableData())
        mArtifacts.push_back({.id = static_cast<int>(mArtifacts.size()) + 1,
                              .activeCondition = initActiveCondition(row),
                              .fightAttribute = initFightAttri(row)});
    // In the order of RefineCost's fields: stones, coins, gold.
    mRefineCost = {tables->getSystemNumber(kStoneCostRow), tables->getSystemNumber(kCoinCostRow),
                   tables->getSystemNumber(kGoldCostRow)};
}

const ArtifactParam* ArtifactModel::getArtifactByOrder(int order) const {
    return order >= 1 && order <= std::ssize(mArtifacts) ? &mArtifacts[order - 1] : nullptr;
}

ArtifactParam* ArtifactModel::getCurArtifact() {
    // Null while no artifact has been chosen, since the id starts at 0; the update methods test
    // for it.
    return const_cast<ArtifactParam*>(getArtifactByOrder(mCurArtifactID));
}

bool ArtifactModel::isActived(int order) const {
    const ArtifactParam* artifact = getArtifactByOrder(order);
    return artifact && artifact->actived;
}

std::string ArtifactModel::getAttriIconPath(AttriType type) {
    const AttriKind* kind = std::ranges::find(kAttriKinds, type, &AttriKind::type);
    return kind != std::end(kAttriKinds) ? ResourceUtils::getIconGlobalPath(kind->icon) : "";
}

// Stones are checked first, so a player short of both stones and money hears about the stones.
// Owning exactly the price is enough.
ArtifactModel::RefineCheck ArtifactModel::checkRefine(bool forGold) const {
    DataManager* tables = DataManager::getInstance();
    if (!tables->searchToolSystemById(kStoneCostRow)) return RefineCheck::NoPrice;
    if (ToolModel::getInstance()->searchNumByTemplateId(kRefineStone) < mRefineCost.stoneCost)
        return RefineCheck::ShortOfStones;
    if (!tables->searchToolSystemById(forGold ? kGoldCostRow : kCoinCostRow)) return RefineCheck::NoPrice;

    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    if (forGold) return role.gold < mRefineCost.goldCost ? RefineCheck::ShortOfGold : RefineCheck::Fine;
    return role.coin < mRefineCost.coinCost ? RefineCheck::ShortOfCoin : RefineCheck::Fine;
}

void ArtifactModel::updateDataFromSvr(const Json::Value& data) {
    for (ArtifactParam& artifact : mArtifacts) {
        for (const Json::Value& entry : json::getArray(data, "artList")) {
            // With an offset of 10, itemId 12 belongs to artifact 2.
            if (json::getInt(entry, "itemId") != artifact.id + kWireOffset) continue;
            artifact.actived = true;
            // Taken before the new values are read in, or there would be nothing to compare. If
            // they changed while a refine was pending, the server has already counted it, and
            // keeping the change would add it a second time.
            const std::vector<float> before = getValues(artifact);
            readAttributes(artifact, entry, &FightAttri::value);
            if (artifact.refined && getValues(artifact) != before)
                endRefine(artifact);  // it was saved after all
        }
        // Comes after the entries, because they decide whether the artifact is awake. Once it is,
        // its star condition is left alone.
        for (Condition& condition : artifact.activeCondition)
            if (condition.fromServer && !artifact.actived) condition.cur = json::getInt(data, "starLvl");
    }
    notify(ARTIFACT_LIST);
}

void ArtifactModel::updateActiveData() {
    if (ArtifactParam* artifact = getCurArtifact()) artifact->actived = true;
    notify(ARTIFACT_ACTIVE);
}

void ArtifactModel::updateRefineData(const Json::Value& data) {
    if (ArtifactParam* artifact = getCurArtifact()) {
        readAttributes(*artifact, json::get(data, "props"), &FightAttri::refineValue);
        artifact->refined = true;
    }
    notify(ARTIFACT_REFINE);
}

void ArtifactModel::updateSaveData() {
    if (ArtifactParam* artifact = getCurArtifact()) {
        // The changes are added before endRefine() sets them to 0: a value of 10 with a change of
        // -2 becomes 8.
        for (FightAttri& attribute : artifact->fightAttribute)
            attribute.value += attribute.refineValue;
        endRefine(*artifact);
    }
    notify(ARTIFACT_SAVE);
}

void ArtifactModel::resetCancelRefine() {
    if (ArtifactParam* artifact = getCurArtifact()) endRefine(*artifact);
}
