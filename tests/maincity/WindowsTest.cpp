// Tasks, mail, the sign-in, the profile and the leaderboards, played against the demo server.
#include "Utils/Format.h"
#include "Utils/SoundUtils.h"
#include "core/tables/DataManager.h"
#include "engine/system/JavaCalls.h"
#include "engine/ui/ScrollView.h"
#include "maincity/mail/MailController.h"
#include "maincity/sign/LayerSignController.h"
#include "maincity/tasks/MainTaskModel.h"
#include "player/Sight.h"
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

// Plays through the city's windows by tapping, and reads the outcome from the widgets or from the
// number of requests sent. Where the demo server would not give the answer that is needed,
// nextReply() puts one in before the step that asks for it; loseAnswer() lets a deed happen whose
// answer does not arrive.
class WindowsTest : public InCity {
protected:
    ~WindowsTest() override { engine::JavaCalls::standIn(kAnalytics, "onPurchase", nullptr); }

    // The reward gets two seconds before the tap that closes it.
    void closeReward() {
        pass(2);
        tapEmptySpace();
    }

    static constexpr char kAnalytics[] = "com/vantu/lorvel/Analytics";
};

TEST_F(WindowsTest, TasksLeadToWhereTheyAreDone) {
    // Each way is paired with a widget by which its destination is recognised.
    const std::pair<int, const char*> ways[] = {
        {1, "Chapter_10001"},   {2, "CB_quanbu"},         {3, "Label_honor"},     {4, "Lab_unlock"},
        {5, "Btn_Enter_Tower"}, {6, "Tool_12111"},        {7, "Button_request"},  {8, "Map_2"},
        {9, "img_tiangang"},    {10, "Img_Pos_1"},        {11, "freeCount"},      {12, "Btn_Buy"},
        {13, "Pnl_BOSS1"},      {14, "Button_Astrolabe"}, {15, "Btn_Activation"}, {16, "Lab_MyJob"},
        {17, "btn_renwu"},  // no such way: the window only closes
    };
    start();
    for (const auto& [interface, seen] : ways) {
        SCOPED_TRACE(interface);
        // One task is bent to each way in turn, so that a single button tests them all. This has
        // to happen before the window opens.
        MainTaskModel::getInstance()->searchTaskParam(102)->interface = interface;
        tap("btn_renwu");
        tap("Task_102/Button_qianwang");
        expect(seen);
        expectNo("Task_102");
        backToCity();
    }
}

TEST_F(WindowsTest, EachCardBringsItsDailyGold) {
    start({"set?gold=0", R"(state?module=vip {"role":{"monthcard":2000000000,"extremeCard":true}})"});
    tap("btn_renwu");
    // The gold is a running total from 0: the first card brings 100, the second 150, which makes
    // 250.
    for (auto [task, gold] : {std::pair{"Task_115", "100"}, {"Task_116", "250"}}) {
        tap(task);
        expectText("lab_jinbi2", gold);
        // A claimed task leaves the list, so it cannot be tapped twice.
        expectNo(task);
        closeReward();
    }
}

TEST_F(WindowsTest, AMealWaitsAtNoonAndDailyTasksComeBackTheNextDay) {
    start({"set?power=120"});
    skipTime(3600);
    tap("btn_renwu");
    // After the first hour the meal is announced but not ready; the second hour brings noon.
    expect("Task_104/Image_shijianweidao");
    skipTime(3600);
    expect("Task_104/Image_lingtili");
    tap("Task_104");
    // The meal's 30 go on top of the full 120, so the maximum does not cut them off.
    expectText("lab_tili2", "150/120");
    backToCity();

    skipTime(24 * 3600);
    tap("btn_renwu");
    // The same hour a day later: yesterday's claim no longer counts.
    expect("Task_104/Image_lingtili");
}

