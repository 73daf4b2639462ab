// The head-up display's dots: what lights each, and what puts it out.
#include <cstring>

#include "player/StarSteps.h"
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

using RedDotsTest = InCity;

// Takes each dot through out, lit and out again by pushes alone. The first step is needed because
// the fresh role may start with the dot already lit.
TEST_F(RedDotsTest, FollowWhatTheServerSays) {
    // One push: the command and the JSON that becomes its data.
    struct Word {
        int command;
        std::string data;
    };
    // Each pair differs in what counts: for btn_fulidating two login days with one entry in
    // actTyp1 light the dot, with two entries they do not; for btn_kuanghuan the same 111 moves
    // from the active to the finished list.
    const struct {
        const char* dot;
        Word lights, putsOut;
    } cases[] = {
        {"btn_qiandao/Img_redDot",
         {11003, R"({"rewardItem":[{"stat":2},{"stat":1}]})"},
         {11003, R"({"rewardItem":[{"stat":3},{"stat":4},{"stat":5}]})"}},
        {"btn_youjian/mail_flg",
         {21001,
          R"({"mailList":[{"id":900,"stat":1,"date":"2027-03-10","itemList":[{"id":11001,"amount":1}]}]})"},
         {21003, R"({"mailId":-1})"}},
        {"btn_renwu/task_flg", {11005, R"({"taskList":[101]})"}, {11007, R"({"finishList":[101,106]})"}},
        {"btn_fulidating/Img_redDot",
         {11011, R"({"loginTimes":2,"actTyp1":[101]})"},
         {11011, R"({"loginTimes":2,"actTyp1":[101,102]})"}},
        {"btn_kuanghuan/Img_redDot",
         {11001, R"({"curday":1,"countdown":999,"active3List":[111]})"},
         {11001, R"({"curday":1,"countdown":999,"finish3List":[111]})"}},
        {"btn_xianshishenjiang/Img_redDot", {10026, R"({"isFree":1})"}, {10026, R"({"isFree":0})"}},
    };
    startFresh();
    // Wraps the data in the envelope of a successful answer.
    auto say = [this](const Word& word) {
        control("push?command=" + std::to_string(word.command), R"({"result":1,"data":)" + word.data + "}");
    };
    say({11015, "{}"});  // the welfare hall without the server's own activities
    pass(1);
    for (const auto& [dot, lights, putsOut] : cases) {
        say(putsOut);
        expectNo(dot);
        // Cuts the path at the slash, so that "btn_qiandao/Img_redDot" asks for btn_qiandao.
        EXPECT_TRUE(sees(std::string(dot, std::strchr(dot, '/')))) << "the button itself stays: " << dot;
        say(lights);
        expect(dot);
        say(putsOut);
        expectNo(dot);
    }
}

TEST_F(RedDotsTest, OfFriendsAndChatGoWhenTheNewsIsRead) {
    start();
    expect("btn_haoyou/mail_flg");  // three ask to be his friends
    tap("btn_haoyou");
    // Opening the requests counts as reading them; no request has to be answered.
    tap("Button_request");
    expectNo("btn_haoyou/mail_flg");
    backToCity();
    // The next news lights the dot again, so reading has not switched it off for good.
    control("push?command=20020", R"({"result":1,"data":{"flg":1}})");
    expect("btn_haoyou/mail_flg");

    control("push?command=20002",
            R"({"result":1,"data":{"msgList":[{"characterId":5,"msgtype":1,"msgstr":"a"}]}})");
    EXPECT_FALSE(sees("btn_liaotian/chat_flg")) << "that was said to everybody";
    // Differs from the push before in its msgtype: 3 is meant for him alone and lights the dot, 1
    // does not.
    control("push?command=20002",
            R"({"result":1,"data":{"msgList":[{"characterId":5,"msgtype":3,"msgstr":"b"}]}})");
    expect("btn_liaotian/chat_flg");
    tap("btn_liaotian");
    expectNo("btn_liaotian/chat_flg");
}

TEST_F(RedDotsTest, OfHeroesAndEventsFollowTheRole) {
    start();
    for (const char* dot : {"btn_yingxiong/adv_lab", "btn_fulidating/Img_redDot", "btn_kuanghuan/Img_redDot",
                            "btn_chongzhianniu/Img_dian"})
        expect(dot);

    // Both changes are made on the server only; the game learns of them by logging in again.
    control("carnival?day=40");
    control("state?module=inbox", R"({"role":[]})");
    restart();
    pass(1);
    EXPECT_FALSE(sees("btn_kuanghuan")) << "it is over";
    EXPECT_FALSE(sees("btn_youjian/mail_flg"));
}

