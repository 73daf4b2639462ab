#include "hero/fate/FateSlots.h"

#include <algorithm>

#include "Utils/StringFormat.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"

namespace {

constexpr int kLevelsRow = 10047, kVipLevelsRow = 10048;

int getCanTiedFatesCount(int reached, int systemRow) {
    std::vector<int> needed;
    if (const RowData* row = DataManager::getInstance()->searchToolSystemById(systemRow))
        StringFormat::parseCsvStringVec(row->getStringData("value"), needed);
    const auto open = std::ranges::count_if(needed, [reached](int level) { return level <= reached; });
    return std::min(static_cast<int>(open), FateSlots::kOfAKind);
}

}  // namespace

FateSlots FateSlots::current() {
    return {getCanTiedFatesCount(HeroModel::getInstance()->getMainHeroLevel(), kLevelsRow),
            getCanTiedFatesCount(MainModel::getInstance()->getMainParam().vipLevel, kVipLevelsRow)};
}
