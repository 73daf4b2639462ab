/*
 * Holds what is known of the player's guild and turns server replies into it. A kGuildMain reply
 * fills members, buildings, joining terms and the draw, while events, applicants, donation figures
 * and history arrive with replies of their own. Changes that the server merely confirms are taken
 * from mPending, which the controller filled when sending. The methods that finish a reply notify
 * last, so observers read a complete state; helpers such as updateGroupActivity() leave the
 * notification to their caller. Static lookups turn table rows into paths, texts and donation
 * costs.
 */
#include "social/guild/MyGroupModel.h"

#include <algorithm>
#include <ctime>
#include <tuple>

#include "Utils/Format.h"
#include "Utils/Shuffle.h"
#include "Utils/StringFormat.h"
#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "ui/text/PlainText.h"

namespace {

// The limit given to plainForMarkup() for each argument put into an event's text.
constexpr size_t kLongestArgument = 16;

PlayerInfo readMember(const Json::Value& entry) {
    PlayerInfo member;
    member.id = json::getInt(entry, "id");
    member.petResId = json::getInt(entry, "petResId");
    member.level = json::getInt(entry, "level");
    member.viplevel = json::getInt(entry, "viplevel");
    member.giftTotal = json::getInt(entry, "giftTotal");
    member.totalAtk = json::getInt(entry, "totalAtk");
    member.onlineflag = json::getBool(entry, "onlineflag");
    member.nickname = json::getString(entry, "nickname");
    member.lastLoginTime = json::getUInt(entry, "lastLoginTime");
    // Checked before the cast: a number outside 1 to 3 leaves the post at kPostNone, which carries
    // no rights in GuildRules.h.
    if (int post = json::getInt(entry, "position"); post >= kPostLeader && post <= kPostMember)
        member.position = static_cast<postPower>(post);
    member.matrixIds = readMatrixIds(entry);
    return member;
}

/// A level without a row keeps what the building showed before.
void initBuildInfo(BuildInfo& building, int level) {
    building.level = level;
    // The row id is a hundred per building type plus the level: the shop (2) at level 7 has row
    // 207. The sum is made in 64 bits, so that a huge level from the server can't overflow before
    // it is clamped.
    building.id = clampToInt(building.type * int64_t{100} + level);
    const RowData* row = DataManager::getInstance()->searchBuildingById(building.id);
    if (!row) return;
    building.resId = row->getIntData("resId");
    building.levelExp = row->getIntData("levelExp");
    building.buildingName = row->getStringData("buildingName");
    building.current = row->getStringData("current");
    building.next = row->getStringData("next");
    building.reset = row->getIntData("reset");
}

void reportDonation(DonateType kind) {
    // Only the two kinds reported by their price in gold go on; an ordinary donation ends here.
    if (kind != kDonateSenior && kind != kDonateSpecial) return;
    TalkingData::onPurchase(kind == kDonateSenior ? "帮派高级捐献" : "帮派土豪捐献", 1,
                            MyGroupModel::getDonateDataByType(kind).costGold);
}

}  // namespace

// --- the guild and its members

void MyGroupModel::updateGroupInfoFromSvr(const Json::Value& data) {
    // The reply is nested: "bangPai" holds the member list and an inner "bangpai" with the guild's
    // own fields, while "bId" and "activity" lie at the top.
    const Json::Value& bangPai = json::get(data, "bangPai");
    const Json::Value& guild = json::get(bangPai, "bangpai");
    updateAllPlayerInfoFromSvr(bangPai);
    mJoinLimit = {json::getInt(guild, "needLvl"),
                  json::getBool(guild, "checkFlag") ? kJoinByApproval : kJoinFreely};
    // Builds the buildings anew, so their curExp is 0 until a kGuildBuilding or kGuildDonate reply
    // brings it.
    updateGroupBuildInfo(guild);
    mGroupInfo.bId = json::getInt(data, "bId");
    mGroupInfo.name = json::getString(guild, "name");
    mGroupInfo.level = json::getInt(guild, "level");
    mGroupInfo.resId = json::getInt(guild, "resId");
    mGroupInfo.leader = json::getString(guild, "leader");
    mGroupInfo.curNum = json::getInt(guild, "curNum");
    mGroupInfo.maxNum = json::getInt(guild, "maxNum");
    mGroupInfo.orderNum = json::getInt(guild, "orderNum");
    initGroupActivityBuildInfo();
    updateGroupActivity(json::get(data, "activity"));
    notify(kGuildMain);
}

