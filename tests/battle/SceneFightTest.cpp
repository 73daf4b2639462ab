// The battle as the player meets it: its controls, its ends, and the ways out of it.
#include "battle/SceneFight.h"

#include "battle/FightController.h"
#include "battle/SceneFightLoading.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/skills/ActiveSkill.h"
#include "battle/stage/LayerFightBack.h"
#include "battle/tagSettlementInfo.h"
#include "campaign/dungeon/ActivityModel.h"
#include "core/CLocalData.h"
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/anim/Armature.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/system/Application.h"
#include "engine/ui/Widget.h"
#include "guide/GuideManager.h"
#include "maincity/levelup/LayerLevelUp.h"
#include "player/Skirmish.h"
#include "shop/market/ShopController.h"
#include "support/InCity.h"
#include "ui/Screens.h"
#include "ui/popups/LayerGetCard.h"

using namespace engine;

namespace {

constexpr int kStage = 101001;
constexpr char kGoOn[] = "img_dianjipingmu";

/// The first two skills cost 40 rage each, and are ready from the second round on.
const Skirmish kLong{.ours = {41001, 41002}, .theirs = {0, 51001}, .toughness = 30, .control = 0};
// One strong hero against one enemy, for tests that need a quick victory.
const Skirmish kWon{.ours = {41004}, .theirs = {51001}, .ourStrength = 1000};
// Three enemies against a hero without strength, and with so little toughness on the field that
// the defeat comes soon.
const Skirmish kLost{.ours = {41005}, .theirs = {51006, 51006, 51006}, .ourStrength = 0, .toughness = 0.01f};

class SceneFightTest : public InCity {
protected:
    SceneFightTest() { setPatience(60); }

