/*
 * Turns the server's replies into the welfare state, and builds the tables' activities with their
 * tasks on request. The parsing methods store what a reply brings before they notify, so an
 * observer of their event reads the new values. Activities are gathered before tasks, because a
 * task is hung on an activity that is already in the list. Claims are kept in two shapes, plain
 * lists of task ids and records found by activity id, and getDoneIds gives both out as one kind of
 * pointer. The rules read this state back, also when isHaveGet asks them about the red dot.
 */
#include "events/welfare/OperateActModel.h"

#include <algorithm>

#include "core/ClampToInt.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "events/EventRewards.h"
#include "events/welfare/OperateActRules.h"
#include "hero/HeroModel.h"
#include "item/Changes.h"

namespace {

constexpr int kMonthCardDaysRow = 10125;

// The tables and the server's supplement call their fields alike.
struct RowFields {
    // Borrowed, not copied: the reader must not outlive the row it was made from.
    const RowData& row;
    int number(const char* name) const { return row.getIntData(name); }
    std::string text(const char* name) const { return row.getStringData(name); }
};

// Has the same two methods as RowFields, so that readTask, readActivity and addTask work on either
// source without knowing which.
struct JsonFields {
    const Json::Value& object;
    /// A task's amounts come as texts.
    int number(const char* name) const {
        // The text "120" gives 120, and one without leading digits gives 0. A number too large for
        // an int is clamped instead of wrapping round.
        const Json::Value& value = json::get(object, name);
        return value.isString() ? clampToInt(int64_t{std::strtoll(value.asCString(), nullptr, 10)})
                                : json::toInt(value);
    }
    std::string text(const char* name) const { return json::getString(object, name); }
};

// The reward is parsed here once, so later readers get a list and not the raw text.
OPERATE_ACT_INFO_ITEM readTask(const auto& fields) {
    return {.id = fields.number("id"),
            .tips = fields.text("tips"),
            .actTyp = fields.number("actTyp"),
            .refTyp = fields.number("refTyp"),
            .amount1 = fields.number("amount1"),
            .amount2 = fields.number("amount2"),
            .price = fields.text("price"),
            .actInfo = fields.text("actInfo"),
            .reward = parseEventRewards(fields.text("reward"))};
}

// The tasks start empty and are filled by addTask. The remaining time is not read from either
// source, so it has to be set before a check that requires it.
OPERATE_ACT_SORT_ITEM readActivity(const auto& fields) {
    return {.id = fields.number("id"),
            .tips = fields.text("tips"),
            .actTyp = fields.number("actTyp"),
            .tag = fields.number("tag"),
            .timeTyp = fields.number("timeTyp"),
            .serverTime = fields.number("serverTime"),
            .roleTime = fields.number("roleTime"),
            .openTime = fields.number("openTime"),
            .endTime = fields.number("endTime"),
            .sign = fields.number("sign"),
            .res = fields.number("res"),
            .disappear = fields.number("disappear"),
            .tips2 = fields.text("tips2"),
            .tasks = {}};
}

void addTask(std::vector<OPERATE_ACT_SORT_ITEM>& activities, const auto& fields) {
    // In a task's row "actTyp" is the id of the activity that owns it, not a type. A task whose
    // owner is not in the list is dropped.
    const int owner = fields.number("actTyp");
    for (auto& activity : activities)
        if (activity.id == owner) activity.tasks.push_back(readTask(fields));
}

std::vector<int> readIds(const Json::Value& object, const std::string& name) {
    std::vector<int> ids;
    for (const Json::Value& id : json::getArray(object, name.c_str()))
        ids.push_back(json::toInt(id));
    return ids;
}

// The type's number builds both keys: 7 reads the entries of "commontyp7", and in each the claimed
// ids under "actTyp7". The old records go first, so an activity that the reply leaves out has no
// record afterwards.
template <class Record>
void readRecords(std::vector<Record>& records, const Json::Value& data, int type) {
    records.clear();
    const std::string number = std::to_string(type);
    for (const Json::Value& entry : json::getArray(data, ("commontyp" + number).c_str())) {
        Record& record = records.emplace_back();
        // This is the activity's id again, and findRecord looks for it here.
        record.actTyp = json::getInt(entry, "actTyp");
        record.doneIds = readIds(entry, "actTyp" + number);
        // The kinds differ in their progress: COMMONB has one count, COMMONC a list of ids, and
        // COMMONA none, since the rules work that out from the heroes.
        if constexpr (std::is_same_v<Record, COMMONB>) record.condition = json::getInt(entry, "condition");
        if constexpr (std::is_same_v<Record, COMMONC>) record.condition = readIds(entry, "condition");
    }
}

// The pointer leads into the vector, so it must not be kept across the next readRecords. With two
// records of one id the first is found.
template <class Record>
Record* findRecord(std::vector<Record>& records, int activityId) {
    auto found = std::ranges::find(records, activityId, &Record::actTyp);
    return found == records.end() ? nullptr : &*found;
}

}  // namespace

