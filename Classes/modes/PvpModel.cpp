#include "modes/PvpModel.h"

#include <utility>

PvpModel* PvpModel::mInstance = nullptr;

PvpModel* PvpModel::getInstance() {
    if (!mInstance) mInstance = new PvpModel;
    return mInstance;
}

void PvpModel::destroyInstance() {
    delete std::exchange(mInstance, nullptr);
}
