/*
 * Counts the open fate slots of both kinds by comparing the player's levels with the thresholds in
 * two system number rows.
 */
#include "hero/fate/FateSlots.h"

#include <algorithm>

#include "core/MainModel.h"
#include "core/tables/SystemNumbers.h"
#include "hero/HeroModel.h"

namespace {

constexpr int kLevelsRow = 10047, kVipLevelsRow = 10048;

int getCanTiedFatesCount(int reached, int systemRow) {
    const std::vector<int> needed = getSystemNumbers(systemRow);
    // With thresholds 10, 20, 30 and 40, level 25 opens two slots.
    const auto open = std::ranges::count_if(needed, [reached](int level) { return level <= reached; });
    return std::min(static_cast<int>(open), FateSlots::kOfAKind);
}

}  // namespace

FateSlots FateSlots::current() {
    return {getCanTiedFatesCount(HeroModel::getInstance()->getMainHeroLevel(), kLevelsRow),
            getCanTiedFatesCount(MainModel::getInstance()->getMainParam().vipLevel, kVipLevelsRow)};
}
