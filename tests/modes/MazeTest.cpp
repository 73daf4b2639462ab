/*
 * Walks the maze step by step and checks that each event leads back to the road, the screen with
 * Pnl_go, whatever goes wrong on the way. The tests line up the coming events on the server before
 * the player steps on, then lose, delay, refuse or replace single answers. Counting the sent
 * commands shows whether a tap that looked harmless paid or walked after all, and a few checks
 * work on MazeDraw and MazeModel without any screen.
 */
#include "core/JsonRead.h"
#include "core/tables/DataManager.h"
#include "maincity/LevelUpController.h"
#include "modes/maze/MazeDraw.h"
#include "modes/maze/MazeModel.h"
#include "support/InCity.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

class MazeTest : public InCity {
protected:
    // Fits only a visit that opens with the greeting. Tests that return to an open box or a
    // waiting encounter call enterBuilding directly and look for that instead.
    void enter() {
        enterBuilding(BUILDING_MAZE);
        expect("这里便是幻境么？");
        tap("Img_talkBg");
    }
};

TEST_F(MazeTest, CardsAreFreeThenDearerThenGoneAndABoxOutlastsARestart) {
    start({"maze?event=203", "maze?map=1&pieces=3"});
    const RowData* box = DataManager::getInstance()->searchMazeBoxById(1);
    // Pairs of draws already made and what the next one is: three are free, the fourth costs 10,
    // the fifth 20. After five, or for a negative count, the result equals a default MazeDraw,
    // that is, no further draw.
    const std::pair<int, MazeDraw> cases[] = {
        {0, {MazeDraw::Free, 3, 0}},
        {2, {MazeDraw::Free, 1, 0}},
        {3, {MazeDraw::Paid, 0, 10}},
        {4, {MazeDraw::Paid, 0, 20}},
        {5, {}},
        {-1, {}},
    };
    for (const auto& [used, next] : cases)
        EXPECT_EQ(MazeDraw::after(used, box), next) << used;

    enter();
    tap("Pnl_go");
    expect("Btn_box");
    // The condition itself taps, so each look also pushes the opening on until the panel is there.
    expectThat("the box is open", [&] {
        player().tap(engine::Vec2{640, 350});
        return sees("baozangmianban");
    });
    tapOver("Pnl_draw");
    EXPECT_EQ(timesSent(14028), 0) << "while the cards are shuffled";

    // Box and draws live on the server, so after the restart the player lands at the cards again
    // and uses up the three free ones.
    restart();
    enterBuilding(BUILDING_MAZE);
    for (const char* card : {"Img_card1", "Img_card2", "Img_card10"})
        tap(card);
    expect("Pnl_gold");

    // One gold less than the 10 that the fourth card costs.
    control("set?gold=9");
    restart();
    enterBuilding(BUILDING_MAZE);
    // A card already drawn is still open after the restart, and an undrawn one is still closed.
    expect("Img_card10_0");
    EXPECT_FALSE(sees("Img_card3_0"));
    tap("Img_card3");
    expect("btn_chongzhi");
    // These are the three free draws, made before the last restart; the card he could not pay for
    // sent nothing.
    EXPECT_EQ(timesSent(14028), 3);
}

TEST_F(MazeTest, ARefusalClosesTheBoxAndOpensOneWhosePiecesArePaid) {
    start({"maze?event=203", "maze?map=1&pieces=3"});
    enter();
    tap("Pnl_go");
    expect("Btn_box");
    // Closes reward windows for as long as they keep coming, since one left open would lie over
    // the box.
    expectThat("the rewards have gone", [&] {
        if (sees("PopReward")) player().tap(engine::Vec2{20, 360});
        return !sees("PopReward");
    });
    control("fault?command=14027&way=silent");
    tapInVain("Btn_box");  // it has been opened all the same
    for (const char* card : {"Img_card1", "Img_card2", "Img_card3"})
        tap(card);
    expect("Pnl_gold");
    // Even when the server refuses to close the box, the player must get back to the road rather
    // than stay shut in.
    control("fault?command=14029&way=refused");
    tap("Btn_close");
    tap("Btn_OK");
    expect("Pnl_go");
    EXPECT_FALSE(sees("baozangmianban"));
}

TEST_F(MazeTest, NobodyWalksOnBeforeTheAccountIsKnown) {
    // Two events are queued because the first step is lost: its answer never comes, and the step
    // after it meets 101.
    start({"maze?event=201", "maze?event=101"});
    enter();
    control("fault?command=14025&way=silent");
    setReplyPatience(0);
    tap("Pnl_go");
    // The comma lets a second pass before each look, so the wait for the reply can actually run
    // out.
    expectThat("he is asked whether to try again", [this] { return pass(1), sees("消息超时"); });
    // Holds back the server's answers, so that the road is on screen while the account is still
    // unknown. Taps on it in that state must send no second 14025.
    control("stall");
    tap("Btn_Cancel@消息超时");
    expect("Pnl_go");
    pass(1);
    tapOver("Pnl_go");
    pass(3);
    control("resume");
    // Patience has to return before the answers do, or the next step would time out at once as
    // well.
    setReplyPatience(10);
    pass(3);
    EXPECT_EQ(timesSent(14025), 1);
    tap("Pnl_go");
    expect("挑战");
}

