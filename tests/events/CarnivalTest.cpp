// The carnival, and the list of timed activities, played.
#include "core/LocalTimer.h"
#include "core/MainModel.h"
#include "engine/scene/Director.h"
#include "events/carnival/NewAreaActivityLayer.h"
#include "events/carnival/NewAreaActivityModel.h"
#include "player/Sight.h"
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

// Numbers of server commands. The first one serves both to claim a task's reward and to buy a
// pack.
constexpr int kReward = 11002, kTimedList = 11008;
constexpr int kHour = 3600;

class CarnivalTest : public InCity {
protected:
    void enter() {
        Screens::enterNewAreaActivity();
        expect("每日福利");
    }
    // The state is set before the screen is entered. Tests that go somewhere else first call
    // start() and enter() themselves.
    void open(State state = {}) {
        start(state);
        enter();
    }
    static NewAreaActivityModel* model() { return NewAreaActivityModel::getInstance(); }
    static std::string sceneName() {
        return sight::nameOf(*engine::Director::getInstance().getRunningScene());
    }
};

TEST_F(CarnivalTest, ADeedMakesItsTaskClaimableAndTheDayIsKept) {
    open({"carnival?day=4"});
    tap("Btn_Day3");
    tap("Btn_Go@累计充值500金币");
    tap("Panel_rmb4/Button_rmb");
    tap("Btn_StorePay");
    // The payment is credited by a message from the server, so the test waits for the model before
    // it goes back.
    expectThat("the push has come", [] { return model()->getTasks(3, 1).at(2).canGet; });
    tap("back");
    expect("(500/500)");
    // Three rewards are waiting. Day and tab must stay marked before each claim, and the tab's
    // mark goes out only after the last; the final request then names task 313.
    for (int i = 0; i < 3; ++i) {
        expect("Btn_Day3/Img_GetFlagByDay");
        expect("Btn_Label1/Img_RedDot");
        tap("Btn_Get#1");
        expect("PopReward");
        pass(2);
        tapEmptySpace();
    }
    expectNo("Btn_Label1/Img_RedDot");
    EXPECT_EQ(server().lastBody(kReward), R"({"taskId":313})");
    EXPECT_FALSE(model()->isHaveCanGetReward(5)) << "its level is reached, but its day hasn't come";
}

TEST_F(CarnivalTest, ATaskMetOverTheScreenShowsItsGoalReached) {
    open();
    tap("Btn_Label3");
    tap("Btn_Go@祈福1次");
    tap("UiBuyCoin/Btn_Buy");
    // The purchase is made in a window over the carnival, so the count has to change without the
    // screen being entered again.
    expect("(1/1)");
}

TEST_F(CarnivalTest, APackIsSoldAsOftenAsItsLimitSays) {
    open({"set?gold=1000"});
    tap("Btn_Label4");
    // Hits one request only: the purchases that follow go through.
    control("fault?command=11002&way=refused");
    tap("Btn_Buy");
    expectThat("the refusal is no purchase", [] { return !model()->getCurBuyBox().valid; });
    tap("Btn_OK");
    for (const char* left : {"2", "1", "0"}) {
        expect("Btn_Label4/Img_RedDot");
        tap("Btn_Buy");
        expectText("Lab_Limit2", left);
    }
    expect("Img_bought");
    expectNo("Btn_Buy");
    expectNo("Btn_Label4/Img_RedDot");
    // Three packs at 200 each from 1000. The refused attempt cost nothing.
    EXPECT_EQ(MainModel::getInstance()->getMainParam().gold, 400);
}

TEST_F(CarnivalTest, ItCountsWhatTheWelfareHallCounts) {
    start();
    tap("btn_fulidating");
    tap("proItme@累计充值");
    // Here and in the carnival the same 300 are counted, only against different goals.
    expect("(300/1000)");
    backToCity();
    enter();
    expect("(300/500)");
}

TEST_F(CarnivalTest, APurchaseWithoutAnAnswerIsSeenOnItsDay) {
    open({"set?gold=1000"});
    tap("Btn_Day2");
    tap("Btn_Label4");
    // The purchase goes through but its answer is lost. The screen must still come to show it as
    // bought, and stay on day 2 while doing so.
    loseAnswer(kReward, "Btn_Buy");
    expect("Img_bought");
    tap("Btn_Label1");
    expect("第2天登录");
}

