// The screen changes nothing: a battle takes the same course on the real stage as without one.
#include <gtest/gtest.h>

#include <cstdlib>
#include <random>

#include "battle/SceneFight.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/FightStateMachine.h"
#include "battle/stage/LayerFighter.h"
#include "battle/stage/fighter/UIBuff.h"
#include "battle/stage/fighter/UIFighter.h"
#include "battle/stage/fighter/UIFighterHp.h"
#include "core/CLocalData.h"
#include "core/tables/DataManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "player/Player.h"
#include "player/Sight.h"
#include "player/Skirmish.h"
#include "support/BattleRun.h"
#include "support/DemoFiles.h"
#include "support/EmptyGame.h"

using namespace engine;

namespace {

// Upper bound of the loop in playOnStage(): a battle that doesn't finish ends there with a failed
// expectation instead of running on for good.
constexpr int kMostFrames = 60000;
// Frames are counted from 0, so -1 equals none of them and the skip button stays untouched.
constexpr int kNever = -1;

/// `LINEUPS=40 test_battle` tries so many in each test.
unsigned countLineUps(unsigned usually) {
    // The variable replaces the number that a test passes in: with LINEUPS=40 the first test runs
    // the seeds 1 to 40 instead of 1 to 9.
    const char* wish = std::getenv("LINEUPS");
    return wish ? static_cast<unsigned>(std::atoi(wish)) : usually;
}

class BattleStageTest : public testing::Test {
protected:
    // The tables are dropped before a test as well as after it, because one test here loads a
    // SKILL_EFFECT table of its own and the next must not play by it.
    BattleStageTest() {
        DataManager::destroyInstance();
        CLocalData::getInstance()->setBoolForKeyValue(CLocalData::BattleAuto, true);
    }
    ~BattleStageTest() override {
        // The test with wrong tables installs a sink that swallows the log. Left in place, it
        // would silence the tests that follow.
        setLogSink(nullptr);
        DataManager::destroyInstance();
    }

    /// Each ends with the generator's next number: a draw more or less would show there.
    static std::string playUnseen(const Skirmish& skirmish, unsigned seed) {
        // The line-up has to stand in the model before BattleRun starts playing it. The parity of
        // the seed goes in here exactly as it goes to setPVP() in playOnStage(); if the two
        // differed, the courses could not be compared.
        skirmish.setUp();
        BattleRun battle(seed, seed % 2);
        std::string course = battle.play();
        return course + std::to_string(lrand48());
    }

    // Plays the same line-up through SceneFight, frame by frame, and returns the course in the
    // form that playUnseen() gives: the course, then the generator's next number. The caller
    // compares the two strings. On the way it also checks that the battle ends, that the hits were
    // counted and that the stage comes to agree with the model.
    std::string playOnStage(const Skirmish& skirmish, unsigned seed, int speed, int skipAt = kNever) {
        CLocalData::getInstance()->setIntegerForKeyValue(CLocalData::BattleSpeed, speed);
        skirmish.setUp();
        // This stands between setUp(), which provides the hero list, and the creation of the
        // scene, so that the figure is already missing when the stage is built. It needs at least
        // one hero in the line-up.
        if (artIsBroken)
            FightModel::getInstance()->getHeroList().front()->setResID(7);  // there is no such figure
        SceneFight* scene = SceneFight::create(FIGHT_MAZE, 0);
        scene->getFSM()->setPVP(seed % 2);
        Director::getInstance().replaceScene(scene);
        player.frame();
        BattleRun battle(*scene);
        // Seeded after the scene is built and has run a frame: numbers drawn up to here don't
        // shift the sequence that the battle gets. Moved further up, it could let the stage's own
        // preparations change the course.
        srand48(seed);
        for (int frame = 0; frame < kMostFrames && !battle.isOver(); ++frame) {
            // The tap comes before the frame of that number is run. A battle that is over earlier
            // is simply not skipped.
            if (frame == skipAt) player.tap("btn_tiaoguo");
            player.frame();
        }
        // An ASSERT can't be used here, since it returns without a value and this method returns a
        // string. After a failure the rest still runs, and the scene is left properly.
        EXPECT_TRUE(battle.isOver()) << "it hangs";
        // The number is drawn before the waiting below, so that whatever the stage does after the
        // end of the battle can't alter it.
        std::string course = battle.getCourse() + std::to_string(lrand48());
        // A skipped battle or one with wrong tables need not show each hit, so the counter is
        // compared just for complete battles with sound art.
        if (skipAt == kNever && !artIsBroken) expectAllHitsCounted(battle);
        // The rules may be finished while the last animations still run, so the stage gets time to
        // catch up with the model.
        EXPECT_TRUE(player.waitUntil([&] { return showsTheModel(*scene->getLayerFighter()); }));
        leave();
        return course;
    }

