/*
 * Joins the ids that the server sends with the columns of the tactics table, keeps the result and
 * notifies the observers. An id stands for a row or tactics at a certain level, so an upgrade is a
 * new id whose columns are read again. initFromSvr has to come first, because it creates the
 * entries that the later replies change. The tactics in use is also held as a copy in mCurrent,
 * which must be renewed when its entry is read again.
 */
#include "lineup/tactics/ModelTactics.h"

#include <algorithm>

#include "Utils/Format.h"
#include "Utils/ItemCount.h"
#include "Utils/ResourceUtils.h"
#include "Utils/StringFormat.h"
#include "core/JsonRead.h"
#include "core/tables/DataManager.h"

namespace {

constexpr int kCommonMaterialRow = 10094;
constexpr int kRowMaterialsRow = 10105;
constexpr int kFirstTactics = 401;

const RowData* findRow(int id) {
    return DataManager::getInstance()->searchTacticsById(id);
}

int getLevelOf(int id) {
    const RowData* row = findRow(id);
    return row ? row->getIntData("level") : 0;
}

// Ids that differ only in their last two digits are levels of one thing: 403 and 401 both give 4,
// while 501 gives 5.
bool areKin(int id, int other) {
    return id / 100 == other / 100;
}

// attrName must be filled in beforehand, since its key names the column that holds the bonus. For
// an id that is not in the table only the id changes.
void readTactics(tacticsData& tactics, int id) {
    tactics.id = id;
    const RowData* row = findRow(id);
    if (!row) return;
    tactics.name = row->getStringData("name");
    tactics.resId = row->getIntData("resId");
    tactics.level = row->getIntData("level");
    tactics.limitLevels.clear();
    StringFormat::parseCsvStringVec(row->getStringData("limit"), tactics.limitLevels);
    // The column lists ids of row levels; each is replaced in place by the level it stands for, or
    // by 0 if it is unknown.
    std::ranges::transform(tactics.limitLevels, tactics.limitLevels.begin(), getLevelOf);
    tactics.attrValue = row->getFloatData(tactics.attrName.key);
    // The next level is the next id. With a bonus of 0.05 now and 0.08 there, the gain is 0.03;
    // the top level has nothing to gain.
    if (tactics.level >= kTopTacticsLevel)
        tactics.nextAttrAdd = 0;
    else if (const RowData* next = findRow(id + 1))
        tactics.nextAttrAdd = next->getFloatData(tactics.attrName.key) - tactics.attrValue;
    tactics.mat1Id = row->getIntData("mat1Id");
    tactics.amount1 = row->getIntData("amount1");
    tactics.costCoin = row->getIntData("costCoin");
    tactics.commonMatId = DataManager::getInstance()->getSystemNumber(kCommonMaterialRow);
}

}  // namespace

void ModelTactics::setTypeStrKey(ATTR_TYPE type, attriName& name) {
    constexpr const char* kNames[kTacticsCount][3] = {
        {"hpCoe", "血量", "img_xueliang.png"},          {"pddCoe", "防御", "img_wufang.png"},
        {"atkCoe", "攻击", "img_gongji.png"},           {"criPrb", "暴击", "img_shuxing_baoji.png"},
        {"hit", "命中", "img_shuxing_mingzhong.png"},   {"miss", "闪避", "img_shuxing_shanbi.png"},
        {"ctrPrb", "连击率", "img_shuxing_lianji.png"},
    };
    // The table above is indexed by the type, so one outside it leaves the name as it was.
    if (type < 0 || type >= kTacticsCount) return;
    const auto [key, text, icon] = kNames[type];
    name = {key, text, ResourceUtils::getIconGlobalPath(icon)};
}

void ModelTactics::parseRowMaterialCost() {
    const RowData* row = DataManager::getInstance()->searchToolSystemById(kRowMaterialsRow);
    if (!row) return;
    // The table's order is kept, as the row view offers the first entry to a player who has no
    // material. A negative price counts as 0.
    for (auto [id, price] : parseItemCounts(row->getStringData("value")))
        mPrices.push_back({id, std::max(price, 0)});
}

// --- the replies

void ModelTactics::initFromSvr(const Json::Value& data) {
    const Json::Value& matrix = json::get(data, "matrix");
    initRowData(matrix);
    initTacticsListData();
    updateTacticsList(json::get(matrix, "matrixList"));
    // Runs after the owned ids are merged, so that use() copies the tactics at its real level.
    // Kinship is enough for a match, whatever level matrixId has.
    for (tacticsData& tactics : mTactics)
        if (tactics.actived && areKin(tactics.id, json::getInt(matrix, "matrixId"))) use(tactics);
    // Set before the event goes out, because observers ask isInittedFromSvr while they handle it.
    mLoaded = true;
    notify(TACTICS_LIST);
}

