// Every kind of battle, begun in its own module and settled by the real server: after a defeat or an
// escape the player stands where he set out, and the way to the city is open. The modules' tours play the victories.
#include <algorithm>
#include <climits>

#include "battle/SceneFight.h"
#include "battle/rules/FightModel.h"
#include "campaign/ChapterModel.h"
#include "engine/scene/Director.h"
#include "engine/sound/Audio.h"
#include "player/AffectionSteps.h"
#include "player/ArenaSteps.h"
#include "player/Sight.h"
#include "player/Skirmish.h"
#include "player/TowerSteps.h"
#include "support/InCity.h"

namespace {

enum Ending { Defeat, Escape };

// One kind of battle as data for the tests below. The steps are plain function pointers, so the
// lambdas given for them can't capture anything. The initializers in the table have to name the
// fields in the order in which they are declared.
struct Road {
    const char* name;
    void (*enter)(Tour&);   ///< from the city to the module's screen
    void (*attack)(Tour&);  ///< from there into a battle
    const char* home;       ///< what is seen on that screen
    int field;              ///< the battle's background; 0 for any
    // Played one after another in a single visit: the next attack sets out from the screen to
    // which the last ending led, with no new call of enter.
    std::vector<Ending> endings;
    int settlement = 0;  ///< the command; 0 for none
    // If false, a defeat is left without tapping through a result screen, and a victory is
    // recognised by its reward popup instead.
    bool showsResult = true;
};

void leaveLineup(Tour& tour) {
    tour.expect("Btn_Challenge");
    tour.pass(0.5f);  // the line-up is deaf while it slides in
    tour.tap("Btn_Challenge");
}

// Found by name in the test of victories and copied by allRoads() for the test of endings. Roads
// that need a fresh start for each ending are not here but come from treasureRoad().
const Road kRoads[] = {
    {.name = "stage",
     .enter =
         [](Tour& tour) {
             // The city fetches the campaign's record; a slow machine may still be at it.
             tour.expectThat("the stages are known",
                             [] { return ChapterModel::getInstance()->findRecord(101001) != nullptr; });
             // Opens the stage's page directly, without the walk through the campaign's index.
             Screens::pushBarrier(10001, 101001);
         },
     .attack =
         [](Tour& tour) {
             tour.tap("Btn_Fight");
             leaveLineup(tour);
         },
     .home = "Lab_Barrier_Name",
     .field = 1,
     .endings = {Escape, Defeat},
     .settlement = 14003},
    {.name = "dungeon",
     .enter = [](Tour& tour) { tour.enterBuilding(BUILDING_DUNGEONS); },
     .attack =
         [](Tour& tour) {
             tour.tap("Activity_3");
             tour.tap("Btn_Enter");
             tour.tap("Difficulty_1/Btn_Frame");
             leaveLineup(tour);
         },
     .home = "Activity_3",
     .field = 0,
     .endings = {Escape, Defeat},
     .settlement = 14062},
    {.name = "arena",
     .enter = duels::enterArena,
     .attack = [](Tour& tour) { tour.tap("Button_fight@十步一剑"); },
     .home = "Button_fight",
     .field = 4,
     .endings = {Defeat},
     .settlement = 14011},
    {.name = "maze",
     .enter =
         [](Tour& tour) {
             tour.enterBuilding(BUILDING_MAZE);
             tour.tap("Img_talkBg");
         },
     .attack =
         [](Tour& tour) {
             // The server is told of the event before the player moves on, so that the step after
             // it meets the fight which the next tap expects.
             tour.control("maze?event=101");
             tour.tap("Pnl_go");
             tour.tap("Btn_fight1");
         },
     .home = "Map_2",
     .field = 0,
     .endings = {Defeat},
     .showsResult = false},
    {.name = "plunder",
     .enter =
         [](Tour& tour) {
             duels::enterPlunder(tour);
             tour.tap("Tool_12111");
         },
     .attack =
         [](Tour& tour) {
             tour.tap("Chip_16013");
             tour.tap("Btn_Rob#3");
         },
     .home = "Chip_16013",
     .field = 3,
     .endings = {Defeat},
     .settlement = 14044},
    {.name = "tower",
     .enter = tower::enterTower,
     .attack =
         [](Tour& tour) {
             tour.tap("Target_10");
             leaveLineup(tour);
         },
     .home = "Btn_Tower_Sweep",
     .field = 0,
     .endings = {Defeat},
     .settlement = 14016},
    {.name = "trial",
     .enter = tower::enterTrial,
     .attack =
         [](Tour& tour) {
             tour.tap("Target_1");
             tour.tap("OpNode_3/Btn_Op_Challenge");
             leaveLineup(tour);
         },
     .home = "Lab_Trail_Star",
     .field = 6,
     .endings = {Escape, Defeat},
     .settlement = 14036},
    {.name = "boss",
     .enter = [](Tour& tour) { tour.enterBuilding(BUILDING_WORLD_BOSS); },
     .attack =
         [](Tour& tour) {
             // The rank is awaited first, as the sign that the screen has come up. The same label
             // is this road's home.
             tour.expect("Lab_MyRank");
             tour.tap("Pnl_BOSS1");
         },
     .home = "Lab_MyRank",
     .field = 5,
     .endings = {Defeat},
     .settlement = 17003,
     .showsResult = false},
};

/// A battle on a treasure map is used up however it ends: each ending needs a map of its own.
Road treasureRoad(const char* name, Ending ending) {
    // The ending goes into the data alone. The lambdas don't use it, which lets them turn into the
    // function pointers that Road holds.
    return {.name = name,
            .enter =
                [](Tour& tour) {
                    affection::visit(tour);
                    affection::setOut(tour);
                    // These steps belong to the approach; the step to 16, which begins the battle,
                    // is the attack.
                    affection::walk(tour, {1, 8, 9});
                },
            .attack = [](Tour& tour) { affection::walk(tour, {16}); },
            .home = "Step_Count",
            .field = 1,
            .endings = {ending},
            .settlement = 14003};
}

// The fixed table plus the two treasure roads. Those have one ending apiece, so each runs as a
// test with its own start and its own map. Their names have to differ, because they become the
// names of the tests.
std::vector<Road> allRoads() {
    std::vector<Road> roads(std::begin(kRoads), std::end(kRoads));
    roads.push_back(treasureRoad("treasureLost", Defeat));
    roads.push_back(treasureRoad("treasureFled", Escape));
    return roads;
}

bool isInBattle() {
    // The cast gives null for another kind of scene, and also when no scene is running; both count
    // as not in battle.
    return dynamic_cast<SceneFight*>(engine::Director::getInstance().getRunningScene());
}

void strikeHeroesDown() {
    // Harm is passed as a negative number. The limit is -INT_MAX and not INT_MIN, since the latter
    // has no positive counterpart in an int and would overflow if it were negated.
    for (const auto& fighter : FightModel::getInstance()->getHeroList())
        fighter->onHarm(-INT_MAX);
}

// Path of the music that was started last. The witness set by AfterBattleTest writes it, and it
// keeps its value until other music begins.
std::string gMusic;

bool hearsBattleMusic() {
    return gMusic.starts_with("Sound/music/level_");
}

class AfterBattleTest : public InCity {
protected:
    AfterBattleTest() {
        engine::Audio::setWitness([](const std::string& path) {
            // Other sounds are heard here too; if they were stored, a single click would hide
            // which music is playing.
            if (path.starts_with("Sound/music/")) gMusic = path;
        });
    }
    // Takes the witness away again, so that it is not called for tests outside this fixture.
    ~AfterBattleTest() override { engine::Audio::setWitness(nullptr); }

