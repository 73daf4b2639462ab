#include "core/LocalTimer.h"

#include <algorithm>
#include <ctime>

#include "engine/base/Clock.h"
#include "engine/scene/Director.h"

namespace {

const char* const kTimer = "LocalTimer::startTimer";

int hourOfDay(int32_t unixSeconds) {
    time_t time = unixSeconds;
    tm parts{};
    localtime_r(&time, &parts);
    return parts.tm_hour;
}

int32_t deviceTime() {
    return static_cast<int32_t>(engine::Clock::wallSeconds());
}

template <class T>
bool has(const std::vector<T*>& list, const T* item) {
    return std::find(list.begin(), list.end(), item) != list.end();
}

template <class T>
void add(std::vector<T*>& list, T* item) {
    if (item && !has(list, item)) list.push_back(item);
}

}  // namespace

LocalTimer* LocalTimer::mInstance = nullptr;

LocalTimer* LocalTimer::getInstance() {
    if (!mInstance) mInstance = new LocalTimer;
    return mInstance;
}

void LocalTimer::destroyInstance() {
    if (!mInstance) return;
    mInstance->stopTimer();
    std::exchange(mInstance, nullptr)->release();
}

LocalTimer::~LocalTimer() {
    stopTimer();
}

void LocalTimer::startTimer(long serverTime) {
    mServerAtStart = mPrevious = mCurrent = static_cast<int32_t>(serverTime);
    mDeviceAtStart = deviceTime();
    engine::Director::getInstance().getScheduler().schedule(
        this, kTimer, [this](float seconds) { updateTime(seconds); }, {.interval = 1, .realTime = true});
}

void LocalTimer::stopTimer() {
    engine::Director::getInstance().getScheduler().unschedule(this, kTimer);
}

bool LocalTimer::isTimeOut(int hour) const {
    return hourOfDay(mCurrent) >= hour;
}

void LocalTimer::updateTime(float) {
    mPrevious = mCurrent;
    mCurrent = deviceTime() + (mServerAtStart - mDeviceAtStart);
    // Every listener may take itself or others off its list while it is called.
    const int32_t previous = mPrevious, current = mCurrent;

    if (int hour = hourOfDay(current); hour != hourOfDay(previous))
        for (auto* listener : std::vector(mHourListeners))
            if (has(mHourListeners, listener)) listener->hourTick(hour);

    for (auto* listener : std::vector(mTimeLocalListeners)) {
        if (!has(mTimeLocalListeners, listener)) continue;
        // A game that comes back from the background steps over end times: that step still counts.
        if (bool overBefore = listener->endTime < current && listener->endTime <= previous; !overBefore)
            listener->timeTick(current - previous);
        if (has(mTimeLocalListeners, listener) && listener->endTime < current)
            removeLocalTimerListener(listener);
    }

    for (auto* listener : std::vector(mTimeStampListeners)) {
        if (!has(mTimeStampListeners, listener) || listener->timeStamp > current) continue;
        removeTimeStampListener(listener);
        listener->timeOut();
    }
}

void LocalTimer::addHourListener(HourListener* listener) {
    add(mHourListeners, listener);
}

void LocalTimer::removeHourListener(HourListener* listener) {
    std::erase(mHourListeners, listener);
}

bool LocalTimer::isHourListenerExist(HourListener* listener) const {
    return has(mHourListeners, listener);
}

void LocalTimer::addTimeStampListener(TimeStampListener* listener) {
    add(mTimeStampListeners, listener);
}

void LocalTimer::removeTimeStampListener(TimeStampListener* listener) {
    std::erase(mTimeStampListeners, listener);
}

bool LocalTimer::isTimeStampListenerExist(TimeStampListener* listener) const {
    return has(mTimeStampListeners, listener);
}

void LocalTimer::addLocalTimerListener(TimeLocalListener* listener) {
    add(mTimeLocalListeners, listener);
}

void LocalTimer::removeLocalTimerListener(TimeLocalListener* listener) {
    std::erase(mTimeLocalListeners, listener);
}

bool LocalTimer::isLocalTimerListenerExist(TimeLocalListener* listener) const {
    return has(mTimeLocalListeners, listener);
}
