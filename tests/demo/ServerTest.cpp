/*
 * Talks to a demo server over its game port, sending numbered commands with JSON bodies and
 * checking the replies, while control calls set up its state or its misbehaviour from the side.
 * The fixture gives every test a server of its own, so roles, clocks and settings don't carry
 * over. Within a test the order counts: fights, stamina and stored progress build on what the
 * steps before them left.
 */
#include <gtest/gtest.h>

#include "support/Caller.h"
#include "support/DemoServer.h"

namespace {

// Has no braces, so it can stand alone inside a pair of them or follow other fields, as in
// createRole.
const std::string kIdentity = R"("userId":7,"token":"token-7")";

class DemoServerTest : public testing::Test {
protected:
    // The name is pasted into the JSON unescaped, so it must hold no quotes or backslashes. The
    // whole reply comes back, which lets callers check a refusal as well as a success.
    Json::Value createRole(Caller& caller, const std::string& name) {
        return caller.ask(98001, R"({"petId":41098,"nickName":")" + name + R"(",)" + kIdentity + "}");
    }

    DemoServer mServer;
};

TEST_F(DemoServerTest, letsAPlayerInAndRemembersHim) {
    mServer.control("tutorial");
    {
        Caller caller(mServer.gamePort());
        // This token goes with user 8 further down, so user 7 is turned away with it; a refusal
        // shows as result 0.
        EXPECT_EQ(caller.ask(11000, R"({"userId":7,"token":"token-8"})")["result"].asInt(), 0);
        EXPECT_EQ(caller.ask(10005)["result"].asInt(), 0) << "not logged in yet";
        Json::Value names = caller.ask(11000, "{" + kIdentity + "}");
        EXPECT_FALSE(names["hasRole"].asBool());
        EXPECT_EQ(names["data"]["boyNames"].size(), 10u);
        // Seven characters are refused. The two of the next name pass on the same connection, so a
        // refusal doesn't end the creation.
        EXPECT_EQ(createRole(caller, "名字太长太长了")["result"].asInt(), 0);
        Json::Value role = createRole(caller, "清歌");
        EXPECT_TRUE(role["hasRole"].asBool());
        EXPECT_EQ(role["data"]["name"].asString(), "清歌");
        EXPECT_EQ(role["data"]["matrix"].size(), 9u);
        caller.ask(10100, R"({"chainId":3,"groupId":2})");
    }
    // The first connection has gone out of scope, so the role and the groupId 2 found here were
    // kept by the server, not by the connection.
    Caller caller(mServer.gamePort());
    Json::Value role = caller.ask(11000, "{" + kIdentity + "}");
    EXPECT_TRUE(role["hasRole"].asBool());
    EXPECT_EQ(role["data"]["guideMap"][0]["groupId"].asInt(), 2);

    Caller other(mServer.gamePort());
    other.ask(11000, R"({"userId":8,"token":"token-8"})");
    // User and petId differ from the first role's and the name alone is the same, so the name must
    // be the cause of the refusal.
    std::string taken = R"({"petId":41099,"nickName":"清歌","userId":8,"token":"token-8"})";
    EXPECT_EQ(other.ask(98001, taken)["msg"].asString(), "名字已被使用");

    // Logs in as the same user while `caller` is still open. The older connection gets 905 without
    // asking, hence receive and not ask.
    Caller again(mServer.gamePort());
    again.ask(11000, "{" + kIdentity + "}");
    EXPECT_EQ(caller.receive(905)["result"].asInt(), 1) << "the first device is told";
}

TEST_F(DemoServerTest, answersTheCity) {
    Caller caller(mServer.gamePort());
    // No 11000 is sent before this: creating the role also logs the connection in, or the 10005
    // below would be refused.
    createRole(caller, "长风");
    Json::Value heroes = caller.ask(10005)["data"];
    ASSERT_GE(heroes.size(), 10u);
    int second = heroes[1]["id"].asInt();
    // The list has nine places and -1 leaves one empty. Naming just the second hero therefore also
    // sends away the one who stood there, which makes two changed entries.
    Json::Value changed = caller.ask(
        10003, R"({"petList":[)" + std::to_string(second) + ",-1,-1,-1,-1,-1,-1,-1,-1],\"maxCombo\":1}");
    ASSERT_EQ(changed["data"]["petList"].size(), 2u) << "one came, one left";
    EXPECT_EQ(changed["data"]["petList"][1]["battleflag"].asInt(), 1);
    EXPECT_EQ(caller.ask(10003, R"({"petList":[999,-1,-1,-1,-1,-1,-1,-1,-1]})")["result"].asInt(), 0);

    EXPECT_GT(caller.ask(12001)["data"]["itemList"].size(), 0u);
    EXPECT_TRUE(caller.ask(14001)["data"]["fightRecord"].isObject());
    EXPECT_TRUE(caller.ask(11007)["data"]["doinList"].isArray());
    EXPECT_TRUE(caller.ask(10010)["data"].isMember("golddraw"));
    EXPECT_EQ(caller.ask(54321)["result"].asInt(), 0);
    // The exact list also shows that none of the commands asked before 54321 was unknown to the
    // server.
    EXPECT_EQ(mServer.takeUnknownCommands(), std::vector<int>{54321});
}

TEST_F(DemoServerTest, fightsThroughTheCampaign) {
    Caller caller(mServer.gamePort());
    createRole(caller, "怀远");
    EXPECT_EQ(caller.ask(14002, R"({"guankaId":101002,"flag":0})")["result"].asInt(), 0) << "not open yet";
    EXPECT_EQ(caller.ask(14003, R"({"guankaId":101001,"flag":3})")["result"].asInt(), 0) << "never fought";

    Json::Value fight = caller.ask(14002, R"({"guankaId":101001,"flag":0})")["data"]["fightInfo"];
    ASSERT_EQ(fight["petsInfo"]["petList"].size(), 1u);
    EXPECT_EQ(fight["petsInfo"]["petList"][0]["pos"].asInt(), 4);
    ASSERT_EQ(fight["monstersInfo"]["monsterList"].size(), 1u);
    EXPECT_GT(fight["monstersInfo"]["monsterList"][0]["curHp"].asInt(), 0);

    Json::Value won = caller.ask(14003, R"({"guankaId":101001,"flag":2})")["data"];
    // 60 at the start, less 6 for the fight, plus 12 for the level gained, makes 66.
    EXPECT_EQ(won["power"].asInt(), 60 - 6 + 12) << "a level brings stamina";
    EXPECT_EQ(won["starNum"].asInt(), 2);
    EXPECT_EQ(won["getItemList"][0]["id"], 11001) << "the gold for the first victory";
    EXPECT_GT(won["getItemList"].size(), 1u);
    EXPECT_GT(won["petList"][0]["level"].asInt(), 1);
    Json::Value record = caller.ask(14001)["data"]["fightRecord"]["10001"]["gkrecord"];
    ASSERT_EQ(record.size(), 1u);
    EXPECT_EQ(record[0]["star"].asInt(), 2);

    Json::Value swept = caller.ask(14005, R"({"guankaId":101001,"times":3,"flag":0})")["data"];
    EXPECT_EQ(swept["cleanUpItemList"].size(), 3u);
    // Starts from the 66 above: three sweeps cost 3 * 6 = 18 and two more levels bring 24, so 72
    // remain.
    EXPECT_EQ(swept["power"].asInt(), 66 - 18 + 2 * 12);
    EXPECT_EQ(caller.ask(14004, R"({"zhangjieId":10001,"starIndex":1})")["result"].asInt(), 0) << "two stars";
    // With the stamina at 0 first, the 60 read below can't be left over from before the day
    // changed. 86400 seconds are one day.
    mServer.control("set?power=0");
    mServer.control("clock?shift=86400");
    EXPECT_EQ(caller.ask(14001)["data"]["fightRecord"]["10001"]["gkrecord"][0]["daycount"].asInt(), 0);
    EXPECT_EQ(mServer.ask("read")["record"]["power"].asInt(), 60) << "a day has passed";
}

TEST_F(DemoServerTest, misbehavesOnRequest) {
    Caller caller(mServer.gamePort());
    createRole(caller, "破军");
    mServer.control("split?size=7");
    EXPECT_EQ(caller.ask(14001)["result"].asInt(), 1);
    mServer.control("split?size=0");
    mServer.control("silence?command=12001");
    mServer.control("reply?command=11007", "not json at all");
    caller.send(12001);
    // This reply is awaited before the unread ones are counted, so that an answer to the earlier
    // 12001 would have had time to show up.
    EXPECT_EQ(caller.ask(10024)["result"].asInt(), 1);
    EXPECT_EQ(caller.countUnread(12001), 0u) << "it stays without an answer";
    mServer.control("push?command=99003");
    EXPECT_EQ(caller.receive(99003)["data"]["gold"].asInt(), 1060);
    // A silenced command still counts as received, while 99003 is missing because the server sent
    // it and didn't get it.
    EXPECT_EQ(mServer.receivedCommands(), (std::vector<int>{98001, 14001, 12001, 10024}));
    mServer.control("refuse");
    EXPECT_FALSE(Caller(mServer.gamePort()).isConnected());
    mServer.control("accept");
    EXPECT_TRUE(Caller(mServer.gamePort()).isConnected());
    // The connection from the start of the test is cut here, and an ask on it must come back null
    // instead of hanging.
    mServer.control("drop");
    EXPECT_TRUE(caller.ask(10024).isNull());
}

}  // namespace
