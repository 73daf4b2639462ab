// The balance of the demo's campaign: new players fight its stages by the battle's own rules.
#include <gtest/gtest.h>

#include "battle/FightController.h"
#include "core/net/Requests.h"
#include "core/tables/DataManager.h"
#include "support/BattleRun.h"
#include "support/Caller.h"
#include "support/DemoServer.h"

namespace {

// Plays the campaign as a client of the demo server. The constructor logs in and sets the
// formation; fight then fetches both sides from the server, runs the battle locally and reports a
// win, which brings the rewards for the next stages. One test spends them on the heroes between
// battles and the other doesn't, so the two differ in nothing but that care.
constexpr int kLastGate = 15;

class DemoCampaign : public testing::Test {
protected:
    DemoCampaign() {
        DataManager::destroyInstance();
        caller.ask(98001, R"({"petId":41099,"nickName":"怀远","userId":7,"token":"token-7"})");
        // Two in front, the protagonist in the middle, a healer behind.
        const Json::Value heroes = caller.ask(10005)["data"];
        // The numbers are places in the hero list and are turned into ids; -1 remains as an empty
        // cell. The 0 is the protagonist, whose level level() reads.
        for (int hero : {1, 2, -1, -1, 0, 3, 6, -1, -1})
            cells.push_back(hero < 0 ? -1 : heroes[hero]["id"].asInt());
        EXPECT_EQ(ask(10003, {{"petList", jsonArray(cells)}})["result"], 1);
    }
    ~DemoCampaign() override { DataManager::destroyInstance(); }

    Json::Value ask(int command, JsonMembers body) {
        return caller.ask(command, json::write(jsonObject(body)));
    }
    int level() { return caller.ask(10005)["data"][0]["level"].asInt(); }

    /// The stars; 0 is a defeat.
    int fight(int stage) {
        const Json::Value reply = ask(14002, {{"guankaId", stage}});
        EXPECT_EQ(reply["result"], 1) << stage << ": " << reply["msg"].asString();
        // EXPECT doesn't stop the run, and a refused fight has no lineup to parse, so it counts as
        // a defeat.
        if (reply["result"] != 1) return 0;
        const Json::Value& info = reply["data"]["fightInfo"];
        FightController::parseHeroList(info["petsInfo"]);
        FightController::praseMonsterList(info["monstersInfo"]);
        FightController::parseAssistList(info["assitsInfo"]);
        // The battle gets no arguments: its sides come from the three parse calls, which therefore
        // must precede it.
        BattleRun battle;
        battle.play();
        const int stars = battle.isWon() ? battle.getStars() : 0;
        // A defeat is not reported and so earns nothing.
        if (stars > 0) ask(14003, {{"guankaId", stage}, {"flag", stars}});
        return stars;
    }

    /// As far as the server lets him with what he has won.
    void advanceHeroes() {
        for (int hero : cells)
            if (hero != -1) ask(10007, {{"petId", hero}});
    }

    static std::vector<int> normalStages() {
        std::vector<int> stages;
        for (auto& [id, row] : DataManager::getInstance()->getDTBarrier()->getTableData())
            if (row.getIntData("type") == 0 && row.getIntData("level") == 1) stages.push_back(id);
        return stages;
    }

    // The caller needs the server's port, so the server has to be declared first.
    DemoServer server;
    Caller caller{server.gamePort()};
    std::vector<int> cells;
};

// The server's clock stands still: no stamina comes by waiting.
TEST_F(DemoCampaign, LeadsWhoTendsHisHeroesToTheLastGate) {
    int battles = 0;
    for (int stage : normalStages()) {
        // The level is asked before each fight, so the count is of the battles needed to reach the
        // gate; those after it don't count.
        if (level() < kLastGate) ++battles;
        advanceHeroes();
        ASSERT_GT(fight(stage), 0) << stage;
    }
    EXPECT_GE(level(), kLastGate);
    EXPECT_LE(battles, 30) << "two minutes for each, in an hour";

    for (int stage : {101006, 101007, 101008, 102006, 102007, 102008}) {
        // Stamina is refilled before each stage, so that a defeat here speaks of strength and not
        // of an empty bar.
        server.control("set?power=60");
        EXPECT_GT(fight(stage), 0) << "the first hard stages are within his reach: " << stage;
    }
}

TEST_F(DemoCampaign, StopsWhoNeglectsThem) {
    const std::vector<int> stages = normalStages();
    // The predicate really fights: stages are played in order, wins are reported on the way, and
    // the search ends at the first defeat.
    const auto lost = std::ranges::find_if(stages, [&](int stage) { return fight(stage) == 0; });
    ASSERT_NE(lost, stages.end());
    EXPECT_GT(*lost, 102000) << "the first chapter forgives it";
}

}  // namespace
