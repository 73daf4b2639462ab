/// The player's friends and those who might become some, the latest lines of the chat, and the rolling notices.
#pragma once

#include <json/value.h>

#include <ctime>
#include <deque>
#include <vector>

#include "core/LoadedFlag.h"
#include "core/Observer.h"
#include "core/Singleton.h"
#include "engine/base/Geometry.h"
#include "social/chat/ChatRecords.h"
#include "social/friends/FriendRecords.h"

enum FRIEND_EVENT_TYPE {
    kFriendsListed,
    kFriendsRecommended,
    kFriendGiven,
    kFriendTaken,
    kFriendsAllGiven,
    kFriendsAllTaken,
    kFriendAsked,
    kFriendsFound,
    kFriendRequestsListed,
    kFriendAnswered,
    kFriendsAllAnswered,
    kFriendDeleted,
    kFriendNewsCame,
};

class FriendModel : public Singleton<FriendModel>, public Observable {
public:
    enum AddSource { kRecommended, kSearchResults };
    enum AnswerType { kRefuseOne, kAgreeOne, kRefuseAll, kAgreeAll };
    using Players = std::vector<ADD_FRIEND_INFO>;
    using Lines = std::deque<CHAT_CONTENT>;

    // --- Friends.

    const std::vector<FRIEND_INFO>& getFriends() const { return mFriends; }  ///< online first, then by level
    bool getFriend(int id, FRIEND_INFO& out) const;
    const Players& getCandidates(AddSource source) const { return mCandidates[source]; }
    const Players& getRequests() const { return mRequests; }
    int getMaxFriends() const { return mMaxFriends; }
    bool isFull() const { return std::ssize(mFriends) >= mMaxFriends; }
    int getGiftPower() const { return mGiftPower; }  ///< the stamina taken from gifts today
    int getMaxPower() const { return mMaxPower; }

    // What the red dots go by.
    bool requestsLoaded() const { return mRequestsLoaded; }
    bool hasGiftPush() const { return mHasGiftPush; }
    bool hasRequestPush() const { return mHasRequestPush; }
    void setHasGiftPush(bool has) { mHasGiftPush = has; }
    void setHasRequestPush(bool has) { mHasRequestPush = has; }

    // Replies don't say what they are about: the model is told before the request goes out.
    void setTargetId(int id) { mTargetId = id; }
    void setAddSource(AddSource source) { mAddSource = source; }
    void setAnswerType(AnswerType type) { mAnswerType = type; }
    AddSource getAddSource() const { return mAddSource; }
    AnswerType getAnswerType() const { return mAnswerType; }

    // Each takes the "data" of a reply, and raises one event.
    void parseGetFriendsInfoData(const Json::Value& data);
    void parseAddFriendListData(const Json::Value& data);
    void parseSearchFriendData(const Json::Value& data);
    void parseApplyFriendListData(const Json::Value& data);
    void parseAddFriendData(const Json::Value& data);
    void parseApplyFriendData(const Json::Value& data);
    void parseOnekeyApplyFriendData(const Json::Value& data);
    void parseDeleteFriendData(const Json::Value& data);
    void parseSendPowerData(const Json::Value& data);
    void parseOneKeySendData(const Json::Value& data);
    void parseGetPowerData(const Json::Value& data);
    void parseOneKeyGetData(const Json::Value& data);
    void parsTuiSongData(const Json::Value& data);

    // --- Chat (chat/FriendModelChat.cpp).

    // Each takes a line whose text is the bare message, makes it plain text and puts its sender before it.
    void addPublicChatMessage(const CHAT_CONTENT& said);
    void addPrivateChatMessage(const CHAT_CONTENT& said);
    void addGroupChatMessage(const CHAT_CONTENT& said);
    /// The oldest first. The world's channel has the lines of all kinds.
    const Lines& getChatMessagesByType(int type) const { return mChannels[channelOf(type)]; }
    void markChatMessagesRead(int type);
    bool getHavePrivateChatMessagesNotRead() const;

    void setchatMessageDisWidth(float width);  ///< measures the stored lines anew
    float getchatMessageDisWidth() const { return mChatMessageDisWidth; }
    int getChatMessageDisHeight(const CHAT_CONTENT& line, int& firstLineBytes) const;

    void addSysNotice(SysNotice notice);
    /// Drops those that are spent or outside their time. Null when none is left; good until the next call.
    const SysNotice* getNextSysNotice();
    void countSysNoticeRoll(int serial);

    static constexpr float kChatFontSize = 24;
    static bool isOwnLine(const CHAT_CONTENT& line);
    /// The pictures between a line's time and its text.
    static std::vector<std::string> getChatIcons(const CHAT_CONTENT& line);
    static engine::Rgb getChatContentColor(int type);
    static std::string getChatTypeIcon(int type);
    static std::string getChatVipIcon(int vip);

    // --- Dates.

    /// The time of day in "2015-03-07 10:20:30".
    static std::string getCurTime(const std::string& dateAndTime);
    /// False when the text is too short for a date.
    static bool getCurTime(const std::string& dateAndTime, int& year, int& month, int& day);
    /// Roughly the days from a to b: every month counts 30.
    static int cmpTime(const std::tm* a, const std::tm* b);

private:
    friend class Singleton<FriendModel>;
    FriendModel() = default;

    void takeGifts(const Json::Value& data);
    static size_t channelOf(int type);
    void storeChatMessage(int channel, CHAT_CONTENT line);

    std::vector<FRIEND_INFO> mFriends;
    Players mCandidates[2];
    Players mRequests;
    int mMaxFriends = 0;
    int mGiftPower = 0;
    int mMaxPower = 0;
    LoadedFlag mRequestsLoaded;
    bool mHasGiftPush = false;
    bool mHasRequestPush = false;
    int mTargetId = 0;
    AddSource mAddSource = kRecommended;
    AnswerType mAnswerType = kRefuseOne;

    Lines mChannels[3];
    float mChatMessageDisWidth = 520;
    std::vector<SysNotice> mNotices;
    int mLastSerial = 0;
};
