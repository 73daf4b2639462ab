/// The records and events of the affection module.
#pragma once

#include <array>
#include <vector>

#include "Utils/ItemCount.h"

/// Attack, hit points, physical and magic defence. The server counts them from 1.
inline constexpr int kLoveBonuses = 4;

struct LOVE_HERO_INFO {
    int petId = 0;  ///< the hero's template; the player needn't own him
    int sort = 0;
    int lastLevel = 0;  ///< a level-up is due while it is below `level`
    int level = 0;
    int goodWill = 0;  ///< within the level
    int friendShip = 0;
    int loveType = 0;
    int lastLoveType = 0;
    int playCount = 0;
    bool guessTyp = false;  ///< he is one of today's partners in guessing
    int guessCount = 0;
    int guessRcount = 0;                    ///< guesses won
    std::vector<int> guessReward;           ///< the boxes claimed
    std::array<int, kLoveBonuses> types{};  ///< his rows of "LOVE_ATTRIBUTE.d"

    bool isUnlocked() const { return loveType >= 1; }
};

struct LOVE_GIFT_INFO {
    int templateId = 0;
    int amount = 0;
    int resCount = 0;  ///< may still be bought today; -1 without limit
    int price = 0;
};

using SEND_GIFT_REWARD = ItemCount;

struct PLAY_MAP {
    enum { kUnplayed, kFound, kFailed };
    int id = 0;
    int flg = kUnplayed;
};

enum FINGER_ENTER_TYPE { FINGER_ROCK = 1, FINGER_SCISSORS = 2, FINGER_PAPER = 3 };
enum FINGER_ENTER_TYPE_RESULT { FINGER_WIN = 1, FINGER_LOSS = 2, FINGER_DRAW = 3 };

enum LOVE_EVENT_TYPE {
    LOVE_EVENT_REFUSED = 0,  ///< data: the command, a const int
    LOVE_EVENT_HERO_LIST,
    LOVE_EVENT_SEND_GIFT,
    LOVE_EVENT_BUY_GIFT,
    LOVE_EVENT_FINGER_GUESS,
    LOVE_EVENT_PLAY_MAP,
    LOVE_EVENT_CHOOSE_MAP,
    LOVE_EVENT_MAP_EVENT,
    LOVE_EVENT_GUESS_COUNT_INFO,
    LOVE_EVENT_GUESS_COUNT_BUY,
    LOVE_EVENT_ADD_ATTRIBUTE,
    LOVE_EVENT_RESET_ATTRIBUTE,
    LOVE_EVENT_CHANGE_GUESS,
    LOVE_EVENT_GUESS_PRIZE,
};
