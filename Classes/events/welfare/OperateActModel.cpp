#include "events/welfare/OperateActModel.h"

#include "core/tables/DataManager.h"

void OperateActModel::setBuyMonthCard() {
    constexpr int kMonthCardDaysRow = 10125;
    monthCardBought = true;
    remaday += DataManager::getInstance()->getSystemNumber(kMonthCardDaysRow);
}
