/// Another player, as the arena and the rankings see him.
#pragma once

#include <json/forwards.h>

#include <string>
#include <vector>

/// One cell of his line-up.
struct matrixData {
    int id = -1;  ///< hero template × 100 + advance level, or a monster's id; negative: empty
    int stars = 0;
};

/// The "matrixIds" of a player in a reply.
std::vector<matrixData> readMatrixIds(const Json::Value& player);

struct PVP_PLAYER_DATA {
    int resID = 0;  ///< his picture
    std::string name;
    std::string group;  ///< his guild's name
    int level = 0;
    int atk = 0;       ///< fighting power
    int pvporder = 0;  ///< rank in the arena; 1 is the best
    int vipLevel = 0;
    std::vector<matrixData> matrixIds;  ///< in the order of the cells
    int id = 0;                         ///< negative: no player but a line-up of monsters
};
