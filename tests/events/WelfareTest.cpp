// The welfare hall, played.
#include "core/MainModel.h"
#include "events/welfare/OperateActModel.h"
#include "events/welfare/OperateActRules.h"
#include "maincity/ranking/RankTopModel.h"
#include "player/Sight.h"
#include "support/InCity.h"

namespace {

// Plays the welfare hall by tapping its widgets in a running city, then checks what the screen
// shows, what the models hold and which requests went out. The fixture's helpers open the hall on
// one activity, claim a reward and close its box. A test that needs its own activities scripts the
// answer that lists them after the city has started and before the hall is opened.
constexpr int kClaim = 11012, kBuyPlan = 11013, kBuyGift = 11016;
constexpr int kHour = 3600, kDay = 24 * kHour;

class WelfareTest : public InCity {
protected:
    void open(const std::string& activity, State state = {}) {
        start(state);
        tap("btn_fulidating");
        tap("proItme@" + activity);
    }
    void closeReward() {
        expect("PopReward");
        pass(2);
        tapEmptySpace();
        expectNo("PopReward");
    }
    void claim(const std::string& task) {
        tap("Btn_Get@" + task);
        closeReward();
    }
    /// The hall with these activities in place of the server's own.
    void openWith(const std::string& activities, const std::string& tasks) {
        start();
        control("reply?command=11015", R"({"result":1,"data":{"ActiveTimeList":)" + activities +
                                           R"(,"ActiveInfoList":)" + tasks + "}}");
        tap("btn_fulidating");
    }
    static bool isListed(const std::string& name) { return !sight::findAll("proItme/" + name).empty(); }
};

TEST_F(WelfareTest, AfterARechargeEachRowClaimsItsOwnTaskAndTheDotGoes) {
    open("累计充值");
    claim("累计充值60金币");  // it sinks to the end: the rows are no longer in the order of their ids
    tap("Button_add_gold");
    tap("Panel_rmb5/Button_rmb");
    tap("Btn_StorePay");
    expectThat("the gold has come", [] { return MainModel::getInstance()->getMainParam().gold > 50000; });
    tap("back");
    // 1280 of 1000: passing the amount is enough, it needn't be met exactly.
    expect("(1280/1000)");

    tap("Btn_Get#2");
    closeReward();
    EXPECT_EQ(server().lastBody(kClaim), R"({"taskId":1003})");
    // The 300 gold task is still to be claimed, so the dot outlasts this claim and goes with the
    // next.
    expect("10|10/dian");
    claim("累计充值300金币");
    expectNo("10|10/dian");
}

TEST_F(WelfareTest, AnActivityEndsOnTheClockAndTheEndlessOnesStay) {
    open("单笔充值");
    const std::string before = textOf("Lab_TimeB");
    pass(2);
    EXPECT_NE(textOf("Lab_TimeB"), before);

    EXPECT_TRUE(isListed("消费有礼"));
    skipTime(5 * kDay);  // over its end, as after a stay in the background
    EXPECT_FALSE(isListed("消费有礼"));
    for (const char* name : {"七日登录", "理财通", "名将收集", "战力排行", "单笔充值"})
        EXPECT_TRUE(isListed(name)) << name;
    expect("Pnl_Seven");
}

TEST_F(WelfareTest, DaysBringLoginsDailyTasksAndTheContestsLetter) {
    open("每日俸禄");
    claim("主角达到1级");
    auto reopen = [&](const std::string& activity) {
        backToCity();
        tap("btn_fulidating");
        tap("proItme@" + activity);
    };
    skipTime(18 * kHour);  // four in the morning
    reopen("每日俸禄");
    // Logins and daily tasks turn over at different hours: at four the count is 4 while task 701
    // is still done, and at five the same task can be claimed again.
    EXPECT_EQ(OperateActModel::getInstance()->loginTimes, 4);
    EXPECT_EQ(OperateActModel::getInstance()->commontyp7.at(0).doneIds, std::vector{701});
    skipTime(kHour);
    reopen("每日俸禄");
    claim("主角达到1级");

    auto hasLetter = [&] { return control("state?module=inbox").find("名列第1") != std::string::npos; };
    EXPECT_FALSE(hasLetter());
    skipTime(6 * kDay);
    reopen("每日俸禄");
    EXPECT_TRUE(hasLetter());
}

TEST_F(WelfareTest, TheContestAgreesWithTheLeaderboardThatItLeadsTo) {
    open("战力排行");
    const std::string place = textOf("Lab_MyRank");
    // A copy, so the comparison below keeps the contest's list as it was before the leaderboard
    // opened. An empty one would let the loop pass without comparing anything.
    const auto leaders = OperateActModel::getInstance()->topInfo;
    ASSERT_FALSE(leaders.empty());
    tap("Btn_Rank");
    const RankTopModel* boards = RankTopModel::getInstance();
    // Asks again at each call, since the rows may come after the screen.
    auto board = [boards] { return boards->getRankTopData(boards->getCurRankTopType()); };
    expectThat("the leaderboard", [&] { return board().size() >= leaders.size(); });
    expectText("Lab_MyRank", place);
    for (size_t i = 0; i < leaders.size(); ++i) {
        EXPECT_EQ(board().at(i).nickname, leaders[i].nickname);
        EXPECT_EQ(board().at(i).totalAtk, leaders[i].totalAtk);
    }
    tap("back");
    expect("Pnl_PowerRank");
}

// With VIP 1 and 49 gold, the plan and Gift_2 fail on the VIP level and Gift_1 on the price. The
// hall must say so itself: the sum of both counts is 0, so neither request was sent.
TEST_F(WelfareTest, WhatHeCannotBuyIsNotAskedFor) {
    open("理财通", {"set?vipLevel=1&gold=49"});
    tap("Btn_Buy");
    expect("VIP2才能购买，是否提升特权");
    backToCity();
    tap("btn_fulidating");
    tap("proItme@VIP特惠");
    tap("Gift_2/CheckBox");
    tap("Btn_Buy");
    expect("VIP2可以购买");
    tap("Gift_1/CheckBox");
    tap("Btn_Buy");
    expect("您的金币不足");
    EXPECT_EQ(timesSent(kBuyPlan) + timesSent(kBuyGift), 0);
}

TEST_F(WelfareTest, ThePlanCostsItsPriceAndPaysOnlyLevelsReached) {
    open("理财通", {"set?gold=1000&level=10"});
    tap("layer0/icon");
    tap("Btn_Buy");
    expect("state");
    tap("layer2/icon");
    // Covers two taps: on layer0 before the plan was bought, and on layer2, which level 10 doesn't
    // reach.
    EXPECT_EQ(timesSent(kClaim), 0);
    for (const char* cell : {"layer0/icon", "layer1/icon"}) {
        expect("5|5/dian");
        tap(cell);
        closeReward();
    }
    expectNo("5|5/dian");
    // Of the 1000 at the start 500 are left after the purchase and both claims.
    EXPECT_EQ(MainModel::getInstance()->getMainParam().gold, 500);
}

TEST_F(WelfareTest, TheCitysDotShowsUntilANewcomerHasTakenEverything) {
    start({"set?level=1&vipLevel=0", R"(state?module=welfare {"role":{},"world":{}})"});
    tap("btn_fulidating");
    claim("累计登录1天");
    OperateActModel* model = OperateActModel::getInstance();
    EXPECT_TRUE(model->isHaveGet());
    // Marks the met tasks as done right in the model, with no requests. Tasks not yet met stay
    // open and mustn't raise the dot.
    for (const auto& activity : model->suppleList)
        for (const auto& task : activity.tasks)
            if (OperateActRules::getState(activity, task).met)
                model->getDoneIds(activity)->push_back(task.id);
    EXPECT_FALSE(model->isHaveGet());
    MainModel::getInstance()->setVipLv(2);
    // With the list empty no task can raise the dot, so the answer comes from the plan, which VIP
    // 2 allows.
    model->suppleList.clear();
    EXPECT_TRUE(model->isHaveGet()) << "the plan can be bought";
}

TEST_F(WelfareTest, OddActivitiesCostOnlyTheirOwnPart) {
    // Three odd cases: 50 has no task, 51 has a reward 777 and the end time -1, 52 has neither
    // times nor tasks.
    openWith(R"([{"id":50,"tips":"空礼包","actTyp":14,"tag":-2,"timeTyp":1,"endTime":999999999,"res":113},
                 {"id":51,"tips":"新道具","actTyp":10,"tag":-1,"timeTyp":1,"endTime":-1,"res":110},
                 {"id":52,"tips":"新玩法","actTyp":12,"tag":-3}])",
             R"([{"id":1,"actTyp":51,"refTyp":5,"amount1":"1","actInfo":"没有记录",
                  "reward":"777;1|11001;5|11002;6|10010;7|10011;8|10012;9"}])");
    expect("Pnl_VipGift");
    expectNo("Btn_Buy");
    tap("proItme@新玩法");
    tap("proItme@新道具");
    expect("Pnl_item2/UIToolHeader");
    expectNo("Pnl_item1/UIToolHeader");
    expectNo("Lab_TimeB");
    tapOver("Btn_Get");
    EXPECT_EQ(timesSent(kClaim), 0);
}

