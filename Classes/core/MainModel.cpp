#include "core/MainModel.h"

#include <utility>

MainModel* MainModel::mInstance = nullptr;

MainModel* MainModel::getInstance() {
    if (!mInstance) mInstance = new MainModel;
    return mInstance;
}

void MainModel::destroyInstance() {
    delete std::exchange(mInstance, nullptr);
}
