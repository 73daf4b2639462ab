// The head-up display's dots: what lights each, and what puts it out.
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

using RedDotsTest = InCity;

TEST_F(RedDotsTest, FollowWhatTheServerSays) {
    struct Word {
        int command;
        std::string data;
    };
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
    };
    startFresh();
    auto say = [this](const Word& word) {
        control("push?command=" + std::to_string(word.command), R"({"result":1,"data":)" + word.data + "}");
    };
    for (const auto& [dot, lights, putsOut] : cases) {
        say(putsOut);
        expectNo(dot);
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
    tap("Button_request");
    expectNo("btn_haoyou/mail_flg");
    backToCity();
    control("push?command=20020", R"({"result":1,"data":{"flg":1}})");
    expect("btn_haoyou/mail_flg");

    control("push?command=20002",
            R"({"result":1,"data":{"msgList":[{"characterId":5,"msgtype":1,"msgstr":"a"}]}})");
    EXPECT_FALSE(sees("btn_liaotian/chat_flg")) << "that was said to everybody";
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

    control("carnival?day=40");
    control("state?module=inbox", R"({"role":[]})");
    restart();
    pass(1);
    EXPECT_FALSE(sees("btn_kuanghuan")) << "it is over";
    EXPECT_FALSE(sees("btn_youjian/mail_flg"));
}

TEST_F(RedDotsTest, ACityThatKnowsAllAsksForNoListAgain) {
    start();
    pass(1);
    Screens::enterCity();
    pass(1);
    for (int command : {11003, 21001, 20013, 12026, 11001})
        EXPECT_EQ(timesSent(command), 1) << command;
    EXPECT_EQ(timesSent(11015), 2);
    EXPECT_TRUE(sees("btn_qiandao/Img_redDot"));
    EXPECT_TRUE(sees("btn_haoyou/mail_flg"));
}

}  // namespace