TEST_F(MazeTest, ABossWhoseBattleIsRefusedDoesNotAttackAtEveryVisit) {
    start({"maze?event=302"});
    enter();
    control("fault?command=14040&way=refused");
    tap("Pnl_go");
    tap("Btn_OK");
    expectThat("he is in the city", [&] { return isInCity(); });
    // The second visit must open with the greeting and the road; if the boss were still pending,
    // the refused battle would come up again each time.
    enter();
    expect("Pnl_go");
}

TEST_F(MazeTest, AnEncounterWaitsForThePlayerWhoLeftIt) {
    start({"maze?event=101"});
    enter();
    tap("Pnl_go");
    expect("挑战");
    EXPECT_FALSE(sees("Btn_next")) << "a tap on the talk box does nothing";
    tap("back");
    enterBuilding(BUILDING_MAZE);
    expect("挑战");
    EXPECT_FALSE(sees("Pnl_go"));
    // Leaving and returning needed no second 14024.
    EXPECT_EQ(timesSent(14024), 1);

    // The talk box ends the wait after a detour, and the timer that it saved ends no later event.
    control("maze?event=102");
    tap("Btn_fight2");
    tap("Img_talkBg");
    tap("Pnl_go");
    expect("雾中黑熊");
    // Long enough for a timer left over from the first encounter to fire; the event must still be
    // 102 afterwards.
    pass(3);
    EXPECT_EQ(MazeModel::getInstance()->getEventId(), 102);
}

TEST_F(MazeTest, ABossAttacksAtOnceAndALossPaysNothing) {
    startFresh({"set?level=6", "maze?event=302"});
    enter();
    tap("Pnl_go");
    expect("Img_boss");
    LevelUpController::getInstance()->confirmLevelUp(7);  // of before: it is shown on the road
    fightUntil("UILevelup");
    pass(3);
    tapEmptySpace();
    expect("Pnl_go");
    // The battle was asked for once, and after the loss no reward was requested.
    EXPECT_EQ(timesSent(14040), 1);
    EXPECT_EQ(timesSent(14026), 0);
}

TEST_F(MazeTest, TheRewardOfAWonBattleIsShownAlsoToAnImpatientPlayer) {
    // The server will not answer 14026 by itself; the test pushes the reply by hand below, at the
    // moment it chooses.
    start({"maze?event=101", "silence?command=14026"});
    enter();
    tap("Pnl_go");
    tap("Btn_fight1");
    fightUntil("btn_tiaoguo");
    setReplyPatience(0);
    tap("btn_tiaoguo");
    fightUntil("Img_talkBg");
    tap("Img_talkBg");
    // The road stays closed while the reward is outstanding, or the late reply would arrive in the
    // middle of the next step.
    EXPECT_FALSE(sees("Pnl_go"));
    control("push?command=14026", R"({"result": 1, "data": {"getCoin": 321, "movePower": 5}})");
    expect("PopReward");
}

TEST_F(MazeTest, WithoutPointsMoreAreOfferedAndTimeBringsOne) {
    start({"maze?points=0"});
    enter();
    tap("Pnl_go");
    expect("UiBuyCoin");
    EXPECT_EQ(timesSent(14025), 0);
    // One second more than ten minutes, enough for exactly one point.
    skipTime(601);
    expectThat("a point has come", [] { return role().mazeMovePower == 1; });
}

TEST_F(MazeTest, AnOfferThatRunsOutLeadsBackToTheRoad) {
    start({"maze?event=401"});
    enter();
    tap("Pnl_go");
    // Of the half hour: the first second may be over before anybody looks.
    expect("00:29:5");
    expect("0:29:5");
    // One second more than the half hour that the offer lasts.
    skipTime(1801);
    expect("Pnl_go");
    expectNo("Lab_time");
    expectNo("数量：5");
    EXPECT_EQ(timesSent(14041), 0);
}

TEST_F(MazeTest, APurchaseOfTheLastSecondArrives) {
    start({"maze?event=401"});
    enter();
    tap("Pnl_go");
    expect("Btn_buy");
    // Leaves about three of the 1800 seconds. The five that pass after the tap carry the offer
    // over its end while the purchase is still unanswered.
    skipTime(1797);
    control("silence?command=14041");
    setReplyPatience(0);
    tap("Btn_buy");
    pass(5);
    EXPECT_FALSE(sees("Btn_buy"));
    // The late reply must still be applied: gold is set to the 77 it names, and the road comes
    // back.
    control("push?command=14041", R"({"result": 1, "data": {"gold": 77}})");
    expectThat("the gold is taken", [] { return role().gold == 77; });
    expect("Pnl_go");
}

