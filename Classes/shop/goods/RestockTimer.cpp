#include "shop/goods/RestockTimer.h"

#include <utility>

#include "core/MainModel.h"

void RestockTimer::start(int seconds) {
    mClock.stop();
    if (std::exchange(mHadNoSeconds, seconds <= 0) && seconds <= 0) return;
    mClock.start(seconds);
}

void RestockTimer::hurry() {
    if (mClock.isRunning()) mClock.start(1);
}

void RestockTimer::tick(int seconds) {
    mOnSecond(seconds);
    const bool loggedIn = MainModel::exists() && MainModel::getInstance()->getMainParam().id != 0;
    if (seconds == 0 && loggedIn) mOnEnd();
}
