#include "battle/rules/FightModel.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "engine/ui/Widget.h"
#include "hero/HeroModel.h"
#include "modes/tower/climb/LayerTrailRanking.h"
#include "player/Sight.h"
#include "player/TowerSteps.h"
#include "support/InCity.h"

using namespace tower;

namespace {

class TrialTest : public InCity {
protected:
    /// With these members in the day's run.
    void startTrial(const std::string& run, const std::string& more = "set?gold=1000") {
        start({R"(state?module=trial {"today": {)" + run + "}}", more});
        enterTrial(*this);
    }
    void challenge(int floor, int difficulty) {
        tap("Target_" + std::to_string(floor));
        tap("OpNode_" + std::to_string(difficulty) + "/Btn_Op_Challenge");
    }
    void openWheel() {
        tap("Target_3");
        expect("洗炼石");
        expect("img_dianjipingmu");
        tapEmptySpace();
    }
    void spin() {
        tap("Btn_Open");
        expect("PopRewardContinue");
        tapEmptySpace();
    }
    Json::Value run() { return server().ask("state?module=trial")["today"]; }
    bool isUsable(const std::string& button) { return static_cast<engine::Widget&>(need(button)).isBright(); }
};

TEST_F(TrialTest, CarriesWoundsAndRageToTheNextFloorButNotIntoTheCity) {
    start({R"(state?module=trial {"today": {"cleared": 18}})"});
    const std::string power = textOf("lab_zhandouli");
    enterTrial(*this);
    challenge(19, 1);
    fight(*this);
    Json::Value ending;
    ASSERT_TRUE(json::parse(server().lastBody(14036), ending));
    tap("Btn_Close");
    expect("还有未兑换的佑护，确认离开吗？");
    tap("Btn_Cancel");
    tap("Btn_Close");
    tap("Btn_OK");

    challenge(20, 1);
    pass(0.5f);
    tap("Btn_Challenge");
    fightUntil("btn_tiaoguo");
    EXPECT_EQ(FightModel::getInstance()->getSp(SIDE_MINE), ending["nuqi"].asInt());
    std::map<int, int64_t> left, brought;
    int wounded = 0;
    for (const Json::Value& hero : ending["petList"])
        if (hero["hp"].asInt64() > 0) left[hero["petId"].asInt()] = hero["hp"].asInt64();
    for (auto& fighter : FightModel::getInstance()->getHeroList()) {
        brought[fighter->getHeroID()] = fighter->getHp();
        wounded += fighter->getHp() < HeroModel::getInstance()->searchHeroById(fighter->getHeroID())->hp;
    }
    EXPECT_EQ(brought, left);
    EXPECT_GT(wounded, 0);

    backToCity();
    expectText("lab_zhandouli", power);
}

TEST_F(TrialTest, ADefeatBindsToTheOpponentTaken) {
    startFresh({R"(state?module=trial {"today": {"cleared": 21}})", "set?level=12"});
    Json::Value wounds;
    for (auto& hero : HeroModel::getInstance()->getHeroList())
        wounds["today"]["wounds"][std::to_string(hero->id)] = 0.99;
    wounds["today"]["cleared"] = 21;
    control("state?module=trial", json::write(wounds));
    enterTrial(*this);
    challenge(22, 3);
    fight(*this);
    tap("Target_22");
    expectThat("the others can't be challenged", [this] {
        return sees("OpNode_1") && !isUsable("OpNode_1/Btn_Op_Challenge") &&
               !isUsable("OpNode_2/Btn_Op_Challenge");
    });
    EXPECT_TRUE(isUsable("OpNode_3/Btn_Op_Challenge"));
}

TEST_F(TrialTest, OffersBuffsOnItsLastFloorAndTakesARefusedOneBack) {
    startTrial(R"("cleared": 24)");
    challenge(25, 1);
    fight(*this);
    expectText("Lab_Star", "2");
    tap("Btn_Buff_Card#2");
    expect("印章数量不足");
    EXPECT_EQ(timesSent(14037), 0);

    control("fault?command=14037&way=refused");
    tap("Btn_Buff_Card#1");
    tap("Btn_OK");
    expectNo("Img_Bought");
    tap("Btn_Buff_Card#1");
    expectText("Lab_Star", "0");
    expect("Img_Bought");

    tap("Btn_Close");  // the rest is too dear: nothing is asked
    expect("恭喜通关地底试炼");
    expectNo("Target_25");
}

TEST_F(TrialTest, BeginsAnewAtMidnightEvenWithAnOfferOpen) {
    startTrial(R"("cleared": 3)");
    challenge(4, 1);
    pass(0.5f);
    tap("Btn_Challenge");
    fightUntil("btn_tiaoguo");
    tap("btn_tiaoguo");
    fightUntil("img_dianjipingmu");
    skipTime(24 * 3600);
    tapEmptySpace();
    tap("Target_1");
    expect("OpNode_1");
}

TEST_F(TrialTest, ShowsThePointsThatTheMarketHasLeft) {
    startTrial("");
    expectText("Lab_Trail_Score", "50000");
    tap("Btn_Store");
    tap("item_0/Btn_Item");
    tap("Btn_Buy");
    expect("道具购买成功!");
    const int left = server().ask("read")["record"]["trials"].asInt();
    EXPECT_LT(left, 50000);
    tap("back");
    expectText("Lab_Trail_Score", std::to_string(left));
}

TEST_F(TrialTest, StaysAtAChestThatWasRefused) {
    startTrial(R"("cleared": 2)");
    control("fault?command=14039&way=refused");
    tap("Target_3");
    tap("Btn_OK");
    pass(0.2f);
    EXPECT_FALSE(sees("Anigongxihuode"));
    openWheel();
    expect("Btn_Open");
    EXPECT_EQ(run()["cleared"], 3);
}

TEST_F(TrialTest, FollowsTheServerAfterRepliesThatWereGivenUp) {
    startTrial(R"("cleared": 2, "seals": 20)");
    control("fault?command=14039&way=silent");
    tapInVain("Target_3");
    challenge(4, 1);
    fight(*this);

    // One purchase is made all the same, the other isn't.
    const int seals = std::stoi(textOf("Lab_Star")), price = std::stoi(textOf("Btn_Buff_Card#1/Lab_Cost"));
    auto countBought = [] { return sight::findAll("Img_Bought").size(); };
    control("silence?command=14037");
    tapInVain("Btn_Buff_Card#1");
    expectText("Lab_Star", std::to_string(seals - price));
    EXPECT_EQ(countBought(), 1u);
    Json::Value state;
    state["today"] = run();
    state["today"].removeMember("offer");
    control("state?module=trial", json::write(state));
    tapInVain("Btn_Buff_Card#2");
    expectThat("only the first is stamped", [&] { return countBought() == 1; });
    EXPECT_EQ(textOf("Lab_Star"), std::to_string(seals - price));
}

TEST_F(TrialTest, TheWheelGivesEachItemOnceAndSurvivesARefusal) {
    startTrial(R"("cleared": 2)", "set?gold=320");
    openWheel();
    control("fault?command=14051&way=refused");
    tap("Btn_Open");
    tap("Btn_OK");
    for (const char* price : {"10", "20", "40", "60", "80", "100"}) {
        expectText("Lab_Cost", price);
        spin();
    }
    EXPECT_EQ(sight::findAll("Img_Opened").size(), 6u);
    EXPECT_FALSE(isUsable("Btn_Open"));
    expectText("Lab_Gold", "10");
    tap("Btn_Refresh");
    pass(0.2f);
    EXPECT_EQ(timesSent(14052), 0);
}

TEST_F(TrialTest, AHastyHandPaysForOneItemOfTheWheelAndReadsTheNextPrice) {
    engine::Vec2 button;  // of the wheel that opens under the finger
    for (float pace : {0.2f, 0.3f, 0.45f}) {
        startTrial(R"("cleared": 2)");
        if (button == engine::Vec2{}) {
            openWheel();
        } else {
            tap("Target_3");
            expect("洗炼石");
            tapFast(button, 40, pace);
        }
        EXPECT_EQ(role().gold, 1000) << pace;
        pass(1);
        button = sight::middleOf(need("Btn_Open"));
        tapFast(button, 2, pace);
        EXPECT_EQ(role().gold, 990) << pace;
    }
}

TEST_F(TrialTest, TheWheelStaysAsItIsForAnotherAccountButGoesWithALostAnswer) {
    startTrial(R"("cleared": 2)");
    openWheel();
    spin();
    control("set?gold=7777");
    SocketCommunicator::getInstance()->renewAccount(false);
    expectText("Lab_Gold", "7777");
    expectText("Lab_Cost", "20");
    EXPECT_EQ(sight::findAll("Img_Opened").size(), 1u);

    control("silence?command=14051");
    tapInVain("Btn_Open");
    expectNo("Btn_Open");
    tap("Target_4");
    expect("OpNode_1");
}

TEST_F(TrialTest, AnOpeningAnsweredAfterTheWheelClosedOnlyPays) {
    startTrial(R"("cleared": 2)");
    openWheel();
    tap("Btn_Close");
    control("push?command=14051",
            R"({"result": 1, "data": {"gold": 7, "showItem": [{"id": 10008, "amount": 1}]}})");
    control("push?command=14052", R"({"result": 1, "data": {"gold": 5, "boxId": 1}})");
    expectThat("the gold is taken", [] { return MainModel::getInstance()->getMainParam().gold == 5; });
    tap("Target_4");
    expect("OpNode_1");
}

TEST_F(TrialTest, ShowsOpponentsWhoseLineUpsAreMissingOrUnknown) {
    startTrial("");
    control("reply?command=14050", R"({"result": 1, "data": {"enemyInfo": {
        "1": {"id": -1, "name": "无名怪", "matrixIds": [{"id": 999}]}, "2": {"id": 5, "name": "空手客"}}}})");
    tap("Target_1");
    expect("无名怪");
    tap("OpNode_3/Img_Face");
    expect("OpNode_3/Pnl_LineUp");
}

TEST_F(TrialTest, TheNamesOfOtherPlayersStayWithinTheirWidth) {
    startTrial("");
    const std::string name = R"("第一行\n)" + std::string(200, 'W') + '"';
    auto expectOneShortLine = [this](const std::string& label) {
        expect(label);
        EXPECT_LE(need(label).getContentSize().width, 260) << label;
        EXPECT_LT(need(label).getContentSize().height, 45) << label;
    };
    control(
        "reply?command=14038",
        R"({"result": 1, "data": {"orderNum": -1, "orderList": [{"petResId": 41001, "topId": -3, "nickname": )" +
            name + "}]}}");
    show(LayerTrailRanking::create(TOWER_TRAIL));
    expectOneShortLine("RankNode/Lab_Name");
    expectText("Lab_Top", "0层");
    expectText("Lab_Ranking", "0");
    tap("Btn_Close");

    control("reply?command=14050",
            R"({"result": 1, "data": {"enemyInfo": {"1": {"id": 5, "name": )" + name + "}}}}");
    tap("Target_1");
    expectOneShortLine("OpNode_1/Lab_Name");
}

}  // namespace
