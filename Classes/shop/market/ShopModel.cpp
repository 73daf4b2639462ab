#include "shop/market/ShopModel.h"

#include "core/ClampToInt.h"

void ShopModel::setLocalTime() {
    if (mFreeChouTime > 0) {
        LocalTimer* clock = LocalTimer::getInstance();
        timeStamp = clampToInt(int64_t{clock->getCurServerTime()} + mFreeChouTime);
        clock->addTimeStampListener(this);
    }
    if (mFreshCount > 0 || mIsFree) notify(10087);
}

void ShopModel::timeOut() {
    mIsFree = mIsShowFlag = true;
    notify(10087);
}
