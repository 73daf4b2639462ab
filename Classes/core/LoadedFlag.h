/// Whether the answer to what is asked once a login has come. When the account is loaded anew without a logout, all
/// these flags are false again.
#pragma once

class LoadedFlag {
public:
    LoadedFlag& operator=(bool loaded) {
        mRound = loaded ? sRound : 0;
        return *this;
    }
    operator bool() const { return mRound == sRound; }

    static void clearAll() { ++sRound; }

private:
    static inline int sRound = 1;
    int mRound = 0;
};
