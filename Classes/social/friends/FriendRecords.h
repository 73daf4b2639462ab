/// The players of the friends window's lists.
#pragma once

#include <string>

/// What every row shows of a player.
struct FriendCard {
    int id = 0;
    int resId = 0;
    std::string nickname;
    int totalAtk = 0;
    int level = 0;
};

struct FRIEND_INFO : FriendCard {
    bool sendTyp = false;  ///< he can still be given stamina today
    bool getTyp = false;   ///< stamina from him waits to be taken
    bool online = false;
};

/// Somebody who is recommended, was found, or asks to be a friend.
struct ADD_FRIEND_INFO : FriendCard {
    bool canAdd = true;  ///< until a request to him has gone through
};
