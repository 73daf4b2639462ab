// Achievements and daily tasks: which the player sees, which he can claim, and what the clock does to them.
#include "core/LocalTimer.h"
#include "core/MainModel.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "maincity/tasks/MainTaskController.h"
#include "maincity/tasks/MainTaskModel.h"
#include "support/Possessions.h"

namespace {

// Tests the task model without a city: small tables, made-up answers handed to the controller, and
// a clock that stands where atHour() puts it. The rows are made so that each shows one rule, and
// the expected lists give their order too.
class MainTaskTest : public Possessions {
protected:
    MainTaskTest() {
        // The model's hours are local ones; with UTC they agree with the hours counted from
        // kMidnight, which is a multiple of 86400.
        setenv("TZ", "UTC", 1);
        tzset();
        engine::Clock::takeByHand(kMidnight);
        // Row 2 follows on 1, row 3 needs level 20, and row 4 follows on 77, which does not exist,
        // and is shown all the same. Of the three rewards of row 1 those with a 0 as item or
        // amount drop out, leaving three of 1002. Row 10 appears at 11 and can be claimed from 12
        // until before 14.
        load("TASK.d",
             "id,exId,avLevel,missTyp,refTyp,disPlay,amount1,amount2,avTime,finish,item\n"
             "1,0,1,1,1,3,5,,,1,\"0,5|1001,0|1002,3\"\n2,1,1,1,1,1,9,,,1,\n3,0,20,1,1,2,1,,,0,\n4,77,1,1,1,9,"
             "1,,,1,\n"
             "10,0,1,2,22,1,12,14,11,0,\n11,0,1,2,24,2,1,,,0,\n12,0,1,2,28,3,1,,,0,\n");
        load("VIP.d", "id,taskitem\n0,\"9,9\"\n1,\"10010,6\"\n");
        HeroModel::getInstance()->initData(readJson(R"([{"id":1,"type":1,"level":10}])"));
        atHour(0);
    }
    // The clock is shared by the whole process and must run again for the tests that follow.
    ~MainTaskTest() override { engine::Clock::letRun(); }

    void atHour(int hour) { LocalTimer::getInstance()->startTimer(kMidnight + hour * 3600); }
    std::vector<int> shown(TASK_TYPE type) {
        std::vector<int> ids;
        for (auto* task : MainTaskModel::getInstance()->getTaskList(type))
            ids.push_back(task->id);
        return ids;
    }

    static constexpr int kMidnight = 1700006400;
    MainTaskController* controller = MainTaskController::getInstance();
};

using Ids = std::vector<int>;

TEST_F(MainTaskTest, ShowsWhatIsToBeDone) {
    MainTaskModel* model = MainTaskModel::getInstance();
    EXPECT_EQ(shown(TASK_ACHIEVEMENT), (Ids{1, 4})) << "2 follows on 1, 3 asks for a higher level";
    EXPECT_EQ(model->searchTaskParam(1)->rewards.size(), 1u);

    // Being active does not help 3, whose level is still missing, nor 999, which no table knows.
    // Task 4 passes 1 although its disPlay is 9 against 3.
    answer(controller, 11007, R"({"finishList":[],"activeList":[3,4,999],"doinList":[{"id":1,"amount":2}]})");
    EXPECT_EQ(shown(TASK_ACHIEVEMENT), (Ids{4, 1})) << "what can be claimed comes first";
    EXPECT_EQ(model->searchTaskParam(1)->progress, 2);
    EXPECT_EQ(model->searchTaskParam(11)->rewards[0].toolId, 10010) << "VIP 0 has the gifts of VIP 1";
    EXPECT_TRUE(model->hasActivedTask(TASK_ANY));
    EXPECT_FALSE(model->hasActivedTask(TASK_DAILY));

    answer(controller, 11005, R"({"taskList":[1]})");
    // Added after the answer before, so that the events below come from the claim alone.
    model->addObserver(this);
    answer(
        controller, 11006,
        R"({"taskId":1,"changeInfo":{"coin":70,"itemList":[{"id":5,"stat":"I","templateId":1002,"stack":3}]}})");
    EXPECT_EQ(takeEvents(), Ids{TASK_DONE});
    // With 1 done its successor 2 appears, behind 4, which can still be claimed.
    EXPECT_EQ(shown(TASK_ACHIEVEMENT), (Ids{4, 2}));
    EXPECT_EQ(MainModel::getInstance()->getMainParam().coin, 70);
    EXPECT_EQ(ToolModel::getInstance()->searchNumByTemplateId(1002), 3);
    // TASK_ANY is good for the question above but has no list of its own.
    EXPECT_TRUE(shown(TASK_ANY).empty());
}

TEST_F(MainTaskTest, StaminaWaitsAtNoon) {
    MainTaskModel* model = MainTaskModel::getInstance();
    model->addObserver(this);
    // The events are those since the last hour: one when the task appears, one when it can be
    // claimed, none while nothing changes, one when it goes.
    struct Case {
        int hour;
        bool shown;
        int state;
        size_t events;
    } cases[] = {{10, false, 0, 0}, {11, true, 0, 1}, {12, true, 1, 1}, {13, true, 1, 0}, {14, false, 0, 1}};
    for (auto& c : cases) {
        atHour(c.hour);
        model->hourTick(c.hour);
        // Task 10 has the lowest disPlay, so it leads the list when shown; 11 and 12 remain, so
        // the list is not empty without it.
        EXPECT_EQ(shown(TASK_DAILY).front() == 10, c.shown) << c.hour;
        EXPECT_EQ(model->searchTaskParam(10)->state, c.state) << c.hour;
        EXPECT_EQ(takeEvents().size(), c.events) << c.hour;
    }
    atHour(12);
    model->doneTask(10);
    // Noon would make it ready again; a task once claimed has to stay so.
    model->hourTick(12);
    EXPECT_EQ(model->searchTaskParam(10)->state, TASK_CLAIMED);
}

TEST_F(MainTaskTest, AMonthCardThatIsNotSoldGivesNoTasks) {
    EXPECT_TRUE(MainTaskModel::getInstance()->searchTaskParam(12));
    // The old model already has the task, so a new one must be built with the card switched off.
    MainTaskModel::destroyInstance();
    MainModel::getInstance()->initData(readJson(R"({"showMonthCard":0})"));
    EXPECT_FALSE(MainTaskModel::getInstance()->searchTaskParam(12));
}

}  // namespace