void ModelTactics::initRowData(const Json::Value& matrix) {
    mRows.clear();
    for (int number = 1; number <= kRowCount; ++number) {
        // The entry must exist before reSetRowData writes into it. The reply's fields count from 1
        // and the vector from 0: exp2 and row2Id go to index 1.
        mRows.push_back({.exp = json::getInt(matrix, format("exp%d", number).c_str()), .rowNo = number});
        reSetRowData(json::getInt(matrix, format("row%dId", number).c_str()), number - 1);
    }
}

// Reads a row's level and values from the table; the experience is the caller's to set. An unknown
// id leaves the former values in place.
void ModelTactics::reSetRowData(int id, int index) {
    curRowData& data = mRows[index];
    data.id = id;
    const RowData* row = findRow(id);
    if (!row) return;
    if (const int limit = row->getIntData("limit"); limit != -1) data.limitLevel = getLevelOf(limit);
    data.level = row->getIntData("level");
    data.hp = row->getIntData("hp");
    data.atk = row->getIntData("atk");
    data.pdd = row->getIntData("pdd");
    data.mdd = row->getIntData("mdd");
    data.needExp = row->getIntData("exp");
}

void ModelTactics::initTacticsListData() {
    mTactics.assign(kTacticsCount, {});
    for (int i = 0; i < kTacticsCount; ++i) {
        mTactics[i].attrType = static_cast<ATTR_TYPE>(i);
        setTypeStrKey(mTactics[i].attrType, mTactics[i].attrName);
        // The place in the list fixes both the id and the bonus: index 2 is 401 + 200 = 601, with
        // the attack bonus.
        readTactics(mTactics[i], kFirstTactics + 100 * i);
    }
}

// Entries whose ids are not in the list keep their state, so a reply may name just the tactics
// that changed.
void ModelTactics::updateTacticsList(const Json::Value& matrixList) {
    for (const Json::Value& owned : json::toArray(matrixList))
        for (tacticsData& tactics : mTactics) {
            if (!areKin(tactics.id, json::toInt(owned))) continue;
            readTactics(tactics, json::toInt(owned));
            tactics.actived = true;
            // mCurrent is a copy and would otherwise keep the bonus of the former level.
            if (tactics.inUse) mCurrent = tactics;
        }
}

void ModelTactics::updateUsedTactics(const Json::Value& data) {
    if (mTactics.empty()) return;
    auto chosen = std::ranges::find(mTactics, json::getInt(data, "matrixId"), &tacticsData::id);
    // Here the id must match exactly; an unknown one falls back to the first tactics, which exists
    // because of the check above.
    use(chosen == mTactics.end() ? mTactics.front() : *chosen);
    notify(TACTICS_USE);
}

// `tactics` must be an element of mTactics, as it is told from the others by its address.
// Afterwards it is the one entry marked as in use.
void ModelTactics::use(tacticsData& tactics) {
    for (tacticsData& other : mTactics)
        other.inUse = &other == &tactics;
    mCurrent = tactics;
    mUsed = true;
}

void ModelTactics::updateRowData(const Json::Value& data) {
    const int id = json::getInt(data, "rowId");
    // The reply has the id of the new level, so the row is found by kinship with its old id.
    auto row = std::ranges::find_if(mRows, [id](const curRowData& row) { return areKin(row.id, id); });
    if (row != mRows.end()) {
        row->exp = json::getInt(data, "exp");
        reSetRowData(id, row->rowNo - 1);
    }
    // Done before the event, so that the screen already finds the newly active tactics when it
    // looks for them.
    updateActivedNewTactics();
    notify(TACTICS_UPGRADE_ROW);
}

// Activates only, and takes nothing back. A tactics with fewer than three limits, such as one
// whose table row was not found, is left alone.
void ModelTactics::updateActivedNewTactics() {
    for (tacticsData& tactics : mTactics)
        if (tactics.limitLevels.size() >= kRowCount && areRowsHighEnough(tactics)) tactics.actived = true;
}

// --- questions

bool ModelTactics::areRowsHighEnough(const tacticsData& tactics) const {
    // Each row is held against its own limit: rowNo counts from 1, the limits from 0.
    return std::ranges::all_of(
        mRows, [&](const curRowData& row) { return row.level >= tactics.getLimitLevel(row.rowNo - 1); });
}

const tacticsData* ModelTactics::findTactics(int index) const {
    return index >= 0 && index < std::ssize(mTactics) ? &mTactics[index] : nullptr;
}

const curRowData* ModelTactics::getCurRowData(eRowType row) const {
    return row >= 0 && row < std::ssize(mRows) ? &mRows[row] : nullptr;
}

int ModelTactics::getRowUpMaterialPrice(int itemId) const {
    auto material = std::ranges::find(mPrices, itemId, &rowUpMaterialPrice::id);
    return material == mPrices.end() ? 0 : material->price;
}

std::string ModelTactics::getCurUsingTacticsAttribute() const {
    if (!mUsed) return "无";
    // The fraction is cut, not rounded: 0.055 is written as 5%.
    return format("%d%%%s", static_cast<int>(mCurrent.attrValue * 100), mCurrent.attrName.text.c_str());
}
