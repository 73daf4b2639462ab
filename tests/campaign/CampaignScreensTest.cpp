// The main road as a player walks it, and the campaign's screens under and over other scenes.
#include "campaign/ChapterModel.h"
#include "campaign/barrier/StarBoxes.h"
#include "campaign/dungeon/ActivityModel.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "player/Sight.h"
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

class CampaignScreensTest : public InCity {
protected:
    void openChapter(int chapterId) {
        const std::string chapter = "Chapter_" + std::to_string(chapterId);
        expect(chapter);
        // The first chapter lies on the part of the index that this button brings up. For other
        // chapters the caller must already have the right part in view.
        if (chapterId == 10001) tap("Btn_1");
        // Lets the map come to rest, so that the tap lands where the chapter really is.
        pass(1);
        tapOver(chapter);
        // The button belongs to the stage's page and shows that the chapter has opened.
        expect("Btn_Fight");
    }

    /// From the line-up back to the screen that it was opened from.
    void fightAndReturn(const std::string& screen) {
        pass(1);  // the heroes take their places
        tap("Btn_Challenge");
        fightUntil("img_dianjipingmu");
        // The result, and the popups of levels gained.
        for (int taps = 0; taps < 10 && !sees(screen); ++taps) {
            tapEmptySpace();
            pass(1.5f);
        }
        expect(screen);
    }

    // Fights whichever stage the page has selected, with the line-up as it stands.
    void fightSelectedStage() {
        tap("Btn_Fight");
        fightAndReturn("Lab_Barrier_Name");
    }

    static engine::Node* scene() { return engine::Director::getInstance().getRunningScene(); }
};

TEST_F(CampaignScreensTest, TheIndexShowsAChapterWhole) {
    start();
    enterBuilding(BUILDING_CAMPAIGN);
    for (auto [button, chapter] : {std::pair{"Btn_1", "Chapter_10001"}, {"Btn_2", "Chapter_10006"}}) {
        tap(button);
        pass(1.5f);
        const engine::Node& title = need(chapter);
        // What is visible of the title must be as wide as the title itself, within one unit; cut
        // off at the edge of the map it would be narrower.
        EXPECT_NEAR(sight::areaOf(title).width, title.getContentSize().width, 1) << chapter;
    }
}

TEST_F(CampaignScreensTest, ANewPlayerWalksThroughTheFirstChapter) {
    startFresh();
    enterBuilding(BUILDING_CAMPAIGN);
    openChapter(10001);
    fightSelectedStage();
    EXPECT_EQ(HeroModel::getInstance()->getMainHeroLevel(), 2);
    // After the victory the page has moved on to the next stage by itself.
    expectText("Lab_Barrier_Name", "1-2 竹林小径");
    expect("Img_New");

    // Some stages later. All alone he is no match for the bandits' chief.
    control("state?module=campaign", R"({"role":{"chapters":{"10001":{"rewards":[],"gkrecord":[
        {"id":101001,"star":3},{"id":101002,"star":3},{"id":101003,"star":3},{"id":101004,"star":3}]}}}})");
    const std::string companions[] = {"41002", "41003", "41001"};
    for (const std::string& companion : companions)
        control("hero?level=40&template=" + companion);
    // The record and the companions were changed on the server behind the game's back; it has to
    // start again to read them.
    restart();
    enterBuilding(BUILDING_CAMPAIGN);
    openChapter(10001);
    // Remembered for the comparison after the defeat, which must cost nothing.
    const std::string stamina = textOf("Lab_Power");
    fightSelectedStage();
    expectText("Lab_Barrier_Name", "1-5 山寨大门");
    EXPECT_EQ(textOf("Lab_Power"), stamina);
    // The one report is that of the victory in 1-1. The defeat in 1-5 has added none.
    EXPECT_EQ(timesSent(14003), 1) << "a defeat is not reported";

    tap("Btn_Fight");
    pass(1);
    // Puts the three companions into the line-up; the same stage is then won.
    for (const std::string& companion : companions)
        tap("Card_" + companion);
    fightAndReturn("Lab_Barrier_Name");
    // The page stays on 1-5 after this victory, because the next stage, 1-6, lies behind Btn_Hard.
    expectText("Lab_Barrier_Name", "1-5 山寨大门");
    tap("Btn_Hard");
    expectText("Lab_Barrier_Name", "1-6 村口·夜");
    tap("Btn_Back");
    // That the second chapter opens proves that 1-5 now counts as won. The page would not appear
    // otherwise.
    openChapter(10002);
    expectText("Lab_Barrier_Name", "2-1 渡口");
}

