#include "shop/market/ShopBase.h"

#include "shop/DailyPrice.h"

int ShopBase::getMoney() const {
    return MainModel::getInstance()->getMainParam().*mMoney;
}

int ShopBase::getRefreshTimes() const {
    return mRefreshes ? MainModel::getInstance()->getTradingStatus().*mRefreshes : 0;
}

void ShopBase::updateRefreshTimes() {
    if (!mRefreshes) return;
    MainModel* role = MainModel::getInstance();
    ++(role->getTradingStatus().*mRefreshes);
    role->notifyObservers(nullptr);
}

int ShopBase::getRefreshCost() const {
    return DailyPrice::next(mSysId, getRefreshTimes());
}

bool ShopBase::checkRefreshCost() const {
    return !DailyPrice::list(mSysId).empty() && getMoney() >= getRefreshCost();
}