TEST_F(RedDotsTest, OfHeroesComesWithEnoughChipsAndGoesWhenTheyAreSpent) {
    startFresh();
    const Json::Value role = server().ask("read");
    // Takes away far more than he has, so that no item is left to light the dot.
    for (const Json::Value& item : role["items"])  // his starting gifts would light it
        control("give?amount=-9999&id=" + item["templateId"].asString());
    restart();
    EXPECT_FALSE(sees("btn_yingxiong/adv_lab"));

    Json::Value signedIn;
    signedIn["result"] = 1;
    // The server books the 40 pieces and returns the change, which then travels in a sign-in
    // answer. Game and server thus agree when the pieces are spent below.
    signedIn["data"]["changeInfo"] = server().ask("give?id=42020&amount=40");
    control("push?command=11004", signedIn.toStyledString());
    expect("btn_yingxiong/adv_lab");
    tap("btn_yingxiong");
    expect("SV_yingxiong");
    pass(1);  // the cards arrive
    tap("女娲");
    tap("Img_jixu");
    backToCity();
    // Gaining the hero has used up the pieces, and with them the reason for the dot.
    EXPECT_FALSE(sees("btn_yingxiong/adv_lab"));
}

TEST_F(RedDotsTest, OfTheStarCampsComesWithTheirLevelAndGoesWithAVisit) {
    start({"set?level=50"});
    // The level alone does not light it; the celebrated level-up does.
    EXPECT_FALSE(sees("btn_duiwu/dian"));
    celebrateLevel(*this, 50);
    expect("btn_duiwu/dian");
    // Builds the display anew, so that the dot below cannot be one left over in the old widgets.
    Screens::enterCity();  // a new display remembers it
    pass(1);
    tap("btn_duiwu");
    expect("Button_xingpan/dian");
    // The dot leads from the panel's button to the one inside it; the visit puts out both.
    tap("Button_xingpan");
    expect("Button_Astrolabe");
    backToCity();
    EXPECT_FALSE(sees("btn_duiwu/dian"));
}

TEST_F(RedDotsTest, OfTheVipGiftsAndTheFirstRechargeComeWithAPaymentAndGoWhenTaken) {
    startFresh({"set?gold=0"});
    // With box 0 already in the list no gift waits, so a dot that comes later is due to the
    // payment.
    control("push?command=12026", R"({"result":1,"data":{"vipbuy":1,"boxList":[0]}})");
    expect("btn_shouchong");
    // The button itself is there from the start; only its dot waits for a payment.
    EXPECT_FALSE(sees("btn_shouchong/Img_redDot"));
    EXPECT_FALSE(sees("btn_chongzhianniu/Img_dian"));
    tap("btn_shouchong");
    tap("Btn_Pay");
    tap("Panel_rmb1/Button_rmb");
    tap("Btn_StorePay");
    // Appears when the payment has gone through, so the way back must not be taken earlier.
    expect("Panel_rmb1/Label_days");
    tap("back");
    expect("btn_shouchong/Img_redDot");
    expect("btn_chongzhianniu/Img_dian");

    tap("Btn_Get");
    expect("PopReward");
    backToCity();
    // Here the whole button goes, not just the dot, as there is nothing more to take.
    expectNo("btn_shouchong");
    tap("btn_chongzhianniu");
    tap("Button_buyGift");
    expect("Image_bought");
    backToCity();
    EXPECT_FALSE(sees("btn_chongzhianniu/Img_dian"));
}

TEST_F(RedDotsTest, ACityThatKnowsAllAsksForNoListAgain) {
    start();
    pass(1);
    Screens::enterCity();
    pass(1);
    // The city has been entered twice, yet these lists were asked for once: the models keep them.
    for (int command : {11003, 21001, 20013, 12026, 11001})
        EXPECT_EQ(timesSent(command), 1) << command;
    // The exception: this one is asked for at each entry.
    EXPECT_EQ(timesSent(11015), 2);
    // The dots of the second display are lit from what the models remember.
    EXPECT_TRUE(sees("btn_qiandao/Img_redDot"));
    EXPECT_TRUE(sees("btn_haoyou/mail_flg"));
}

}  // namespace