TEST_F(MazeTest, AnOfferThatWasBoughtAfterAllIsNotOfferedAgain) {
    start({"maze?event=401"});
    enter();
    tap("Pnl_go");
    expect("Btn_buy");
    const int gold = role().gold;
    control("stall");
    tap("Btn_buy");
    // Ends the wait by hand while the purchase is still on its way, so the player can put the
    // offer aside as if it were unbought.
    LayerWaiting::hideWaiting();  // he has given up on it
    tap("Btn_wait");
    expectNo("Btn_buy");
    EXPECT_TRUE(sees("UIxianshiIcon"));
    control("resume");
    // The delayed answer takes the set-aside offer away, and the 60 gold are paid once.
    expectNo("UIxianshiIcon");
    EXPECT_EQ(role().gold, gold - 60);
    EXPECT_TRUE(sees("Pnl_go"));
}

// Quick taps on the road hit the spot where a paying button is about to appear. Each pace is tried
// against both an offer and the sale of points, since a different rhythm hits a different moment
// of the opening.
TEST_F(MazeTest, AHandThatTapsOnAlongTheRoadPaysForNothing) {
    const struct {
        const char *ahead, *button, *away;
    } cases[] = {{"maze?event=401", "Btn_buy", "Btn_wait"}, {"maze?points=0", "Btn_OK", "Btn_Cancel"}};
    for (float pace : {0.25f, 0.3f, 0.45f})
        for (const auto& [ahead, button, away] : cases) {
            SCOPED_TRACE(std::string(ahead) + ", every " + std::to_string(pace) + " s");
            start({ahead, "set?gold=5000"});
            enter();
            tap("Pnl_go");
            expect(button);
            pass(1);
            // Remembers the button's place before it is dismissed; the later taps aim at this
            // point of the screen, not at a button.
            const engine::Vec2 place = sight::middleOf(need(button));
            tap(away);
            // Sets up the same situation again and then grants one point, so that exactly one step
            // can be taken into it.
            control(ahead);
            control("maze?points=1");
            expect("Pnl_go");
            tapFast(place, 20, pace);
            expect(button);
            EXPECT_EQ(role().gold, 5000);
            // After a short rest the same button must work, which shows that the taps were ignored
            // for their haste and not because the button is dead.
            pass(1);
            tap(button);
            expectThat("it is bought", [] { return role().gold < 5000; });
        }
}

TEST_F(MazeTest, IsMadeAnewOnTheRoadWithoutWhatWasBought) {
    start({"maze?event=401", "maze?event=101"});
    enter();
    tap("Pnl_go");
    control("silence?command=14041");
    // The purchase counts although its answer is lost, so the maze comes back without the offer
    // and without its icon.
    tapInVain("Btn_buy");
    expectNo("UIxianshiIcon");
    EXPECT_FALSE(sees("Btn_buy"));
    tap("Pnl_go");
    expect("挑战");
}

TEST_F(MazeTest, AStepThatFailsOrRollsNothingKnownLeadsBackToTheRoad) {
    start();
    enter();
    // An event nobody knows, an offer with no time left, and a plain refusal.
    for (const char* reply : {R"({"result": 1, "data": {"eventId": 999, "movePower": 5}})",
                              R"({"result": 1, "data": {"eventId": 401, "buyTime": 0, "movePower": 5}})",
                              R"({"result": 0, "msg": "迷路了"})"}) {
        const int steps = timesSent(14025);
        control("reply?command=14025", reply);
        tap("Pnl_go");
        // The road is on screen before the tap too, so without this wait the next check could pass
        // before the step was even sent.
        expectThat("the step is taken", [&] { return timesSent(14025) > steps; });
        expect("Pnl_go");
    }
}

TEST_F(MazeTest, GainedMapsAreTheDifferenceAndARewardCountsWithoutTheWindow) {
    start();
    MazeModel* maze = MazeModel::getInstance();
    Json::Value data;
    json::parse(R"({"maplist": [{"id": 1, "count": 2}, {"id": 2, "count": 3}, {"id": 3, "count": 1}]})",
                data);
    // Sets the counts from which the next reply is measured.
    maze->processMapList(data);
    json::parse(R"({"maplist": [{"id": 9, "count": 5}, {"id": 2, "count": 1}, {"id": 1, "count": 4}]})",
                data);
    // Only map 1 has grown, from 2 to 4, a gain of 2. Map 2 fell from 3 to 1, map 3 is missing
    // from the reply, and the unknown map 9 is not reported despite its 5.
    EXPECT_EQ(maze->processMazesData(data).maps, (std::vector<MazeRewardInfo>{{1, 2}}));
    EXPECT_EQ(maze->getMazeInfos().maplist[1].count, 1);

    enter();
    backToCity();
    // Arrives when the maze has been left, so the gold must be booked without its window.
    control("push?command=14026", R"({"result": 1, "data": {"changeInfo": {"gold": 123}}})");
    expectThat("the gold has come", [] { return role().gold == 123; });
}

}  // namespace
