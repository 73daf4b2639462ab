/*
 * Plays the affection screens by tapping and reading labels, and checks them against what the test
 * server was sent. A test sets up the account through the commands given to start(), enters with
 * visit(), and may arrange the next answer with control(), which can refuse it, drop it, double it
 * or replace it. Such an arrangement must be made before the tap that it is meant for. Labels show
 * what the player sees, while timesSent() and lastRequest() show what really went out.
 */
#include "affection/LoveModel.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "engine/scene/Director.h"
#include "engine/ui/Picture.h"
#include "hero/HeroModel.h"
#include "player/AffectionSteps.h"
#include "support/InCity.h"
#include "ui/Screens.h"

using namespace affection;

namespace {

class LoveScreensTest : public InCity {
protected:
    Json::Value lastRequest(int command) {
        Json::Value body;
        json::parse(server().lastBody(command), body);
        return body;
    }
    void refuseNext(int command) { control("fault?way=refused&command=" + std::to_string(command)); }
    /// And stands before the maps again.
    void winFirstMap() {
        start();
        visit(*this);
        setOut(*this);
        // From the corner, cell 0, to the centre, cell 24, of a board seven cells wide: a step
        // right adds 1 and a step down adds 7.
        walk(*this, {1, 8, 9, 10, 17, 24});
        expect("Panel_result");
        goBack(*this);
        expect("map1/Img_Result");
    }
    void closeRefusal() { tap("UICustomPop/Btn_OK"); }
    static int gold() { return MainModel::getInstance()->getMainParam().gold; }
    static const engine::Scene* scene() { return engine::Director::getInstance().getRunningScene(); }
};

TEST_F(LoveScreensTest, AGiftHeldThroughTheLastOneAndOverALevelIsOneRequest) {
    // Takes the whole stock away before giving three, so that the third gift is certain to be the
    // last.
    start({"affection?hero=41002&level=3&goodWill=100", "give?id=14005&amount=-9999",
           "give?id=14005&amount=3"});
    visit(*this);
    tap("Btn_gift");
    // Gifts given while the button is held change the screen at once, but their request waits for
    // release() and carries them together as count 3.
    press("Gift_14005/Btn_give");
    expect("道具不足！");
    EXPECT_EQ(textOf("Pnl_favour/Lab_level"), "LV4");
    EXPECT_EQ(textOf("AtlasLabel_24"), "70");
    EXPECT_TRUE(sees("Gift_14005/Btn_buy"));
    EXPECT_EQ(timesSent(15002), 0);
    release();
    expectText("Pnl_information/Lab_level", "LV4");
    EXPECT_EQ(timesSent(15002), 1);
    EXPECT_EQ(lastRequest(15002)["count"], 3);
    tapEmptySpace();

    // The hero list has come again meanwhile.
    tap("Gift_14003/Btn_give");
    expectText("AtlasLabel_24", "90");
    EXPECT_EQ(lastRequest(15002)["itemId"], 14003);
    EXPECT_EQ(timesSent(15001), 2);
}

TEST_F(LoveScreensTest, NoGiftIsLostToScrollingOrToARefusal) {
    start({"affection?hero=41002&level=5&goodWill=10"});
    visit(*this);
    tap("Btn_gift");
    dragBy("Gift_14001/Btn_give", {0, 60});
    pass(1);
    EXPECT_EQ(timesSent(15002), 0);

    refuseNext(15002);
    press("Gift_14001/Btn_give");
    // A 14001 gift adds 20, so 50 means that two were given during the hold. The refusal has to
    // undo both and bring back 10.
    expectText("AtlasLabel_24", "50");
    release();
    closeRefusal();
    expectText("AtlasLabel_24", "10");
}

TEST_F(LoveScreensTest, GuessingGoesOnAfterRefusalsAndLeavingInMidShakeSendsNothing) {
    start();
    visit(*this);
    tap("Btn_drink");
    tap("Btn_bu");
    pass(1);
    goBack(*this);
    // Long enough for a timer left over from the abandoned shake to send its request, if there
    // were one.
    pass(3);
    EXPECT_EQ(timesSent(15007), 0);

    tap("Btn_drink");
    refuseNext(15007);
    tap("Btn_bu");
    closeRefusal();
    // This answer is lost, not refused. The window must recover from that as well and let the
    // player go on with another round.
    control("fault?command=15007&way=silent");
    tapInVain("Btn_bu");
    expectText("Lab_Times", "(剩余次数：4)");
    // Fixes the server's next hand so that the round ends with the offer to change it, which the
    // steps below need.
    control("hand?next=2");
    tap("Btn_bu");
    expect("changeMing");

    const int before = gold();
    auto hands = [this] {
        return std::pair(static_cast<engine::Picture&>(need("Img_go1")).getTexture(),
                         static_cast<engine::Picture&>(need("Img_go2")).getTexture());
    };
    const auto shown = hands();
    refuseNext(15011);
    tap("Btn_win");
    closeRefusal();
    // A refused change may neither swap the hands nor cost anything; the 10 gold below belong to
    // the second tap.
    EXPECT_EQ(hands(), shown);
    tap("Btn_win");
    expectText("Lab_tips", "当前胜利1次");
    EXPECT_EQ(gold(), before - 10);
    EXPECT_EQ(textOf("Lab_Times"), "(剩余次数：3)");
}

TEST_F(LoveScreensTest, AfterALostAnswerThePlayerIsStillThereAndSeesTheServersNumbers) {
    start({"affection?hero=41002&level=3&goodWill=20&friendShip=100"});
    visit(*this);
    const auto loseAnswer = [this](int command, const std::string& button) {
        // The server still carries out a request whose answer is dropped, so the screen must end
        // up with its numbers: 20 goodwill and a gift of 20 make 40.
        control("fault?way=silent&command=" + std::to_string(command));
        tapInVain(button);
    };
    tap("Btn_gift");
    loseAnswer(15002, "Gift_14001/Btn_give");
    expectText("AtlasLabel_24", "40");
    expect("Gift_14001/Btn_give");
    goBack(*this);

    tap("Btn_drink");
    tap("addGuessBtn");
    loseAnswer(15010, "Btn_Tips_Buy_OK");
    expectText("Lab_Times", "(剩余次数：6)");
    goBack(*this);

    // It changes neither purse nor bag.
    tap("Pnl_shuxing/Btn_Add");
    loseAnswer(15013, "Pnl_Addition1/Btn_Add");
    expectText("Lab_FriendShip", "90");
    expectText("Pnl_shuxing/Lab_friendship", "90");
    tap("Btn_Close");
    goBack(*this);
    expect("Lab_unlock");
}

TEST_F(LoveScreensTest, AFingerThatTapsOnSpendsNothingUnread) {
    // A row holds the command to count, the taps that lead to the window, the button hit again and
    // again, and how many requests may result. The command isn't always the tapped button's own:
    // 15008 and 15011 belong to what turns up after the first tap, and a finger still tapping must
    // not set them off.
    const struct {
        int command;
        std::vector<std::string> way;
        std::string button;
        int taps, sent;
    } kDeeds[] = {
        {15002, {"Btn_gift"}, "Gift_14001/Btn_give", 5, 5},  // each at one price
        {15008, {"Btn_gift"}, "Gift_14005/Btn_give", 5, 0},  // "购买" comes to lie there, and its question
        {15007, {"Btn_drink"}, "Btn_bu", 20, 1},
        {15011, {"Btn_drink"}, "Btn_bu", 20, 0},
        {15013, {"Pnl_shuxing/Btn_Add"}, "Pnl_Addition1/Btn_Add", 5, 5},
    };
    for (const auto& deed : kDeeds) {
        SCOPED_TRACE(std::to_string(deed.command) + " at " + deed.button);
        start({"affection?hero=41002&level=6&goodWill=20&friendShip=100", "give?id=14005&amount=-9999",
               "give?id=14005&amount=1", "hand?next=2"});
        visit(*this);
        for (const std::string& step : deed.way)
            tap(step);
        expect(deed.button);
        pass(1);
        // Taken here so that the fast taps alone are counted, not what was sent on the way to the
        // window.
        const int before = timesSent(deed.command);
        tapFast(deed.button, deed.taps, 0.3f);
        EXPECT_EQ(timesSent(deed.command) - before, deed.sent);
    }
}

TEST_F(LoveScreensTest, EachNewPartnerInGuessingCountsAgainstTheDay) {
    start();
    enterBuilding(BUILDING_AFFECTION);
    // Two rounds with one partner use up one place of the day, so three partners bring the count
    // to 0 and the fourth hero is turned away.
    for (const auto& [hero, left] : {std::pair{41002, "2"}, {41001, "1"}, {41003, "0"}}) {
        tap("Hero_" + std::to_string(hero));
        tap("Btn_drink");
        for (int round = 0; round < 2; ++round) {
            control("hand?next=3");
            tap("Btn_jiandao");
            expectText("Lab_tips", round ? "当前胜利2次" : "当前胜利1次");
        }
        goBack(*this);
        goBack(*this);
        expectText("Lab_count1", left);
    }
    tap("Hero_41004");
    tap("Btn_drink");
    expect("今日猜拳人数已达上限...");
}

TEST_F(LoveScreensTest, AWonMapThatIsLeftUntouchedLeavesNoGainBehind) {
    winFirstMap();
    tap("map2");
    tap("Btn_Go");
    expect("每个角色只能参与一次！");
    goBack(*this);
    tap("Btn_gift");
    tap("Gift_14001/Btn_give");
    expect("Lab_value");
    // The gain from the won map was never shown, and it must not turn up in this label in place of
    // the gift's own.
    EXPECT_EQ(textOf("Lab_value"), "+20");
}

TEST_F(LoveScreensTest, AMapThatWasWonYesterdayCanBePlayedAgain) {
    winFirstMap();
    skipTime(86400);
    // The first tap finds yesterday's account and gets it renewed; the map opens with the second.
    tap("map1");
    expectThat("the account is today's", [] { return MainModel::isOfToday(); });
    tap("map1");
    tap("Btn_Go");
    expect("Img_gezi1");
    EXPECT_EQ(timesSent(15004), 2);
}

TEST_F(LoveScreensTest, ExtraStepsThatAreToldTwiceDontHideTheNextBattle) {
    start();
    visit(*this);
    setOut(*this);
    walk(*this, {1, 8});
    control("fault?command=15005&way=twice");
    walk(*this, {9});
    // Lets the second copy of the answer arrive before the board's scene is noted and the next
    // step is taken.
    pass(1);
    const engine::Scene* board = scene();
    walk(*this, {16});
    expectThat("the battle has begun", [&] { return scene() != board; });
}

TEST_F(LoveScreensTest, ABattleOnTheLastStepEndsOnTheRevealedBoard) {
    start();
    visit(*this);
    setOut(*this);
    walk(*this, {1});
    // The nine steps of this map can't run out on its battle.
    Json::Value state;
    json::parse(control("state?module=affection"), state);
    Json::Value day;
    // The state may come wrapped in "data" or bare; both forms are accepted.
    day["today"] = json::has(state, "data") ? state["data"]["today"] : state["today"];
    // Leaves just enough steps for cells 8 and 9, and the next line puts a battle on 9, so the
    // last step is the fight.
    day["today"]["board"]["steps"] = 2;
    day["today"]["board"]["events"][9] = PLAY_MAP_NODE_INFO::kBattle;
    control("state?module=affection", json::write(day));
    walk(*this, {8, 9});
    fightUntil("img_dianjipingmu");
    tapEmptySpace();
    expect("Panel_result");
    // Picture names count from 1 and cells from 0, so this is cell 48, the far corner. The path
    // never came near it, so it shows only once the board is revealed.
    EXPECT_TRUE(sees("Img_gezi49/LatticeItemInfo"));
}

TEST_F(LoveScreensTest, ABonusChangesTheHeroAndAResetCostsGold) {
    start({"affection?hero=41002&level=1&friendShip=25"});
    auto attack = [] { return HeroModel::getInstance()->searchHeroByTemplateId(kMulan)->atk; };
    const int plain = attack(), before = gold();
    visit(*this);
    tap("Pnl_shuxing/Btn_Add");
    tap("Pnl_Addition1/Btn_Add");
    expectText("Lab_FriendShip", "15");
    EXPECT_GE(attack(), plain + 15);
    // A hero of level 1 can't raise the bonus twice. The message must come without a request, so
    // 15013 stays at one.
    tap("Pnl_Addition1/Btn_Add");
    expect("已达最大等级");
    EXPECT_EQ(timesSent(15013), 1);

    tap("Btn_Reset");
    tap("Btn_OK");
    // The reset hands back the 10 points spent, takes the bonus off the attack again and costs 50
    // gold.
    expectText("Lab_FriendShip", "25");
    EXPECT_EQ(attack(), plain);
    EXPECT_EQ(gold(), before - 50);
}

TEST_F(LoveScreensTest, WhoRaisesABonusAgainSeesTheNewGainAlone) {
    start({"affection?hero=41002&level=6&friendShip=100"});
    visit(*this);
    tap("Pnl_shuxing/Btn_Add");
    expect("Pnl_Addition1/Btn_Add");
    pass(1);
    tapFast("Pnl_Addition1/Btn_Add", 3, 0.3f);
    EXPECT_EQ(timesSent(15013), 3);
    // Each raise shows its gain, and a new one has to replace the one before instead of piling up
    // on it.
    EXPECT_EQ(sight::findAll("UIAtrributeAdd").size(), 1u);
}

TEST_F(LoveScreensTest, AWindowThatWasPushedLeadsBackToTheSceneBelow) {
    start();
    // The window is pushed on top of this scene, so going back from hero to list and from list to
    // city must end at the same object.
    const engine::Scene* city = scene();
    Screens::pushLove();
    tap("Hero_" + std::to_string(kMulan));
    expect("Btn_gift");
    goBack(*this);
    goBack(*this);
    EXPECT_EQ(scene(), city);
}

TEST_F(LoveScreensTest, ShortListsAndUnknownIdsCostOnlyTheirOwnPlaces) {
    start();
    visit(*this);
    // The list names one map, with the unknown id 77, and the board reply describes two cells, the
    // second without flg. The first map must still open and cell 1 still be drawn.
    control("reply?command=15003", R"({"result":1,"data":{"allPlayCount":1,"mapIdList":[{"id":77}]}})");
    control("reply?command=15004",
            R"({"result":1,"data":{"playStep":3,"mapCfg":[{"event":0,"flg":1},{"event":7}]}})");
    tap("Btn_play");
    tap("map1");
    EXPECT_FALSE(sees("map2"));
    tap("Btn_Go");
    expect("Img_gezi2/LatticeItemInfo");
    // Cell 7 adjoins the start and would be uncovered, but the short reply has no entry for it.
    EXPECT_FALSE(sees("Img_gezi8/LatticeItemInfo"));
    backToCity();
}

}  // namespace
