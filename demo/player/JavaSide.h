/// Stands in for the application's Java side where there is none: the activity that looks for updates, and the
/// channel SDK that knows the player's account.
#pragma once

#include <string>
#include <vector>

class JavaSide {
public:
    JavaSide();
    ~JavaSide();
    JavaSide(const JavaSide&) = delete;
    JavaSide& operator=(const JavaSide&) = delete;

    // What it answers; a test may change it at any time.
    int userId = 1001;           ///< the account that is logged in next
    bool refusesLogin = false;   ///< the player closes the login window, or mistypes
    std::string updateResult = "0";  ///< of the update check; "4" keeps the login waiting

    // What the player does in the SDK's own windows.
    void switchAccount(int newUserId);
    void logOut();

    /// The channel SDK's methods that were called, in order.
    const std::vector<std::string>& getSdkCalls() const { return mSdkCalls; }

private:
    void answerSdk(const std::string& envelope);
    void tellLogin();

    std::vector<std::string> mSdkCalls;
    bool mLoggedIn = false;
};
