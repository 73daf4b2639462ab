/// The player's role as the game server last reported it.
#pragma once

#include <string>

struct tagMainParam {
    std::string name;
    int id = 0;
    int totalPay = 0;
};

class MainModel {
public:
    static MainModel* getInstance();
    static void destroyInstance();

    /// The record itself, to be read and written in place.
    tagMainParam& getMainParam() { return mMainParam; }

private:
    static MainModel* mInstance;

    tagMainParam mMainParam;
};