TEST_F(WindowsTest, AllFiveMailsOpenAfterOneOfSixWasDeleted) {
    start({"state?module=inbox {\"role\":[]}", "post?title=A", "post?title=B", "post?title=C", "post?title=D",
           "post?title=E", "post?title=F"});
    MailController::getInstance()->onGetMails();  // as after a time-out: nothing is doubled
    tap("btn_youjian");
    expectText("Label_shuliang", "6/100");
    // Both buttons for all mails must refuse here: none has been read yet, and none carries a
    // gift.
    tap("Button_yijianshanchu");
    expect("暂无可删除的邮件");
    tap("Button_yijianlingqu");
    expect("邮件中暂无可领取的奖励");
    tap("Button_youjianjichu@F");
    tap("Btn_delete");
    expectText("Label_shuliang", "5/100");
    // From the newest to the oldest, each found by its title, so a row that opened its neighbour
    // would be noticed.
    for (const std::string title : {"E", "D", "C", "B", "A"}) {
        scrollTo("List_Mails", "Button_youjianjichu@" + title);
        tap("Button_youjianjichu@" + title);
        expectText("Label_youjianbiaoti2", title);
        tap("Button_fanhui");
    }
    // One request for each of the six that were opened, F included.
    EXPECT_EQ(timesSent(21002), 6);
}

TEST_F(WindowsTest, AFullMailBoxBuildsWhatIsSeenAndIsEmptiedAtOnce) {
    start({"set?gold=0", R"(state?module=inbox {"role":[]})"});
    for (int number = 1; number <= 100; ++number)
        control(format("post?title=No%03d&goods=11001,1", number));
    MailController::getInstance()->onGetMails();
    tap("btn_youjian");
    expectText("Label_shuliang", "100/100");
    for (const std::string title : {"No100", "No050", "No001"}) {
        scrollTo("List_Mails", "Button_youjianjichu@" + title);
        // At most six rows exist at any of the three places, although the list has a hundred.
        EXPECT_LE(sight::findAll("Button_youjianjichu").size(), 6u);
        tap("Button_youjianjichu@" + title);
        expectText("Label_youjianbiaoti2", title);
        tap("Button_fanhui");
    }
    tap("Button_yijianlingqu");
    // A hundred letters with one piece each, starting from no gold.
    expectText("lab_jinbi2", "100");
    closeReward();
    tap("Button_yijianshanchu");
    expectText("Label_shuliang", "0/100");
    expectNo("Button_youjianjichu");
}

TEST_F(WindowsTest, AHastyFingerDeletesOneMailOnly) {
    start({"state?module=inbox {\"role\":[]}", "post?title=A&goods=11001,1", "post?title=B&goods=11001,1"});
    MailController::getInstance()->onGetMails();
    tap("btn_youjian");
    // With the gifts taken both letters may be deleted, so nothing but the window itself protects
    // B from the extra taps.
    tap("Button_yijianlingqu");
    closeReward();
    tap("Button_youjianjichu@A");
    pass(0.5f);
    tapFast("Btn_delete", 8, 0.3f);
    // Two less one; the other seven taps must not have reached the next letter.
    expectText("Label_shuliang", "1/100");
    pass(0.5f);
    tap("Button_yijianshanchu");
    expectText("Label_shuliang", "0/100");
}

TEST_F(WindowsTest, AnUnknownAttachmentCostsItsIconAndABadDateItsMail) {
    start();
    // The first letter has just a year for its date and is dropped. The second carries item 7,
    // which is unknown, and 11010, whose table row is taken away below.
    nextReply(21001, R"({"mailCountMax":5,"mailList":[{"id":901,"title":"undated","date":"2027"},
        {"id":902,"stat":1,"title":"odd","date":"2027-03-10","itemList":[{"id":7,"amount":1},{"id":11010,"amount":4321}]}]})");
    MailController::getInstance()->onGetMails();
    DataManager::getInstance()->getTable("ALLITEM.d")->getTableData().erase(11010);  // it needs none
    tap("btn_youjian");
    tap("Button_youjianjichu@odd");
    expect("ListView_Item/4321");
    // The unknown item has no icon, while the other shows its amount even without its row.
    EXPECT_EQ(sight::findAll("ListView_Item/ICON_COUNT").size(), 1u);
    // The answer speaks of five letters, and the dropped one is taken off: 5 - 1 = 4.
    expectText("Label_shuliang", "4/100");
}

