/*
 * Keeps the player's items from the server's lists, and answers questions about them. mTools owns
 * the items by id, and mByTemplate points into it by template, so an item must enter, leave or
 * change its template in both together. A full list clears both and inserts anew, while a list of
 * changes goes entry by entry through add, update or delete. Both end by looking for card and shop
 * tickets, when the whole list has been applied.
 */
#include "item/backpack/ToolModel.h"

#include "Utils/ResourceUtils.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "shop/draw/TakeCardModel.h"

namespace {

// Rows of SYSTEM.d that name an item.
constexpr int kShopDrawRow = 10052;

// Reads only what the server sends. Name, type, tab and icon limit keep their defaults until
// addLocalInfo() looks them up.
tagTOOL_INFO readTool(const Json::Value& data) {
    tagTOOL_INFO tool;
    tool.advLvl = json::getInt(data, "advLvl");
    tool.id = json::getInt(data, "id");
    tool.warePetId = json::getInt(data, "warePetId");
    tool.templateId = json::getInt(data, "templateId");
    tool.stack = json::getInt(data, "stack");
    tool.exp = json::getInt(data, "exp");
    tool.level = json::getInt(data, "level");
    return tool;
}

void reportUse(const tagTOOL_INFO& tool, int amount) {
    if (tool.itemTyp == kItemConsumable || tool.itemTyp == kItemHeroChip)
        TalkingData::onUse(tool.itemName, amount);
}

// Subtracts in 64 bits, since two ints can lie further apart than an int can hold.
int difference(int now, int before) {
    return clampToInt(int64_t{now} - before);
}

}  // namespace

void ToolModel::processToolJsonData(const Json::Value& itemList) {
    // The request is sent again when its reply is late, and then both come.
    clearToolInfo();
    for (auto& data : json::toArray(itemList)) {
        tagTOOL_INFO tool = readTool(data);
        addToolInfo(tool.id, tool, 1);
    }
    searchShopCardOder();
    searchCommonShopOder();
}

void ToolModel::updateToolJsonData(const Json::Value& itemList, std::vector<tagTOOL_Change_INFO>* changes,
                                   std::vector<tagTOOL_New_INFO>* gains) {
    for (auto& data : json::toArray(itemList)) {
        tagTOOL_INFO tool = readTool(data);
        const std::string change = json::getString(data, "stat");
        const int amount = json::getInt(data, "amount");
        // "D" deletes, "U" sets an item to its new state, and "I" inserts one. An entry with
        // another "stat" is skipped.
        if (change == "D") {
            deleteToolInfo(tool.id, amount);
        } else if (change == "U") {
            updateToolInfo(tool.id, tool, changes, gains);
        } else if (change == "I") {
            if (gains) gains->push_back({tool.id, tool.templateId, tool.stack});
            addToolInfo(tool.id, tool, amount);
        }
    }
    searchShopCardOder();
    searchCommonShopOder();
}

void ToolModel::addToolInfo(const int& id, tagTOOL_INFO& info, const int& amount) {
    if (tagTOOL_INFO* held = GetToolInfo(id)) {
        held->stack = clampToInt(int64_t{held->stack} + amount);
        return;
    }
    insertTool(id, info);
}

// Fills in info before it is copied. The pointer kept in mByTemplate stays good while other items
// come and go, since a std::map doesn't move its elements.
void ToolModel::insertTool(int id, tagTOOL_INFO& info) {
    addLocalInfo(&info);
    tagTOOL_INFO& tool = mTools.insert_or_assign(id, info).first->second;
    mByTemplate[info.templateId][id] = &tool;
}

void ToolModel::removeTool(int id) {
    const tagTOOL_INFO* held = GetToolInfo(id);
    if (!held) return;
    // The index goes first, while held can still tell the template; the second erase destroys the
    // item that held points to.
    mByTemplate[held->templateId].erase(id);
    mTools.erase(id);
}

void ToolModel::clearToolInfo() {
    mByTemplate.clear();
    mTools.clear();
}

