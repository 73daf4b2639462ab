/*
 * Reckons the server's time as the device clock plus a difference fixed in startTimer, and tells
 * three lists of listeners when the second changes. The scheduler calls updateTime, which stores
 * the new time before it calls anyone, so a listener that asks for the time gets the new one. Hour
 * listeners come first, then those with an end time, then the time stamps. Until startTimer has
 * run, the clock stands at 0.
 */
#include "core/LocalTimer.h"

#include <ctime>

#include "engine/base/Clock.h"
#include "engine/scene/Director.h"

namespace {

const char* const kTimer = "LocalTimer::startTimer";

tm partsOf(time_t unixSeconds) {
    tm parts{};
    localtime_r(&unixSeconds, &parts);
    return parts;
}

int hourOfDay(int32_t unixSeconds) {
    return partsOf(unixSeconds).tm_hour;
}

int32_t deviceTime() {
    return static_cast<int32_t>(engine::Clock::wallSeconds());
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
    // The pointer is null before the release, so whatever asks exists() during the destruction
    // hears no.
    std::exchange(mInstance, nullptr)->release();
}

LocalTimer::~LocalTimer() {
    stopTimer();
}

void LocalTimer::startTimer(long serverTime) {
    // Previous and current start out equal, so the jump to a new server time isn't told as a step.
    mServerAtStart = mPrevious = mCurrent = static_cast<int32_t>(serverTime);
    mDeviceAtStart = deviceTime();
    // Ahead of the connection: after an absence, the time that has passed is counted before a reply brings what
    // holds now.
    engine::Director::getInstance().getScheduler().schedule(this, kTimer, [this](float) { updateTime(); },
                                                            {.realTime = true, .withActions = true});
}

void LocalTimer::stopTimer() {
    engine::Director::getInstance().getScheduler().unschedule(this, kTimer);
}

bool LocalTimer::isTimeOut(int hour) const {
    return hourOfDay(mCurrent) >= hour;
}

bool LocalTimer::isToday(int64_t time) const {
    // The day of the year alone would match the same day of another year.
    const tm day = partsOf(time), today = partsOf(mCurrent);
    return day.tm_yday == today.tm_yday && day.tm_year == today.tm_year;
}

void LocalTimer::updateTime() {
    // Started at server time 1000 and device time 940, a device time of 945 gives 1005.
    const int32_t now = deviceTime() + (mServerAtStart - mDeviceAtStart);
    if (now == mCurrent) return;
    mPrevious = mCurrent;
    mCurrent = now;
    // Every listener may take itself or others off its list while it is called.
    const int32_t previous = mPrevious, current = mCurrent;

    // A step from 9 to 12 o'clock makes one call, hourTick(12), not three.
    if (int hour = hourOfDay(current); hour != hourOfDay(previous))
        mHourListeners.forEach([&](HourListener& listener) { listener.hourTick(hour); });

    mTimeLocalListeners.forEach([&](TimeLocalListener& listener) {
        TimeLocalListener* const address = &listener;
        // A game that comes back from the background steps over end times: that step still counts.
        if (bool overBefore = listener.endTime < current && listener.endTime <= previous; !overBefore)
            listener.timeTick(current - previous);
        // The tick may have destroyed the listener, so the list is asked by address before endTime
        // is read. With an endTime of 100, a step from 95 to 103 ticks 8 and then removes it; at
        // exactly 100 it stays until the next second.
        if (mTimeLocalListeners.has(address) && listener.endTime < current) removeLocalTimerListener(address);
    });

    mTimeStampListeners.forEach([&](TimeStampListener& listener) {
        if (listener.timeStamp > current) return;
        // Taken off before the call, so that timeOut() can set a new timeStamp and add itself
        // again. Its new entry waits for the next round.
        removeTimeStampListener(&listener);
        listener.timeOut();
    });
}

void LocalTimer::addHourListener(HourListener* listener) {
    mHourListeners.add(listener);
}

void LocalTimer::removeHourListener(HourListener* listener) {
    mHourListeners.remove(listener);
}

bool LocalTimer::isHourListenerExist(HourListener* listener) const {
    return mHourListeners.has(listener);
}

void LocalTimer::addTimeStampListener(TimeStampListener* listener) {
    mTimeStampListeners.add(listener);
}

void LocalTimer::removeTimeStampListener(TimeStampListener* listener) {
    mTimeStampListeners.remove(listener);
}

bool LocalTimer::isTimeStampListenerExist(TimeStampListener* listener) const {
    return mTimeStampListeners.has(listener);
}

// A listener whose endTime isn't later than the current time gets no tick: the next second just
// takes it off.
void LocalTimer::addLocalTimerListener(TimeLocalListener* listener) {
    mTimeLocalListeners.add(listener);
}

void LocalTimer::removeLocalTimerListener(TimeLocalListener* listener) {
    mTimeLocalListeners.remove(listener);
}

bool LocalTimer::isLocalTimerListenerExist(TimeLocalListener* listener) const {
    return mTimeLocalListeners.has(listener);
}
