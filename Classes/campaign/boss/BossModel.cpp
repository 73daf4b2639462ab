/*
 * Turns server replies into the state of the world boss event and tells observers which part has
 * changed. The methods that notify write their fields first, so an observer reads finished state.
 * Main info and the end of the event share readStanding, which also rebuilds the rewards from
 * totalDam. A fight's outcome waits in mShowFightResult for the next main info, unless the battle
 * ended the event: then parseEndLastFightToScene announces it at once.
 */
#include "campaign/boss/BossModel.h"

#include <algorithm>

#include "core/ClampToInt.h"
#include "core/JsonRead.h"
#include "core/tables/DataManager.h"

namespace {

// The values are matched to the fields of bossInfoFromSvr by position alone. Two swapped ints
// would still compile, so keep both orders the same.
bossInfoFromSvr readBoss(const Json::Value& entry) {
    return {json::getInt(entry, "id"),         json::getInt(entry, "hp"),
            json::getInt(entry, "rewardCoin"), json::getInt(entry, "prop"),
            json::getInt(entry, "needLvl"),    json::getInt(entry, "stat"),
            json::getString(entry, "name"),    json::getString(entry, "killer")};
}

lastDamRank readRank(const Json::Value& entry) {
    return {json::getInt(entry, "resID"),    json::getString(entry, "name"),
            json::getInt(entry, "level"),    json::getInt(entry, "atk"),
            json::getInt(entry, "orderNum"), json::getString(entry, "totalDam")};
}

float readBonus(const Json::Value& info) {
    constexpr double kBeyondAll = 1e6;  // its percent must fit an int
    // Clamped while still a double, before narrowing. At the limit getBonusPercent gets 1e6 * 100
    // = 1e8, which an int can hold.
    return static_cast<float>(std::clamp(json::getDouble(info, "atkInc"), -kBeyondAll, kBeyondAll));
}

}  // namespace

const bossInfoFromSvr* BossModel::findBoss(int index) const {
    // The pointer goes into bossList, so it is valid only until readStanding next clears that
    // list.
    return index >= 0 && index < std::ssize(mState.bossList) ? &mState.bossList[index] : nullptr;
}

int BossModel::getBonusPercent() const {
    // In single precision: as a double, the float 0.7 would give 69.
    return static_cast<int>(mState.atkInc * 100.0f);
}

// --- rewards

bool BossModel::canGetReward(int rewardId) const {
    const auto reward = std::ranges::find(mRewardList, rewardId, &rewardIDInfo::id);
    return reward != mRewardList.end() && reward->canGet;
}

bool BossModel::canGetAnyReward() const {
    return std::ranges::any_of(mRewardList, &rewardIDInfo::canGet);
}

bool BossModel::hasGotReward(int rewardId) const {
    return std::ranges::count(mGotRewardIds, rewardId) > 0;
}

void BossModel::setRewardId() {
    mRewardList.clear();
    // Ids without a table row are left out. Reaching the goal exactly counts: totalDam 1000
    // against a damage of 1000 gives canGet. Claimed rewards get it too, until resetRewardId takes
    // it back.
    for (int id = kFirstReward; id <= kLastReward; ++id)
        if (const RowData* row = DataManager::getInstance()->searchBossRewardById(id))
            mRewardList.push_back({id, mState.totalDam >= row->getIntData("damage")});
}

void BossModel::resetRewardId() {
    // This only switches canGet off, so it works on a list freshly built by setRewardId.
    for (rewardIDInfo& reward : mRewardList)
        if (hasGotReward(reward.id)) reward.canGet = false;
}

void BossModel::readGotRewards(const Json::Value& info) {
    mGotRewardIds.clear();
    for (auto& id : json::getArray(info, "reward"))
        mGotRewardIds.push_back(json::toInt(id));
    // The claimed ids must be in place before resetRewardId looks them up. The goals are compared
    // with the totalDam of the last main info, as a claim reply does not update it.
    setRewardId();
    resetRewardId();
}

// --- replies