void MyGroupModel::updateAllPlayerInfoFromSvr(const Json::Value& bangPai) {
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    mPlayers.clear();
    for (const Json::Value& entry : json::getArray(bangPai, "member")) {
        mPlayers.push_back(readMember(entry));
        // The player's own entry is copied, not pointed to, so sorting and clearing mPlayers can't
        // touch it. If the list lacks him, mMyInfo stays as it was.
        if (mPlayers.back().id != role.id) continue;
        mMyInfo.credit = role.credit;
        mMyInfo.me = mPlayers.back();
    }
    sortAllPlayer();
}

void MyGroupModel::sortAllPlayer() {
    // Sorts by descending tuples: online members first, then by post, contribution, level and
    // latest login. The post is negated because the leader has the smallest number: -1 comes
    // before -3. For members online the login counts as 0, so those otherwise equal keep the
    // server's order.
    std::ranges::stable_sort(mPlayers, std::greater(), [](const PlayerInfo& member) {
        const int lastSeen = member.onlineflag ? 0 : static_cast<int>(member.lastLoginTime);
        return std::tuple(member.onlineflag, -member.position, member.giftTotal, member.level, lastSeen);
    });
}

// The pointer leads into mPlayers and is good only until the list is next refilled, sorted or
// cleared. Null means that he isn't a member.
const PlayerInfo* MyGroupModel::getPlayerInfoByUid(int roleId) const {
    auto member = std::ranges::find(mPlayers, roleId, &PlayerInfo::id);
    return member == mPlayers.end() ? nullptr : &*member;
}

// Gives the time since the last login in the largest fitting unit, rounded down: 3599 seconds are
// 59 minutes, 7300 are 2 hours, 90000 are 1 day. An unknown member or a login time of 0 gives an
// empty text.
std::string MyGroupModel::getLastLoginTimeDes(int roleId) const {
    constexpr int kMinute = 60, kHour = 3600, kDay = 86400;
    const PlayerInfo* member = getPlayerInfoByUid(roleId);
    if (!member) return "";
    if (member->onlineflag) return "在线";
    if (member->lastLoginTime == 0) return "";
    // Our idea of the server's time may lag behind his login.
    const int64_t now = LocalTimer::getInstance()->getCurServerTime();
    // Subtracted in signed 64 bits, so a login 30 seconds ahead of our clock gives -30, which
    // becomes 0 and reads as 0 minutes.
    const int64_t ago = std::max<int64_t>(now - member->lastLoginTime, 0);
    if (ago < kHour) return std::to_string(ago / kMinute) + "分钟前";
    if (ago < kDay) return std::to_string(ago / kHour) + "小时前";
    return std::to_string(ago / kDay) + "天前";
}

void MyGroupModel::updateHeadIcon() {
    mGroupInfo.resId = mPending.flagTempID;
    notify(kGuildChangeEmblem);
}

void MyGroupModel::updateJoinLimit(JoinLimit limit) {
    mJoinLimit = limit;
    notify(kGuildSetJoinLimit);
}

void MyGroupModel::updateProposerList(const Json::Value& data) {
    // The reply replaces the whole list, so applicants who have withdrawn disappear too.
    mProposers.clear();
    for (const Json::Value& entry : json::getArray(data, "applyList"))
        mProposers.push_back({.id = json::getInt(entry, "id"),
                              .level = json::getInt(entry, "level"),
                              .petResId = json::getInt(entry, "petResId"),
                              .viplevel = json::getInt(entry, "viplevel"),
                              .totalAtk = json::getInt(entry, "totalAtk"),
                              .nickname = json::getString(entry, "nickname")});
    notify(kGuildApplicants);
}

