/// Sends the friends' requests, and hands their replies to FriendModel.
#pragma once

#include <string>

#include "core/Singleton.h"
#include "core/net/GameServerListener.h"
#include "social/friends/FriendCommand.h"

class FriendController : public Singleton<FriendController>, public GameServerListener {
public:
    void onGetFriendsList() { sendRequest(kFriendList); }
    void onGetAddFriendList() { sendRequest(kFriendRecommend); }
    void onSearchFriend(const std::string& key) { sendRequest(kFriendSearch, {{"key", key}}); }
    void onRequestFriendList() { sendRequest(kFriendRequests); }
    void onOneKeySendPower() { sendRequest(kFriendGiveAll); }
    void onOneKeyGetPower() { sendRequest(kFriendTakeAll); }

    // The replies to these don't say whom or what they are about. So each tells the model, and is not sent
    // while the controller is busy with another.
    void onSendPower(int friendId) { sendAbout(kFriendGive, friendId); }
    void onGetPower(int friendId) { sendAbout(kFriendTake, friendId); }
    void onAddFriend(int friendId) { sendAbout(kFriendAsk, friendId); }
    void onDeleteFriend(int friendId) { sendAbout(kFriendDelete, friendId); }
    void onApplyFriend(FriendAnswer fResult, int friendId);
    void onOneKeyApplyFriend(FriendAnswerAll type);

private:
    friend class Singleton<FriendController>;
    FriendController();

    static bool isBusy();
    void sendAbout(FriendCommand command, int friendId);
};
