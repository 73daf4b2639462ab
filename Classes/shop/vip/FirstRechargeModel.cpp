/*
 * Reads the reward once from the tool system table; without its row the list stays empty.
 */
#include "shop/vip/FirstRechargeModel.h"

#include "core/tables/DataManager.h"

FirstRechargeModel::FirstRechargeModel() {
    constexpr int kRewardRow = 10107;
    if (const RowData* row = DataManager::getInstance()->searchToolSystemById(kRewardRow))
        mRewards = parseItemCounts(row->getStringData("value"));
}
