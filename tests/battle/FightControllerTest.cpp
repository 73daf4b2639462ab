/*
 * Runs the battle's requests and replies through the real controller and model, with a demo server
 * at the other end of the socket. The fixture observes the model, which lets it count the fights
 * that begin, and it is also the screen that receives a settlement or a refusal. Where a request
 * matters, a test tells the server how to treat a command, calls the controller, and runs frames
 * until the effect shows. Where only the reply matters, the text goes straight into onRecvMessage,
 * so its place in the order is exact.
 */
#include "battle/FightController.h"

#include <gtest/gtest.h>

#include <optional>

#include "battle/ISettlementUI.h"
#include "battle/rules/FightModel.h"
#include "battle/tagSettlementInfo.h"
#include "core/login/LoginModel.h"
#include "core/net/SocketCommunicator.h"
#include "modes/arena/PvpModel.h"
#include "modes/plunder/RobModel.h"
#include "player/Player.h"
#include "support/DemoServer.h"
#include "support/EmptyGame.h"
#include "support/waitFor.h"

namespace {

// Of the three heroes one can stand: 502 names the cell that 501 already holds, and 503 names cell
// 9, while cells run from 0 to 8. The HP of 501 don't fit into 32 bits, so a narrower type on the
// way would show.
constexpr const char* kFight = R"({"result":1,"data":{"lessCount":4,"fightInfo":{"skipFlag":1,
    "petsInfo":{"nuqi":15,"petList":[
        {"id":501,"pos":4,"hp":6000000000,"curHp":5000000000,"atk":70,"miss":0.25},
        {"id":502,"pos":4,"hp":10,"curHp":10},
        {"id":503,"pos":9,"hp":10,"curHp":10}]},
    "monstersInfo":{"nuqi":20,"monsterList":[{"id":-7,"pos":0,"hp":300,"curHp":200}]},
    "assitsInfo":{"iff":0,"monsterRound":3,"assitList":[{"id":504,"pos":1,"hp":5,"curHp":5}]}}}})";

class FightControllerTest : public testing::Test, public Observer, public ISettlementUI {
protected:
    FightControllerTest() {
        LoginModel::getInstance()->setChannelUserId("7");
        LoginModel::getInstance()->setToken("token-7");
        tagServerParam& chosen = LoginModel::getInstance()->getServerParam();
        chosen.ip = "127.0.0.1";
        chosen.port = std::to_string(server.gamePort());
        model->getObservable().addObserver(this);
        SocketCommunicator::getInstance()->startSocket();
    }
    // This body runs before the members are destroyed, so the server still stands while the socket
    // is cleared. The singletons go too; the next test gets new ones that don't know this fixture
    // as an observer.
    ~FightControllerTest() override {
        FightController::destroyInstance();
        FightModel::destroyInstance();
        SocketCommunicator::getInstance()->clear();
        LoginModel::destroyInstance();
    }

    void updateSelf(void*) override { ++fights; }
    void onSettlementConfirmed(const tagSettlementInfo& info) override { settled = info; }
    void onSettlementRefused(const std::string& message) override { refusal = message; }

    /// The text that the server got with that command.
    std::string request(int command) {
        std::string text;
        // The outcome of the wait isn't checked: if nothing arrives, the text stays empty and the
        // caller's comparison fails.
        framesUntil([&] { return !(text = server.lastBody(command)).empty(); });
        return text;
    }

    DemoServer server;
    EmptyGame game;
    Player player{game};
    FightModel* model = FightModel::getInstance();
    FightController* controller = FightController::getInstance();
    int fights = 0;
    std::optional<tagSettlementInfo> settled;
    std::string refusal;
};