// The reply gives totals, but callers want differences. Going from a stack of 10 to 7 puts -3 in
// changes, nothing in gains, and hands 3 to reportUse(); going from 10 to 14 puts 4 in both lists.
// An item that wasn't held is inserted, and counts as a gain only.
void ToolModel::updateToolInfo(const int& id, tagTOOL_INFO& info, std::vector<tagTOOL_Change_INFO>* changes,
                               std::vector<tagTOOL_New_INFO>* gains) {
    tagTOOL_INFO* held = GetToolInfo(id);
    if (!held) {
        if (gains) gains->push_back({id, info.templateId, info.stack});
        insertTool(id, info);
        return;
    }
    const int more = difference(info.stack, held->stack);
    if (changes) changes->push_back({id, info.templateId, more, difference(info.advLvl, held->advLvl), 0});
    if (gains && more > 0) gains->push_back({id, info.templateId, more});
    held->advLvl = info.advLvl;
    held->warePetId = info.warePetId;
    if (held->templateId != info.templateId) {
        // The item stays where it is in mTools, and only its place in the index moves. The erase
        // needs the old templateId, so that is overwritten last.
        mByTemplate[held->templateId].erase(id);
        mByTemplate[info.templateId][id] = held;
        held->templateId = info.templateId;
    }
    held->stack = info.stack;
    held->exp = info.exp;
    held->level = info.level;
    addLocalInfo(held);
    if (more < 0) reportUse(*held, difference(0, more));
}

// The reply's amount is ignored: the whole stack counts as used. It is reported before the
// removal, which destroys the name and type that the report needs.
void ToolModel::deleteToolInfo(const int& id, const int&) {
    const tagTOOL_INFO* held = GetToolInfo(id);
    if (!held) return;
    reportUse(*held, held->stack);
    removeTool(id);
}

// A template without a row leaves the fields as they were. The tab decides whether a part and
// stars are looked up, so locat must be read first.
void ToolModel::addLocalInfo(tagTOOL_INFO* info) {
    DataManager* tables = DataManager::getInstance();
    if (RowData* row = tables->searchToolById(info->templateId)) {
        info->itemName = row->getStringData("itemName");
        info->resId = row->getIntData("resId");
        info->itemTyp = row->getIntData("itemTyp");
        info->locat = row->getIntData("locat");
        info->maxSta = row->getIntData("maxSta");
        info->itemQua = row->getIntData("itemQua");
    }
    if (info->locat != TOOL_EQUIPMENT) return;
    if (RowData* row = tables->searchEquipmentById(info->templateId)) {
        info->partTyp = row->getIntData("partTyp");
        info->stars = row->getIntData("stars");
    }
}

// --- what is held

tagTOOL_INFO* ToolModel::GetToolInfo(const int& id) {
    auto tool = mTools.find(id);
    return tool != mTools.end() ? &tool->second : nullptr;
}

const std::map<int, tagTOOL_INFO*>& ToolModel::toolsOf(int templateId) const {
    // Static, so that the reference returned for an unknown template outlives the call. Using
    // find() also keeps such questions from adding empty entries to the index.
    static const std::map<int, tagTOOL_INFO*> kNone;
    auto tools = mByTemplate.find(templateId);
    return tools != mByTemplate.end() ? tools->second : kNone;
}

tagTOOL_INFO* ToolModel::GetToolInfoBytemplateId(const int& templateId) {
    auto& tools = toolsOf(templateId);
    return tools.empty() ? nullptr : tools.begin()->second;
}

int ToolModel::searchNumByTemplateId(int templateId) const {
    // Several large stacks can pass the range of an int, so the sum is clamped only at the end.
    int64_t sum = 0;
    for (auto& [id, tool] : toolsOf(templateId))
        sum += tool->stack;
    return clampToInt(sum);
}

int ToolModel::getToolTemplateId(const int& id) {
    const tagTOOL_INFO* tool = GetToolInfo(id);
    return tool ? tool->templateId : -1;
}

int ToolModel::getToolResidById(const int& id) {
    const tagTOOL_INFO* tool = GetToolInfo(id);
    return tool ? tool->resId : -1;
}

int ToolModel::getToolResidByTemplateId(const int& templateId) {
    RowData* row = DataManager::getInstance()->searchToolById(templateId);
    return row ? row->getIntData("resId") : -1;
}

std::string ToolModel::GetToolImgFilename(const int& templateId) {
    return GetToolImgFilenameByResId(getToolResidByTemplateId(templateId));
}