    // Brings the running battle to the given ending from within. An escape is two taps, the button
    // and its confirmation. For a defeat the heroes are struck down in the model, and then the
    // result is tapped away if the road has one. That the battle was really left is for the caller
    // to check.
    void end(Ending ending, bool showsResult) {
        if (ending == Escape) {
            tap("btn_taopao");
            return tap("Btn_OK");
        }
        strikeHeroesDown();
        if (!showsResult) return;
        expect("img_dianjipingmu");
        // The result, and the popups of what was gained.
        for (int taps = 0; taps < 10 && isInBattle(); ++taps) {
            tapEmptySpace();
            pass(1);
        }
    }
};

class WaysBackTest : public AfterBattleTest, public testing::WithParamInterface<Road> {};

// Walks one road from the city and plays its endings in turn. After each it checks that the
// battle's scene, model and music are gone, that the player is back on the module's screen, and
// that the server was told exactly as often as it should be.
TEST_P(WaysBackTest, EveryEndingLeadsHome) {
    const Road& road = GetParam();
    start();
    road.enter(*this);
    // How often the settlement command should have been sent so far; it grows over the endings of
    // one road.
    int settled = 0;
    for (Ending ending : road.endings) {
        SCOPED_TRACE(ending);
        road.attack(*this);
        // Waits until the battle is really on the screen. Its music, its background and its
        // buttons can't be relied on before.
        fightUntil("lab_shuzi_nuqi");
        EXPECT_TRUE(hearsBattleMusic());
        if (road.field)
            EXPECT_EQ(FightModel::getInstance()->getBgResId(), road.field);
        else
            EXPECT_GT(FightModel::getInstance()->getBgResId(), 0);
        end(ending, road.showsResult);
        expectThat("the battle is left", [] { return !isInBattle(); });
        expect(road.home);
        // The model must go with the scene, or the next battle would start on the remains of this
        // one.
        EXPECT_FALSE(FightModel::exists());
        EXPECT_FALSE(hearsBattleMusic());
        // An escape is not reported, nor is a defeat in a stage. The name is compared as a string,
        // because comparing two char pointers would compare addresses.
        const bool isFree = ending == Escape || (ending == Defeat && road.name == std::string("stage"));
        // Adds 1 unless the ending was free, then compares with the total. The trial expects 0
        // after its escape and 1 after its defeat; the stage stays at 0 through both.
        if (road.settlement) EXPECT_EQ(timesSent(road.settlement), settled += !isFree);
    }
    backToCity();
}

// The plunder lies below its battle, the maze is paid after it, and the tower is built anew.
TEST_F(AfterBattleTest, AVictoryThatRaisesTheLevelIsCelebratedOnTheWayHome) {
    start();
    for (const std::string name : {"plunder", "maze", "tower"}) {
        SCOPED_TRACE(name);
        // The name must be one from kRoads, because the result is used without a check for the
        // end. The treasure roads are not in that table.
        const Road& road = *std::ranges::find(kRoads, name, &Road::name);
        // Given before the battle on each round, as each of the three victories has to raise a
        // level of its own.
        control("hero?template=41099&exp=100000");
        road.enter(*this);
        road.attack(*this);
        fightUntil("btn_tiaoguo");
        tap("btn_tiaoguo");
        // The maze shows no result screen, so there the reward popup is the sign that the battle
        // is won.
        fightUntil(road.showsResult ? "img_dianjipingmu" : "PopReward");
        bool celebrated = false;
        // Goes on until the celebration has been seen and has closed again, or twelve seconds are
        // over. Both parts are needed: before it appears there is nothing to see, and afterwards
        // it still has to be dismissed.
        for (int taps = 0; taps < 12 && (!celebrated || sees("UILevelup")); ++taps) {
            // Taps just when there is something to dismiss. While the module's own screen is in
            // front the loop merely waits, so that no tap starts anything there.
            if (isInBattle() || sees("PopReward") || sees("UILevelup")) tapEmptySpace();
            pass(1);
            if (!sees("UILevelup")) continue;
            celebrated = true;
            EXPECT_NE(textOf("Lab_tili1"), textOf("Lab_tili2")) << "the level's stamina";
            // Equal values are accepted here, unlike for the stamina above; the second number
            // merely must not be smaller.
            EXPECT_LE(std::stoi(textOf("Lab_jingli1")), std::stoi(textOf("Lab_jingli2")))
                << "no cost is shown";
        }
        EXPECT_TRUE(celebrated);
        expect(road.home);
        expectNo("UILevelup");
        EXPECT_FALSE(isInBattle());
        EXPECT_FALSE(hearsBattleMusic());
        backToCity();
    }
}

TEST_F(AfterBattleTest, ADefeatsShortcutsLeaveNothingBelowTheirScreens) {
    start();
    const std::pair<const char*, const char*> shortcuts[] = {
        {"btn_huobanzhaomu_1.png", "SceneTakeCard"},
        {"btn_huobanyangcheng_1.png", "SceneAllHero"},
        {"btn_zhuangbeiyangcheng_1.png", "SceneAllHero"},
        {"btn_zhenxingqianghua_1.png", "SceneFormation"}};
    for (auto [shortcut, screen] : shortcuts) {
        // A weak reference doesn't keep the scene alive and turns false when it is destroyed. That
        // is how the test learns whether the shortcut cleared what lay below. In the first round
        // this is the city, later the screen that the previous shortcut opened.
        const engine::Weak below(engine::Director::getInstance().getRunningScene());
        // An empty scene goes on top first, so that entering the battle leaves the watched scene
        // where it is, lower in the stack.
        engine::Director::getInstance().pushScene(engine::Scene::create());
        Skirmish{.ours = {41005}, .theirs = {51006}}.enter(FIGHT_BARRIER, 101001);
        strikeHeroesDown();
        expect("img_dianjipingmu");
        tapOver(shortcut);
        pass(0.5f);
        // Half a second after the tap the shortcut's target has to be the running scene itself,
        // not something still waiting under the battle.
        EXPECT_EQ(sight::nameOf(*engine::Director::getInstance().getRunningScene()), screen);
        EXPECT_FALSE(below);
        EXPECT_FALSE(hearsBattleMusic()) << shortcut;
    }
    backToCity();
}

// The road's name becomes the last part of the test's name, as in
// Kinds/WaysBackTest.EveryEndingLeadsHome/maze. GoogleTest demands that such names be unique and
// made of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Kinds, WaysBackTest, testing::ValuesIn(allRoads()),
                         [](const auto& each) { return each.param.name; });

}  // namespace