    /// In the last round; an animation with too few or too many hits would show there.
    static void expectAllHitsCounted(const BattleRun& battle) {
        // Without a hit of our side no counter is demanded.
        if (battle.getHits(SIDE_MINE) == 0) return;
        const Node* counter = sight::find("Panel_leftcombo/Hits");
        ASSERT_TRUE(counter);
        EXPECT_EQ(sight::wordsOf(*counter), std::to_string(battle.getHits(SIDE_MINE)));
    }

    /// The dead are gone; the others stand in their cells, with their health over them. No effect and no streak is left.
    static bool showsTheModel(const LayerFighter& stage) {
        for (const auto& child : stage.getChildren())
            if (!dynamic_cast<UIFighter*>(child.get()) && !dynamic_cast<Sprite*>(child.get())) return false;
        for (E_SIDE side : {SIDE_MINE, SIDE_ENEMY}) {
            for (int cell = 0; cell < kFightCells; ++cell) {
                const Fighter* fighter = FightModel::getInstance()->getAliveFighter(side, cell);
                const UIFighter* view = stage.getFighterByIndex(side, cell);
                // An empty cell must be empty on both sides. Past this line at most one of the two
                // pointers is null.
                if (!view && !fighter) continue;
                // Three ways to disagree: a living fighter without a figure, a figure whose
                // fighter is dead, and a figure that hasn't yet returned to its cell. The null
                // checks come first, since isBack() needs the figure.
                if (!view || !fighter || !view->isBack()) return false;
                // Compares whatever health bars the figure carries; a figure without a bar passes.
                for (const auto& child : view->getChildren())
                    if (auto* bar = dynamic_cast<UIFighterHp*>(child.get()))
                        if (bar->getPercent() != fighter->getPercentHP()) return false;
            }
        }
        return true;
    }

    void leave() {
        Director::getInstance().replaceScene(Scene::create());
        // Some frames have to run for the change of scenes to be carried out, so that the old
        // battle is gone before the next one is set up.
        player.pass(0.1f);
    }

