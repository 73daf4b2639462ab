/*
 * Shifts the engine clock's Unix seconds by the machine's current offset from UTC, so that
 * dividing by a day's length counts local days.
 */
#include "world/Calendar.h"

#include "engine/base/Clock.h"

namespace calendar {

int64_t now() {
    return engine::Clock::wallSeconds();
}

std::tm local() {
    std::time_t second = now();
    std::tm time{};
    localtime_r(&second, &time);
    return time;
}

int64_t localSecond() {
    return now() + local().tm_gmtoff;
}

int today() {
    return static_cast<int>(localSecond() / kDay);
}

int64_t midnight() {
    return int64_t{today()} * kDay - local().tm_gmtoff;
}

}  // namespace calendar
