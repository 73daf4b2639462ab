// Observers and the server's clock, second by second.
#include <gtest/gtest.h>

#include <cstdlib>

#include "core/LocalTimer.h"
#include "core/Observer.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"

namespace {

constexpr int kStart = 1700002800 - 1700002800 % 3600;  // a full hour in every zone of whole hours

struct Countdown : TimeLocalListener {
    std::vector<int> ticks;
    void timeTick(int seconds) override { ticks.push_back(seconds); }
};

struct Alarm : TimeStampListener {
    int calls = 0;
    void timeOut() override { ++calls; }
};

struct Hours : HourListener {
    std::vector<int> hours;
    void hourTick(int hour) override { hours.push_back(hour); }
};

class ServerClockTest : public testing::Test {
protected:
    ServerClockTest() {
        setenv("TZ", "UTC", 1);
        tzset();
        engine::Clock::takeByHand(5000);  // a device whose clock is far off
        step(0);
        timer->startTimer(kStart);
    }
    ~ServerClockTest() override { LocalTimer::destroyInstance(); }

    void step(double seconds) {
        engine::Clock::step(seconds);
        engine::Director::getInstance().frame(false);
    }

    LocalTimer* timer = LocalTimer::getInstance();
};

TEST_F(ServerClockTest, ADayBeginsAtTheDevicesMidnight) {
    const struct {
        const char* zone;
        int hoursAgo;
        bool isToday;
    } cases[] = {
        {"UTC", 23, true}, {"UTC", 24, false}, {"CST-8", 7, true}, {"CST-8", 8, false}};  // at 23 and 7
    for (auto [zone, hoursAgo, isToday] : cases) {
        setenv("TZ", zone, 1);
        tzset();
        EXPECT_EQ(timer->isToday(kStart - 3600 * hoursAgo), isToday) << zone << ", " << hoursAgo;
    }
}

TEST_F(ServerClockTest, FollowsTheDeviceClockFromItsOffset) {
    EXPECT_EQ(timer->getCurServerTime(), kStart);
    step(0.5);
    EXPECT_EQ(timer->getCurServerTime(), kStart) << "it moves with its ticks";
    step(0.5);
    EXPECT_EQ(timer->getCurServerTime(), kStart + 1);
    engine::Director::getInstance().getScheduler().setTimeScale(3);
    step(1);
    engine::Director::getInstance().getScheduler().setTimeScale(1);
    EXPECT_EQ(timer->getCurServerTime(), kStart + 2) << "whatever the battle's pace";
    EXPECT_EQ(timer->isTimeOut(kStart / 3600 % 24), true);
    EXPECT_EQ(timer->isTimeOut(kStart / 3600 % 24 + 1), false);
}

TEST_F(ServerClockTest, CountdownGetsEveryStepOnceTheLastOneToo) {
    struct Case {
        const char* what;
        int end;
        std::vector<double> steps;
        std::vector<int> ticks;
    } cases[] = {
        {"reached exactly", 2, {1, 1, 1, 1}, {1, 1}},
        {"stepped over by a long sleep", 2, {1, 50000, 1}, {1, 50000}},
        {"already over", -5, {1, 1}, {}},
    };
    for (auto& c : cases) {
        Countdown countdown;
        countdown.endTime = timer->getCurServerTime() + c.end;
        timer->addLocalTimerListener(&countdown);
        for (double seconds : c.steps)
            step(seconds);
        EXPECT_EQ(countdown.ticks, c.ticks) << c.what;
        EXPECT_FALSE(timer->isLocalTimerListenerExist(&countdown)) << c.what;
    }
}

TEST_F(ServerClockTest, CountdownMayGoOnWithALaterEnd) {
    struct Refill : TimeLocalListener {
        int ticks = 0;
        void timeTick(int) override {
            if (++ticks == 1) endTime += 100;
        }
    } refill;
    refill.endTime = kStart + 2;
    timer->addLocalTimerListener(&refill);
    step(10);
    step(1);
    EXPECT_EQ(refill.ticks, 2);
    timer->removeLocalTimerListener(&refill);
}

TEST_F(ServerClockTest, HoursAndAlarms) {
    Hours hours;
    Alarm alarm;
    alarm.timeStamp = kStart - 100;
    timer->addHourListener(&hours);
    timer->addTimeStampListener(&alarm);
    timer->addTimeStampListener(&alarm);
    step(1);
    step(1);
    EXPECT_EQ(alarm.calls, 1);
    EXPECT_TRUE(hours.hours.empty());
    step(3600);
    EXPECT_EQ(hours.hours, std::vector<int>{(kStart / 3600 + 1) % 24});
    timer->removeHourListener(&hours);
}

TEST(ObserverTest, TellsEveryoneOnceInOrder) {
    struct Screen : Observer {
        Screen(std::vector<int>& log, Observable& model) : log(log), model(model) {}
        void updateSelf(void* param) override {
            auto* event = static_cast<ObserverParam*>(param);
            EXPECT_EQ(event->sender, &model);
            log.push_back(event->id);
            if (leaves) model.removeObserver(leaves);
        }
        std::vector<int>& log;
        Observable& model;
        Observer* leaves = nullptr;
    };
    std::vector<int> log;
    Observable model;
    Screen a(log, model), b(log, model);
    model.addObserver(&a);
    model.addObserver(&b);
    model.addObserver(&a);
    model.addObserver(nullptr);
    model.notifyObservers(nullptr);
    EXPECT_EQ(log, (std::vector<int>{-1, -1}));

    log.clear();
    ObserverParam param{nullptr, nullptr, 11007};
    a.leaves = &b;
    model.notifyObservers(&param);
    EXPECT_EQ(log, std::vector<int>{11007}) << "one that has left is not told any more";
}

}  // namespace
