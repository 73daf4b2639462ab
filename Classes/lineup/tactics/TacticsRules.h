/// What feeding a row would bring, and what keeps a tactics from being used or refined.
#pragma once

#include <array>

#include "lineup/tactics/TacticsTypes.h"

/// The item ids of what is to be fed, one for each piece.
using RowMaterials = std::vector<int>;

/// The first stack of that item in the backpack.
int getOwnedMaterial(int itemId);
/// The row materials that the player has, in the order of their price list.
std::vector<rowUpMaterial> getOwnedRowMaterials();
/// The first pieces of these, as many as there are slots.
RowMaterials pickRowMaterials();
/// As a request lists them.
std::vector<rowUpMaterial> countRowMaterials(const RowMaterials& materials);
int getMaterialExp(const RowMaterials& materials);
int getMaterialPrice(const RowMaterials& materials);

/// Health, attack and the two defences.
using RowValues = std::array<int, 4>;
RowValues getRowValues(const curRowData& row);

struct RowForecast {
    int levels = 0;
    RowValues gains{};  ///< those of the next level, times the levels
};
RowForecast forecastRow(const curRowData& row, int addedExp);

/// Its own material and the common one together.
int getRefineMaterial(const tacticsData& tactics);
/// What the player is told; null when it may be done.
const char* whyNotUse(const tacticsData& tactics);
const char* whyNotRefine(const tacticsData& tactics);

/// "7.50"
std::string writePercent(float share);
/// "7.50% 命中"
std::string writeBonus(const tacticsData& tactics, float share);
/// "三阶"
std::string writeGrade(const tacticsData& tactics);
