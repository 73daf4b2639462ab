#include "shop/FirstRechargeModel.h"

#include <utility>

FirstRechargeModel* FirstRechargeModel::mInstance = nullptr;

FirstRechargeModel* FirstRechargeModel::getInstance() {
    if (!mInstance) mInstance = new FirstRechargeModel;
    return mInstance;
}

void FirstRechargeModel::destroyInstance() {
    delete std::exchange(mInstance, nullptr);
}
