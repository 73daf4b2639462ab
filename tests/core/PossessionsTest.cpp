// What the player owns, kept in step with the demo's real server: his line-up, a battle, a sweep, a star box.
#include "battle/FightController.h"
#include "battle/ISettlementUI.h"
#include "battle/rules/FightModel.h"
#include "battle/tagSettlementInfo.h"
#include "campaign/ChapterController.h"
#include "campaign/ChapterModel.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolController.h"
#include "item/backpack/ToolModel.h"
#include "lineup/formation/FormationController.h"
#include "lineup/formation/FormationModel.h"
#include "maincity/tasks/MainTaskModel.h"
#include "support/BattleRun.h"
#include "support/InCity.h"
#include "support/NewInstall.h"

namespace {

class PossessionsTest : public NewInstall, public ISettlementUI {
protected:
    ~PossessionsTest() override { FormationController::releaseInstance(); }

    void onSettlementConfirmed(const tagSettlementInfo& info) override { stars += info.getCoin > 0; }
    void onSettlementRefused(const std::string& message) override { ADD_FAILURE() << message; }

    int stars = 0;
};

TEST_F(PossessionsTest, TheServerAndTheGameAgree) {
    createRole();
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
    EXPECT_TRUE(progress->findRecord(101002)) << "the next one is open";

    const int power = MainModel::getInstance()->getMainParam().power;
    ASSERT_TRUE(campaign->handleStartSweep(2, msg, 0)) << msg;
    ASSERT_TRUE(player.waitUntil([&] { return progress->getSweepState().sweeping; }));
    ASSERT_TRUE(player.waitUntil([&] { return !progress->getSweepState().sweeping; }));
    EXPECT_EQ(MainModel::getInstance()->getMainParam().power, power - 2 * 6 + 2 * 12)
        << "two sweeps, and two levels gained";
    EXPECT_EQ(progress->findRecord(101001)->daycount, 3);
    EXPECT_FALSE(MainTaskModel::getInstance()->getTaskList(TASK_ACHIEVEMENT).empty());
}

using ChestTest = InCity;

TEST_F(ChestTest, OnlyAChestIsOpened) {
    startFresh({"set?coin=0", "give?id=13001&amount=2", "give?id=10020&amount=1"});
    const auto held = [](int templateId) {
        return ToolModel::getInstance()->GetToolInfoBytemplateId(templateId);
    };
    const int chests = held(13001)->stack;
    ToolController controller;
    controller.sendOpenChestMsg(held(13001)->id);
    expectThat("one chest has gone", [&] { return held(13001)->stack == chests - 1; });
    EXPECT_EQ(MainModel::getInstance()->getMainParam().coin, 2000);

    controller.sendOpenChestMsg(held(10020)->id);
    expect("该道具不是宝箱");
}

}  // namespace