void MyGroupModel::updateProposerInfo() {
    auto applicant = std::ranges::find(mProposers, mPending.applicantID, &ProposerInfo::id);
    // The push or a fresh list may have removed him meanwhile. Then the member count stays, but
    // observers still hear that the answer is done.
    if (applicant != mProposers.end()) {
        mProposers.erase(applicant);
        // Counts the newcomer at once, without waiting for the next kGuildMain reply; he isn't in
        // mPlayers until then.
        if (mPending.tempIsAllow) mGroupInfo.curNum = clampToInt(mGroupInfo.curNum + int64_t{1});
    }
    notify(kGuildAnswerApplicant);
}

void MyGroupModel::updateExitGroup(int command) {
    // kGuildExpel means that somebody else was expelled, so nothing is cleared for it. Every other
    // command empties what belongs to the guild. mGroupInfo keeps its old values, so the empty
    // member list, not the name, tells that no guild is loaded.
    if (command != kGuildExpel) {
        // Who stays in the guild still has them to answer, and nobody asks for them again.
        if (MainModel::getInstance()->getMainParam().bangpaiId < 1) mProposers.clear();
        mBuildings.clear();
        mEventDates.clear();
        mEvents.clear();
        mPlayers.clear();
        // Only the member record and today's donations are reset; the credit stays with the
        // player.
        mMyInfo.me = {};
        mMyInfo.curTimes = 0;
    }
    notify(command);
}

// --- notices and events

void MyGroupModel::updateGroupDeclaration() {
    // The inner notice is remark1 and the outer one remark2, the order in which they were sent.
    mDeclaration = {mPending.tempInNotice, mPending.tempOutNotice};
    notify(kGuildSetNotices);
}

void MyGroupModel::updateGroupEvent(const Json::Value& data) {
    mDeclaration = {json::getString(data, "remark1"), json::getString(data, "remark2")};
    mEventDates.clear();
    mEvents.clear();
    for (const Json::Value& entry : json::getArray(data, "trendsList")) {
        const std::time_t time = json::getUInt(entry, "createDate");
        std::tm local{};
        localtime_r(&time, &local);
        // tm counts years from 1900 and months from 0, so 124 and 0 stand for January 2024.
        const EventDate date{local.tm_year + 1900, local.tm_mon + 1, local.tm_mday};
        // Each day is listed once, in the order in which the server's events first name it;
        // nothing is sorted here.
        if (std::ranges::find(mEventDates, date) == mEventDates.end()) mEventDates.push_back(date);
        mEvents.push_back(
            {date, formatTime(local.tm_hour, local.tm_min),
             formatEventByType(json::getString(entry, "content"), json::getInt(entry, "type"))});
    }
    notify(kGuildEvents);
}

// Returns copies, so the caller may keep them when the next reply clears mEvents. A day without
// events gives an empty list.
std::vector<DynamicEvent> MyGroupModel::getGroupEventByDate(EventDate date) const {
    std::vector<DynamicEvent> events;
    std::ranges::copy_if(mEvents, std::back_inserter(events),
                         [&](auto& event) { return event.date == date; });
    return events;
}

// Fills the event's template by turns: the description is split at '@', the content at '|'. The
// description "A@B@C" with the content "x|y" gives "AxByC". Missing arguments leave gaps, and
// those beyond the number of pieces are dropped. An unknown type gives an empty text, but the
// event still stays in the list.
std::string MyGroupModel::formatEventByType(const std::string& content, int type) {
    const RowData* row = DataManager::getInstance()->searchEventById(type);
    if (!row) return "";
    std::vector<std::string> arguments, pieces;
    StringFormat::parseCsvStringVec(content, arguments, '|');
    StringFormat::parseCsvStringVec(row->getStringData("description"), pieces, '@');
    std::string text;
    for (size_t i = 0; i < pieces.size(); ++i) {
        text += pieces[i];
        // The template's own markup is kept, while arguments are made plain, so that a name
        // containing markup can't change how the line is shown.
        if (i < arguments.size()) text += plainForMarkup(arguments[i], kLongestArgument);
    }
    return text;
}

