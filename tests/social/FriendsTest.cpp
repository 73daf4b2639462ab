// Friends and chat as players meet them: the game on one side, other users on bare connections.

#include "engine/ui/ListView.h"
#include "engine/ui/RichText.h"
#include "player/Sight.h"
#include "social/chat/ChatCommand.h"
#include "social/friends/FriendController.h"
#include "social/friends/FriendModel.h"
#include "support/InCity.h"
#include "support/OtherUser.h"
#include "ui/Screens.h"

namespace {

class Friends : public InCity {
protected:
    int myId() { return server().ask("read?user=10001")["record"]["id"].asInt(); }
    static std::string successWith(const Json::Value& data) {
        return json::write(jsonObject({{"result", 1}, {"data", data}}));
    }
    void push(int command, const Json::Value& data) {
        control("push?command=" + std::to_string(command), successWith(data));
    }
    static Json::Value lineOf(const std::string& name, const std::string& text, int type = kChatWorld) {
        return jsonObject({{"msgtype", type},
                           {"msgstr", text},
                           {"nickName", name},
                           {"characterId", 7},
                           {"resId", 41099},
                           {"msgtime", "2027-03-10 10:00:00"}});
    }
    void pushLines(const std::vector<Json::Value>& lines) {
        push(kChatLines, jsonObject({{"msgList", jsonArray(lines)}}));
    }
    static Json::Value noticeOf(const char* content, int times, int start = 0) {
        return jsonObject(
            {{"content", content}, {"repMinute", times}, {"starttime", start}, {"endtime", INT32_MAX}});
    }
    static Json::Value speak(OtherUser& user, int channel, const std::string& text, int to = 0) {
        return user.ask(kChatLines, {{"msgtype", channel}, {"msgstr", text}, {"friendId", to}});
    }
    void say(const std::string& text) {
        type("TextField_input_Edit", text);
        tap("Btn_Send");
    }
};

TEST_F(Friends, TwoUsersBecomeFriendsGiveStaminaAndWhisper) {
    startFresh({"set?level=30&power=10"});
    OtherUser other(server(), 10002);
    tap("btn_haoyou");
    expect("还没有好友");
    other.ask(kFriendAsk, {{"friendId", myId()}});
    hearServer();
    expect("Button_request/dian");
    tap("Button_request");
    expectNo("Button_request/dian");
    tap("Panel_request/Button_agree");
    expect("成功添加好友");

    other.ask(kFriendGive, {{"friendId", myId()}});
    hearServer();
    tap("Button_myfriend");
    tap("Panel_myfriend/Button_get");
    expectText("Label_number_1", "2/20");
    EXPECT_EQ(server().ask("read?user=10001")["record"]["power"], 12);
    tap("Panel_myfriend/Button_give");
    EXPECT_EQ(other.receive(kFriendNews)["data"]["flg"], kNewsOfGift);

    tap("Button_di");
    tap("Button_message");
    expectText("Lab_toName", other.name());
    say("多谢");
    EXPECT_EQ(other.receive(kChatLines)["data"]["msgList"][0]["msgstr"], "多谢");
}

TEST_F(Friends, TheServerRefusesWhatIsNotOnesToDo) {
    OtherUser one(server(), 10002), two(server(), 10003), three(server(), 10004);
    const auto result = [&](int command, const OtherUser& about) {
        return one.ask(command, {{"friendId", about.roleId()}, {"fResult", kFriendAgreed}})["result"].asInt();
    };
    for (int command : {kFriendGive, kFriendTake, kFriendDelete, kFriendAnswer})
        EXPECT_NE(result(command, two), 1) << command << " with a stranger";
    EXPECT_NE(result(kFriendAsk, one), 1);
    two.ask(kFriendAsk, {{"friendId", one.roleId()}});
    EXPECT_EQ(result(kFriendAnswer, two), 1);
    two.ask(kFriendGive, {{"friendId", one.roleId()}});
    for (int command : {kFriendGive, kFriendTake, kFriendDelete}) {
        EXPECT_EQ(result(command, two), 1) << command;
        EXPECT_NE(result(command, two), 1) << command << " twice";
    }

    EXPECT_NE(speak(one, kChatSystem, "假公告")["result"], 1);
    EXPECT_NE(speak(one, kChatGuild, "没有帮派")["result"], 1);
    EXPECT_NE(speak(one, kChatWorld, std::string(61, 'x'))["result"], 1);
    EXPECT_EQ(speak(one, kChatPrivate, "悄悄话", two.roleId())["result"], 1);
    EXPECT_NE(speak(one, kChatWorld, "太快")["result"], 1);
    three.ask(kFriendList);
    EXPECT_EQ(three.countUnread(kChatLines), 0u);
}

TEST_F(Friends, ADismissedPopupLeavesTheAddresseeAlone) {
    start();
    OtherUser b(server(), 10002), c(server(), 10003);
    speak(b, kChatPrivate, "我是乙", myId());
    speak(c, kChatPrivate, "我是丙", myId());
    hearServer();
    tap("btn_liaotian");
    expectText("Lab_toName", "好友");  // unread lines open their tab
    say("给谁");
    expect("请选择私聊对象！");
    tap("我是乙");
    tap("Btn_Sixin");
    tap("我是丙");
    expectText("Lab_Name", c.name());
    tapEmptySpace();
    expectNo("Btn_Sixin");
    say("只给乙");
    expect("我: 只给乙");
    EXPECT_EQ(b.receive(kChatLines)["data"]["msgList"][0]["msgstr"], "只给乙");
    c.ask(kFriendList);
    EXPECT_EQ(c.countUnread(kChatLines), 0u);
}

TEST_F(Friends, TheChatWindowChecksALineBeforeItSendsIt) {
    start({"guildless"});
    tap("btn_liaotian");
    tap("Bangpai");
    expect("加入帮派才能发言！");
    expectText("Lab_toName", "全服玩家");
    tap("Btn_Send");
    expect("请输入内容！");
    const std::string longest = "一二三四五六七八九十一二三四五六七八九十";
    say(longest + "!");
    expect("输入的内容太长！");
    say(longest);
    expect("我: " + longest);
    say("再来");
    expect("发送消息太频繁！");
    EXPECT_EQ(timesSent(kChatLines), 1);
    pass(5);
    tap("Btn_Send");
    expect("我: 再来");

    pushLines({lineOf("甲", "在吗", kChatPrivate)});
    expect("tishi");
    expect("甲: 在吗");
    tap("Siliao");
    expectNo("tishi");
    EXPECT_FALSE(FriendModel::getInstance()->getHavePrivateChatMessagesNotRead());
}

TEST_F(Friends, WordsStayAtHandUntilTheyHaveBeenSaid) {
    start();
    OtherUser b(server(), 10002);
    speak(b, kChatPrivate, "我是乙", myId());
    hearServer();
    tap("btn_liaotian");
    say("给谁");
    expect("请选择私聊对象！");
    expectText("TextField_input_Edit", "给谁");
    tap("我是乙");
    tap("Btn_Sixin");
    tap("Btn_Send");
    expect("我: 给谁");
    expectText("TextField_input_Edit", "");

    type("TextField_input_Edit", "刚写一半");
    for (const char* tab : {"Zonghe", "Bangpai", "Siliao"}) {
        tap(tab);
        expectText("TextField_input_Edit", "刚写一半");
    }
}

TEST_F(Friends, WordsWithoutAnAnswerStayAtHandAndAreNotSaidTwice) {
    start();
    tap("btn_liaotian");
    control("stall");
    say("有人吗");
    expectThat("the time-out", [this] { return pass(1), sees("消息超时"); });
    tap("Btn_OK@消息超时");
    control("resume");
    expectThat("the account is loaded anew",
               [] { return !SocketCommunicator::getInstance()->isRenewalDue(); });
    pass(5);
    EXPECT_FALSE(sees("发送消息太频繁"));
    EXPECT_EQ(timesSent(kChatLines), 1);
    expectText("TextField_input_Edit", "有人吗");
    tap("Btn_Send");
    expect("我: 有人吗");
    EXPECT_FALSE(sees("TextField_input_Edit/有人吗"));
}

TEST_F(Friends, WhatOthersWriteIsOnlyText) {
    start();
    tap("btn_liaotian");
    auto& list = static_cast<engine::ListView&>(need("listview_content"));
    for (const std::string& odd :
         {std::string("%s%n|c:ff0000/<b>"), std::string("a\n\n\n\n\n\n\nb"), std::string("\xff\xe4\xb8"),
          std::string("🐉🐉"), std::string(10000, 'W')}) {
        pushLines({lineOf(odd, odd)});
        pass(0.6f);
        auto* row = static_cast<engine::RichText*>(list.getItem(list.getItemCount() - 1));
        EXPECT_LE(row->getTextHeight(), row->getContentSize().height);
        if (odd.size() < 100)
            EXPECT_EQ(row->getContentSize().height, 35) << odd;
        else
            EXPECT_NEAR(row->getTextHeight(), 230, 70) << "cut, and broken into lines";
    }
    EXPECT_TRUE(sight::wordsOf(*list.getItem(1)).ends_with(": %s%n|c:ff0000/<b>"));
    tap("WWW");
    EXPECT_LE(need("Lab_Name").getContentSize().width, 230);
}

TEST_F(Friends, AFloodLeavesTheLatestLinesAndNothingElse) {
    start();
    tap("btn_liaotian");
    const auto flood = [&](const std::string& word) {
        for (int batch = 0; batch < 10; ++batch) {
            std::vector<Json::Value> lines;
            for (int i = 0; i < 50; ++i)
                lines.push_back(lineOf("甲", word + std::to_string(50 * batch + i), kChatGuild));
            pushLines(lines);
        }
        pass(1);
        return engine::Ref::getLivingCount();
    };
    const auto living = flood("前");
    EXPECT_LE(flood("后"), living);
    for (int channel : {kChatWorld, kChatGuild}) {
        const auto& lines = FriendModel::getInstance()->getChatMessagesByType(channel);
        ASSERT_EQ(lines.size(), 31u);
        EXPECT_EQ(lines.front().text, "甲: 后469");
    }
    EXPECT_EQ(static_cast<engine::ListView&>(need("listview_content")).getItemCount(), 31);
    EXPECT_TRUE(sight::find("后499"));
}

TEST_F(Friends, NoticesRollInTurnAlsoInACityThatReplacedTheCity) {
    start();
    Screens::enterCity();
    pass(1);
    const std::vector notices{noticeOf("已过", 0), noticeOf("未到", 1, INT32_MAX - 1), noticeOf("甲", 2),
                              noticeOf("乙", 1)};
    push(kChatNotices, jsonObject({{"noticeList", jsonArray(notices)}}));
    expect("Pnl_Notice");
    engine::Node& label = need("Pnl_Notice/Lab_text");
    std::string rolled;
    for (float x = 0; sees("Pnl_Notice") && rolled.size() < 20; pass(1))
        if (std::exchange(x, label.getPositionX()) < x) rolled += sight::wordsOf(label);
    EXPECT_EQ(rolled, "甲甲乙");
}

TEST_F(Friends, AReplyIsAboutThePlayerWhoWasAskedFor) {
    start();
    tap("btn_haoyou");
    expectText("Label_number_1", "0/20");
    const auto& friends = FriendModel::getInstance()->getFriends();
    FriendController::getInstance()->onSendPower(friends[0].id);
    FriendController::getInstance()->onDeleteFriend(friends[1].id);
    expect("赠送体力成功");
    EXPECT_FALSE(friends[0].sendTyp);
    EXPECT_TRUE(friends[1].sendTyp);
    EXPECT_EQ(timesSent(kFriendDelete), 0);
}

TEST_F(Friends, ListsWithoutAnAnswerComeAndADeletedFriendIsGone) {
    start();
    tap("btn_haoyou");
    loseAnswer(20011, "添加好友");
    expect("Panel_add/Button_add");
    tap("Button_myfriend");
    tap("Player#1/Button_di");
    const std::string name = textOf("Image_player/Label_name");
    tap("Button_delete");
    loseAnswer(20009, "Btn_OK");
    expectNo("Button_delete");
    expectNo(name);
}

TEST_F(Friends, AFullListTakesNobodyAndItsSceneLeadsBackToTheCity) {
    start();
    const auto entry = [](const char* name, int level, int online) {
        return jsonObject({{"nickname", name}, {"level", level}, {"online", online}, {"resId", -5}});
    };
    const std::vector list{entry("乙", 10, 1), entry("丙", 90, 0), entry("甲", 30, 1)};
    control("reply?command=20005",
            successWith(jsonObject({{"maxFriends", 3}, {"friendlist", jsonArray(list)}})));
    Screens::enterFriends();
    expectText("Player#1/Label_name", "甲");
    expectText("Player#3/Label_name", "丙");
    tap("Button_request");
    tap("Player#1/Button_agree");
    expect("您的好友数量已达上限");
    EXPECT_EQ(timesSent(kFriendAnswer), 0);
    tap("Button_close");
    expectThat("the city", [this] { return isInCity(); });
}

TEST(FriendDates, AreReadAsFarAsTheyGo) {
    EXPECT_EQ(FriendModel::getCurTime("2015-03-07 10:20:30"), "10:20:30");
    EXPECT_EQ(FriendModel::getCurTime("10:20"), "");
    int year = 0, month = 0, day = 0;
    EXPECT_FALSE(FriendModel::getCurTime("2015-3-7", year, month, day));
    EXPECT_TRUE(FriendModel::getCurTime("2015-03-07 10:00", year, month, day));
    EXPECT_EQ(std::tuple(year, month, day), std::tuple(2015, 3, 7));
}

}  // namespace