TEST_F(WindowsTest, ALevelFromAMailShowsTheStaminaOfBefore) {
    start({"set?level=20&power=100&energy=10", "post?title=exp&goods=11010,500000"});
    MailController::getInstance()->onGetMails();
    tap("btn_youjian");
    tap("Button_youjianjichu@exp");
    tap("Button_lingqu");
    closeReward();
    // The experience and the power come with one answer, yet the popup must show the 100 from
    // before it.
    expectText("Lab_tili1", "100");
    expectText("Lab_tili2", std::to_string(role().power));
    // Makes sure that the two figures differ; otherwise a mixed-up pair would go unnoticed.
    EXPECT_GT(role().power, 100);
}

TEST_F(WindowsTest, OnlyAMadeUpDayIsAPurchaseAndTheBonusComesWithTheVipLevel) {
    std::vector<double> paid;
    engine::JavaCalls::standIn(kAnalytics, "onPurchase", [&](const engine::JavaArguments& arguments) {
        // The third argument is the price.
        paid.push_back(std::get<double>(arguments[2]));
        return engine::JavaValue{};
    });
    start({"set?gold=50&vipLevel=0", "state?module=sign {\"role\":null}"});
    tap("btn_qiandao");
    tap("icon9");
    // Without the VIP level a part of the day's reward stays open, which is tested again after the
    // restart.
    expect("icon9/jixulingqu");
    closeReward();
    // Two missed days at 20 each leave 10 of the 50 gold, too little for the third at 40.
    for (const std::string day : {"icon5", "icon7"}) {
        tap(day);
        tap("Btn_OK");
        expectNo(day + "/buqian");
        closeReward();
    }
    EXPECT_EQ(paid, (std::vector<double>{20, 20})) << "though the next one costs 40";
    tap("icon8");
    tap("Btn_OK");
    expect("金币不足");
    // Today and the two made-up days; the refused one is not sent.
    EXPECT_EQ(timesSent(11004), 3);

    control("set?vipLevel=5");
    restart();
    tap("btn_qiandao");
    tap("icon9");
    expectNo("icon9/jixulingqu");
    // Taking the bonus later does not count as another day: it is still 1 + 2.
    expectText("sign_count", "3");
}

TEST_F(WindowsTest, TheMonthShowsTodayAndStaysWhereThePlayerSigns) {
    start();
    // The icons count from 0 and the month stands at icon9, the 10th; 16 days on it is the 26th.
    skipTime(16 * 24 * 3600);
    tap("btn_qiandao");
    expect("icon25");  // the 26th
    tap("icon25");
    closeReward();
    pass(1);
    EXPECT_TRUE(sees("icon25"));
    // A missed day far above today. The list must stay with it and not jump back to the 26th when
    // the answer comes.
    tap("icon8");
    tap("Btn_OK");
    closeReward();
    pass(1);
    EXPECT_TRUE(sees("icon8"));
}

TEST_F(WindowsTest, AHeroGainedBySigningIsShownAfterTheReward) {
    start();
    tap("btn_qiandao");
    // Set after the window has opened and before the tap, so that it answers the signing.
    nextReply(11004, R"({"num":9,"signInfo":{"stat":2},"petId":41018,"addgold":5,"rewardList":{"moon":3}})");
    tap("icon9");
    expect("PopReward");
    // The hero has to wait until the reward is closed, or one would cover the other.
    EXPECT_FALSE(sees("Lab_RoleName"));
    closeReward();
    expectText("Lab_RoleName", "哪吒");
}