TEST_F(WelfareTest, APurchaseIsSeenWhereItWasMade) {
    // Both activities are of type 14, and the answer below names just task 2. A hall that went
    // back to the first activity of this type would show 甲.
    openWith(R"([{"id":50,"tips":"旧礼包","actTyp":14,"tag":-2,"timeTyp":1,"endTime":999999999,"res":113},
                 {"id":51,"tips":"新礼包","actTyp":14,"tag":-1,"timeTyp":1,"endTime":999999999,"res":113}])",
             R"([{"id":1,"actTyp":50,"amount1":"0","price":"9|5","actInfo":"甲","reward":"10010;1"},
                 {"id":2,"actTyp":51,"amount1":"0","price":"9|5","actInfo":"乙","reward":"10010;1"}])");
    tap("proItme@新礼包");
    expectText("Lab_GiftName", "乙");
    nextReply(kBuyGift, R"({"actTyp14":[2]})");
    tap("Btn_Buy");
    expect("haveBuy");
    expectText("Lab_GiftName", "乙");
}

TEST_F(WelfareTest, APurchaseWithoutAnAnswerIsSeenWhereItWasMade) {
    open("VIP特惠");
    tap("Gift_3/CheckBox");
    // Read after the choice of Gift_3, so that a fall back to another gift would show in the name.
    const std::string gift = textOf("Lab_GiftName");
    loseAnswer(kBuyGift, "Btn_Buy");
    expect("haveBuy");
    expectText("Lab_GiftName", gift);
    expectNo("Btn_Buy");
}

TEST_F(WelfareTest, AnActivityThatDisappearsLeavesWithItsLastClaim) {
    open("名将收集", {"hero?template=41019"});
    // Three claims leave the activity in the list; the fourth takes it away and the hall moves on
    // to Pnl_Seven.
    for (int i = 0; i < 4; ++i) {
        EXPECT_TRUE(isListed("名将收集"));
        tap("Btn_Get#1");
        closeReward();
    }
    EXPECT_FALSE(isListed("名将收集"));
    expect("Pnl_Seven");
}

}  // namespace