std::string MyGroupModel::formatTime(int hour, int minute) {
    // Hours and minutes out of range give an empty text; 9 and 5 give "09:05".
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59) return "";
    return format("%02d:%02d", hour, minute);
}

// --- buildings

void MyGroupModel::updateGroupBuildInfo(const Json::Value& guild) {
    mBuildings.clear();
    for (BuildType kind : {kBuildMain, kBuildShop, kBuildActivity}) {
        BuildInfo& building = mBuildings.emplace_back();
        // Must be set before initBuildInfo(), which derives the row id from it: at level 3 the
        // three types lead to rows 103, 203 and 303.
        building.type = kind;
        // The activity building has no level of its own in this reply.
        initBuildInfo(building, json::getInt(guild, kind == kBuildMain ? "level" : "storeLvl"));
    }
}

// The pointer is good until the next kGuildMain reply or until the player leaves, as both empty
// mBuildings. Null when no guild has been loaded.
const BuildInfo* MyGroupModel::getBuildInfoByID(BuildType kind) const {
    auto building = std::ranges::find(mBuildings, kind, &BuildInfo::type);
    return building == mBuildings.end() ? nullptr : &*building;
}

// Serves both the look at a building and a donation, whose replies have the same fields. The reply
// doesn't name the building, so the kind comes from the request.
void MyGroupModel::updateBuildInfoByType(const Json::Value& data, BuildType kind, int command) {
    MainModel* role = MainModel::getInstance();
    role->setGold(json::getInt(data, "gold"), false);
    role->setSilver(json::getInt(data, "coin"));
    role->setGroupMoney(json::getInt(data, "credit"));
    mMyInfo.credit = json::getInt(data, "credit");
    mMyInfo.maxTimes = json::getInt(data, "maxTimes");
    mMyInfo.curTimes = json::getInt(data, "curTimes");
    mGroupInfo.maxDonate = json::getInt(data, "maxDonate");
    mGroupInfo.curDonate = json::getInt(data, "curDonate");
    // If the guild was left while the request was on its way, the list is empty: the balances are
    // still taken over, but no building is changed.
    if (auto building = std::ranges::find(mBuildings, kind, &BuildInfo::type); building != mBuildings.end()) {
        building->curExp = json::getInt(data, "curExp");
        initBuildInfo(*building, json::getInt(data, "level"));
        // The guild's level is that of its main building, so both must change together when a
        // donation raises it.
        if (kind == kBuildMain) mGroupInfo.level = building->level;
    }
    // Only a donation makes the role's observers look again and is reported as a purchase; looking
    // at a building does neither.
    if (command == kGuildDonate) {
        role->notifyObservers(nullptr);
        reportDonation(mPending.tempDonateType);
    }
    notify(command);
}

// --- the draw

void MyGroupModel::initGroupActivityBuildInfo() {
    mActivityBuildings.clear();
    for (auto& [id, row] : DataManager::getInstance()->getGroupActivityInfo()->getTableData()) {
        // The type isn't read from the row, so every entry keeps the default kActivityNineBoxes.
        ActivityBuildInfo& building = mActivityBuildings.emplace_back();
        building.res = row.getIntData("res");
        building.name = row.getStringData("name");
        building.tips = row.getStringData("tips");
        building.sort = row.getIntData("sort");
        StringFormat::parseCsvStringVec(row.getStringData("show"), building.show);
    }
}

