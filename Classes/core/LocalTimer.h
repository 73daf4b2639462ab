/// The server's clock: set at the role login, ticking every second from then on, with three kinds of
/// listeners. They leave by themselves when they die.
///
/// Its days and hours are those of the device's time zone, as players and server share one.
#pragma once

#include <cstdint>

#include "core/Listeners.h"
#include "engine/base/Ref.h"

/// Hears when the hour of the day changes.
class HourListener : public ListenerBase {
public:
    virtual void hourTick(int hour) = 0;

protected:
    ~HourListener() = default;
};

/// Hears the seconds go by until its end time, the step over it included.
class TimeLocalListener : public ListenerBase {
public:
    virtual void timeTick(int seconds) = 0;
    int32_t endTime = 0;  ///< server time, Unix seconds

protected:
    ~TimeLocalListener() = default;
};

/// Is called once, when its time has come.
class TimeStampListener : public ListenerBase {
public:
    virtual void timeOut() = 0;
    int32_t timeStamp = 0;  ///< server time, Unix seconds

protected:
    ~TimeStampListener() = default;
};

class LocalTimer : public engine::Ref {
public:
    static LocalTimer* getInstance();
    static void destroyInstance();
    /// Whether there is one: whoever leaves its lists while the game is torn down must not make a new one.
    static bool exists() { return mInstance != nullptr; }

    /// Takes the server's time and ticks every second of real time, whatever the battle's pace.
    void startTimer(long serverTime);
    void stopTimer();
    int32_t getCurServerTime() const { return mCurrent; }
    /// Whether the day has reached this hour.
    bool isTimeOut(int hour) const;
    /// Whether this time, in Unix seconds, belongs to the same day as now.
    bool isToday(int64_t time) const;

    void addHourListener(HourListener* listener);
    void removeHourListener(HourListener* listener);
    bool isHourListenerExist(HourListener* listener) const;
    void addTimeStampListener(TimeStampListener* listener);
    void removeTimeStampListener(TimeStampListener* listener);
    bool isTimeStampListenerExist(TimeStampListener* listener) const;
    void addLocalTimerListener(TimeLocalListener* listener);
    void removeLocalTimerListener(TimeLocalListener* listener);
    bool isLocalTimerListenerExist(TimeLocalListener* listener) const;

private:
    LocalTimer() = default;
    ~LocalTimer() override;
    void updateTime();

    static LocalTimer* mInstance;

    Listeners<HourListener> mHourListeners;
    Listeners<TimeStampListener> mTimeStampListeners;
    Listeners<TimeLocalListener> mTimeLocalListeners;
    int32_t mServerAtStart = 0;
    int32_t mDeviceAtStart = 0;
    int32_t mPrevious = 0;
    int32_t mCurrent = 0;
};