TEST_F(CampaignScreensTest, AFingerThatDragsTheMapOpensNoChapter) {
    start();
    enterBuilding(BUILDING_CAMPAIGN);
    expect("Chapter_10006");
    pass(1);
    const float before = sight::middleOf(need("Chapter_10006")).x;
    dragBy("Chapter_10006", {200, 0});
    pass(0.5f);
    // Half of the 200 dragged is enough to show that the map followed the finger.
    EXPECT_GT(sight::middleOf(need("Chapter_10006")).x, before + 100);
    EXPECT_FALSE(sees("Btn_Fight"));
}

TEST_F(CampaignScreensTest, ASceneOverTheSweepDialogStartsNoSecondSweep) {
    start();
    Screens::pushBarrier(10001, 101002);
    tap("Btn_Sweep1");
    pass(2);
    // The empty scene hides the dialog, and removing it makes the dialog's scene run again. That
    // return must not send the sweep a second time.
    engine::Director::getInstance().pushScene(engine::Scene::create());
    pass(0.1f);
    engine::Director::getInstance().popScene();
    pass(2);
    EXPECT_EQ(timesSent(14005), 1);

    control("set?power=0");  // behind the game's back: the server refuses
    // The game still believes in its old stamina and sends the request; the refusal comes from the
    // server and is confirmed with the next tap.
    tap("Btn_Continue");
    tap("Btn_OK");
    tap("Btn_Close");
    // One of ten attempts is used. The refused sweep has not been counted.
    expectText("Lab_DayCount", "9/10");
}

TEST_F(CampaignScreensTest, ACampaignOverAnotherLeavesItAsItWas) {
    start();
    control("state?module=campaign", R"({"role":{"chapters":{"10001":{"rewards":[],"gkrecord":[
        {"id":101001,"star":3},{"id":101002,"star":3}]}}}})");
    // The restart makes the game read the two stages just written to the server.
    restart();
    enterBuilding(BUILDING_CAMPAIGN);
    openChapter(10001);
    // Selects 1-1 and not the stage that the page would offer, so that a selection lost later
    // would be noticed.
    tap("Barrier_101001");

    // Over the page: it sweeps, and the page below learns of it.
    Screens::pushBarrier(10001, 101002);
    expectText("Lab_Barrier_Name", "1-2 竹林小径");
    tap("Btn_Sweep1");
    pass(2);
    tap("Btn_Close");
    tap("Btn_Back");
    // The page above was on 1-2; the one below keeps its own choice. The stamina, by contrast,
    // belongs to both and shows what the sweep above has cost.
    expectText("Lab_Barrier_Name", "1-1 村口");
    expectText("Lab_Power", "6/114");
    tap("Btn_Back");
    pass(1);
    tapOver("Chapter_10002");
    pass(0.2f);
    EXPECT_FALSE(sees("Btn_Back")) << "the second chapter is still shut";

    // Over the line-up.
    openChapter(10001);
    tap("Barrier_101001");
    tap("Btn_Fight");
    expect("Btn_Challenge");
    // The list of sources leads from the line-up for 1-1 to a page for 1-2, which lies over it.
    Screens::showItemSource(scene(), 12001, 50);
    tap("Btn_Source_7@竹林小径");
    expectText("Lab_Barrier_Name", "1-2 竹林小径");
    tap("Btn_Back");
    fightAndReturn("Lab_Barrier_Name");
    // The battle was counted for 1-1, the stage of the line-up, and not for 1-2, which was looked
    // at in between.
    EXPECT_EQ(ChapterModel::getInstance()->findRecord(101001)->daycount, 1);
    tap("Btn_Back");
    tap("back");
    expectThat("the city", [&] { return isInCity(); });
}

TEST_F(CampaignScreensTest, ADungeonOverAnotherLeavesItAsItWas) {
    start();
    enterBuilding(BUILDING_DUNGEONS);
    tap("Activity_2");
    tap("Btn_Enter");
    tap("Difficulty_1/Btn_Frame");
    expect("Btn_Challenge");
    // The first enemy's name stands for the dungeon for which this line-up was opened.
    const std::string enemy = textOf("Lab_Name_1");
    Screens::pushActivity();
    tap("Activity_1");
    tap("Btn_Enter");
    tap("Difficulty_1/Btn_Frame");
    pass(1);
    // If both dungeons began with the same enemy, the comparison after the return would prove
    // nothing; the test stops here then.
    ASSERT_NE(textOf("Lab_Name_1"), enemy);
    // Three steps lead back: from the upper line-up, from its difficulties and from the upper list
    // of dungeons.
    tap("back");
    tap("Btn_Close");
    tap("back");
    expect("Btn_Challenge");
    EXPECT_EQ(textOf("Lab_Name_1"), enemy);
    // The model holds one current type for both screens, so it has to be set back when the lower
    // one returns. The battle after this depends on it.
    EXPECT_EQ(ActivityModel::getInstance()->getCurActivityType(), ACTIVITY_EXP);
    fightAndReturn("Activity_2");
    expectText("Activity_2/Lab_Times", "1/2");

    // Only one of these has a row.
    ActivityModel::getInstance()->updateActivityList({{3, {.id = 3}}, {77, {.id = 77}}});
    // An activity without a row of its own is left out of the list and doesn't disturb the other.
    EXPECT_FALSE(sees("Activity_77"));
    EXPECT_TRUE(sees("Activity_3/Btn_Enter")) << "a single card is selected at once";
    tap("back");
    expectThat("the city", [&] { return isInCity(); });
}