    // The order matters: members are built from top to bottom and destroyed in reverse, and the
    // player keeps to a game that must exist before him and outlast him.
    DemoFiles files;
    EmptyGame game;
    Player player{game};
    // Set by a test before it plays. It gives the first hero a figure that doesn't exist and turns
    // off the comparison of hits.
    bool artIsBroken = false;
};

TEST_F(BattleStageTest, ChangesNothingAtAnySpeed) {
    // The speed goes 2, 3, 1 for the seeds 1, 2, 3 while the PVP flag follows the seed's parity,
    // so six seeds in a row meet each pairing of the two.
    for (unsigned seed = 1; seed <= countLineUps(9); ++seed) {
        const Skirmish skirmish = Skirmish::random(seed);
        const std::string unseen = playUnseen(skirmish, seed);
        ASSERT_EQ(playOnStage(skirmish, seed, static_cast<int>(seed % 3) + 1), unseen) << "seed " << seed;
    }
}

TEST_F(BattleStageTest, ChangesNothingWhenSkipped) {
    for (unsigned seed = 1001; seed <= 1000 + countLineUps(12); ++seed) {
        const Skirmish skirmish = Skirmish::random(seed);
        const std::string unseen = playUnseen(skirmish, seed);
        // A frame from 5 to 504. The number comes from a generator of its own, seeded with the
        // line-up's seed: a failure can be repeated, and the battle's generator isn't touched.
        const int skipAt = 5 + static_cast<int>(std::mt19937(seed)() % 500);
        ASSERT_EQ(playOnStage(skirmish, seed, 3, skipAt), unseen) << "seed " << seed;
    }
}

TEST_F(BattleStageTest, NeverHangsOnWrongTablesOrMissingArt) {
    artIsBroken = true;
    setLogSink([](const std::string&) {});
    // A lone brace makes a file that is present but can't be parsed, which is another case than a
    // file that isn't there.
    for (const std::string name : {"Anibianshen", "AniComBoBuff", "AniP3Flag", "AniBeforeManuskl2"})
        files.folder().write("Image/" + name + "/" + name + ".ExportJson", "{");
    // One list for each column after the id, in the order of the table's header below: twelve
    // lists for aniId to actTyp. A column added to one place has to be added to the other.
    const std::vector<std::vector<const char*>> cells = {{"atk", "atk3", "hit", "none"},
                                                         {"1", "2"},
                                                         {"1", "2", "3", "4", "9"},
                                                         {"130"},
                                                         {"-1", "90011", "7"},
                                                         {"pre", "none"},
                                                         {"1", "3", "9"},
                                                         {"2", "5", "9"},
                                                         {"1", "2", "9"},
                                                         {"-1", "90001", "7"},
                                                         {"act", "none"},
                                                         {"1", "3", "9"}};

    for (unsigned seed = 2001; seed <= 2000 + countLineUps(9); ++seed) {
        std::mt19937 dice(seed);
        std::string table =
            "id,aniId,moveTyp,disTyp,distance,preResId,preAni,preTyp,preOrdTyp,preTagTyp,actResId,actAni,"
            "actTyp";
        for (int id = 2; id < 50; ++id) {
            table += "\n" + std::to_string(id);
            // Appends one choice per column. A finished row may read
            // 2,atk3,1,9,130,-1,none,3,5,1,7,act,9.
            for (const auto& choices : cells)
                table += std::string(",") + choices[dice() % choices.size()];
        }
        // Loaded before either run, so that both play by the same table.
        DataManager::getInstance()->getTable("SKILL_EFFECT.d")->loadText(table);
        Skirmish skirmish = Skirmish::random(seed);
        skirmish.theirs[4] = 51011;  // it transforms
        const std::string unseen = playUnseen(skirmish, seed);
        ASSERT_EQ(playOnStage(skirmish, seed, 3), unseen) << "seed " << seed;
    }
}

TEST_F(BattleStageTest, BuffsOfOneTypeShareAMarkUntilTheLastIsGone) {
    SceneFight* scene = Skirmish{.ours = {41004}, .theirs = {51001}}.enter(FIGHT_MAZE);
    player.frame();
    UIFighter* view = scene->getLayerFighter()->getFighterByIndex(SIDE_MINE, 0);
    auto countMarks = [view] {
        return std::ranges::count_if(view->getChildren(),
                                     [](const auto& child) { return dynamic_cast<UIBuff*>(child.get()); });
    };
    Fighter* hero = view->getFighterData(false);
    // Two separate buffs of one id. Both are held here until the end, because they are handed over
    // once more to be removed.
    const Own<AbstractBuff> first = AbstractBuff::create(106), second = AbstractBuff::create(106);
    view->updateBuff({.added = {hero->addBuff(first), hero->addBuff(second)}, .removed = {}});
    // One mark that both share, and two names. After 1.1 seconds the names are gone and the mark
    // remains.
    EXPECT_EQ(countMarks(), 3) << "each says its name";
    player.pass(1.1f);
    EXPECT_EQ(countMarks(), 1);
    // The second buff still needs the mark, so the removal of the first leaves it standing.
    view->updateBuff({.added = {}, .removed = {hero->removeBuff(first)}});
    EXPECT_EQ(countMarks(), 1);
    view->updateBuff({.added = {}, .removed = {hero->removeBuff(second)}});
    EXPECT_EQ(countMarks(), 0);
}

TEST_F(BattleStageTest, LeavesNothingBehind) {
    auto fight = [this](unsigned seed) {
        // Skipped at frame 300 if it lasts that long; the counts are taken after playOnStage() has
        // left the scene.
        playOnStage(Skirmish::random(seed), seed, 3, 300);
        return std::pair(Ref::getLivingCount(), TextureCache::getLivingBytes());
    };
    // The first battle serves as the measure, since it may fill caches that are meant to stay. The
    // second, with another line-up, must end with the same number of objects and the same bytes of
    // textures.
    const auto before = fight(1);
    EXPECT_EQ(fight(2), before);
    // Both battles ran at speed 3; a scale left behind would hurry whatever is played afterwards.
    EXPECT_EQ(Director::getInstance().getScheduler().getTimeScale(), 1);
    EXPECT_FALSE(FightModel::exists());
}

}  // namespace
