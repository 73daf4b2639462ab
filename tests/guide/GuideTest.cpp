// The tutorial's chains, driven by a small table, and the gate that opens features.
#include <gtest/gtest.h>

#include "core/tables/DataManager.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "support/readJson.h"

namespace {

// Feeds GuideCenter small guide tables and follows it through the events it sends, which the
// fixture, as its observer, writes down as words such as start1 or end. A test builds the table
// first, then names a screen with start and goes on with next. The last test turns to
// GuideManager, its callbacks and the level at which a feature opens.
constexpr int kCity = 10001, kHeroes = 10006, kBattle = 10024;

class GuideTest : public testing::Test, public Observer {
protected:
    // The tables, heroes and manager are shared instances; left alive, they would carry one test's
    // data into the next.
    ~GuideTest() override {
        GuideManager::destroyInstance();
        HeroModel::destroyInstance();
        DataManager::destroyInstance();
        center.reset();
        engine::releaseLeftovers();
    }

    /// Rows of id, chainState, chainGro, leadGro, rearId, actTpy, actCond, interId, backInter, lvlId,
    /// lvlRound, chatGro.
    void build(const std::string& rows) {
        DataManager::getInstance()
            ->getTable("NEWBIEGUIDE.d")
            ->loadText(
                "id,chainState,chainGro,leadGro,rearId,actTpy,actCond,interId,backInter,lvlId,lvlRound,"
                "chatGro\n" +
                rows);
        // Made after the rows are loaded, and new at each build, so a case doesn't inherit the
        // progress of the one before.
        center = GuideCenter::create();
        center->addObserver(this);
    }

    void setLevel(int level) {
        HeroModel::getInstance()->initData(
            readJson(R"([{"id":1,"type":1,"templateId":41099,"level":)" + std::to_string(level) + "}]"));
    }

    void updateSelf(void* param) override {
        const auto& event = eventOf(param);
        auto* step = event.data.as<GuideNode>();
        // Indexed by the event's id, 0 to 2. An event without a step adds no number, so a start
        // that finds nothing reads as start end.
        static const char* const kFlags[] = {"start", "next", "end"};
        log += std::string(kFlags[event.id]) + (step ? std::to_string(step->id) : "") + " ";
    }

    std::string takeLog() { return std::exchange(log, ""); }

    engine::Own<GuideCenter> center;
    std::string log;
};

TEST_F(GuideTest, StepsFollowEachOtherAndWaitForTheirScreen) {
    build(
        "1,1,1,1,2,1,4,10001,-1,,,\n"
        "2,0,1,1,3,2,4,10001,-1,,,7|8\n"
        "3,0,1,2,4,1,4,10006,-1,,,\n"
        "4,0,9,2,-1,1,4,10006,-1,,,\n");
    EXPECT_FALSE(center->start(kHeroes));
    EXPECT_EQ(takeLog(), "start end ");
    // Asking for the due step sends no events.
    EXPECT_EQ(center->isGuideExecutable(kCity)->id, 1);
    EXPECT_EQ(takeLog(), "");

    EXPECT_TRUE(center->start(kCity));
    center->next();
    center->next();  // the second line
    // Row 3 has another leadGro and another screen, so the run ends here and goes on with the
    // start at kHeroes.
    center->next();
    EXPECT_EQ(takeLog(), "start1 next2 next2 end ");
    EXPECT_FALSE(center->start(kCity));
    takeLog();
    EXPECT_TRUE(center->start(kHeroes));
    center->next();
    EXPECT_EQ(takeLog(), "start3 end ") << "a row of another chain ends this one";
    EXPECT_FALSE(center->start(kHeroes));
}

TEST_F(GuideTest, TheServersProgressPassesOverWhatWasDone) {
    const char* rows =
        "1,1,1,1,2,1,4,10001,-1,,,\n2,0,1,1,3,1,4,10001,-1,,,\n3,0,1,2,4,1,4,10001,-1,,,\n4,0,1,2,-1,1,4,"
        "10001,-1,,,\n";
    struct Case {
        int chain, group, next;
    } cases[] = {{1, 1, 3}, {1, 2, 0}, {1, 77, 0}, {5, 1, 1}};
    // Group 1 of chain 1 covers rows 1 and 2, so 3 is next; the chain's last group, or an unknown
    // one, leaves nothing; a chain the table doesn't know leaves the start at row 1. In the cases
    // 0 stands for no step.
    for (auto& c : cases) {
        build(rows);
        center->initGuideChainProcess(c.chain, c.group);
        GuideNode* step = center->isGuideExecutable(kCity);
        EXPECT_EQ(step ? step->id : 0, c.next) << c.chain << " " << c.group;
    }
}

TEST_F(GuideTest, ConditionsDecideWhatMayStart) {
    // Rows 1 and 2 both belong to level 55, but row 2 asks for round 3; row 3 compares its
    // lvlRound, 10, with the protagonist's level.
    build(
        "1,1,1,1,-1,1,1,10024,-1,55,,\n"
        "2,1,2,1,-1,1,2,10024,-1,55,3,\n"
        "3,1,3,1,-1,1,5,10001,-1,,10,\n");
    auto starts = [&](int screen) {
        log.clear();
        center->start(screen);
        return takeLog();
    };
    EXPECT_EQ(starts(kBattle), "start end ");
    center->setFightStartTrigger(55);
    EXPECT_EQ(starts(kBattle), "start1 ");
    center->setRoundTrigger(55, 2);
    EXPECT_EQ(starts(kBattle), "start end ");
    center->setRoundTrigger(55, 3);
    EXPECT_EQ(starts(kBattle), "start2 ");
    EXPECT_EQ(starts(kCity), "start end ") << "no protagonist yet";
    setLevel(9);
    EXPECT_EQ(starts(kCity), "start end ");
    setLevel(10);
    EXPECT_EQ(starts(kCity), "start3 ");
}

TEST_F(GuideTest, ATableThatRunsInACircleEnds) {
    // Row 2 names row 1 as its follower, and the second next must end instead of starting the
    // circle again.
    build("1,1,1,1,2,1,4,10001,-1,,,\n2,0,1,1,1,1,4,10001,-1,,,\n");
    center->start(kCity);
    center->next();
    center->next();
    EXPECT_EQ(takeLog(), "start1 next2 end ");
}

TEST_F(GuideTest, TheManagerCallsBackOnceAndOpensByLevel) {
    DataManager::getInstance()->getTable("NEWBIEGUIDE.d")->loadText("id,chainState\n");
    DataManager::getInstance()->getTable("FUNCTION_LEVEL.d")->loadText("id,avlLv\n10004,10\n");
    auto* guide = GuideManager::getInstance();
    std::string called;
    guide->setCallBack([&](GuideNode* step) { called += step ? "start " : "nothing "; },
                       [&](GuideNode*) { called += "end "; });
    EXPECT_FALSE(guide->startGuide(kCity));
    EXPECT_FALSE(guide->startGuide(kCity));
    // Two starts, yet one pair of calls: nothing, as there is no step, then end.
    EXPECT_EQ(called, "nothing end ");

    EXPECT_FALSE(guide->isFunctionOpen(FUNCTION_CARD_DRAW, false)) << "no protagonist yet";
    setLevel(9);
    EXPECT_FALSE(guide->isFunctionOpen(FUNCTION_CARD_DRAW, false));
    setLevel(10);
    EXPECT_TRUE(guide->isFunctionOpen(FUNCTION_CARD_DRAW, false));
    EXPECT_FALSE(guide->isFunctionOpen(FUNCTION_MAZE, true)) << "no row";
}

}  // namespace
