// What the game shows is the player's account, whatever became of an answer, a payment or a day.
#include "core/net/SocketCommunicator.h"
#include "lineup/formation/FormationModel.h"
#include "player/ArenaSteps.h"
#include "player/StarSteps.h"
#include "support/InCity.h"
#include "ui/Screens.h"
#include "ui/popups/CommonBuyModel.h"

namespace {

constexpr int kLogin = 11000, kBuyStamina = 12023, kSweep = 14005;
constexpr char kLate[] = "消息超时，是否重试？";

class AccountRenewalTest : public InCity {
protected:
    Json::Value onServer() { return server().ask("read")["record"]; }
    void fail(int command, const std::string& way) {
        control("fault?command=" + std::to_string(command) + "&way=" + way);
    }
    void answerTimeOut(const char* button) {
        pass(18);
        expect(kLate);
        tap(button);
    }
    void loseTheLineInTheStore() {
        start({"set?gold=0&vipLevel=0&vipexp=0"});
        Screens::pushVip(VipPanel::Recharge);
        tap("Panel_rmb3/Button_rmb");
        expect("Btn_StorePay");
        control("drop");
        expectThat("the line is down", [] { return !SocketCommunicator::getInstance()->isOpen(); });
    }
};

TEST_F(AccountRenewalTest, WhatWasBoughtWithoutAnAnswerIsBookedAndNotBoughtAgain) {
    const struct {
        const char* way;
        const char* button;
    } kCourses[] = {{"silent", "Btn_OK"}, {"silent", "Btn_Cancel"}, {"dropped", "Btn_OK"}};
    for (auto [way, button] : kCourses) {
        SCOPED_TRACE(std::string(way) + ", " + button);
        start({"set?vipLevel=1&gold=1000&power=500&powerNum=0"});
        const int logins = timesSent(kLogin);
        Screens::buyMore(COMMON_BUY_POWER);
        expectText("Lab_Count2", "50");
        fail(kBuyStamina, way);
        setReplyPatience(0);
        tap("Btn_OK");
        answerTimeOut(button);
        setReplyPatience(10);
        expectText("Lab_Count2", "50");  // the second costs the same
        expectThat("the stamina has come", [] { return role().power == 560; });
        EXPECT_EQ(role().gold, 950);
        EXPECT_EQ(onServer()["gold"], 950);
        EXPECT_EQ(timesSent(kLogin), logins + 1);
        expect("Btn_Cancel");  // the dialog stands where it stood
    }
}

TEST_F(AccountRenewalTest, WhatTheServerNeverGotIsAskedAgain) {
    start({"set?vipLevel=1&gold=1000&power=500"});
    Screens::buyMore(COMMON_BUY_POWER);
    expect("Btn_OK");
    fail(kBuyStamina, "lost");
    setReplyPatience(0);
    tap("Btn_OK");
    answerTimeOut("Btn_OK");
    setReplyPatience(10);
    expectThat("the stamina has come", [] { return role().power == 560; });
    EXPECT_EQ(onServer()["gold"], 950);
}

TEST_F(AccountRenewalTest, WhatWasGivenUpIsSeenBeforeItIsBoughtAgain) {
    for (auto [way, gold] : {std::pair{"silent", 950}, {"lost", 1000}}) {
        SCOPED_TRACE(way);
        start({"set?vipLevel=1&gold=1000&power=500&powerNum=0"});
        Screens::buyMore(COMMON_BUY_POWER);
        expectText("Lab_Count2", "50");
        fail(kBuyStamina, way);
        setReplyPatience(0);
        tap("Btn_OK");
        expectThat("the server has got it", [this] { return server().control("fault-met") == "true"; });
        control("stall");  // the account comes only after his next tap
        answerTimeOut("Btn_Cancel");
        tapOver("Btn_OK");
        control("resume");
        expectThat("it has come", [] { return !SocketCommunicator::getInstance()->isRenewalDue(); });
        pass(1);
        EXPECT_FALSE(sees("LayerWaiting"));
        EXPECT_EQ(role().gold, gold);
        EXPECT_EQ(onServer()["gold"], gold);
        tap("Btn_OK");
        expectThat("he has bought it", [&] { return role().gold == gold - 50; });
    }
}

TEST_F(AccountRenewalTest, WhatWasToldWhileTheLineWasDownIsSeenOnTheNextPage) {
    start();
    duels::enterPlunder(*this);
    control("drop");
    expectThat("the line is down", [] { return !SocketCommunicator::getInstance()->isOpen(); });
    control("raid?chip=16011");
    backToCity();
    duels::enterPlunder(*this);
    tap("Tool_12111");
    expectText("Chip_16011", "0");
    const int logins = timesSent(kLogin);
    backToCity();
    duels::enterPlunder(*this);
    EXPECT_EQ(timesSent(kLogin), logins);
}

TEST_F(AccountRenewalTest, AServerThatAnswersNothingLeavesTheScreenToThePlayer) {
    start();
    control("stall");
    Screens::buyMore(COMMON_BUY_POWER);
    tap("Btn_OK");
    answerTimeOut("Btn_Cancel");
    for (int seconds = 0; seconds < 60; ++seconds) {
        pass(1);
        ASSERT_FALSE(sees("LayerWaiting")) << seconds;
        ASSERT_FALSE(sees(kLate)) << seconds;
    }
    control("resume");
    tap("Btn_Close");
    enterBuilding(BUILDING_MARKET);
    backToCity();
}

TEST_F(AccountRenewalTest, APaymentThatWasBookedWhileTheLineWasDownIsSeenAtOnce) {
    loseTheLineInTheStore();
    tap("Btn_StorePay");
    expectThat("the gold has come", [] { return role().gold == 120; });
    EXPECT_EQ(role().vipLevel, 1);
}

TEST_F(AccountRenewalTest, PaidGoldIsSoughtAgainWhenTheLoginHasNoAnswer) {
    for (bool hangs : {false, true}) {
        SCOPED_TRACE(hangs ? "the server hangs" : "one answer is lost");
        loseTheLineInTheStore();
        control(hangs ? "stall" : "fault?command=" + std::to_string(kLogin) + "&way=silent");
        setReplyPatience(0);
        tap("Btn_StorePay");
        if (hangs) {
            expectThat("he is asked, in place of seeking it for ever",
                       [this] { return pass(1), sees("网络连接失败"); });
            control("resume");
            tap("Btn_OK");
        }
        expectThat("the gold has come", [this] { return pass(1), role().gold > 0; });
    }
}

TEST_F(AccountRenewalTest, ADayBeginsWhenThePlayerNextOpensAScreen) {
    start({"set?gold=1000&powerNum=2&vipLevel=1"});
    const int logins = timesSent(kLogin);
    skipTime(15 * 3600);
    pass(60);
    EXPECT_EQ(timesSent(kLogin), logins) << "not at the stroke of midnight";
    tap("img_tili_tiao");
    expectThat("the account is loaded", [] { return MainModel::isOfToday(); });
    EXPECT_EQ(MainModel::getInstance()->getTradingStatus().powerNum, 0);
    EXPECT_EQ(timesSent(kLogin), logins + 1);
    tap("img_tili_tiao");
    tap("Btn_Close");
    enterBuilding(BUILDING_MARKET);
    backToCity();
    EXPECT_EQ(timesSent(kLogin), logins + 1) << "once a day";

    // A device whose clock was put forward learns the server's time.
    LocalTimer* clock = LocalTimer::getInstance();
    clock->startTimer(clock->getCurServerTime() + 24 * 3600);
    for (int visits = 0; visits < 2; ++visits) {
        enterBuilding(BUILDING_MARKET);
        backToCity();
    }
    EXPECT_EQ(timesSent(kLogin), logins + 2);
}

TEST_F(AccountRenewalTest, YesterdaysSweepsAreNotCountedOnAPageThatWasOpenAtMidnight) {
    start({"set?gold=100"});
    enterBuilding(BUILDING_CAMPAIGN);
    tap("Btn_1");
    pass(1);
    tapOver("Chapter_10001");
    tap("Btn_Sweep10");
    tap("Btn_Continue");
    expect("是否确认重置关卡？");
    tap("Btn_Tips_Buy_Cancel");
    tap("Btn_Close");
    expectText("Lab_DayCount", "0/10");
    skipTime(15 * 3600);
    tapFast("Btn_Sweep1", 1, 0.1f);
    expectText("Lab_DayCount", "10/10");
    tap("Btn_Sweep1");
    expect("Btn_Continue");
    tap("Btn_Close");
    expectText("Lab_DayCount", "9/10");
    EXPECT_EQ(role().gold, 100);
}

TEST_F(AccountRenewalTest, WhatIsFreeAgainSinceMidnightIsNotPaidFor) {
    const struct {
        const char* usedUp;
        std::function<void()> enter;
        const char* button;
        int command;
        const char* proof;
    } kPages[] = {
        {R"(state?module=dungeon {"today":{"3":{"used":2}}})",
         [this] {
             enterBuilding(BUILDING_DUNGEONS);
             tap("Activity_3");
             tap("Btn_Enter");
         },
         "Difficulty_2/Btn_Sweep", 14063, "40000"},
        {R"(state?module=starSign {"today":{"free":3}})", [this] { openStarSign(*this); }, "Button_zhanxing",
         10013, "免费次数：2"},
        {R"(state?module=arena {"today":{"used":10}})", [this] { duels::enterArena(*this); },
         "Button_fight@十步一剑", 14010, "btn_tiaoguo"},
    };
    for (const auto& page : kPages) {
        SCOPED_TRACE(page.button);
        start({"set?level=20&vipLevel=1&gold=1000&coin=100000", page.usedUp});
        page.enter();
        skipTime(24 * 3600);
        const int gold = role().gold, coin = role().coin;
        tapFast(page.button, 1, 0.1f);
        expectThat("the account is loaded", [] { return MainModel::isOfToday(); });
        EXPECT_EQ(timesSent(page.command), 0) << "he decides by what he sees";
        tap(page.button);
        expect(page.proof);
        EXPECT_EQ(timesSent(page.command), 1);
        EXPECT_EQ(role().gold, gold);
        EXPECT_GE(role().coin, coin);
    }
}

TEST_F(AccountRenewalTest, WhatWasPressedAtMidnightAndGivenUpIsNotDoneLater) {
    start({"set?gold=100"});
    enterBuilding(BUILDING_CAMPAIGN);
    tap("Btn_1");
    pass(1);
    tapOver("Chapter_10001");
    expectText("Lab_DayCount", "10/10");
    skipTime(15 * 3600);
    control("stall");
    tapOver("Btn_Sweep1");
    answerTimeOut("Btn_Cancel");
    control("resume");
    pass(5);
    EXPECT_EQ(timesSent(kSweep), 0);
    tap("Btn_Sweep1");
    expect("Btn_Continue");
}

TEST_F(AccountRenewalTest, AnEditedLineUpStays) {
    start();
    Screens::pushFormation(FORMATION_CITY);
    pass(1);
    const int hero = FormationModel::getInstance()->getHeroAtPos(4);
    FormationModel::getInstance()->swapFormation(4, 8);
    SocketCommunicator::getInstance()->renewAccount(false);
    expectThat("the account has been loaded", [this] { return timesSent(kLogin) == 2; });
    hearServer();
    EXPECT_EQ(FormationModel::getInstance()->getHeroAtPos(8), hero);
    EXPECT_EQ(FormationModel::getInstance()->isFormationChanged(), 1);
}

}  // namespace
