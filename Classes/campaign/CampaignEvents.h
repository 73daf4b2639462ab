/// What the campaign's models tell its screens. The data of an event lives as long as the call.
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "campaign/CampaignRecords.h"

enum OBS_PARAM_TYPE_CM : int {
    // ChapterModel
    CM_CHAPTER_STORY = 0,   ///< tagUI_CHAPTER_STORY_PARAM
    CM_CHAPTER_DETAIL = 1,  ///< tagUI_CHAPTER_DETAIL_PARAM
    CM_BARRIER_LIST = 2,    ///< tagUI_BARRIER_LIST_PARAM
    CM_BARRIER_LEVEL = 4,   ///< BARRIER_LEVEL, the one to show
    CM_SWEEP_STATE = 5,     ///< tagSweepState
    CM_SWEEP_RESULT = 6,    ///< std::vector<tagSweepSettlement>, all so far
    CM_STAR_REWARD = 7,     ///< tagUI_STAR_REWARD_PARAM
    CM_STAR_REWARDED = 8,   ///< int, the box that was claimed just now
    // BarrierModel
    CM_BARRIER_INFO = 3,  ///< tagUI_BARRIER_INFO_PARAM
    // ActivityModel
    CM_ACTIVITY_LIST = 9,     ///< std::vector<tagUI_ACTIVITY_NODE_PARAM>
    CM_ACTIVITY_STATE = 10,   ///< tagActivityState, the one that changed
    CM_ACTIVITY_BOUGHT = 11,  ///< std::string, empty
    CM_ACTIVITY_SWEPT = 12,   ///< ItemAmounts, what the sweep brought
};

/// The chapter map; all by chapter.
struct tagUI_CHAPTER_STORY_PARAM {
    int curChapter = -1;
    std::map<int, std::array<int, 2>> stars;  ///< won, and to be won
    std::map<int, bool> boxReady;             ///< a star box can be claimed
};

struct tagUI_CHAPTER_DETAIL_PARAM {
    int chapterId = -1;
    std::string name;
    int coin = 0;
    int power = 0;
    BARRIER_LEVEL topLevel = BARRIER_NORMAL;
    bool newLevel = false;  ///< a difficulty has opened that the player hasn't looked at
    BARRIER_LEVEL openLevel = BARRIER_NORMAL;
};

struct tagUI_STAR_REWARD_PARAM {
    int chapterId = -1;
    int stars = 0;
    int maxStars = 0;
};

struct tagUI_BARRIER_PARAM {
    int chapterId = -1;
    int barrierId = -1;
    BARRIER_LEVEL level = BARRIER_NORMAL;
    std::string name;
    bool hasBoss = false;
    int bossShow = 0;
    int resId = 0;
    int star = 0;
    ItemAmounts rewardFirst;
    bool opened = false;
};

struct tagUI_BARRIER_LIST_PARAM {
    int chapterId = -1;
    BARRIER_LEVEL topLevel = BARRIER_NORMAL;  ///< the highest that is open
    BARRIER_LEVEL level = BARRIER_NORMAL;     ///< the one shown
    int scrollTo = -1;
    int select = -1;
    int reveal = -1;  ///< opened just now
    std::vector<tagUI_BARRIER_PARAM> barriers;
};

struct tagUI_BARRIER_INFO_PARAM {
    bool hasRecord = false;
    int id = -1;
    std::string label;
    int type = BARRIER_NONE;
    int power = 0;  ///< the player's stamina
    int cost = 0;
    int coin = 0;
    int exp = 0;
    int daycount = 0;
    int time = 0;  ///< battles a day
    int star = 0;
    std::string des;
    int bossShow = 0;
    std::map<int, std::array<int, 2>> drops;  ///< icon and quality by item
};

/// The card of an activity dungeon.
struct tagUI_ACTIVITY_NODE_PARAM {
    int activityId = -1;
    int type = ACTIVITY_HEROES;
    std::vector<int> monsters;
    std::vector<int> rewards;
    int usable = 0;  ///< battles left today
    int total = 0;
};
