#include "social/guild/list/JoinGroupModel.h"

#include <algorithm>

#include "Utils/Format.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "social/guild/GuildRules.h"

int JoinGroupModel::getPageCount() const {
    return mTotalNum < 1 ? 0 : (mTotalNum - 1) / guild::kGuildsPerPage + 1;
}

bool JoinGroupModel::hasAppliedTo(int guildId) const {
    return std::ranges::find(mApplications, guildId) != mApplications.end();
}

std::string JoinGroupModel::whyNotApply(const GROUP_INFO& guild, int level) const {
    if (std::ssize(mApplications) >= guild::kMostApplications)
        return format("最多同时申请%d个帮派", guild::kMostApplications);
    if (guild.isFull()) return "帮派成员已满";
    if (level < guild.needLvl) return "等级未达到要求";
    return "";
}

void JoinGroupModel::parseGetGroupInfoData(const Json::Value& data) {
    if (json::has(data, "bangPai")) {
        // He has been taken into a guild. If he hasn't heard of it, the push has been lost.
        if (MainModel::getInstance()->getMainParam().bangpaiId >= 1) return;
        const Json::Value& guild = json::get(json::get(data, "bangPai"), "bangpai");
        MainModel::getInstance()->setGroupInfo(json::getInt(data, "bId"), json::getString(guild, "name"));
        return notify(kGuildFound);
    }
    const Json::Value& overview = json::get(data, "applyList");
    mCostGold = json::getInt(overview, "costGold");
    readPage(overview, "bangpaiList");
    readApplications(overview);
    notify(kGuildMain);
}

void JoinGroupModel::parseGroupFindData(const Json::Value& data) {
    readPage(data, "bangpaiInfo");
    notify(kGuildFind);
}

void JoinGroupModel::parseCreateGroupData(const Json::Value& data) {
    MainModel* role = MainModel::getInstance();
    role->setGold(json::getInt(data, "getGold"), false);
    role->setGroupInfo(json::getInt(data, "bangpaiId"), json::getString(data, "bangpaiName"));
    role->setGroupMoney(json::getInt(data, "credit"));
    role->notifyObservers(nullptr);
    notify(kGuildFound);
}

void JoinGroupModel::parseApplyJoinGroupData(const Json::Value& data) {
    const bool waits = json::getBool(data, "flag");
    readApplications(data);
    notify(kGuildApply, &waits);
}

void JoinGroupModel::readPage(const Json::Value& data, const char* list) {
    mTotalNum = json::getInt(data, "totalNum");
    mGuilds.clear();
    for (const Json::Value& entry : json::getArray(data, list))
        mGuilds.push_back({.orderNum = json::getInt(entry, "orderNum"),
                           .resId = json::getInt(entry, "resId"),
                           .name = json::getString(entry, "name"),
                           .level = json::getInt(entry, "level"),
                           .curNum = json::getInt(entry, "curNum"),
                           .maxNum = json::getInt(entry, "maxNum"),
                           .id = json::getInt(entry, "id"),
                           .needLvl = json::getInt(entry, "needLvl"),
                           .checkFlag = json::getBool(entry, "checkFlag"),
                           .remark2 = json::getString(entry, "remark2"),
                           .leader = json::getString(entry, "leader")});
}

void JoinGroupModel::readApplications(const Json::Value& data) {
    mApplications.clear();
    for (const Json::Value& id : json::getArray(data, "applyList"))
        mApplications.push_back(json::toInt(id));
}
