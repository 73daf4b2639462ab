/*
 * Turns a leaderboard reply into the stored board of its type, replacing the rows and the player's
 * own standing together, and then notifies the observers. Guild replies use other keys than player
 * replies, but end up in the same structs.
 */
#include "maincity/ranking/RankTopModel.h"

#include "core/JsonRead.h"

namespace {

// For a guild, `nickname` takes the leader and `group` the guild's own name.
rankTopInfo readRow(const Json::Value& entry, int rank, bool guild) {
    return {.rank = rank,
            .resId = json::getInt(entry, guild ? "resId" : "petResId"),
            .nickname = json::getString(entry, guild ? "leader" : "nickname"),
            .group = json::getString(entry, guild ? "name" : "group"),
            .level = json::getInt(entry, "level"),
            .totalAtk = json::getInt(entry, "totalAtk"),
            .id = json::getInt(entry, guild ? "id" : "characterId"),
            .vipLevel = json::getInt(entry, "vipLevel"),
            .matrixIds = readMatrixIds(entry)};
}

}  // namespace

void RankTopModel::initFromSvr(const Json::Value& data) {
    const int type = json::getInt(data, "type");
    // Unknown types are dropped here, because `indexOf` would file them under the guilds.
    if (type < RANK_LEVEL || type > RANK_GUILD) return;
    const bool guild = type == RANK_GUILD;
    Board& board = mBoards[indexOf(type)];
    board.mine = {json::getInt(data, guild ? "orderNum" : "myTopId"),
                  json::getInt(data, guild ? "totalAtk" : "myTotalAtk")};
    // He has but one battle power: the later word holds for both its boards.
    if (type == RANK_POWER || type == RANK_POWER_2)
        mBoards[indexOf(RANK_POWER)].mine.value = mBoards[indexOf(RANK_POWER_2)].mine.value =
            board.mine.value;

    // Rank is the position in the reply: the first entry finds 0 rows stored and gets rank 1.
    board.rows.clear();
    for (const Json::Value& entry : json::getArray(data, "topInfo"))
        board.rows.push_back(readRow(entry, static_cast<int>(board.rows.size()) + 1, guild));

    if (type == RANK_LEVEL) mHasLevelBoard = true;
    if (mHasLevelBoard) notify(kRankTopList);
}