TEST_F(WindowsTest, AMonthWithoutDaysOrWithUnknownItemsStillShows) {
    start();
    tap("btn_qiandao");
    expect("icon9");
    // A month without a single day clears the icons that were there.
    nextReply(11003, R"({"rewardItem":[],"rewardList":{"step":0,"moon":3}})");
    LayerSignController::getInstance()->sendGetSignList();
    expectNo("icon9");
    nextReply(
        11003,
        R"({"rewardItem":[{"templateId":7,"stat":1},{"templateId":10011,"stat":5}],"rewardList":{"moon":3}})");
    LayerSignController::getInstance()->sendGetSignList();
    pass(1);
    EXPECT_TRUE(sees("icon1"));
    // The day with the unknown item 7 is left out, and the one after it keeps its own number.
    EXPECT_FALSE(sees("icon0"));
}

TEST_F(WindowsTest, NamesAreCheckedBeforeTheyAreSent) {
    start({"set?gold=99"});
    tap("btn_playerInfo");
    // His own name, six characters, none, and five: the limit lies between five and six. The last
    // name passes these checks and fails for want of gold, with 99 in hand.
    const std::pair<std::string, const char*> cases[] = {{textOf("Lab_Name"), "昵称相同，请重新修改"},
                                                         {"一二三四五六", "昵称太长，请重新输入"},
                                                         {"", "请输入有效昵称"},
                                                         {"一二三四五", "金币不足"}};
    tap("Btn_Change");
    nextReply(10101, R"({"nameList":[]})");
    tap("Btn_Dice");
    pass(1);
    EXPECT_EQ(timesSent(10101), 1) << "an empty list is not asked for again by itself";
    nextReply(10101, R"({"nameList":["甲","乙"]})");
    for (const char* name : {"甲", "乙"}) {
        tap("Btn_Dice");
        expectText("TF_Name_Edit", name);
    }
    // One request for the empty list and one for the list that serves both throws.
    EXPECT_EQ(timesSent(10101), 2);

    for (const auto& [name, refusal] : cases) {
        type("TF_Name_Edit", name);
        tap("Btn_Sure");
        expect(refusal);
    }
    // All four are refused on the device, so the server hears of none.
    EXPECT_EQ(timesSent(12029), 0);
}

TEST_F(WindowsTest, TheDiceOfferNoNameThatHeHas) {
    start({"set?gold=999"});
    // Each name stands twice. After the first round he bears 云游, so the second throw must give 独行,
    // though the window has been closed in between.
    nextReply(10101, R"({"nameList":["云游","独行","云游","独行"]})");
    for (const char* name : {"云游", "独行"}) {
        tap("btn_playerInfo");
        tap("Btn_Change");
        tap("Btn_Dice");
        expectText("TF_Name_Edit", name);
        tap("Btn_Sure");
        expect("修改昵称成功");
        tap("Btn_infoClose");
        // The window must be gone before the next round taps the city behind it.
        expectNo("Btn_infoClose");
    }
    // The names left over are kept when the window closes, so one list is enough.
    EXPECT_EQ(timesSent(10101), 1);
}

TEST_F(WindowsTest, SilenceOutlastsARestart) {
    start();
    tap("btn_shezhi");
    tap("Pnl_switchMusic/Switch");
    tap("Pnl_switchSound/Switch");
    tap("Btn_settingClose");
    expectNo("Img_Set");
    // The object in memory would remember the switches anyway; a new one has to read them from
    // what was stored.
    SoundUtils::destroyInstance();
    restart();
    EXPECT_FALSE(SoundUtils::getInstance()->getSoundMusicOn());
    EXPECT_FALSE(SoundUtils::getInstance()->getSoundEffectOn());
    tap("btn_shezhi");
    tap("Pnl_switchMusic/Switch");
    EXPECT_TRUE(SoundUtils::getInstance()->getSoundMusicOn());
}

