/*
 * Tests robbing other players of chips, from choosing a target to the battle and its record, along
 * with robbing ten times at once, composing and the truce that protects a player. Most tests tap
 * through the screen and compare its labels with the commands sent. The rest check the circle of
 * chips by calculation, hand a result straight to RobModel, or let a second user rob the player.
 */
#include "core/MainModel.h"
#include "item/backpack/ToolModel.h"
#include "modes/plunder/LayerRob.h"
#include "modes/plunder/RobModel.h"
#include "player/ArenaSteps.h"
#include "support/InCity.h"
#include "support/OtherUser.h"

using namespace duels;

namespace {

using PlunderTest = InCity;

TEST(ChipCircleTest, BeginsAtTheTopOrHalfAStepFromIt) {
    const struct {
        size_t count, index;
        float x, y;
    } cases[] = {{3, 0, 0, 240}, {3, 1, 207.8f, -120}, {4, 0, 169.7f, 169.7f}, {6, 4, -240, 0}};
    for (auto [count, index, x, y] : cases) {
        const engine::Vec2 place = LayerRob::calcChipsPosition(count).at(index);
        EXPECT_NEAR(place.x, x, 0.1) << index << " of " << count;
        EXPECT_NEAR(place.y, y, 0.1) << index << " of " << count;
    }
    EXPECT_TRUE(LayerRob::calcChipsPosition(2).empty());
    EXPECT_TRUE(LayerRob::calcChipsPosition(7).empty());
}

TEST_F(PlunderTest, ChipsEnergyAndGoldAreCheckedBeforeAnythingIsSent) {
    // Takes away the chips of one tool and the truce item, and leaves energy and gold each one
    // short of the 20 needed below.
    start({"give?id=16001&amount=-9", "give?id=16002&amount=-9", "give?id=10006&amount=-999",
           "set?energy=19&gold=19"});
    enterPlunder(*this);
    EXPECT_FALSE(sees("Tool_12110")) << "listed only while a chip of it is held";
    tap("Chip_16011");
    expect("已有此碎片，别贪心！");
    for (int i = 0; i < 2; ++i) {
        tap("Chip_16013");
        expectText("Lab_Energy", "2/19");
        tap("Btn_Rob_Close");
    }
    // Opened twice but asked for once: the second look uses the opponents already received.
    EXPECT_EQ(timesSent(14042), 1);

    tap("Btn_Rest");
    expectText("Label_word_1", "是否使用20个");
    tap("Btn_OK");
    tap("btn_kaolv");
    tap("Chip_16013");
    // Ten robberies at 2 energy each need 20, and he has 19, so energy is offered for sale and
    // nothing is sent.
    tap("Btn_Rob10#1");
    expect("UiBuyCoin");
    EXPECT_EQ(timesSent(14022) + timesSent(14047), 0);
}

TEST_F(PlunderTest, ALostBattleCostsEnergyAndEndsTheTruce) {
    start({"give?id=10006&amount=-999", "set?gold=20"});
    enterPlunder(*this);
    tap("Btn_Rest");
    tap("Btn_OK");
    expect("Img_Time");
    // Without the truce item the 20 gold were spent on the truce.
    EXPECT_EQ(MainModel::getInstance()->getMainParam().gold, 0);
    tap("Tool_12111");
    tap("Chip_16013");
    expect("RobItem");
    weaken(*this);
    const int coin = MainModel::getInstance()->getMainParam().coin;
    tap("Btn_Rob#1");
    expect("掠夺将取消免战时间，是否继续？");
    tap("Btn_OK");
    fight(*this);
    expectText("Lab_Energy", "2/28");
    EXPECT_EQ(MainModel::getInstance()->getMainParam().coin, coin) << "a win would have paid";
    expectNo("Img_Time");
    expectText("Chip_16013", "0");
    tap("Btn_Rob_Close");
    tap("Btn_Record");
    expect("可惜一无所获");
}

TEST_F(PlunderTest, TenWithoutTheChipMayBeContinued) {
    start();
    enterPlunder(*this);
    // Handed in without a chosen chip, so continuing has no target and must ask for one.
    RobModel::getInstance()->updateRobTenResult({.robflag = 1, .fragId = -1, .results = {{.ordinal = 1}}});
    expect("Img_Over");
    EXPECT_FALSE(sees("Btn_Finish"));
    tap("Btn_Continue");
    expect("请先选择掠夺对象");
}

TEST_F(PlunderTest, AHastyHandSeesTheTenBeforeItPaysForMore) {
    start({"set?energy=200", R"(state?module=plunder {"role": {"misses": -99}})"});
    enterPlunder(*this);
    tap("Tool_12117");
    tap("Chip_16073");
    expect("Btn_Rob10");
    // Forces a first ten without the chip, which is what makes continuing possible.
    nextReply(14047, R"({"robflag": 0, "fragId": -1, "getItemList": [[]]})");
    tap("Btn_Rob10#1");
    expect("Btn_Continue");
    pass(1);
    tapFast("Btn_Continue", 3, 0.2f);
    // The first ten and a single continuation: the other two quick taps must not pay for tens
    // whose results he has not seen.
    EXPECT_EQ(timesSent(14047), 2);
}

TEST_F(PlunderTest, GoesOnWithTheSameToolAfterALostAnswer) {
    start();
    enterPlunder(*this);
    tap("Tool_12112");
    expectText("Chip_16021", "3");
    control("silence?command=14023");
    tapInVain("Btn_Compose");
    // The chip was used although the answer was lost, and the screen still shows the chosen tool.
    expectText("Chip_16021", "2");
}

TEST_F(PlunderTest, AnotherPlayerTakesAChipUnlessATruceHolds) {
    start();
    const int ownId = MainModel::getInstance()->getMainParam().id;
    OtherUser robber(server(), 10002, "level=30");
    control("state?module=plunder&user=10002", R"({"role": {"misses": 99}})");
    auto firstOffered = [&](int chip) { return robber.ask(14042, {{"fragId", chip}})["data"]; };

    // He hears of it in the city, before he has ever opened the plunder.
    const Json::Value offer = firstOffered(16011);
    // The following steps rob whoever stands first, so they make sense only if that is the player.
    ASSERT_EQ(offer["playerList"][0]["enemyId"], ownId);
    robber.ask(14043, {{"enemyId", ownId}});
    EXPECT_EQ(robber.ask(14044, {{"fightId", offer["fightId"]}, {"succflag", 3}})["data"]["fragId"], 16011);
    // Lets the client take in what the server reported about the robbery, before the plunder has
    // been opened.
    hearServer();
    EXPECT_EQ(ToolModel::getInstance()->searchNumByTemplateId(16011), 0);

    enterPlunder(*this);
    EXPECT_EQ(firstOffered(16012)["playerList"][0]["enemyId"], ownId);
    tap("Btn_Rest");
    tap("Btn_OK");
    expect("Img_Time");
    // The same request named him first just before the truce, so only the truce can have moved him
    // away.
    EXPECT_NE(firstOffered(16012)["playerList"][0]["enemyId"], ownId);
}

}  // namespace