void MyGroupModel::updateGroupActivity(const Json::Value& activity) {
    mActivity.price = mActivity.drawPrice = json::getInt(activity, "price");
    mActivity.actCount = json::getInt(activity, "actCount");
    mActivity.dropoutId = json::getInt(activity, "dropoutId");
    mActivity.type = json::getInt(activity, "type");
    mActivity.actList.clear();
    for (const Json::Value& box : json::getArray(activity, "actList"))
        mActivity.actList.push_back(json::toInt(box));

    const RowData* row = DataManager::getInstance()->searchGroupActivityshowInfoById(mActivity.dropoutId);
    // Without a row the boxes and prizes of the previous set remain, although price, type and open
    // boxes are already new.
    if (!row) return;
    mActivity.heroShow = row->getIntData("heroShow");
    mActivity.specialitem = row->getIntData("specialitem");
    mActivity.itemShow.clear();
    StringFormat::parseCsvStringVec(row->getStringData("itemShow"), mActivity.itemShow);
    auto& boxes = mActivity.itemBox;
    boxes.clear();
    StringFormat::parseCsvStringVec(row->getStringData("itemBox"), boxes);
    // Shuffled anew at each reply about the activity, so a position in itemBox mustn't be
    // remembered from one reply to the next.
    shuffle(boxes);
}

void MyGroupModel::updateGroupActivityClick(const Json::Value& data) {
    // Cleared first, so that a draw that yields nothing doesn't show the previous prize. If
    // "showItem" has several entries, the last one counts.
    mActivity.itemId = mActivity.amount = 0;
    for (const Json::Value& item : json::getArray(data, "showItem")) {
        mActivity.itemId = json::getInt(item, "itemId");
        mActivity.amount = json::getInt(item, "amount");
    }
    // Must come before updateGroupActivity(), which overwrites drawPrice with the price of the
    // next box. If this one cost 50 and the reply says 80, then 50 is reported and 80 stored.
    TalkingData::onPurchase("寻龙活动金币消耗", 1, mActivity.drawPrice);
    updateGroupActivity(json::get(data, "activity"));
    notify(kGuildDraw);
}

void MyGroupModel::updateGroupActivityRefresh(const Json::Value& data) {
    updateGroupActivity(json::get(data, "activity"));
    notify(kGuildRefreshBoxes);
}

void MyGroupModel::updateGroupActivityHistory(const Json::Value& data) {
    mActivity.history.clear();
    for (const Json::Value& entry : json::getArray(data, "itemList")) {
        // One inner list for each entry of "itemList", so items won together stay together; an
        // entry without items still takes its place.
        std::vector<NineList>& items = mActivity.history.emplace_back();
        for (const Json::Value& item : json::toArray(entry))
            items.push_back({json::getInt(item, "itemId"), json::getInt(item, "amount")});
    }
    notify(kGuildDrawHistory);
}

// --- the tables

int MyGroupModel::getFlagNum() {
    return static_cast<int>(DataManager::getInstance()->getTableEmblem()->getTableData().size());
}

// An unknown emblem gives an empty path, which putPicture() takes as an order to empty the holder.
// A row with resId "5" gives "Image/Icon/Flag/5.png".
std::string MyGroupModel::getGroupIconPath(int emblemId) {
    const RowData* row = DataManager::getInstance()->searchEmblemById(emblemId);
    return row ? "Image/Icon/Flag/" + row->getStringData("resId") + ".png" : "";
}

std::string MyGroupModel::getBuildIconPath(int number) {
    return format("Image/Icon/global/%d.png", number);
}

DonateLocalDT MyGroupModel::getDonateDataByType(DonateType kind) {
    const RowData* row = DataManager::getInstance()->searchDonateById(kind);
    // A kind without a row costs and gives nothing: all numbers are 0 and the name is empty.
    if (!row) return {};
    return {.id = kind,
            .name = row->getStringData("name"),
            .costCoin = row->getIntData("costCoin"),
            .costGold = row->getIntData("costGold"),
            .addExp = row->getIntData("addExp"),
            .prestige = row->getIntData("prestige"),
            .contribution = row->getIntData("contribution")};
}

std::string MyGroupModel::getPostPowerName(postPower post) {
    switch (post) {
        case kPostLeader:
            return "帮主";
        case kPostVice:
            return "副帮主";
        case kPostMember:
            return "帮众";
        // kPostNone ends here, so a member whose post couldn't be read is shown without a title.
        default:
            return "";
    }
}
