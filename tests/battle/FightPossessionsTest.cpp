// What a battle takes from the player's line-up, and what it changes in his possessions.
#include "battle/FightController.h"
#include "battle/ISettlementUI.h"
#include "battle/tagSettlementInfo.h"
#include "core/MainModel.h"
#include "core/login/LoginModel.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "lineup/formation/FormationModel.h"
#include "modes/arena/PvpModel.h"
#include "modes/plunder/RobModel.h"
#include "modes/tower/TowerModel.h"
#include "support/DemoServer.h"
#include "support/Possessions.h"
#include "support/waitFor.h"

namespace {

// Keeps each settlement in order, so a test can look at the latest and also count them. No test
// here expects a refusal, so one fails the test at once.
class FightPossessionsTest : public Possessions, public ISettlementUI {
protected:
    FightPossessionsTest() {
        // Hero 1 has battleflag 5 and turns up at index 4 of the nine cells sent to the server.
        // Hero 2 has no flag and stays out of the line-up.
        HeroModel::getInstance()->initData(
            readJson(R"([{"id":1,"type":1,"level":4,"battleflag":5},{"id":2}])"));
        MainModel::getInstance()->getMainParam().gold = 30;
        MainModel::getInstance()->setSilver(100);
    }
    // The formation lives in a singleton, so it's emptied here rather than left to the next test.
    ~FightPossessionsTest() override { FormationModel::getInstance()->setFormation({}); }

    void onSettlementConfirmed(const tagSettlementInfo& info) override { settled.push_back(info); }
    void onSettlementRefused(const std::string& message) override { ADD_FAILURE() << message; }

    FightController* controller = FightController::getInstance();
    const tagMainParam& player = MainModel::getInstance()->getMainParam();
    std::vector<tagSettlementInfo> settled;
};

TEST_F(FightPossessionsTest, TheLineupGoesIntoTheFight) {
    DemoServer server;
    LoginModel::getInstance()->setChannelUserId("7");
    LoginModel::getInstance()->setToken("token-7");
    tagServerParam& chosen = LoginModel::getInstance()->getServerParam();
    chosen.ip = "127.0.0.1";
    chosen.port = std::to_string(server.gamePort());
    SocketCommunicator::getInstance()->startSocket();
    FormationModel::getInstance()->setFormation({});
    controller->sendPVEFightMsg(101001);
    std::string body;
    // The request is sent over the socket, so frames must run before the server has it. The body
    // stays empty if it never comes.
    framesUntil([&] { return !(body = server.lastBody(14002)).empty(); });
    EXPECT_EQ(body, R"({"flag":0,"guankaId":101001,"maxCombo":0,"petIdList":[-1,-1,-1,-1,1,-1,-1,-1,-1]})");
}

TEST_F(FightPossessionsTest, ASettlementChangesWhatItNames) {
    // Opens the wait for a result; without it the reply in the next line would be ignored.
    controller->handleSettlement(FIGHT_GUIDE, 1, 3, this);
    controller->onRecvMessage(14003, R"({"result":1,"data":{"coin":150,"getCoin":50,"power":44,"starNum":9,
        "petList":[{"id":1,"type":1,"level":5}],"itemList":[{"id":8,"templateId":10011,"stack":2,"stat":"I"}]}})");
    ASSERT_EQ(settled.size(), 1u);
    EXPECT_EQ(player.coin, 150);
    // The reply has no gold, so the 30 from the fixture must survive: a missing field means
    // unchanged, not zero.
    EXPECT_EQ(player.gold, 30) << "not named";
    EXPECT_EQ(player.power, 44);
    EXPECT_EQ(player.starNum, 9);
    EXPECT_EQ(HeroModel::getInstance()->getMainHeroLevel(), 5);
    EXPECT_EQ(ToolModel::getInstance()->searchNumByTemplateId(10011), 2);
}