TEST_F(WindowsTest, ABoardOfAHundredBuildsWhatIsSeen) {
    start();
    std::string rows;
    for (int place = 1; place <= 100; ++place)
        rows += format(R"(%s{"nickname":"No%d","petResId":%d})", place > 1 ? "," : "", place,
                       place == 2 ? 7 : 41099);
    // The answer carries type 1, so its hundred rows are looked for under Btn_RankTop1 and not on
    // the guilds' board that opens first.
    nextReply(12030, R"({"type":1,"myTopId":0,"topInfo":[)" + rows + "]}");
    Screens::pushRankTop(4);
    expect("逍遥阁");
    tap("Pnl_Data#1");
    pass(0.5f);
    EXPECT_FALSE(sees("玩家阵容")) << "a guild has no line-up";

    tap("Btn_RankTop1");
    // A myTopId of 0 means that he is not on the board.
    expectText("Lab_MyRank", "未上榜");
    scrollTo("List_Ranks", "No12");
    // As with the mails, rows exist for the visible part and not for all hundred.
    EXPECT_LE(sight::findAll("Pnl_Data").size(), 6u);
    tap("Pnl_Data@No12");
    expectText("Label_name", "No12");
}

TEST_F(WindowsTest, AnotherBoardBeginsAtItsTopAlsoWhileTheLastOneGlides) {
    start();
    tap("btn_paihang");
    expectText("Lab_MyValue", "60");
    dragBy("TableView_pnl", {0, 300});
    // Follows the drag at once, while the list still glides; the second after it would show any
    // motion carried over to the new board.
    tap("Btn_RankTop2");
    pass(1);
    auto* list = dynamic_cast<engine::ScrollView*>(&*sight::findAll("List_Ranks").at(0));
    EXPECT_EQ(list->getScrolledPercent().y, 0);
}

// In each of the five windows a deed is done whose answer gets lost. The window must then show the
// deed as done, without the player opening it again.
TEST_F(WindowsTest, WhatWasDoneWithoutAnAnswerIsSeenWhereItWasDone) {
    start({"set?gold=150&vipLevel=0&payReward=1", "post?title=A&goods=11001,10",
           "post?title=B&goods=11001,10"});
    MailController::getInstance()->onGetMails();

    tap("btn_playerInfo");
    tap("Btn_Change");
    type("TF_Name_Edit", "独孤求败");
    loseAnswer(12029, "Btn_Sure");
    // The new name has to appear both in the profile and in the display behind it.
    expectText("Lab_Name", "独孤求败");
    expectText("lab_nicheng", "独孤求败");
    expectNo("Btn_Sure");
    tap("Btn_infoClose");

    tap("btn_youjian");
    tap("Button_youjianjichu@B");
    loseAnswer(21003, "Button_lingqu");
    // Claiming keeps the letter open, while deleting leads back to the list, where A is left.
    expectText("Label_youjianbiaoti2", "B");
    loseAnswer(21004, "Btn_delete");
    expect("Button_youjianjichu@A");
    expectNo("Button_youjianjichu@B");
    tap("Button_guanbi");

    tap("btn_renwu");
    tap("Image_chengjiu_2");
    loseAnswer(11006, "Task_1");
    // The task that follows on the claimed one takes its place, as after an ordinary answer.
    expect("剿灭山贼");
    expectNo("Task_1");
    tap("Button_close");

    tap("btn_qiandao");
    loseAnswer(11004, "icon9");
    expectText("sign_count", "9");
    tap("Button_Close");

    tap("btn_shouchong");
    loseAnswer(11014, "Btn_Get");
    expectNo("btn_shouchong");
    tapOver("Btn_Get");
    // The lost claim is not sent again, as the server has already granted it.
    EXPECT_EQ(timesSent(11014), 1);
}

}  // namespace