TEST_F(CarnivalTest, ItsEndLeadsToTheCityButThrowsOutNoOtherScreen) {
    open({"carnival?day=8"});
    expect("第7天登录");
    // Compares only the beginning of the text, since the minutes behind it depend on the clock.
    EXPECT_EQ(textOf("Lab_Time").rfind("0天13小时", 0), 0u);
    tap("Btn_Go@累计充值");
    expect("Panel_pay");
    // This countdown runs out after two seconds, while the player is on the payment screen. He
    // must be left there.
    control("push?command=11001", R"({"result":1,"data":{"curday":7,"countdown":2,"closeDate":2000000000}})");
    pass(4);
    expect("Panel_pay");
    tap("back");
    expect("第7天登录");
    pass(1);
    // More than the 13 hours and some minutes that were shown, so the carnival ends while its own
    // screen is open.
    skipTime(14 * kHour);
    expectThat("he is in the city", [&] { return isInCity(); });
    EXPECT_FALSE(model()->getActStates());
    Screens::enterNewAreaActivity();
    expect("不在活动时间内");
}

TEST_F(CarnivalTest, AJumpOpensItsScreen) {
    const std::pair<int, const char*> jumps[] = {
        {1, "SceneChapter"},  {2, "SceneAllHero"},    {3, "PvpScene"},      {4, "LoveScene"},
        {5, "SceneTower"},    {6, "SceneRob"},        {7, "SceneFriend"},   {8, "SceneMaze"},
        {9, "SceneTakeCard"}, {10, "SceneTactics"},   {11, "StarsSUScene"}, {12, "UiBuyCoin"},
        {13, "BossScene"},    {14, "StarsCampScene"}, {15, "VipScene"},     {16, "ArtifactScene"}};
    start();
    // Enters the carnival anew for each jump, since the one before led away from it.
    for (const auto& [skip, screen] : jumps) {
        enter();
        NewAreaActivityLayer::goToOtherScene(skip);
        // Some targets are scenes of their own and others, such as UiBuyCoin, open over the
        // running one, so either counts. The name is copied in the capture because not every
        // compiler lets a lambda capture a structured binding.
        expectThat(screen,
                   [screen = screen] { return sceneName() == screen || !sight::findAll(screen).empty(); });
        backToCity();
    }
}

TEST_F(CarnivalTest, AClosedGateKeepsHimHere) {
    open({"set?level=1"});
    // At level 1 these jumps do nothing. 17 has no screen in the table above and must be ignored
    // in the same way.
    for (int skip : {3, 4, 5, 6, 8, 10, 11, 13, 14, 16, 17}) {
        NewAreaActivityLayer::goToOtherScene(skip);
        pass(0.2f);
        EXPECT_EQ(sceneName(), "NewAreaActivityScene") << skip;
    }
}

TEST_F(CarnivalTest, TheTimedListAsksOnceWhenACountdownEnds) {
    start();
    const std::string reply = R"({"result":1,"data":{"actList":[
        {"id":9,"time":1},{"id":1,"time":0},{"id":4,"time":3725},{"id":2,"time":3,"flg":1}]}})";
    control("reply?command=11008", reply);
    // What is read below stands for a second: it has to begin with the list.
    const int now = LocalTimer::getInstance()->getCurServerTime();
    // Waits for a fresh second, so that the first text below isn't overtaken before it is read.
    expectThat("the clock ticks", [&] { return LocalTimer::getInstance()->getCurServerTime() > now; });
    Screens::enterMarvellousActive();
    // 3725 = 1 × 3600 + 2 × 60 + 5. The first text has one digit for the hour; from the next tick
    // on there are two.
    expectText("Mode_4/Lab_CD", "1:02:05");
    expectText("Mode_4/Lab_CD", "01:02:04");
    // The activity with a countdown stands before the one without, though the reply has them the
    // other way round.
    EXPECT_LT(need("Mode_2").getPosition().x, need("Mode_1").getPosition().x);
    EXPECT_EQ(timesSent(kTimedList), 1);

    // Set before the three seconds of activity 2 are over, so that the next request gets it. Its
    // one countdown lasts 50 seconds, longer than the wait of 8, so no third request may follow.
    control("reply?command=11008",
            R"({"result":1,"data":{"actList":[{"id":3,"time":50},{"id":2,"time":0}]}})");
    pass(8);
    EXPECT_EQ(timesSent(kTimedList), 2);
    expectNo("Mode_2/Lab_CD");
}

}  // namespace
