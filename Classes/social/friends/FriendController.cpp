#include "social/friends/FriendController.h"

#include <algorithm>

#include "social/friends/FriendModel.h"

FriendController::FriendController() {
    using Parse = void (FriendModel::*)(const Json::Value&);
    constexpr std::pair<int, Parse> kReplies[] = {
        {kFriendList, &FriendModel::parseGetFriendsInfoData},
        {kFriendGive, &FriendModel::parseSendPowerData},
        {kFriendGiveAll, &FriendModel::parseOneKeySendData},
        {kFriendAsk, &FriendModel::parseAddFriendData},
        {kFriendDelete, &FriendModel::parseDeleteFriendData},
        {kFriendTakeAll, &FriendModel::parseOneKeyGetData},
        {kFriendRecommend, &FriendModel::parseAddFriendListData},
        {kFriendSearch, &FriendModel::parseSearchFriendData},
        {kFriendRequests, &FriendModel::parseApplyFriendListData},
        {kFriendTake, &FriendModel::parseGetPowerData},
        {kFriendAnswerAll, &FriendModel::parseOnekeyApplyFriendData},
        {kFriendNews, &FriendModel::parsTuiSongData},
        {kFriendAnswer, &FriendModel::parseApplyFriendData},
    };
    for (const auto& reply : kReplies)
        route(reply.first, [parse = reply.second](const Json::Value& data) {
            (FriendModel::getInstance()->*parse)(data);
        });
}

bool FriendController::isBusy() {
    constexpr int kCommands[] = {kFriendGive,   kFriendTake,   kFriendAsk,
                                 kFriendDelete, kFriendAnswer, kFriendAnswerAll};
    return std::ranges::any_of(kCommands, isRequestPending);
}

void FriendController::sendAbout(FriendCommand command, int friendId) {
    if (isBusy()) return;
    FriendModel::getInstance()->setTargetId(friendId);
    sendRequest(command, {{"friendId", friendId}});
}

void FriendController::onApplyFriend(FriendAnswer fResult, int friendId) {
    if (isBusy()) return;
    FriendModel* model = FriendModel::getInstance();
    model->setTargetId(friendId);
    model->setAnswerType(fResult == kFriendAgreed ? FriendModel::kAgreeOne : FriendModel::kRefuseOne);
    sendRequest(kFriendAnswer, {{"fResult", fResult}, {"friendId", friendId}});
}

void FriendController::onOneKeyApplyFriend(FriendAnswerAll type) {
    if (isBusy()) return;
    FriendModel::getInstance()->setAnswerType(type == kAllFriendsAgreed ? FriendModel::kAgreeAll
                                                                        : FriendModel::kRefuseAll);
    sendRequest(kFriendAnswerAll, {{"type", type}});
}
