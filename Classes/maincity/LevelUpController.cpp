#include "maincity/LevelUpController.h"

#include "core/MainModel.h"

void LevelUpController::confirmLevelUp(int level) {
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    mPending = {level, role.energy, role.power, role.energy, role.power};
}
