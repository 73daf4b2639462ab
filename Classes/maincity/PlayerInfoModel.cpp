#include "maincity/PlayerInfoModel.h"

#include <utility>

PlayerInfoModel* PlayerInfoModel::mInstance = nullptr;

PlayerInfoModel* PlayerInfoModel::getInstance() {
    if (!mInstance) mInstance = new PlayerInfoModel;
    return mInstance;
}

void PlayerInfoModel::destroyInstance() {
    delete std::exchange(mInstance, nullptr);
}