std::string ToolModel::GetToolImgFilenameById(const int& id) {
    return GetToolImgFilenameByResId(getToolResidById(id));
}

std::string ToolModel::GetToolImgFilenameByResId(const int& resId) {
    return ResourceUtils::getSmallIconPath(resId);
}

int ToolModel::searchPutOnEquipNum(int templateId) const {
    int count = 0;
    // Counts items and not their stacks: one that nobody wears adds 1.
    for (auto& [id, tool] : toolsOf(templateId))
        count += tool->warePetId < 1;
    return count;
}

int ToolModel::searchPutOnEquip(EQUIP_ITEM_TYPE part) const {
    // Goes by rising id, so the lowest free one is found.
    for (auto& [id, tool] : mTools)
        if (tool.locat == TOOL_EQUIPMENT && tool.warePetId < 1 && tool.partTyp == part) return id;
    return -1;
}

// The hero's row names his chips in transNeed. Only their stack with the lowest id counts; without
// a row or chips the answer is 0.
int ToolModel::searchHeroDebrisNum(int heroTemplateId) {
    RowData* hero = DataManager::getInstance()->searchToolById(heroTemplateId);
    const tagTOOL_INFO* chips = hero ? GetToolInfoBytemplateId(hero->getIntData("transNeed")) : nullptr;
    return chips ? chips->stack : 0;
}

int ToolModel::searchHeroDebrisMaxNum(int heroTemplateId) {
    DataManager* tables = DataManager::getInstance();
    RowData* hero = tables->searchToolById(heroTemplateId);
    RowData* chips = hero ? tables->searchToolById(hero->getIntData("transNeed")) : nullptr;
    return chips ? chips->getIntData("amount") : -1;
}

bool ToolModel::equipCanAdv(const int& id) {
    const tagTOOL_INFO* tool = GetToolInfo(id);
    RowData* row = tool ? DataManager::getInstance()->searchEquipmentAdvancedById(tool->templateId) : nullptr;
    return row && equipAdvMatNumIsFull("mat1Id", "amount1", row) &&
           equipAdvMatNumIsFull("mat2Id", "amount2", row) && equipAdvMatNumIsFull("mat3Id", "amount3", row);
}

bool ToolModel::equipAdvMatNumIsFull(const std::string& matColumn, const std::string& amountColumn,
                                     RowData* row) {
    const int material = row->getIntData(matColumn), amount = row->getIntData(amountColumn);
    // A -1 in either column means that nothing is needed here. Otherwise one stack, that with the
    // lowest id, must reach the amount: for 20, stacks of 15 and 10 don't do.
    if (material == -1 || amount == -1) return true;
    const tagTOOL_INFO* held = GetToolInfoBytemplateId(material);
    return held && held->stack >= amount;
}

// Appends to the list, so clearBoxInfo() must come before a new chest's rewards.
void ToolModel::setUsedBoxInfo(const Json::Value& showItem) {
    for (auto& item : json::toArray(showItem))
        mUsedBox.push_back({json::getInt(item, "id"), json::getInt(item, "amount")});
}

void ToolModel::updateBackpackUsedCount(const int& used, const int& total) {
    mPkgUsesize = used;
    mPkgsize = total;
}

// --- what the city marks

bool ToolModel::holdsItemOfSystemRow(int row) {
    RowData* constant = DataManager::getInstance()->searchToolSystemById(row);
    const tagTOOL_INFO* held = constant ? GetToolInfoBytemplateId(constant->getIntData("value")) : nullptr;
    // An update can leave an item held with a stack of 0, so finding it isn't enough.
    return held && held->stack > 0;
}

void ToolModel::searchShopCardOder() {
    const bool held = holdsItemOfSystemRow(kCoinTicketRow) || holdsItemOfSystemRow(kGoldTicketRow);
    // The flag is set either way, but the event goes out only when a ticket is held. That the last
    // one has gone shows in the flag alone.
    TakeCardModel::getInstance()->sethaveTakeCardOrder(held);
    if (!held) return;
    notify(kHoldsCardTicket);
}

void ToolModel::searchCommonShopOder() {
    if (!holdsItemOfSystemRow(kShopDrawRow)) return;
    bool held = true;
    notify(kHoldsShopTicket, &held);
}