TEST_F(FightControllerTest, AsksForAFightAndSettlesIt) {
    server.control("reply?command=14040", kFight);
    controller->sendCommonFightMsg(88);
    ASSERT_TRUE(framesUntil([&] { return fights == 1; }));
    EXPECT_EQ(request(14040), R"({"fightId":88})");
    ASSERT_EQ(model->getHeroList().size(), 1u) << "a fighter without a cell of its own could never be beaten";
    Fighter* hero = model->getHeroByIndex(4);
    EXPECT_EQ(hero->getHeroID(), 501);
    EXPECT_EQ(hero->getMaxHp(), 6000000000);
    EXPECT_EQ(hero->getStartHp(), 5000000000);
    EXPECT_EQ(hero->getAttr().miss, 0.25f);
    EXPECT_EQ(model->getSp(SIDE_MINE), 15);
    EXPECT_EQ(model->getAssistFighter(SIDE_MINE, 1)->getHeroID(), 504);
    EXPECT_TRUE(model->canSkip());
    EXPECT_EQ(PvpModel::getInstance()->lessCount, 4);

    server.control("silence?command=14036");
    server.control("silence?command=14044");
    server.control("silence?command=17003");
    // 200 current HP less 50 are the 150 reported for the enemy below. The same 50 return as
    // totalDam for the boss and the activity.
    model->getMonsterByIndex(0)->onHarm(-50);
    controller->handleSettlement(FIGHT_TRAIL, 3, 2, this);
    EXPECT_EQ(
        request(14036),
        R"({"enemyList":[{"hp":150.0,"petId":-7}],"nuqi":15,"petList":[{"hp":5000000000.0,"petId":501}],)"
        R"("succFlag":2})");

    // A plunder takes its fightId from RobModel; the 1 passed to handleSettlement doesn't appear
    // in the request.
    RobModel::getInstance()->fightId = 31;
    controller->handleSettlement(FIGHT_ROB, 1, 0, this);
    EXPECT_EQ(request(14044), R"({"fightId":31,"succflag":0})");

    controller->handleSettlement(FIGHT_BOSS, 54002, 1, this);
    EXPECT_EQ(request(17003), R"({"bossId":54002,"succFlag":1,"totalDam":50})");

    // Five of the seven rewards are kept, and a coin change of -3 counts as 0. Completion comes to
    // 25 because 50 damage are a quarter of the 200 HP the enemy started with, not of its maximum
    // of 300.
    server.control("reply?command=14062", R"({"result":1,"rewards":[1,2,3,4,5,6,7],"data":
        {"power":50,"getCoin":-3,"getExp":12,"getItemList":[{"id":10015,"amount":2},{"id":77,"amount":1}]}})");
    controller->handleSettlement(FIGHT_ACTIVITY, 6001, 1, this);
    ASSERT_TRUE(framesUntil([&] { return settled.has_value(); }));
    EXPECT_EQ(request(14062), R"({"flag":1,"guankaId":6001,"totalDam":50})");
    EXPECT_EQ(settled->power, 50);
    EXPECT_EQ(settled->getCoin, 0);
    EXPECT_EQ(settled->getExp, 12);
    EXPECT_EQ(settled->itemList, (std::map<int, int>{{77, 1}, {10015, 2}}));
    EXPECT_EQ(settled->rewards, (std::array<int, 5>{1, 2, 3, 4, 5}));
    EXPECT_EQ(settled->completion, 25);
}

TEST_F(FightControllerTest, AReplyCountsOnlyWhileItIsAwaited) {
    server.control("silence?command=14040");
    controller->onRecvMessage(14040, kFight);
    EXPECT_EQ(fights, 0);
    controller->sendCommonFightMsg(88);
    // Unreadable text starts no fight, but it doesn't end the wait either, so the full reply after
    // it still counts.
    controller->onRecvMessage(14040, "{");
    EXPECT_EQ(fights, 0);
    controller->onRecvMessage(14040, kFight);
    // A weak reference doesn't keep the fighter alive. If the repeated reply rebuilt the line-up,
    // the old hero would be gone after releaseLeftovers.
    const engine::Weak<Fighter> hero = model->getHeroByIndex(4);
    controller->onRecvMessage(14040, kFight);
    engine::releaseLeftovers();
    EXPECT_EQ(fights, 1);
    EXPECT_TRUE(hero) << "the running battle keeps its fighters";

    controller->handleSettlement(FIGHT_GUIDE, 1, 3, this);
    controller->onRecvMessage(14003, R"({"result":0,"msg":"战斗已结束"})");
    EXPECT_EQ(refusal, "战斗已结束");
    // The refusal has ended the wait, so a success under any of these commands must change
    // nothing.
    for (int command : {14003, 14011, 14036, 14044})
        controller->onRecvMessage(command, R"({"result":1,"data":{}})");
    EXPECT_FALSE(settled);

    controller->handleSettlement(FIGHT_GUIDE, 1, 3, this);
    controller->onRecvMessage(14003, "");
    ASSERT_TRUE(settled) << "a reply that can't be read still ends the battle";
    EXPECT_EQ(settled->id, -1);
}

TEST_F(FightControllerTest, AssistsOfNoSideStayAway) {
    Json::Value assists;
    // Side 0 is the player's, as the first test shows; 2 is no side. The rest of the entry is
    // usable, so it's the side alone that keeps the fighter out.
    json::parse(R"({"iff":2,"monsterRound":1,"assitList":[{"id":504,"pos":1,"hp":5,"curHp":5}]})", assists);
    FightController::parseAssistList(assists);
    EXPECT_TRUE(model->getAssistList().empty());
}

}  // namespace