TEST_F(CampaignScreensTest, TwoFingersOnTwoDifficultiesOpenOneLineup) {
    start({"set?level=20"});
    enterBuilding(BUILDING_DUNGEONS);
    tap("Activity_2");
    tap("Btn_Enter");
    pass(1);
    using Phase = engine::TouchDispatcher::Phase;
    // Both fingers go down before the first goes up: 1 down, 2 down, 1 up, 2 up. Tapped one after
    // the other, the second would meet the line-up and not a button.
    for (Phase phase : {Phase::Began, Phase::Ended})
        for (int id : {1, 2}) {
            const auto frame = sight::middleOf(need("Difficulty_" + std::to_string(id) + "/Btn_Frame"));
            engine::Director::getInstance().getTouches().add(phase, id, frame);
        }
    expect("Btn_Challenge");
    tap("back");
    pass(1);
    // One step back must suffice. A second line-up would still be there underneath.
    ASSERT_FALSE(sees("Btn_Challenge"));

    // Once back, the buttons must respond again and not stay locked by the first choice.
    tap("Difficulty_1/Btn_Frame");
    expect("Btn_Challenge");
}

TEST_F(CampaignScreensTest, WhatWasDoneWithoutAnAnswerIsSeenWhereItWasDone) {
    start({"set?level=20", R"(state?module=campaign {"role":{"chapters":{"10001":{"rewards":[],"gkrecord":[
        {"id":101001,"star":3},{"id":101002,"star":1},{"id":101003,"star":3}]}}}})"});
    enterBuilding(BUILDING_CAMPAIGN);
    openChapter(10001);
    tap("Barrier_101002");
    control("fault?command=14003&way=silent");
    tap("Btn_Fight");
    pass(1);
    tap("Btn_Challenge");
    // Without patience the time-out is reported at once, and the test need not sit through the
    // usual wait.
    setReplyPatience(0);
    fightUntil("消息超时");
    giveUpOnReply();
    // The record began with 3 + 1 + 3 = 7 stars. The victory whose answer was lost raises the 1 to
    // 3, which makes 9.
    expectText("AtlasLab_Num1", "9");
    expectText("Lab_Barrier_Name", "1-2 竹林小径");

    loseAnswer(14004, "Btn_Box_1");
    // The box was emptied by the request whose answer got lost, so a second try is told that it
    // has been taken.
    tap("Btn_Box_1");
    expect("已领取");
    loseAnswer(14005, "Btn_Sweep1");
    tap("Btn_Close");
    // Two of ten attempts are gone, one for the battle and one for the sweep, though neither was
    // answered.
    expectText("Lab_DayCount", "8/10");
    expectText("Lab_Barrier_Name", "1-2 竹林小径");
    backToCity();

    enterBuilding(BUILDING_DUNGEONS);
    tap("Activity_3");
    tap("Btn_Enter");
    loseAnswer(14063, "Difficulty_1/Btn_Sweep");
    expectText("Activity_3/Lab_Times", "1/2");
    // The second of the two attempts is still free, and this time the answer brings the reward.
    tap("Difficulty_1/Btn_Sweep");
    expect("PopReward");
}

TEST(StarBoxesTest, EachBoxTakesAThirdOfTheBar) {
    // The boxes stand at 5, 10 and 15 stars and the bar is filled piecewise. 7 stars give the
    // whole first third and two fifths of the second, 33.3 + 13.3 = 46.7; 20 stars stay at 100.
    for (auto [stars, percent] : {std::pair{0, 0.f}, {5, 33.3f}, {7, 46.7f}, {15, 100.f}, {20, 100.f}})
        EXPECT_NEAR(StarBoxes::getProgress(stars, {5, 10, 15}), percent, 0.1f) << stars;
}

}  // namespace