void BossModel::readTop3(const Json::Value& list, bool namesOnly) {
    // Stops at the shorter of the reply and the three places. Places the reply doesn't reach keep
    // their old entry, which is why updateMainInfo empties them first.
    for (int i = 0; i < std::min<int>(list.size(), mState.top3.size()); ++i)
        mState.top3[i] = {i + 1, json::getString(list[i], "totalDam"),
                          namesOnly ? json::toString(list[i]) : json::getString(list[i], "name")};
}

void BossModel::readStanding(const Json::Value& info) {
    mState.atkInc = readBonus(info);
    mState.cdSeconds = json::getInt(info, "CDSeconds");
    mState.guwuTimes = json::getInt(info, "guwuTimes");
    mState.myOrderNum = json::getInt(info, "myOrderNum");
    mState.myTotalDam = json::getString(info, "myTotalDam");
    mState.bossList.clear();
    for (auto& entry : json::getArray(info, "bossInfo"))
        mState.bossList.push_back(readBoss(entry));
    readGotRewards(info);
}

void BossModel::updateMainInfo(const Json::Value& data) {
    mState.openFlag = json::getInt(data, "openflag");
    // Widened to 64 bits before adding one, since 2147483647 + 1 would overflow an int.
    mState.remainSeconds = clampToInt(int64_t{json::getInt(data, "seconds")} + 1);
    // Must come before readStanding, which works out the reachable rewards from it.
    mState.totalDam = json::getInt(data, "totalDam");
    mState.top3 = {};
    if (mState.openFlag == 0 || mState.openFlag == 1)
        readTop3(json::getArray(data, "top3"), mState.openFlag == 0);
    readStanding(data);
    notify(BOSS_MAIN_INFO);
    // The flag is cleared before observers run, so one fight is announced once, and after they
    // have heard of the new main info.
    if (std::exchange(mShowFightResult, false)) notify(BOSS_FIGHT_RESULT);
}

void BossModel::updateInspiration(const Json::Value& data) {
    mState.atkInc = readBonus(data);
    mState.guwuTimes = json::getInt(data, "guwuTimes");
    notify(BOSS_INSPIRE);
}

void BossModel::clearCoolTime() {
    mState.cdSeconds = 0;
    notify(BOSS_CLEAR_COOL_TIME);
}

void BossModel::updateGotRewards(const Json::Value& data) {
    readGotRewards(data);
    notify(BOSS_GET_REWARD);
}

void BossModel::updateRanking(const Json::Value& data) {
    mRanking = {{}, json::getInt(data, "myOrderNum"), json::getString(data, "myTotalDam")};
    for (auto& entry : json::getArray(data, "top50"))
        mRanking.damRankList.push_back(readRank(entry));
    // Stable, so rows with an equal orderNum stay in the order of the reply.
    std::ranges::stable_sort(mRanking.damRankList, {}, &lastDamRank::orderNum);
    notify(BOSS_DAMAGE_RANK);
}

// --- a battle

void BossModel::setFightBoss(int index) {
    mFightBossIndex = index;
    // The id is copied and so outlasts a rebuilt bossList. An index without a boss leaves the
    // previous id.
    if (const bossInfoFromSvr* boss = findBoss(index)) mFightBossId = boss->id;
}

void BossModel::updateAfterFight(const Json::Value& data) {
    // The list may have been replaced since the fight was set up, hence the check of the index.
    // Nothing is notified here.
    if (json::getInt(data, "winflag") != 0 && findBoss(mFightBossIndex))
        mState.bossList[mFightBossIndex].stat = BOSS_KILLED;
    mState.cdSeconds = json::getInt(data, "CDSeconds");
    mShowFightResult = true;
    mEndFlag = false;
}

void BossModel::parseEndLastFightToScene(const Json::Value& data) {
    const Json::Value& info = json::get(data, "info");
    readTop3(json::getArray(info, "top3"), false);
    readStanding(info);
    // Cleared so that the next main info does not announce this battle again. mEndFlag is set
    // before notifying, so observers can already take it.
    mShowFightResult = false;
    mEndFlag = true;
    notify(BOSS_FIGHT_RESULT);
}
