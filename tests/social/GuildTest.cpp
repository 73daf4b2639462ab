// Guilds as players meet them: the game on one side, and a second user on a bare connection.

#include "Utils/Format.h"
#include "core/MainModel.h"
#include "engine/scene/Node.h"
#include "engine/ui/Text.h"
#include "player/Sight.h"
#include "social/guild/GuildCommand.h"
#include "support/InCity.h"
#include "support/OtherUser.h"
#include "ui/Screens.h"

namespace {

class Guild : public InCity {
protected:
    void enterAsLeader(State state = {}) {
        start(state);
        enterBuilding(BUILDING_GUILD);
        expectText("Lab_MyJob", "帮主");
    }
    void enterDraw(State state = {}) {
        enterAsLeader(state);
        tap("Btn_Activity");
        tap("Btn_Enter");
        tap("Btn_Dragon");
        pass(1.5f);
    }
    /// Opens a box, and waits until its prize is out of the way.
    void openBox(int number) {
        const std::string cloud = "Pnl_Item" + std::to_string(number) + "/Btn_Cloud";
        tap(cloud);
        expectNo(cloud);
        pass(3);
        tapEmptySpace();
    }
    Json::Value myRecord() { return server().ask("read?user=10001")["record"]; }
    static int found(OtherUser& founder, const char* name) {
        return founder.ask(kGuildFound, {{"name", name}, {"resId", 2}})["data"]["bangpaiId"].asInt();
    }
    void applyTo(int guildId) {
        enterBuilding(BUILDING_GUILD);
        tap("Button_45");
        type("TextField_Name", std::to_string(guildId));
        tap("Btn_Found");
        tap("Btn_Apply@同心盟");
        expect("Btn_Cancel");
    }
};

TEST_F(Guild, APlayerIsAcceptedPromotedAndExpelledWhileHeLooksOn) {
    start({"guildless"});
    OtherUser leader(server(), 10002, "level=30&gold=500");
    const int guildId = found(leader, "同心盟"), me = myRecord()["id"].asInt();
    applyTo(guildId);

    EXPECT_EQ(leader.ask(kGuildApplicants)["data"]["applyList"][0]["id"], me);
    leader.ask(kGuildAnswerApplicant, {{"id", me}, {"status", 1}});
    hearServer();
    expect("帮派同心盟已经通过了你的加入请求!");
    tap("Btn_OK");
    expectText("Lab_MyJob", "帮众");
    expectText("Lab_WangName", leader.name());

    leader.ask(kGuildAppoint, {{"id", me}});
    hearServer();
    expectText("Lab_MyJob", "副帮主");
    tap("Btn_Manage");
    tap("解散帮派");
    expect("只有帮助才能解散帮派");
    tap("Btn_Close");
    tap("Pnl_ManageList#1");
    expect("Btn_Form");

    leader.ask(kGuildExpel, {{"id", me}});
    hearServer();
    expect("很遗憾, 你已被逐出帮派!");
    tap("Btn_OK");
    expectText("Lab_Page", "1/2");
    backToCity();
    enterBuilding(BUILDING_GUILD);
    expect("Btn_AllList");
}

TEST_F(Guild, NewsThatChangesTheSceneWaitsUntilTheGuildsScreenIsOnTopAgain) {
    start({"guildless"});
    OtherUser leader(server(), 10002, "level=30&gold=500");
    const int guildId = found(leader, "同心盟"), me = myRecord()["id"].asInt();
    const auto learnOnReturn = [&](int command, const char* news) {
        pass(1);
        leader.ask(command, {{"id", me}, {"status", 1}});
        hearServer();
        pass(1);
        ASSERT_FALSE(sees(news));
        tap("back");
        expect(news);
        tap("Btn_OK");
    };
    applyTo(guildId);
    Screens::pushVip(VipPanel::Privileges);
    learnOnReturn(kGuildAnswerApplicant, "已经通过了你的加入请求!");
    expectText("Lab_MyJob", "帮众");

    tap("Btn_Rank");
    learnOnReturn(kGuildExpel, "你已被逐出帮派!");
    expectText("Lab_Page", "1/2");
}

TEST_F(Guild, ALostPushIsMadeUpForByTheScreenThatItChanges) {
    start({"guildless"});
    OtherUser leader(server(), 10002, "level=30&gold=500");
    const int guildId = found(leader, "同心盟"), me = myRecord()["id"].asInt();
    applyTo(guildId);
    const auto losePush = [&](int command) {
        tap("back");
        expect("btn_youjian");
        EXPECT_EQ(leader.ask(command, {{"id", me}, {"status", 1}})["result"], 1);
        hearServer();
        // The game heard of it, but is to know no better than before.
        MainModel::getInstance()->setGroupInfo(command == kGuildExpel ? guildId : 0, "");
        enterBuilding(BUILDING_GUILD);
    };
    losePush(kGuildAnswerApplicant);
    expectText("Lab_MyJob", "帮众");
    EXPECT_EQ(role().bangpaiId, guildId);
    losePush(kGuildExpel);
    expectText("Lab_Page", "1/2");
    EXPECT_EQ(role().bangpaiId, 0);
}

TEST_F(Guild, ApplicantsStayWhileTheGuildChanges) {
    enterAsLeader();
    tap("Btn_Manage");
    tap("Btn_Approve");
    const size_t applicants = sight::findAll("Btn_Accept").size();
    ASSERT_GT(applicants, 0u);
    control("push?command=99006",
            format(R"({"result":1,"data":{"bangpaiId":%d,"flag":%d}})", role().bangpaiId, kPushPostChanged));
    pass(0.5f);
    EXPECT_EQ(sight::findAll("Btn_Accept").size(), applicants);
    tap("Btn_Accept");
    expectThat("he is answered", [=] { return sight::findAll("Btn_Accept").size() == applicants - 1; });
}

TEST_F(Guild, TheServerChecksWhoMayDoWhat) {
    OtherUser leader(server(), 10002, "level=30&gold=500"), vice(server(), 10003, "level=30"),
        member(server(), 10004, "level=30"), stranger(server(), 10005, "level=30&gold=499");
    const int guildId = found(leader, "同心盟");
    for (OtherUser* user : {&vice, &member}) {
        user->ask(kGuildApply, {{"id", guildId}});
        leader.ask(kGuildAnswerApplicant, {{"id", user->roleId()}, {"status", 1}});
        EXPECT_EQ(user->receive(kGuildStateChanged)["data"]["flag"], kPushAccepted);
    }
    leader.ask(kGuildAppoint, {{"id", vice.roleId()}});

    // In order: each finds what those before it left.
    const struct {
        OtherUser& who;
        int command;
        int id;
        bool allowed;
    } cases[] = {
        {stranger, kGuildFound, 0, false},
        {stranger, kGuildEvents, 0, false},
        {stranger, kGuildDraw, 0, false},
        {stranger, kGuildExpel, member.roleId(), false},
        {leader, kGuildAnswerApplicant, stranger.roleId(), false},
        {leader, kGuildAppoint, stranger.roleId(), false},
        {leader, kGuildExpel, leader.roleId(), false},
        {leader, kGuildLeave, 0, false},
        {member, kGuildApply, 1, false},
        {member, kGuildApplicants, 0, false},
        {member, kGuildSetNotices, 0, false},
        {member, kGuildSetJoinLimit, 0, false},
        {member, kGuildExpel, vice.roleId(), false},
        {vice, kGuildExpel, leader.roleId(), false},
        {vice, kGuildAppoint, member.roleId(), false},
        {vice, kGuildAbdicate, member.roleId(), false},
        {vice, kGuildChangeEmblem, 0, false},
        {vice, kGuildDisband, 0, false},
        {vice, kGuildSetJoinLimit, 0, true},
        {vice, kGuildExpel, member.roleId(), true},
        {leader, kGuildAbdicate, vice.roleId(), true},
        {leader, kGuildDisband, 0, false},
        {vice, kGuildChangeEmblem, 0, true},
        {vice, kGuildDisband, 0, true},
    };
    for (auto& [who, command, id, allowed] : cases) {
        const Json::Value reply = who.ask(
            command,
            {{"id", id}, {"status", 1}, {"resId", 3}, {"level", 20}, {"name", "别派"}, {"flag", kStartDraw}});
        EXPECT_EQ(reply["result"] == 1, allowed)
            << who.name() << " " << command << " " << reply["msg"].asString();
    }
    EXPECT_EQ(member.receive(kGuildStateChanged)["data"]["flag"], kPushExpelled);
    EXPECT_EQ(leader.receive(kGuildStateChanged)["data"]["flag"], kPushDisbanded);
}

TEST_F(Guild, AnOpenGuildTakesThePlayerInAtOnce) {
    start({"guildless"});
    enterBuilding(BUILDING_GUILD);
    tap("Btn_Apply@自由加入");
    expectText("Lab_MyJob", "帮众");
    backToCity();
    enterBuilding(BUILDING_GUILD);
    expectText("Lab_GangName", myRecord()["bangpaiName"].asString());
}

TEST_F(Guild, WrongInputIsNotSent) {
    start({"guildless"});
    enterBuilding(BUILDING_GUILD);
    expectText("Lab_Page", "1/2");
    const struct {
        const char *opener, *written, *button, *toast;
    } cases[] = {{"Button_45", "", "Btn_Found", "请输入帮派ID"},
                 {"Button_45", "12a", "Btn_Found", "请输入帮派ID为数字"},
                 {"Button_45", "4294967297", "Btn_Found", "搜索的帮派不存在"},
                 {"Btn_Create", "", "Img_Create/Btn_Create", "请输入帮派名称"},
                 {"Btn_Create", "一二三四五六", "Img_Create/Btn_Create", "名称太长，请重新输入"}};
    for (auto [opener, written, button, toast] : cases) {
        tap(opener);
        type("TextField_Name", written);
        tap(button);
        expect(toast);
        tap("Btn_Close");
    }
    EXPECT_EQ(timesSent(kGuildFind) + timesSent(kGuildFound), 0);
}

TEST_F(Guild, WhatOthersWroteKeepsToItsPlace) {
    const std::string wild = "ff0000::%s%n|/n\n\n😀" + std::string(10000, 'W');
    const Json::Value event = jsonObject({{"type", 2}, {"content", wild}, {"createDate", 1804644000}});
    const Json::Value guild =
        jsonObject({{"name", wild}, {"remark1", wild}, {"events", jsonArray(std::vector{event})}});
    enterAsLeader({"guild " + json::write(guild)});
    tap("Btn_Event");
    expect("ff0000：：%s%n");
    EXPECT_LT(need("ff0000：：%s%n").getContentSize().height, 40);
    const engine::Size name = need("Lab_GangName").getContentSize();
    EXPECT_LT(name.width, 160);
    EXPECT_LT(name.height, 40);
    const auto& notice = dynamic_cast<engine::Text&>(need("Lab_Public"));
    EXPECT_TRUE(notice.getString().starts_with("ff0000::%s%n|/n  ?")) << notice.getString();
    EXPECT_TRUE(notice.isCut());
    tap("Btn_Revise");
    tap("TextField_Public_In");
    backToCity();
}

TEST_F(Guild, BothNoticesAreSavedAsTheyWereEdited) {
    enterAsLeader();
    tap("Btn_Event");
    tap("Btn_Revise");
    type("TextField_Public_In", "内");
    tap("Btn_Outside");
    type("TextField_Public_Out", "外");
    tap("Btn_Save");
    expect("修改成功!");
    EXPECT_EQ(server().lastBody(kGuildSetNotices), R"({"remark1":"内","remark2":"外"})");
}

TEST_F(Guild, ANoticeThatWasOnlyLookedAtStaysAsItWas) {
    enterAsLeader({R"(guild {"remark1":"第一行\n第二行😀"})"});
    tap("Btn_Event");
    tap("Btn_Revise");
    tap("TextField_Public_In");
    tap("Btn_Outside");
    type("TextField_Public_Out", "外");
    tap("Btn_Save");
    expect("修改成功!");
    EXPECT_EQ(server().lastBody(kGuildSetNotices), R"({"remark1":"第一行\n第二行😀","remark2":"外"})");
}

TEST_F(Guild, DonationsCostRaiseTheBuildingAndRunOut) {
    enterAsLeader({"set?gold=119&coin=40000&credit=0"});
    tap("Btn_Building");
    tap("Btn_Up#1");
    expectText("shop_exp_text", "800/900");
    tap("Img_Special/Btn_Donate");
    expectText("shop_exp_text", "200/1200");
    expectText("Lab_GangLevel", "Lv.4");
    tap("Img_Senior/Btn_Donate");
    expect("金币不足!");
    for (const char* left : {"3/5", "2/5", "1/5", "0/5"}) {
        tap("Img_Ordinary/Btn_Donate");
        expectText("Lab_Time", left);
    }
    tap("Img_Ordinary/Btn_Donate");
    expect("今日捐献次数不足!");
    EXPECT_EQ(timesSent(kGuildDonate), 5);
    const Json::Value record = myRecord();
    EXPECT_EQ(record["gold"], 19);
    EXPECT_EQ(record["coin"], 0);
    EXPECT_EQ(record["credit"], 530);
    tap("Btn_Close");
    expectText("Lab_Member", "6/50");
}

TEST_F(Guild, APushThatEmptiesTheListsHarmsNoScreen) {
    enterAsLeader();
    const auto pushNothing = [this] {
        control("push?command=99006", R"({"result":1,"data":{"bangpaiId":6,"flag":0}})");
    };
    pushNothing();
    tap("Pnl_ManageList#2");
    pass(1);
    EXPECT_FALSE(sees("Img_Information"));
    dragBy("Pnl_scroll", {0, 200});
    backToCity();

    enterBuilding(BUILDING_GUILD);
    expectText("Lab_MyJob", "帮主");
    tap("Btn_Building");
    tap("Btn_Up#2");
    expect("Img_Building");
    pushNothing();
    tap("Img_Ordinary/Btn_Donate");
    expect("捐献成功");
    tap("Btn_Close");
    expect("Btn_Up#3");
}

TEST_F(Guild, TheFirstBoxIsFreeAndARefusalLocksNothing) {
    enterDraw({"set?gold=0"});
    openBox(1);
    control("set?gold=0");  // the box may have held some
    MainModel::getInstance()->setGold(0, true);
    tap("Pnl_Item2/Btn_Cloud");
    EXPECT_EQ(timesSent(kGuildDraw), 2);
    tap("btn_kaolv");

    MainModel::getInstance()->setGold(100, true);
    tap("Pnl_Item2/Btn_Cloud");
    expect("金币不足");
    tap("Btn_OK");
    control("set?gold=100");
    openBox(2);
    expectText("Lab_Gold", "20");
}

TEST_F(Guild, NineBoxesGiveTheNinePrizesAndTheDaysSetsRunOut) {
    enterDraw({"set?gold=1000&coin=0"});
    for (int box = 1; box <= 9; ++box)
        openBox(box);
    expect("Lab_Over");
    EXPECT_EQ(myRecord()["gold"], 1000 - 360 + 30);
    EXPECT_EQ(MainModel::getInstance()->getMainParam().coin, 20000);
    for (const char* left : {"1/3", "0/3"}) {
        tap("Btn_Reset");
        expectText("Lab_Count", left);
        pass(2.5f);
    }
    tapOver("Btn_Reset");
    EXPECT_EQ(timesSent(kGuildRefreshBoxes), 2);
    openBox(4);
}

TEST_F(Guild, WhatWasDoneWithoutAnAnswerIsSeenWhereItWasDone) {
    enterAsLeader({"set?gold=1000&coin=40000"});
    tap("Btn_Building");
    tap("Btn_Up#1");
    loseAnswer(kGuildDonate, "Img_Ordinary/Btn_Donate");
    expectText("Lab_Time", "4/5");
    tap("Img_Ordinary/Btn_Donate");
    expectText("Lab_Time", "3/5");
    tap("Btn_Close");
    expect("Btn_Up#1");

    tap("Btn_Activity");
    tap("Btn_Enter");
    tap("Btn_Dragon");
    pass(1.5f);
    loseAnswer(kGuildDraw, "Pnl_Item1/Btn_Cloud");
    expectText("Lab_Gold", "10");
    expectNo("Pnl_Item1/Btn_Cloud");
    pass(1);  // he reads the new price
    loseAnswer(kGuildDraw, "Pnl_Item2/Btn_Cloud");
    expectNo("Pnl_Item2/Btn_Cloud");
    pass(1);
    openBox(3);
}

TEST_F(Guild, WhatWasDecidedWithoutAnAnswerIsSeenBehindTheWindowWhereItWasDecided) {
    enterAsLeader();
    expectText("Lab_Member", "6/40");
    tap("Btn_Manage");
    loseAnswer(kGuildSetJoinLimit, "保存设置");
    pass(1);
    EXPECT_TRUE(sees("保存设置"));
    tap("Btn_Approve");
    loseAnswer(kGuildAnswerApplicant, "Btn_Accept#1");
    expectText("Lab_Member", "7/40");
    expectText("Label_186_0", "7/40");
    tap("Btn_Close");

    tap("Pnl_ManageList@帮众");
    loseAnswer(kGuildAppoint, "Btn_Promote");
    expectNo("Btn_Promote");  // once more would take it back
}

TEST_F(Guild, WhoHasLeftWithoutAnAnswerIsShownTheOtherGuilds) {
    start({"guildless"});
    enterBuilding(BUILDING_GUILD);
    tap("Btn_Apply@自由加入");
    tap("Btn_Quit");
    loseAnswer(kGuildLeave, "Btn_OK");
    expectText("Lab_Page", "1/2");
}

TEST_F(Guild, AHastyFingerThrowsNoRoundAway) {
    enterAsLeader();
    tap("Btn_Activity");
    tap("Btn_Enter");
    expectText("Lab_Count", "3/3");
    tapFast("Btn_Dragon", 20, 0.3f);
    pass(1);
    expectText("Lab_Count", "2/3");
    tapFast("Btn_Reset", 20, 0.3f);
    pass(1);
    expectText("Lab_Count", "1/3");
}

TEST_F(Guild, AHastyFingerRefusesNobodyUnseen) {
    enterAsLeader();
    tap("Btn_Manage");
    tap("Btn_Approve");
    const size_t applicants = sight::findAll("Btn_Refuse").size();
    ASSERT_GT(applicants, 2u);
    tapFast("Btn_Refuse#1", 6, 0.3f);
    pass(1);
    EXPECT_EQ(sight::findAll("Btn_Refuse").size(), applicants - 1);
    tap("Btn_Refuse#1");
    expectThat("he is answered", [=] { return sight::findAll("Btn_Refuse").size() == applicants - 2; });
}

TEST_F(Guild, AnApplicationIsTakenBackByNoDoubleClickAndAPageStaysWhenItIsAskedForAgain) {
    start({"guildless"});
    enterBuilding(BUILDING_GUILD);
    tapFast("Btn_Apply@需要审核", 2, 0.3f);
    expect("Btn_Cancel");
    pass(1);
    tapFast("Btn_Cancel", 2, 0.3f);
    expectNo("Btn_Cancel");

    tap("Btn_Right");
    expectText("Lab_Page", "2/2");
    const int asked = timesSent(kGuildMain);
    SocketCommunicator::getInstance()->renewAccount(false);
    expectThat("it is asked for", [&] { return timesSent(kGuildMain) > asked; });
    pass(1);
    EXPECT_EQ(textOf("Lab_Page"), "2/2");
}

TEST_F(Guild, OfAHundredMembersOnlyThoseInViewHaveRows) {
    enterAsLeader({"role?kind=crowded"});
    expectText("Lab_Member", "100/110");
    EXPECT_LE(sight::findAll("Pnl_ManageList").size(), 6u);
    dragBy("Pnl_scroll", {0, 300});
    pass(2);
    EXPECT_LE(sight::findAll("Pnl_ManageList").size(), 6u);
}

}  // namespace