    void requestStage() {
        // The loading screen comes first and the request second, so the screen is already there
        // when the answer or a refusal arrives.
        Screens::enterFight(FIGHT_BARRIER, kStage);
        FightController::getInstance()->sendPVEFightMsg(kStage);
    }
    // Leaving means that neither the battle nor its loading screen is running. Pace and pause
    // belong to the director and outlive a scene, so a battle that didn't reset them would leave
    // the city too fast or frozen.
    void expectBattleLeft() {
        expectThat("the battle is left", [] {
            Scene* scene = Director::getInstance().getRunningScene();
            return !dynamic_cast<SceneFight*>(scene) && !dynamic_cast<SceneFightLoading*>(scene);
        });
        EXPECT_EQ(getPace(), 1);
        EXPECT_FALSE(Director::getInstance().isPaused());
    }
    template <class Popup>
    void expectOnTop() {
        // Looks at the direct children of the running scene, and asks again until the popup is
        // among them.
        expectThat("the popup is shown", [] {
            return std::ranges::any_of(Director::getInstance().getRunningScene()->getChildren(),
                                       [](const auto& child) { return dynamic_cast<Popup*>(child.get()); });
        });
    }
    static float getPace() { return Director::getInstance().getScheduler().getTimeScale(); }
    static int64_t getEnemyHp() { return FightModel::getInstance()->getTotalHp(SIDE_ENEMY); }
};

TEST_F(SceneFightTest, EachKindHasItsControls) {
    start();
    // Speed 2 is stored before any battle starts. Most kinds take it over, but the tutorial runs
    // at 1.2 and the boss at 3 whatever is stored, and neither offers a speed button.
    CLocalData::getInstance()->setIntegerForKeyValue(CLocalData::BattleSpeed, 2);
    const struct {
        std::vector<FIGHT_TYPE> types;
        std::string controls;
        float pace;
    } kinds[] = {
        {{FIGHT_BARRIER, FIGHT_ACTIVITY, FIGHT_LOVE}, "jiasu2 zidong taopao ", 2},
        {{FIGHT_PVP, FIGHT_ROB}, "jiasu2 shoudong(locked) tiaoguo ", 2},
        {{FIGHT_MAZE, FIGHT_TOWER}, "jiasu2 zidong tiaoguo ", 2},
        {{FIGHT_TRAIL}, "jiasu2 zidong tiaoguo taopao ", 2},
        {{FIGHT_GUIDE}, "zidong(locked) ", 1.2f},
        {{FIGHT_BOSS}, "zidong ", 3},
    };
    for (const auto& kind : kinds) {
        for (FIGHT_TYPE type : kind.types) {
            kLong.enter(type, kStage);
            pass(0.3f);
            std::string controls;
            // The text follows the order of this list, not of the screen. A button that is there
            // but takes no touch counts as locked.
            for (const std::string name :
                 {"jiasu1", "jiasu2", "jiasu3", "zidong", "shoudong", "tiaoguo", "taopao"})
                if (auto* button = dynamic_cast<Widget*>(player().find("btn_" + name)))
                    controls += name + (button->isTouchEnabled() ? " " : "(locked) ");
            EXPECT_EQ(controls, kind.controls) << "kind " << type;
            EXPECT_EQ(getPace(), kind.pace) << "kind " << type;
            // An empty scene pushes the battle out without any of its own exits, and the pace must
            // return to 1 even so.
            Director::getInstance().replaceScene(Scene::create());
            expectBattleLeft();
        }
    }
}

TEST_F(SceneFightTest, SkillsByHandCostRage) {
    start();
    kLong.enter(FIGHT_BARRIER, kStage);
    auto skill = [](int cell) { return FightModel::getInstance()->getHeroByIndex(cell)->getActiveSkill(); };
    expectText("lab_shuzi_nuqi", "20/100");
    // A skill costs 40 rage and 20 are there, so the tap must do nothing.
    tap("Skill_0/Button_skill");
    EXPECT_FALSE(skill(0)->isActived());

    expectText("lab_shuzi_nuqi", "40/100");
    // A long press shows the tip, and letting go still uses the skill, even though the round has
    // begun in between.
    press("Skill_0/Button_skill");
    expect("tipSkill");
    pass(1.5f);  // the round begins under the finger
    release();
    EXPECT_TRUE(skill(0)->isActived());
    EXPECT_FALSE(sees("tipSkill"));
    expectText("lab_shuzi_nuqi", "0/100");
    // The first skill took all 40, so the second is ready by its cooldown but lacks the rage.
    expect("Skill_1/Lab_nuqibuzu");
    tap("Skill_1/Button_skill");
    EXPECT_FALSE(skill(1)->isActived());
    expect("泰山压顶");
    EXPECT_EQ(skill(0)->getCD(), 3);
}

TEST_F(SceneFightTest, TheThirdSpeedWaitsForItsLevel) {
    startFresh();
    kLong.enter(FIGHT_BARRIER, kStage);
    tap("btn_jiasu1");
    tap("btn_jiasu2");
    // The player is too new for speed 3: the tap names the level, and both the pace and the stored
    // speed stay at 2. The next tap goes back to 1 instead of trying again.
    expect("级开放");
    EXPECT_EQ(getPace(), 2);
    EXPECT_EQ(CLocalData::getInstance()->getIntegerForKeyValue(CLocalData::BattleSpeed), 2);
    tap("btn_jiasu2");
    EXPECT_EQ(getPace(), 1);
}

TEST_F(SceneFightTest, StandsStillWhileAskingToFleeOrInTheBackground) {
    start();
    kLong.enter(FIGHT_BARRIER, kStage);
    // Waits for a hit on the screen, so the battle is surely under way before it's stopped.
    expect("Panel_leftcombo/Hits");
    tap("btn_taopao");
    // Read after the tap: the box for fleeing is open from here on, so the number may not change
    // until it's cancelled.
    int64_t hp = getEnemyHp();
    pass(10);
    EXPECT_EQ(getEnemyHp(), hp);
    tap("Btn_Cancel");
    expectThat("the battle goes on", [&] { return getEnemyHp() < hp; });

    // The rules have just struck: the blow is being shown.
    hp = getEnemyHp();
    Application::getInstance()->applicationDidEnterBackground();
    pass(10);
    EXPECT_EQ(getEnemyHp(), hp);
    Application::getInstance()->applicationWillEnterForeground();
    expectThat("the battle goes on", [&] { return getEnemyHp() < hp; });

    tap("btn_taopao");
    tap("Btn_OK");
    expectBattleLeft();
    // Who flees reports nothing, so the server never hears of a result.
    EXPECT_EQ(timesSent(14003), 0);
}

TEST_F(SceneFightTest, AFingerThatLayOnFleeingStopsNoAnswer) {
    start();
    requestStage();
    fightUntil("btn_taopao");
    press("btn_taopao");
    // The server holds its answers back, so the request for the goods is still open when the
    // finger lifts. Asking about fleeing pauses the director; that mustn't happen while a reply is
    // awaited.
    control("stall");
    ShopController::getInstance()->handleShopInfo(SHOP_ZAHUO);  // as when it restocks
    release();
    control("resume");
    expectThat("the goods have come", [] { return !SocketCommunicator::getInstance()->isWaiting(); });
    EXPECT_FALSE(Director::getInstance().isPaused());

    press("btn_taopao");
    control("stall");
    // Damage far beyond its HP fells the enemy, and the victory is reported while the finger still
    // lies on the button. Letting go must lead to the result, not to the question about fleeing.
    FightModel::getInstance()->getMonsterList().front()->onHarm(-1000000);
    expectThat("the victory is reported", [] { return SocketCommunicator::getInstance()->isWaiting(); });
    release();
    control("resume");
    expect(kGoOn);
    expectNo("是否确定逃离战斗");
}

// The battle is taken down behind the message box, not when it is confirmed. The five seconds give
// it time to report a result, which it must not do any more. After the box is closed, the model is
// gone as well.
TEST_F(SceneFightTest, AKickedPlayerGetsNoFurther) {
    start();
    requestStage();
    fightUntil("btn_taopao");
    pass(3);
    control("push?command=905");
    expect("Btn_OK");
    expectNo("btn_taopao");  // the battle ends behind the box
    pass(5);
    EXPECT_EQ(timesSent(14003), 0);
    tap("Btn_OK");
    expectBattleLeft();
    EXPECT_FALSE(FightModel::exists());
}

TEST_F(SceneFightTest, AVictoryLeadsPastItsNewHeroAndTheNewLevel) {
    startFresh();
    requestStage();
    fightUntil("btn_taopao");
    FightModel::getInstance()->getMonsterList().front()->onHarm(-1000000);
    // Read before any frame runs, so the reward isn't in yet. The result screen must show just the
    // difference.
    const int coin = MainModel::getInstance()->getMainParam().coin;
    fightUntil(kGoOn);
    expectText("Lab_Coin", std::to_string(MainModel::getInstance()->getMainParam().coin - coin));
    tapEmptySpace();
    expectOnTop<LayerLevelUp>();
    backToCity();

    // The second item has no amount. The screen has to cope with it and still show the new hero.
    control("reply?command=14016",
            R"({"result":1,"data":{"getItemList":[{"id":41003,"amount":1},{"id":5}]}})");
    kWon.enter(FIGHT_TOWER);
    fightUntil(kGoOn);
    expect("Item_41003");
    tapEmptySpace();
    expectOnTop<LayerGetCard>();
    backToCity();
}

TEST_F(SceneFightTest, ADefeatSaysWhyAndOffersShortcuts) {
    start();
    kLost.enter(FIGHT_BARRIER, kStage);
    fightUntil(kGoOn);
    // A lost stage isn't reported at all. A lost tower floor is, with flag 0, as the second half
    // shows.
    EXPECT_EQ(timesSent(14003), 0) << "a lost stage costs nothing";
    tapOver("btn_zhenxingqianghua_1.png");
    expectBattleLeft();

    control("reply?command=14016", R"({"result":1,"data":{}})");
    kLost.enter(FIGHT_TOWER, 7);
    // The terms are set after entering, since a new battle starts with its own. The reason shown
    // on defeat then names the 5 rounds.
    FightModel::getInstance()->setWinCondAndCount(3, 5);
    fightUntil("未能在5回合内取胜，请再接再厉");
    EXPECT_EQ(server().lastBody(14016), R"({"flag":0,"guankaId":7})");
}

TEST_F(SceneFightTest, ADungeonScoredByDamageIsAlwaysWon) {
    start();
    ActivityModel::getInstance()->setCurActivityType(ACTIVITY_COIN);
    // 100 gives three stars, 98.9 two and 0.05 one: even next to nothing is a victory here. 0.05
    // is shown as 0%, not rounded up to 0.1%.
    const std::tuple<float, const char*, int> cases[] = {
        {0.05f, "0%", 1}, {98.9f, "98.9%", 2}, {100, "100%", 3}};
    for (auto [completion, text, stars] : cases) {
        SceneFight* scene = kLong.enter(FIGHT_ACTIVITY);
        pass(0.1f);
        tagSettlementInfo info;
        info.completion = completion;
        // The result is handed straight to the scene while the battle is still running, so no
        // server and no real damage take part.
        scene->onSettlementConfirmed(info);
        expect(text);
        EXPECT_EQ(dynamic_cast<Armature&>(need("AniCountingStars")).getMovement(),
                  "AniCountingStars" + std::to_string(stars));
        Director::getInstance().replaceScene(Scene::create());
        expectBattleLeft();
    }
}

TEST_F(SceneFightTest, ARefusalIsToldAndLeadsOut) {
    start();
    control("reply?command=14002", R"({"result":0,"msg":"体力不足"})");
    requestStage();
    // Leaves unusual terms behind before the refusal arrives. Merely creating the next loading
    // screen must bring the condition back to 1.
    FightModel::getInstance()->setWinCondAndCount(3, 1);
    pass(2);
    expect("体力不足");
    backToCity();
    SceneFightLoading::create(FIGHT_PVP, 0);
    EXPECT_EQ(FightModel::getInstance()->getWinCond(), 1) << "the refused stage's terms are forgotten";

    // Now the result is refused instead of the start. The battle can't be repeated, so confirming
    // the message leads out.
    control("reply?command=14003", R"({"result":0,"msg":"战斗已结束"})");
    kWon.enter(FIGHT_BARRIER, kStage);
    fightUntil("战斗已结束");
    tap("Btn_OK");
    expectBattleLeft();
}

TEST_F(SceneFightTest, WhoGivesUpOnAReplyIsLedOut) {
    start();
    // With no patience the question whether to keep waiting comes at once, and Cancel gives up.
    // It's asked first about the start of a battle, then about its result.
    setReplyPatience(0);
    control("silence?command=14002");
    control("silence?command=14003");
    requestStage();
    tap("Btn_Cancel");
    expectBattleLeft();
    // The way back to the city may need replies of its own, so they get time again.
    setReplyPatience(10);
    backToCity();

    setReplyPatience(0);
    kWon.enter(FIGHT_BARRIER, kStage);
    tap("Btn_Cancel");
    expectBattleLeft();
}

TEST_F(SceneFightTest, TheTutorialHoldsTheBattleAtEachMomentAndLeadsIntoTheNext) {
    start();
    // The manager goes before the table is replaced, so the steps come from the rows below and not
    // from what an earlier one held. The rows are linked by rearId up to -1 and belong to stage
    // 55, which is entered below.
    GuideManager::destroyInstance();
    DataManager::getInstance()
        ->getTable("NEWBIEGUIDE.d")
        ->loadText(
            "id,chainState,chainGro,leadGro,rearId,actTpy,actCond,interId,lvlId,lvlRound,clearInter,chatGro\n"
            "1,1,1,1,2,2,6,10024,55,,1,101\n"   // before the entrance
            "2,0,1,1,3,2,1,10024,55,,1,101\n"   // after it
            "3,0,1,1,4,2,2,10024,55,1,1,101\n"  // the first round's start
            "4,0,1,1,5,2,8,10024,55,1,1,101\n"  // before its enemies
            "5,0,1,1,6,2,7,10024,55,1,1,101\n"  // its end
            "6,0,1,1,-1,3,3,10024,55,,1,\n");   // a battle after the victory
    // Adds up both sides, so a blow on either one shows. If a side were healed while the other was
    // hit, the sum could hide it, but nobody may act at all here.
    auto health = [] { return getEnemyHp() + FightModel::getInstance()->getTotalHp(SIDE_MINE); };
    kLong.enter(FIGHT_GUIDE, 55);
    for (int step = 1; step <= 5; ++step) {
        expect("ChatLayer");
        const int64_t before = health();
        pass(5);
        EXPECT_EQ(health(), before) << "step " << step;
        // The first two steps come around the entrance, before any round has begun. The other
        // three all belong to round 1.
        EXPECT_EQ(FightModel::getInstance()->getRound(), step < 3 ? 0 : 1);
        tapEmptySpace();
    }

    // The answer for the battle that step 6 leads to. It names no enemies, so that battle must end
    // without a tap and give way to the city.
    control("reply?command=14040", R"({"result":1,"data":{"fightInfo":{"petsInfo":{"petList":[
        {"resID":41004,"pos":0,"hp":9,"curHp":9,"name":"干将","a_sklID":10042}]},"assitsInfo":{"iff":-1}}}})");
    FightModel::getInstance()->getMonsterList().front()->onHarm(-1000000);
    fightUntil("干将");
    expectBattleLeft();
    expectThat("the city is reached", [this] { return isInCity(); });
}

