// The world boss through the phases of its event, and with replies that don't fit its screen.
#include "campaign/boss/BossLayer.h"
#include "campaign/boss/BossModel.h"
#include "core/MainModel.h"
#include "support/InCity.h"
#include "support/readJson.h"
#include "ui/Screens.h"

namespace {

using BossTest = InCity;

TEST_F(BossTest, OpensAndEndsBeforeThePlayersEyes) {
    start();
    // Four seconds before the opening. The player enters while the event is still shut and must
    // see it open without leaving the screen.
    control("boss?open=0&seconds=4");
    EXPECT_FALSE(MainModel::getInstance()->bossOpenFlag);
    Screens::enterBoss();
    expect("Layer_NotOpen");
    expect("Pnl_BOSS1");
    EXPECT_TRUE(MainModel::getInstance()->bossOpenFlag) << "the push has come";
    EXPECT_NE(textOf("Lab_Top1"), "") << "the residents are at it";

    // Now the nine seconds are the time that is left, and the screen has to notice the end by
    // itself.
    control("boss?seconds=9");
    expectText("Lab_CntDown", "活动已结束");
    // Counted after the end was shown. Eleven more seconds must not add a request, or the screen
    // would go on polling for an event that is over.
    const int polls = timesSent(17001);
    pass(11);
    EXPECT_EQ(timesSent(17001), polls);
    tap("Pnl_BOSS1");
    pass(1);
    // A tap on a boss sends no attack once the event has ended.
    EXPECT_EQ(timesSent(17002), 0);
}

TEST_F(BossTest, TheLastBlowEndsTheEvent) {
    // Three bosses are dead and the fourth has 100 health, so a single battle is enough to end
    // everything.
    start({"boss?killed=3&hp=100"});
    Screens::enterBoss();
    tap("Pnl_BOSS4");
    fightUntil("九渊龙君被击杀");
    expectText("Lab_CntDown", "活动已结束");
    // The damage is what the boss still had, however hard the blow was.
    expectText("Lab_Damage4", "100");
    tap("back");
    // Entered anew, the screen learns of the end from the server and no longer from the battle
    // just fought.
    enterBuilding(BUILDING_WORLD_BOSS);
    expect("Layer_NotOpen");
}

TEST_F(BossTest, TakesSeveralAttacksOfASeasonedRole) {
    start({"boss?open=1"});
    Screens::enterBoss();
    tap("Pnl_BOSS1");
    fightUntil("Btn_Refresh");
    const Json::Value event = server().ask("state?module=boss")["world"];
    const int dealt = event["fighters"][std::to_string(role().id)]["damage"].asInt();
    EXPECT_GT(dealt, 0);
    // More is left than one attack took, so the boss would survive at least a second one of the
    // same strength.
    EXPECT_GT(event["bosses"][0]["hp"].asInt(), dealt);
}

TEST_F(BossTest, WhatWasDealtCountsAlsoWhenAnotherKillsTheBossMeanwhile) {
    start({"boss?open=1&hp=700"});
    Screens::enterBoss();
    tap("Pnl_BOSS1");
    // Waits until the request has been sent and answered. If the boss were killed earlier, the
    // attack would meet a dead boss and the test would show something else.
    expectThat("the fight has begun", [this] { return timesSent(17002) == 1 && !isRequestPending(17002); });
    control("boss?killed=1");
    fightUntil("Btn_Refresh");
    const Json::Value event = server().ask("state?module=boss")["world"];
    EXPECT_EQ(event["fighters"][std::to_string(role().id)]["damage"].asInt(), 700) << "all that the boss had";
    // The damage counts in full although the kill is credited to another.
    EXPECT_NE(event["bosses"][0]["killer"].asString(), role().name);
}

TEST_F(BossTest, ALostReplyIsAskedForWhileTheEventGoesOn) {
    start();
    Screens::enterBoss();
    // Just this one command goes unanswered. The rest of the event's traffic continues and must
    // not hide that a reply is missing.
    control("silence?command=17004");
    tap("Btn_Inspire");
    tap("Btn_OK");
    pass(20);
    EXPECT_TRUE(sees("消息超时"));
}

TEST_F(BossTest, ARewardWithoutAnAnswerIsSeenAmongTheOthers) {
    start({"boss?open=0&damage=10000"});
    enterBuilding(BUILDING_WORLD_BOSS);
    tap("Btn_Reward1");
    // The server books the reward and the answer gets lost; the flag must appear all the same.
    loseAnswer(17006, "Btn_Get#1");
    expect("Img_GettedFlag");
    tap("Btn_Close2");
    expect("Btn_Reward1/Img_dot");
}

TEST_F(BossTest, AHastyFingerPaysOnlyForWhatItCouldRead) {
    start({"set?gold=1000", "boss?open=1"});
    Screens::enterBoss();
    tap("Btn_Inspire");
    tap("Btn_OK");
    expectText("Btn_Inspire/Lab_Price", "20");
    // Lets the pause after a purchase run out, so that the taps below start from a button that
    // responds again.
    pass(1);
    const int gold = role().gold;
    tapFast("Btn_Inspire", 3, 0.2f);
    // Three quick taps pay once, at the 20 that was on the button. The next price, 30, is charged
    // only by the second series, which makes 50 together.
    EXPECT_EQ(role().gold, gold - 20) << "the next one is dearer, and is read first";
    tapFast("Btn_Inspire", 3, 0.2f);
    EXPECT_EQ(role().gold, gold - 20 - 30) << "for half a second, however the finger taps";
}

TEST_F(BossTest, BearsListsAndCountsOfAnyLength) {
    start();
    Screens::enterBoss();
    expect("Pnl_BOSS4");
    // Handed straight to the model while the screen is open, past the server, which would not send
    // such values: five names for the top list, a negative count, two bosses instead of four.
    BossModel::getInstance()->updateMainInfo(
        readJson(R"({"openflag":1,"seconds":3724,"atkInc":0.7,"guwuTimes":-3,
        "top3":[{"name":"甲%s"},{},{},{},{}],"totalDam":5000,"reward":[16],
        "bossInfo":[{"id":7,"stat":1,"prop":9,"hp":5},{"id":54002,"stat":2}]})"));
    EXPECT_EQ(textOf("Lab_CntDown"), "01:02:05");
    EXPECT_EQ(textOf("Lab_AddDamage"), "伤害加成70%");
    EXPECT_EQ(textOf("Btn_Inspire/Lab_Price"), "已满");
    // The percent sign belongs to the name. It must reach the label unchanged and not be taken for
    // a format.
    EXPECT_EQ(textOf("Lab_Top1"), "甲%s");
    EXPECT_TRUE(sees("Pnl_BOSS2/Img_DieFlag"));
    EXPECT_FALSE(sees("Pnl_BOSS3"));
    // 16 is in the reply's list of rewards and can't be claimed again; 17 is open with a damage of
    // 5000; 18 is refused although it isn't in the list.
    for (auto [id, claimable] : {std::pair{16, false}, {17, true}, {18, false}})
        EXPECT_EQ(BossModel::getInstance()->canGetReward(id), claimable) << id;
    EXPECT_EQ(BossLayer::formatTime(65, BossLayer::kMinutesSeconds), "01:05");
    // A full day is no longer written as hours but gives a text instead.
    EXPECT_EQ(BossLayer::formatTime(86400, BossLayer::kHoursMinutesSeconds), "时间未到");
}

}  // namespace
