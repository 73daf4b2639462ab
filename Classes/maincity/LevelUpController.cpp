#include "maincity/LevelUpController.h"

#include <utility>

#include "core/MainModel.h"
#include "core/SocketCommunicator.h"

LevelUpController* LevelUpController::mInstance = nullptr;

LevelUpController* LevelUpController::getInstance() {
    if (!mInstance) mInstance = new LevelUpController;
    return mInstance;
}

void LevelUpController::destroyInstance() {
    delete std::exchange(mInstance, nullptr);
}

LevelUpController::LevelUpController() {
    SocketCommunicator::getInstance()->addListener(this);
}

LevelUpController::~LevelUpController() {
    SocketCommunicator::getInstance()->removeListener(this);
}

void LevelUpController::confirmLevelUp(int level) {
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    mPending = {level, role.energy, role.power, role.energy, role.power};
}

void LevelUpController::onRecvMessage(int, const char*) {}
