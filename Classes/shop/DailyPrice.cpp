#include "shop/DailyPrice.h"

#include <algorithm>
#include <vector>

#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"
#include "shop/vip/VipModel.h"

std::vector<int> DailyPrice::list(int systemRow) {
    RowData* row = DataManager::getInstance()->searchToolSystemById(systemRow);
    std::vector<int> prices;
    if (row) StringFormat::parseCsvStringVec(row->getStringData("value"), prices);
    return prices;
}

int DailyPrice::next(int systemRow, int boughtToday) {
    const std::vector<int> prices = list(systemRow);
    if (prices.empty()) return 0;
    return prices[std::clamp<int>(boughtToday, 0, static_cast<int>(prices.size()) - 1)];
}

int DailyPrice::limit(std::string_view vipColumn) {
    RowData* row =
        DataManager::getInstance()->searchVipDescriptionById(VipModel::getInstance()->getCurVipLv());
    return row ? row->getIntData(vipColumn) : 0;
}

int DailyPrice::nextVip(std::string_view vipColumn, int& limit) {
    const int current = VipModel::getInstance()->getCurVipLv(), now = DailyPrice::limit(vipColumn);
    limit = now;
    for (int level = current + 1;; ++level) {
        RowData* row = DataManager::getInstance()->searchVipDescriptionById(level);
        if (!row) return current;
        limit = row->getIntData(vipColumn);
        if (limit > now) return level;
    }
}
