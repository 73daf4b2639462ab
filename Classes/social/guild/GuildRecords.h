/// What the player knows of his own guild.
#pragma once

#include <string>
#include <vector>

#include "modes/arena/PVP_PLAYER_DATA.h"

enum postPower : int { kPostNone = 0, kPostLeader = 1, kPostVice = 2, kPostMember = 3 };
enum BuildType : int { kBuildNone = 0, kBuildMain = 1, kBuildShop = 2, kBuildActivity = 3 };
enum DonateType : int { kDonateNone = 0, kDonateOrdinary = 1, kDonateSenior = 2, kDonateSpecial = 3 };
enum JoinType : int { kJoinByApproval = 1, kJoinFreely = 2 };
enum ActivityType : int { kActivityNineBoxes = 1 };

struct MyGroupData {
    int bId = 0;
    int resId = 0;  ///< its emblem, a row of "Emblem.d"
    int level = 0;
    int curDonate = 0;  ///< experience donated today, by all members
    int maxDonate = 0;
    int maxNum = 0;  ///< members
    int curNum = 0;
    int orderNum = 0;  ///< its rank
    std::string name;
    std::string leader;
};

/// A member.
struct PlayerInfo {
    int id = 0;
    int petResId = 0;  ///< his head
    int level = 0;
    int viplevel = 0;
    int giftTotal = 0;  ///< all that he has contributed
    int totalAtk = 0;
    bool onlineflag = false;
    std::string nickname;
    unsigned lastLoginTime = 0;
    postPower position = kPostNone;
    std::vector<matrixData> matrixIds;
};

struct MyInfo {
    int credit = 0;
    int maxTimes = 0;  ///< donations a day
    int curTimes = 0;
    PlayerInfo me;
};

/// An applicant.
struct ProposerInfo {
    int id = 0;
    int level = 0;
    int petResId = 0;
    int viplevel = 0;
    int totalAtk = 0;
    std::string nickname;
};

struct Declaration {
    std::string remark1;  ///< for the members
    std::string remark2;  ///< for everybody else
};

/// By the device's calendar.
struct EventDate {
    int year = 0;
    int month = 0;
    int day = 0;
    bool operator==(const EventDate&) const = default;
};

struct DynamicEvent {
    EventDate date;
    std::string time;
    std::string text;  ///< with markup
};

struct BuildInfo {
    int id = 0;  ///< its row of "Building_Level.d"
    int resId = 0;
    int curExp = 0;
    int levelExp = 0;
    int level = 0;
    int reset = 0;  ///< of the activity building: draws a day
    std::string buildingName;
    std::string current;  ///< what this level gives
    std::string next;
    BuildType type = kBuildNone;

    bool isAtTopLevel() const { return levelExp == -1; }
};

/// A row of "Donate.d".
struct DonateLocalDT {
    int id = 0;
    std::string name;
    int costCoin = 0;
    int costGold = 0;
    int addExp = 0;
    int prestige = 0;
    int contribution = 0;
};

/// A row of "GROUP_ACTIVITY.d".
struct ActivityBuildInfo {
    int res = 0;
    std::string name;
    ActivityType type = kActivityNineBoxes;
    int sort = 0;
    std::vector<int> show;  ///< items that can be won
    std::string tips;
};

struct JoinLimit {
    int level = 0;
    int type = 0;  ///< a JoinType
};

struct NineList {
    int itemId = 0;
    int amount = 0;
};

/// The draw of the nine boxes.
struct GroupActivityData {
    enum Type { kFaceUp = 0, kCovered = 1 };

    std::vector<std::vector<int>> itemBox;  ///< item and amount of each, shuffled
    std::vector<std::vector<NineList>> history;
    std::vector<int> itemShow;
    int heroShow = 0;
    std::vector<int> actList;  ///< the boxes that are open
    int specialitem = 0;
    int price = 0;      ///< of the next box
    int actCount = 0;   ///< sets of boxes begun today
    int dropoutId = 0;  ///< its row of "GROUP_ACTSHOW.d"
    int type = kFaceUp;
    int itemId = 0;  ///< what the last draw gave
    int amount = 0;
    int drawPrice = 0;
};