// Reads the tables anew at each call and returns copies, so changes to the result do not last.
std::vector<OPERATE_ACT_SORT_ITEM> OperateActModel::operatSort() {
    DataManager* tables = DataManager::getInstance();
    std::vector<OPERATE_ACT_SORT_ITEM> activities;
    for (const auto& [id, row] : tables->getDTOperateActivitySort()->getTableData()) {
        const bool isTheServers = row.getIntData("data") == 1;
        const bool isSwitchedOff =
            row.getIntData("actTyp") == OPERATE_ACT_CARDS && !MainModel::getInstance()->getMonthCardIsOpen();
        if (!isTheServers && !isSwitchedOff) activities.push_back(readActivity(RowFields{row}));
    }
    // Tasks of the activities skipped above find no owner and fall away in addTask.
    for (const auto& [id, row] : tables->getDTOperateActivity()->getTableData())
        addTask(activities, RowFields{row});
    return activities;
}

// Replaces the whole supplement, so pointers to its former activities or tasks are no longer valid
// when the event goes out.
void OperateActModel::parseOprateSuppleMentTable(const Json::Value& data) {
    suppleList.clear();
    for (const Json::Value& entry : json::getArray(data, "ActiveTimeList"))
        suppleList.push_back(readActivity(JsonFields{entry}));
    for (const Json::Value& entry : json::getArray(data, "ActiveInfoList"))
        addTask(suppleList, JsonFields{entry});
    notify(OPRATEACT_EVENT_SUPPLEMENT);
}

void OperateActModel::parseOprateActInfo(const Json::Value& data) {
    createTime = json::getInt(data, "createTime");
    openTime = json::getInt(data, "openTime");
    loginTimes = json::getInt(data, "loginTimes");
    // Overwrites what setBuyMonthCard added locally; from here the server's number counts.
    remaday = json::getInt(data, "remaday");
    card2Status = json::getBool(data, "card2Status");
    myTopId = json::getInt(data, "myTopId");
    myTotalAtk = json::getInt(data, "myTotalAtk");
    topInfo.clear();
    for (const Json::Value& entry : json::getArray(data, "topInfo"))
        topInfo.push_back({json::getInt(entry, "totalAtk"), json::getString(entry, "nickname"),
                           json::getInt(entry, "vipLevel"), json::getInt(entry, "petResId")});
    buyTyp5 = json::getBool(data, "buyTyp5");
    level = json::getInt(data, "level");
    allBuyCount = json::getInt(data, "allBuyCount");

    actTyp1 = readIds(data, "actTyp1");
    actTyp5 = readIds(data, "actTyp5");
    actTyp6 = readIds(data, "actTyp6");
    actTyp14 = readIds(data, "actTyp14");
    // The vector and the type must stay paired as in getDoneIds, or claims would be looked up
    // under the wrong activities.
    readRecords(commontyp7, data, OPERATE_ACT_COMMON_A_DAILY);
    readRecords(commontyp8, data, OPERATE_ACT_COMMON_A);
    readRecords(commontyp9, data, OPERATE_ACT_COMMON_B_DAILY);
    readRecords(commontyp10, data, OPERATE_ACT_COMMON_B);
    readRecords(commontyp11, data, OPERATE_ACT_COMMON_C);
    notify(OPRATEACT_EVENT_INFO);
}

// Rebuilds the prize list from the merged changes: new items first, then the separate gold, then
// the currencies. An item 7 twice and 50 gold give {7, 2} and {kGoldId, 50}; gold of 0 adds no
// entry.
void OperateActModel::takePrizes(const Json::Value& data, int gold) {
    petIdList = readIds(data, "petIdList");
    Gains gains;
    mergeChanges(json::get(data, "changeInfo"), {Change::Items, Change::Heroes, Change::Player}, &gains);
    changePrizeList.clear();
    for (const auto& item : gains.newItems)
        changePrizeList.push_back({item.templateId, item.amount});
    if (gold > 0) changePrizeList.push_back({kGoldId, gold});
    for (const auto& currency : gains.currencies)
        changePrizeList.push_back({currency.id, currency.amount});
}

