#include "social/friends/FriendModel.h"

#include <algorithm>

#include "core/JsonRead.h"
#include "item/Changes.h"
#include "social/friends/FriendCommand.h"

namespace {

FriendCard readCard(const Json::Value& entry) {
    return {json::getInt(entry, "id"), json::getInt(entry, "resId"), json::getString(entry, "nickname"),
            json::getInt(entry, "totalAtk"), json::getInt(entry, "level")};
}

FriendModel::Players readPlayers(const Json::Value& data, const char* list) {
    FriendModel::Players players;
    for (const Json::Value& entry : json::getArray(data, list))
        players.push_back({readCard(entry)});
    return players;
}

template <class List>
auto* findIn(List& players, int id) {
    const auto found = std::ranges::find(players, id, &FriendCard::id);
    return found == players.end() ? nullptr : &*found;
}

template <class List>
void removeFrom(List& players, int id) {
    const auto found = std::ranges::find(players, id, &FriendCard::id);
    if (found != players.end()) players.erase(found);
}

}  // namespace

bool FriendModel::getFriend(int id, FRIEND_INFO& out) const {
    const FRIEND_INFO* found = findIn(mFriends, id);
    if (found) out = *found;
    return found != nullptr;
}

void FriendModel::parseGetFriendsInfoData(const Json::Value& data) {
    mMaxFriends = json::getInt(data, "maxFriends");
    mGiftPower = json::getInt(data, "giftPower");
    mMaxPower = json::getInt(data, "maxPower");
    mFriends.clear();
    for (const Json::Value& entry : json::getArray(data, "friendlist"))
        mFriends.push_back({readCard(entry), json::getInt(entry, "sendTyp") != 0,
                            json::getInt(entry, "getTyp") != 0, json::getInt(entry, "online") != 0});
    std::ranges::stable_sort(mFriends, std::greater(),
                             [](const FRIEND_INFO& info) { return std::pair(info.online, info.level); });
    notify(kFriendsListed);
}

void FriendModel::parseAddFriendListData(const Json::Value& data) {
    mCandidates[kRecommended] = readPlayers(data, "friendlist");
    notify(kFriendsRecommended);
}

void FriendModel::parseSearchFriendData(const Json::Value& data) {
    mCandidates[kSearchResults] = readPlayers(data, "friendlist");
    notify(kFriendsFound);
}

void FriendModel::parseApplyFriendListData(const Json::Value& data) {
    mRequestsLoaded = true;
    mRequests = readPlayers(data, "applylist");
    notify(kFriendRequestsListed);
}

void FriendModel::parseAddFriendData(const Json::Value&) {
    if (ADD_FRIEND_INFO* player = findIn(mCandidates[mAddSource], mTargetId)) player->canAdd = false;
    notify(kFriendAsked);
}

void FriendModel::parseApplyFriendData(const Json::Value&) {
    if (mAnswerType == kRefuseOne || mAnswerType == kAgreeOne) removeFrom(mRequests, mTargetId);
    notify(kFriendAnswered);
}

void FriendModel::parseOnekeyApplyFriendData(const Json::Value& data) {
    if (mAnswerType == kAgreeAll) mRequests = readPlayers(data, "applylist");
    if (mAnswerType == kRefuseAll) mRequests.clear();
    notify(kFriendsAllAnswered);
}

void FriendModel::parseDeleteFriendData(const Json::Value&) {
    removeFrom(mFriends, mTargetId);
    notify(kFriendDeleted);
}

void FriendModel::parseSendPowerData(const Json::Value&) {
    if (FRIEND_INFO* info = findIn(mFriends, mTargetId)) info->sendTyp = false;
    notify(kFriendGiven);
}

void FriendModel::parseOneKeySendData(const Json::Value&) {
    for (FRIEND_INFO& info : mFriends)
        info.sendTyp = false;
    notify(kFriendsAllGiven);
}

void FriendModel::takeGifts(const Json::Value& data) {
    mGiftPower = json::getInt(data, "giftPower");
    mergeChanges(json::get(data, "changeInfo"), {Change::Player});
}

void FriendModel::parseGetPowerData(const Json::Value& data) {
    takeGifts(data);
    if (FRIEND_INFO* info = findIn(mFriends, mTargetId)) info->getTyp = false;
    notify(kFriendTaken);
}

void FriendModel::parseOneKeyGetData(const Json::Value& data) {
    takeGifts(data);
    for (const Json::Value& giver : json::getArray(data, "giverId"))
        for (FRIEND_INFO& info : mFriends)
            if (info.id == json::toInt(giver)) info.getTyp = false;
    notify(kFriendsAllTaken);
}

void FriendModel::parsTuiSongData(const Json::Value& data) {
    const int news = json::getInt(data, "flg");
    if (news == kNewsOfGift) mHasGiftPush = true;
    if (news == kNewsOfRequest) mHasRequestPush = true;
    notify(kFriendNewsCame);
}
