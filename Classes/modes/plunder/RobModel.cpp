#include "modes/plunder/RobModel.h"

#include "core/tables/DataManager.h"

int RobModel::getRobCostEnergy() {
    constexpr int kEnergyCostRow = 10038;
    return DataManager::getInstance()->getSystemNumber(kEnergyCostRow);
}

void RobModel::onCountDown(int seconds) {
    notify(ROB_COUNT_DOWN, &seconds);
}