void OperateActModel::parseOprateActPrize(const Json::Value& data) {
    // Tells the event's observers which task was claimed. The claim is not entered in a list of
    // done ids here.
    taskId = json::getInt(data, "taskId");
    takePrizes(data, 0);
    notify(OPRATEACT_EVENT_PRIZE);
}

void OperateActModel::parseOprateActFinancial(const Json::Value& data) {
    buyTyp5 = json::getBool(data, "buyTyp5");
    allBuyCount = json::getInt(data, "allBuyCount");
    MainModel::getInstance()->setGold(json::getInt(data, "getGold"), false);
    // The purse's observers are told before the hall's event, so whoever handles that event finds
    // the new gold in place.
    MainModel::getInstance()->notifyObservers(nullptr);
    notify(OPRATEACT_EVENT_FINANCIAL);
}

void OperateActModel::parseVipGift(const Json::Value& data) {
    // The gold in a gift is told apart, since the purse shows it only less the price.
    takePrizes(data, json::getInt(data, "getGoldTyp14"));
    // The reply brings the whole list of claimed gifts, so it replaces the old one.
    actTyp14 = readIds(data, "actTyp14");
    notify(OPRATEACT_EVENT_VIP_GIFT);
}

bool OperateActModel::isHaveGet() {
    // getState measures the financial plan's tasks by this field, which would otherwise stay at
    // the level of the last reply.
    level = HeroModel::getInstance()->getMainHeroLevel();
    for (const auto& activity : operatSort()) {
        const int type = activity.actTyp;
        if (type != OPERATE_ACT_SEVEN && type != OPERATE_ACT_FINANCIAL && type != OPERATE_ACT_NATION_WELFARE)
            continue;
        // The remaining time is not asked for, since the activities come fresh from the tables
        // without one.
        if (!OperateActRules::isOpen(activity, false)) continue;
        // A plan that he may buy but has not bought lights the dot by itself, even with no task to
        // claim.
        if (type == OPERATE_ACT_FINANCIAL && !buyTyp5 && OperateActRules::mayBuyPlan()) return true;
        if (OperateActRules::hasClaimable(activity)) return true;
    }
    return std::ranges::any_of(suppleList, [](const auto& activity) {
        return (isCommonActivity(activity.actTyp) || activity.actTyp == OPERATE_ACT_VIP_GIFT) &&
               OperateActRules::isOpen(activity, false) && OperateActRules::hasClaimable(activity);
    });
}

void OperateActModel::setBuyMonthCard() {
    monthCardBought = true;
    // Without a card the count is -1, so a card of 30 days gives 29, which runs down to 0 on the
    // last day. A second card adds to what is left. The sum is made in 64 bits and clamped, so it
    // cannot overflow.
    remaday = clampToInt(int64_t{remaday} + DataManager::getInstance()->getSystemNumber(kMonthCardDaysRow));
}

// The pointer leads to the model's own list, so adding an id through it marks that task as
// claimed. One from a record is valid until the next progress reply. Null also means that the
// server sent no record for this activity.
std::vector<int>* OperateActModel::getDoneIds(const OPERATE_ACT_SORT_ITEM& activity) {
    auto of = [](COMMONA* record) { return record ? &record->doneIds : nullptr; };
    switch (activity.actTyp) {
        case OPERATE_ACT_SEVEN:
            return &actTyp1;
        case OPERATE_ACT_FINANCIAL:
            return &actTyp5;
        case OPERATE_ACT_NATION_WELFARE:
            return &actTyp6;
        case OPERATE_ACT_COMMON_A_DAILY:
            return of(findRecord(commontyp7, activity.id));
        case OPERATE_ACT_COMMON_A:
            return of(findRecord(commontyp8, activity.id));
        case OPERATE_ACT_COMMON_B_DAILY:
        case OPERATE_ACT_COMMON_B:
            return of(getCommonB(activity));
        case OPERATE_ACT_COMMON_C:
            return of(getComon11ById(activity.id));
        case OPERATE_ACT_VIP_GIFT:
            return &actTyp14;
        default:
            return nullptr;
    }
}

// Whatever is not the daily type is looked up in commontyp10, so this is meant for the two B types
// alone.
COMMONB* OperateActModel::getCommonB(const OPERATE_ACT_SORT_ITEM& activity) {
    return findRecord(activity.actTyp == OPERATE_ACT_COMMON_B_DAILY ? commontyp9 : commontyp10, activity.id);
}

COMMONC* OperateActModel::getComon11ById(int id) {
    return findRecord(commontyp11, id);
}