TEST_F(FightPossessionsTest, ArenaTrialAndPlunderSettleInTheirOwnWay) {
    // Each call opens a new wait and answers it at once. The kind is FIGHT_GUIDE throughout, so
    // it's the command of the reply that decides how the data is read.
    auto settle = [this](int command, const char* data) {
        controller->handleSettlement(FIGHT_GUIDE, 1, 3, this);
        answer(controller, command, data);
        return settled.back();
    };
    tagSettlementInfo arena = settle(14011, R"({"getCoin":5,"curOrderNum":40,"rewardflag":[2,1,0],
        "changeInfo":{"coin":105,"score":7,"itemList":[{"id":8,"templateId":10011,"stack":2,"stat":"I"}]}})");
    EXPECT_EQ(arena.getCoin, 5);
    EXPECT_EQ(arena.itemList, (std::map<int, int>{{10011, 2}}));
    EXPECT_EQ(player.score, 7);
    EXPECT_EQ(PvpModel::getInstance()->pvporder, 40);
    EXPECT_EQ(PvpModel::getInstance()->rewardflag, (std::vector<int>{2, 1, 0}));

    // This reply names the new total but no gain. The gain is the difference to what the player
    // had: the arena left 105 coins, and 165 - 105 = 60.
    EXPECT_EQ(
        settle(14036, R"({"coin":165,"getScore":3,"eventTyp":1,"buffList":[{"id":9055,"cost":4}]})").getCoin,
        60);
    TowerModel* trial = TowerModel::getInstance();
    EXPECT_TRUE(trial->isBuffTriggered());
    EXPECT_EQ(trial->offeredBuffs, (std::vector<std::pair<int, int>>{{9055, 4}}));
    // An event type of -1 must take back the buff offer that the reply before it set.
    settle(14036, R"({"coin":165,"eventTyp":-1})");
    EXPECT_FALSE(trial->isBuffTriggered());

    // With flag 0 the plunder is lost, so robflag and the coin total of 1 are passed over and the
    // 165 coins stay. Energy is still taken over.
    EXPECT_FALSE(settle(14044, R"({"flag":0,"energy":6,"coin":1,"robflag":1})").robbed);
    EXPECT_EQ(player.energy, 6);
    EXPECT_EQ(player.coin, 165) << "a defeat costs energy alone";
    tagSettlementInfo plunder =
        settle(14044, R"({"flag":1,"robflag":1,"fragId":13002,"fragAmount":1,"getExp":4})");
    EXPECT_TRUE(plunder.robbed);
    EXPECT_EQ(plunder.itemList, (std::map<int, int>{{13002, 1}}));
    // Five replies, five settlements: none was dropped and none was told twice.
    EXPECT_EQ(settled.size(), 5u);
}

TEST_F(FightPossessionsTest, APlunderStartsATruceThatIsCountedDown) {
    // The clock is taken by hand before the reply arrives, so the truce starts at a known second
    // and real time has no part in it.
    engine::Clock::takeByHand(1700000000);
    std::vector<int> seconds;
    struct Screen : Observer {
        explicit Screen(std::vector<int>& seconds) : seconds(seconds) {}
        // The data of each event is read as an int without a test, so the model may send this
        // observer nothing else here.
        void updateSelf(void* param) override { seconds.push_back(*eventOf(param).data.as<int>()); }
        std::vector<int>& seconds;
    } screen(seconds);
    RobModel::getInstance()->addObserver(&screen);
    controller->handleSettlement(FIGHT_GUIDE, 1, 0, this);
    controller->onRecvMessage(14044, R"({"result":1,"data":{"flag":0,"avoidtime":2}})");
    // 50 steps of 0.1 make 5 seconds, well past the truce of 2. That shows the countdown stops at
    // 0: the screen hears 2 on arrival, then 1 and 0, and nothing more.
    for (int i = 0; i < 50; ++i) {
        engine::Clock::step(0.1);
        engine::Director::getInstance().frame(false);
    }
    EXPECT_EQ(seconds, (std::vector<int>{2, 1, 0}));
    // The clock is shared by the whole program and would stand still for later tests if it weren't
    // released.
    engine::Clock::letRun();
}

}  // namespace
