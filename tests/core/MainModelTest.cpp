// The player's resources: replies that change them, and stamina that comes back by itself.
#include "core/MainModel.h"

#include <gtest/gtest.h>

#include <utility>

#include "core/JsonRead.h"
#include "core/tables/DataManager.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "engine/system/JavaCalls.h"
#include "maincity/profile/PlayerInfoModel.h"

namespace {

constexpr int kNow = 1700000000;

class MainModelTest : public testing::Test, public Observer {
protected:
    // The empty step brings the frame timing up to the clock taken by hand. The intervals are 300
    // seconds for a point of stamina and 600 for one of energy.
    MainModelTest() {
        engine::Clock::takeByHand(kNow);
        step(0);
        DataManager::getInstance()->getTable("SYSTEM.d")->loadText("id,value\n10077,300\n10078,600\n");
        PlayerInfoModel::getInstance()->addObserver(this);
    }
    ~MainModelTest() override {
        // The timer goes before the model, whose end must not call for it again; the check after
        // it catches that. The tables go last.
        LocalTimer::destroyInstance();
        MainModel::destroyInstance();
        EXPECT_FALSE(LocalTimer::exists()) << "nothing may come back to life during a logout";
        PlayerInfoModel::destroyInstance();
        DataManager::destroyInstance();
    }

    // The server's clock is 77 seconds ahead of the local one. Model and timer get the same server
    // time, so the difference isn't taken for time that has passed.
    void login(const char* role) {
        Json::Value data;
        ASSERT_TRUE(json::parse(role, data));
        data["timestamp"] = kNow + 77;
        model->initData(data);
        LocalTimer::getInstance()->startTimer(kNow + 77);
    }

    void merge(const char* changes, std::vector<CHABGE_PRIZE_ITEM>* gained = nullptr) {
        Json::Value data;
        ASSERT_TRUE(json::parse(changes, data));
        model->updateData(data, gained);
    }

    void step(double seconds) {
        engine::Clock::step(seconds);
        engine::Director::getInstance().frame(false);
    }

    void updateSelf(void* param) override { events.push_back(static_cast<ObserverParam*>(param)->id); }

