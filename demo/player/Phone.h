/// The phone around the game, where there is none: answers what the game asks of its Java side, such as the
/// update check, the store's login and its payments (StoreSheet.h). A test can make it refuse, log out or
/// switch the account.
#pragma once

#include <string>

class Phone {
public:
    Phone();
    ~Phone();
    Phone(const Phone&) = delete;
    Phone& operator=(const Phone&) = delete;

    int userId = 10001;  ///< who plays, as the store knows him
    bool refusesLogin = false;
    bool confirmsLogout = false;     ///< answers the game's own logout with "OnLogout", as some stores do
    std::string updateResult = "0";  ///< of the update check; "4" keeps the game from going on

    // What the player does in the store's own windows.
    void logOut();
    void switchAccount(int newUserId);

    int getLoginCount() const { return mLogins; }

private:
    void answerStore(const std::string& envelope);
    void reportLogin(bool switched);

    int mLogins = 0;
    bool mLoggedIn = false;
};