TEST_F(SceneFightTest, AChainsDarknessEndsWithItsRound) {
    start();
    // The enemies' only blow opens a chain, so the round ends with a rush.
    SceneFight* scene =
        Skirmish{.ours = {41004}, .theirs = {41001, 41002}, .toughness = 30, .control = 1}.enter(
            FIGHT_BARRIER, kStage);
    // -1 takes the normal attack from the second enemy. It can still rush, so the chain is the
    // last thing that happens in round 1.
    FightModel::getInstance()->getMonsterList().back()->setNormalSkill(-1);
    const Node* mask = scene->getChildByName("Mask");
    expectThat("the enemies' chain darkens the field",
               [&] { return FightModel::getInstance()->getRound() == 1 && mask->getOpacity() == 200; });
    // The next round's number is the moment to look: the mask was at 200 during the chain and must
    // be back at 0 by now.
    expectText("Atl_shuzi_huihe", "2");
    EXPECT_EQ(mask->getOpacity(), 0);
}

TEST_F(SceneFightTest, TheFieldChangesInItsRound) {
    start();
    SceneFight* scene = kLong.enter(FIGHT_BARRIER, kStage);
    // Field 5 is to appear in round 2, which is why the textures move from FightBg1 to FightBg5.
    FightModel::getInstance()->setBgChange(5, 0, 2);
    auto& ground = dynamic_cast<Sprite&>(*scene->getLayerFightBack()->getChildren()[1]);
    expectText("Atl_shuzi_huihe", "2");
    // Taken as round 2 begins. The old ground is still there, and 1.8 seconds later the new one
    // is, with the HP untouched: the blows of the round wait until the field has changed.
    const int64_t hp = getEnemyHp();
    EXPECT_EQ(ground.getTexture(), TextureCache::load("Image/Fight/FightBg1/b1.png"));
    pass(1.8f);
    EXPECT_EQ(ground.getTexture(), TextureCache::load("Image/Fight/FightBg5/b1.png"));
    EXPECT_EQ(getEnemyHp(), hp) << "the battle waits";
    expectThat("it goes on", [&] { return getEnemyHp() < hp; });
}

}  // namespace