    MainModel* model = MainModel::getInstance();
    std::vector<int> events;
};

TEST_F(MainModelTest, StaminaComesBackPointByPoint) {
    login(R"({"power":58,"maxPower":60,"powerTime":90000,"energy":5,"maxEnergy":5})");
    // powerTime is in milliseconds: 90 seconds to the first point and 300 for the second make 390.
    EXPECT_EQ(model->getPowerFullTime(), 390);
    // Stops one second before the first point is due.
    for (int i = 0; i < 89; ++i)
        step(1);
    EXPECT_EQ(model->getMainParam().power, 58);
    events.clear();
    step(1);
    EXPECT_EQ(model->getMainParam().power, 59);
    EXPECT_EQ(events, (std::vector<int>{103, 101}));
    for (int i = 0; i < 300; ++i)
        step(1);
    EXPECT_EQ(model->getMainParam().power, 60);
    EXPECT_EQ(model->getPowerFullTime(), 0);
    events.clear();
    // With stamina and energy full, a further second changes nothing and tells nobody.
    step(1);
    EXPECT_TRUE(events.empty());
}

// After 1000 seconds points have come at 100, 400, 700 and 1000, so 10 becomes 14. Fourteen hours
// would bring far more than fits and stop at the maximum. A value already above the maximum, like
// 70 of 60, is neither raised nor cut.
TEST_F(MainModelTest, TheBackgroundCatchesUp) {
    struct Case {
        const char* role;
        int asleep;
        int power, energy;
    } cases[] = {
        {R"({"power":10,"maxPower":60,"powerTime":100000,"energy":9,"maxEnergy":9})", 1000, 14, 9},
        {R"({"power":10,"maxPower":60,"powerTime":100000,"energy":0,"maxEnergy":9})", 14 * 3600, 60, 9},
        {R"({"power":59,"maxPower":60,"powerTime":500,"energy":9,"maxEnergy":9})", 1, 60, 9},
        {R"({"power":70,"maxPower":60,"powerTime":0,"energy":9,"maxEnergy":9})", 5000, 70, 9},
    };
    for (auto& c : cases) {
        login(c.role);
        step(c.asleep);
        EXPECT_EQ(model->getMainParam().power, c.power) << c.role;
        EXPECT_EQ(model->getMainParam().energy, c.energy) << c.role;
    }
}

TEST_F(MainModelTest, AReplyAfterAnAbsenceIsNotAddedTo) {
    // As the connection does, which has its timer first.
    engine::Scheduler& scheduler = engine::Director::getInstance().getScheduler();
    bool replies = false;
    // Scheduled before the login starts the timer, so within the long frame the reply is merged
    // before the catching up is done.
    scheduler.schedule(this, "reply", [&](float) {
        if (std::exchange(replies, false)) merge(R"({"power":60,"energy":5})");
    });
    login(R"({"power":10,"maxPower":100,"powerTime":100000,"energy":1,"maxEnergy":90,"energyTime":100000})");
    step(0.5);
    replies = true;
    // Four hours are worth 48 points of stamina at 300 seconds each. The reply already contains
    // them, so adding them again would give far more than 60.
    step(4 * 3600);
    // Two more frames show that the absence isn't added late either.
    step(1);
    step(1);
    EXPECT_EQ(model->getMainParam().power, 60);
    EXPECT_EQ(model->getMainParam().energy, 5);
    // The callback refers to a local variable and must be gone before the test returns.
    scheduler.unschedule(this, "reply");
}

TEST_F(MainModelTest, WithoutAnIntervalNothingComesBack) {
    // The interval is missing, zero or negative. Dividing by it or stepping with it would crash or
    // never end.
    for (const char* table : {"id,value\n", "id,value\n10077,0\n10078,-4\n"}) {
        DataManager::destroyInstance();
        DataManager::getInstance()->getTable("SYSTEM.d")->loadText(table);
        login(R"({"power":1,"maxPower":60,"powerTime":1000})");
        step(500);
        EXPECT_EQ(model->getMainParam().power, 1);
        EXPECT_EQ(model->getPowerFullTime(), 0);
    }
}

TEST_F(MainModelTest, RepliesMergeWhatTheyBring) {
    std::vector<double> reported;
    // Takes the place of the Java side. It writes to a local vector, so it is removed again at the
    // end of the test.
    engine::JavaCalls::standIn("com/vantu/lorvel/Analytics", "onReward",
                               [&](const engine::JavaArguments& arguments) {
                                   reported.push_back(std::get<double>(arguments[0]));
                                   return engine::JavaValue{};
                               });
    login(R"({"gold":100,"coin":7,"vipLevel":2,"name":"刘备"})");
    std::vector<CHABGE_PRIZE_ITEM> gained;
    // viplevel wins over vipLevel when both come. A number sent as text and a list in place of a
    // number must not disturb the rest.
    merge(R"({"gold":150,"coin":5,"viplevel":3,"vipLevel":9,"trials":"12","score":[]})", &gained);
    auto& param = model->getMainParam();
    EXPECT_EQ(param.gold, 150);
    EXPECT_EQ(param.coin, 5);
    EXPECT_EQ(param.vipLevel, 3);
    EXPECT_EQ(param.name, "刘备");
    // Gold rose from 100 to 150 and counts as a gain of 50; coin fell from 7 to 5 and isn't
    // listed.
    ASSERT_EQ(gained.size(), 1u);
    EXPECT_EQ(gained[0].id, 11001);
    EXPECT_EQ(gained[0].amount, 50);
    // A loss adds no entry, leaves the earlier one in place and isn't reported as a reward.
    merge(R"({"gold":10})", &gained);
    EXPECT_EQ(gained.size(), 1u);
    EXPECT_EQ(reported, std::vector<double>{50});
    engine::JavaCalls::standIn("com/vantu/lorvel/Analytics", "onReward", nullptr);
}

}  // namespace
