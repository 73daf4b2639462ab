#include "shop/goods/RestockTimer.h"

#include <algorithm>
#include <utility>

#include "core/MainModel.h"
#include "engine/scene/Director.h"

namespace {

constexpr char kKey[] = "RestockTimer::tick";

}  // namespace

void RestockTimer::start(int seconds) {
    stop();
    mSeconds = std::max(seconds, 0);
    if (std::exchange(mHadNoSeconds, seconds <= 0) && seconds <= 0) return;
    engine::Director::getInstance().getScheduler().schedule(this, kKey, [this](float) { tick(); },
                                                            {.interval = 1, .delay = 0.1f, .realTime = true});
}

void RestockTimer::stop() {
    engine::Director::getInstance().getScheduler().unschedule(this, kKey);
}

void RestockTimer::tick() {
    mOnSecond(mSeconds);
    if (mSeconds > 0) {
        --mSeconds;
        return;
    }
    stop();
    const bool loggedIn = MainModel::exists() && MainModel::getInstance()->getMainParam().id != 0;
    if (loggedIn) mOnEnd();
}
