#include "modes/tower/TowerModel.h"

void TowerModel::setBuffTriggered(bool triggered) {
    mBuffTriggered = triggered;
    if (!triggered) offeredBuffs.clear();
}
