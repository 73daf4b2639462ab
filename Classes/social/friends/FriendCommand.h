/// The numbers of the friends' requests, and what their members can say.
#pragma once

enum FriendCommand {
    kFriendList = 20005,
    kFriendGive = 20006,
    kFriendGiveAll = 20007,
    kFriendAsk = 20008,
    kFriendDelete = 20009,
    kFriendTakeAll = 20010,
    kFriendRecommend = 20011,
    kFriendSearch = 20012,
    kFriendRequests = 20013,
    kFriendTake = 20014,
    kFriendAnswerAll = 20015,
    kFriendNews = 20020,  ///< pushed
    kFriendAnswer = 20021,
};

/// The "flg" of kFriendNews.
enum FriendNews { kNewsOfGift = 1, kNewsOfRequest = 2 };
/// The "fResult" of kFriendAnswer.
enum FriendAnswer { kFriendRefused = 0, kFriendAgreed = 1 };
/// The "type" of kFriendAnswerAll.
enum FriendAnswerAll { kAllFriendsAgreed = 1, kAllFriendsRefused = 2 };
