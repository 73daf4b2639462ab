#include "shop/TakeCardModel.h"

#include <utility>

TakeCardModel* TakeCardModel::mInstance = nullptr;

TakeCardModel* TakeCardModel::getInstance() {
    if (!mInstance) mInstance = new TakeCardModel;
    return mInstance;
}

void TakeCardModel::destroyInstance() {
    delete std::exchange(mInstance, nullptr);
}
