#include "modes/arena/PVP_PLAYER_DATA.h"

#include "core/JsonRead.h"

std::vector<matrixData> readMatrixIds(const Json::Value& player) {
    std::vector<matrixData> cells;
    for (auto& cell : json::getArray(player, "matrixIds"))
        cells.push_back({json::getInt(cell, "id"), json::getInt(cell, "stars")});
    return cells;
}
