/// The four leaderboards as the server last sent them, and the player's own place on each.
#pragma once

#include <json/forwards.h>

#include <array>
#include <string>
#include <vector>

#include "core/Observer.h"
#include "core/Singleton.h"
#include "modes/arena/PVP_PLAYER_DATA.h"

enum rankTopType : int { RANK_LEVEL = 1, RANK_POWER = 2, RANK_POWER_2 = 3, RANK_GUILD = 4 };

/// A player, or a guild.
struct rankTopInfo {
    int rank = 0;
    int resId = 0;         ///< his protagonist; its row of "Emblem.d"
    std::string nickname;  ///< of a guild: its leader's
    std::string group;
    int level = 0;
    int totalAtk = 0;
    int id = 0;
    int vipLevel = 0;
    std::vector<matrixData> matrixIds;
};

/// The player's own standing on one board.
struct rankTopMyInfo {
    int place = 0;  ///< 0: not on it
    int value = 0;
};

class RankTopModel : public Singleton<RankTopModel>, public Observable {
public:
    static constexpr int kRankTopList = 12030;  ///< the command, and the only event

    /// Stores one board. Nobody is told until the first of them has come.
    void initFromSvr(const Json::Value& data);

    // Any other type counts as the guilds'.
    const std::vector<rankTopInfo>& getRankTopData(rankTopType type) const {
        return mBoards[indexOf(type)].rows;
    }
    rankTopMyInfo getMyRankInfo(rankTopType type) const { return mBoards[indexOf(type)].mine; }

    /// The board that the screen opens on.
    void setCurRankTopType(rankTopType type) { mCurrent = type; }
    rankTopType getCurRankTopType() const { return mCurrent; }

private:
    struct Board {
        std::vector<rankTopInfo> rows;
        rankTopMyInfo mine;
    };

    friend class Singleton<RankTopModel>;
    RankTopModel() = default;

    static size_t indexOf(int type) {
        return (type >= RANK_LEVEL && type < RANK_GUILD ? type : RANK_GUILD) - 1;
    }

    std::array<Board, 4> mBoards;
    bool mHasLevelBoard = false;
    rankTopType mCurrent = RANK_LEVEL;
};
