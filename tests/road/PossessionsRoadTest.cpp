// What the player owns, kept in step with the demo's real server: his line-up, a battle, a sweep, a star box.
#include <gtest/gtest.h>

#include "battle/FightController.h"
#include "battle/FightModel.h"
#include "battle/ISettlementUI.h"
#include "battle/tagSettlementInfo.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "core/AppDelegate.h"
#include "core/LoginController.h"
#include "core/MainModel.h"
#include "engine/scene/Director.h"
#include "hero/HeroModel.h"
#include "item/ToolModel.h"
#include "lineup/FormationController.h"
#include "lineup/FormationModel.h"
#include "maincity/MainCityScene.h"
#include "maincity/MainTaskModel.h"
#include "player/Phone.h"
#include "player/Player.h"
#include "support/BattleRun.h"
#include "support/DemoServer.h"

namespace {

class PossessionsRoadTest : public testing::Test, public ISettlementUI {
protected:
    ~PossessionsRoadTest() override {
        FormationController::releaseInstance();
        LoginController::getInstance()->logoutAccount();
    }

    void enterTheCity() {
        ASSERT_TRUE(player.waitFor("Button_guanbi")) << player.describe();
        ASSERT_TRUE(player.tap("Button_guanbi"));
        player.pass(0.1f);
        ASSERT_TRUE(player.tap("Btn_Enter"));
        ASSERT_TRUE(player.waitFor("Btn_go")) << player.describe();
        player.pass(0.2f);
        ASSERT_TRUE(player.tap("Btn_go"));
        ASSERT_TRUE(player.waitUntil([] {
            return dynamic_cast<MainCityScene*>(engine::Director::getInstance().getRunningScene()) != nullptr;
        })) << player.describe();
    }

    void onSettlementConfirmed(const tagSettlementInfo& info) override { stars += info.getCoin > 0; }

    DemoServer server;
    Phone phone;
    AppDelegate game;
    Player player{game};
    int stars = 0;
};

TEST_F(PossessionsRoadTest, TheServerAndTheGameAgree) {
    enterTheCity();
    HeroModel* heroes = HeroModel::getInstance();
    FormationController* lineup = FormationController::getInstance();
    lineup->handleFormation();
    ASSERT_TRUE(heroes->getMainHero());
    EXPECT_TRUE(heroes->getMainHero()->isOnBattle());
    const HeroParam* recruit = nullptr;
    for (const HeroParam* hero : heroes->getHeroList())
        if (!hero->isOnBattle()) recruit = hero;
    ASSERT_TRUE(recruit);
    ASSERT_EQ(lineup->selectHero(recruit->id), FORMATION_OK);
    ASSERT_EQ(lineup->handleFormationLocal(), FORMATION_OK);
    EXPECT_TRUE(player.waitUntil([&] { return recruit->isOnBattle(); }));

    ChapterController* campaign = ChapterController::getInstance();
    ChapterModel* progress = ChapterModel::getInstance();
    campaign->setCurChapter(10001);
    campaign->onBarrierSelected(101001);
    std::string msg;
    ASSERT_EQ(campaign->handleFight(msg), 101001) << msg;
    FightController::getInstance()->sendPVEFightMsg(101001);
    ASSERT_TRUE(player.waitUntil([] { return !FightModel::getInstance()->getMonsterList().empty(); }));
    BattleRun battle;
    battle.play();
    ASSERT_TRUE(battle.isWon()) << battle.getCourse();
    FightController::getInstance()->handleSettlement(FIGHT_BARRIER, 101001, battle.getStars(), this);
    ASSERT_TRUE(player.waitUntil([&] { return stars > 0; }));
    progress->updateFightRecordFromBarrier(101001, battle.getStars(), 1);
    EXPECT_TRUE(progress->findRecord(101002)) << "the next one is open";

    const int power = MainModel::getInstance()->getMainParam().power;
    ASSERT_TRUE(campaign->handleStartSweep(2, msg, 0)) << msg;
    ASSERT_TRUE(player.waitUntil([&] { return progress->getSweepState().sweeping; }));
    ASSERT_TRUE(player.waitUntil([&] { return !progress->getSweepState().sweeping; }));
    EXPECT_EQ(MainModel::getInstance()->getMainParam().power, power - 12);
    EXPECT_EQ(progress->findRecord(101001)->daycount, 3);
    EXPECT_FALSE(MainTaskModel::getInstance()->getTaskList(TASK_ACHIEVEMENT).empty());
}

}  // namespace
