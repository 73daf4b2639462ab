// The inn's draws and the limited-time event, played on the demo server.
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "engine/system/Files.h"
#include "hero/HeroModel.h"
#include "player/CardDrawSteps.h"
#include "shop/draw/TakeCardModel.h"
#include "shop/limited/LimitTimeHeroModel.h"
#include "support/InCity.h"
#include "support/TempFolder.h"

namespace {

constexpr int kDraw = 10011, kEventDraw = 10027;
constexpr char kEventButton[] = "btn_xianshishenjiang";

class CardDrawTest : public InCity {
protected:
    static int gold() { return MainModel::getInstance()->getMainParam().gold; }
    void turnCard(const std::string& card) {
        enterBuilding(BUILDING_CARD_DRAW);
        tap(card);
    }
    /// The next draw brings these, as elements of "newItemList".
    void nextResults(int command, const std::string& results) {
        control("reply?command=" + std::to_string(command),
                R"({"result":1,"data":{"newItemList":[)" + results + "]}}");
    }
    static std::string pills(int count) {
        std::string list = R"({"id":10011,"amount":2})";
        return count == 1 ? list : list + "," + pills(count - 1);
    }
};
using LimitedEventTest = CardDrawTest;

TEST_F(CardDrawTest, TakesTheFreeDrawThenTicketsThenGold) {
    start({"set?gold=300", "give?id=10062&amount=-999", "give?id=10062&amount=11"});
    ASSERT_FALSE(HeroModel::getInstance()->searchHeroByTemplateId(41018));
    turnCard("img_tiangang");
    const struct {
        const char *button, *lastSlot;
        int tickets, gold;
    } draws[] = {{"btn_kaiyici", "imgCard", 11, 300},
                 {"btn_kaishici", "img_10", 1, 300},
                 {"btn_kaiyici", "imgCard", 0, 300},
                 {"btn_kaiyici", "imgCard", 0, 12}};
    for (const auto& draw : draws) {
        tap(draw.button);
        watchCards(*this, draw.lastSlot);
        EXPECT_EQ(TakeCardModel::getTickets(TAKE_CARD_GOLD), draw.tickets);
        EXPECT_EQ(gold(), draw.gold);
    }
    EXPECT_TRUE(HeroModel::getInstance()->searchHeroByTemplateId(41018));

    tap("btn_kaiyici");
    expect("btn_chongzhi");
    EXPECT_EQ(timesSent(kDraw), 4);
}

TEST_F(CardDrawTest, OffersSilverToThoseWhoLackIt) {
    start({"set?coin=89999", "give?id=10063&amount=-999", "give?id=10063&amount=9"});
    turnCard("img_disha");
    tap("btn_kaishici");
    expect("祈福一次");
    EXPECT_EQ(timesSent(kDraw), 0);
}

TEST_F(CardDrawTest, TheTenthDrawIsAnnouncedAndIsAHero) {
    start({R"(state?module=draws {"role":{"coindraw":{"drawn":9}}})"});
    enterBuilding(BUILDING_CARD_DRAW);
    expectText("img_disha/Lab_cishu", "5/5");
    tap("img_disha");
    expect("img_bichu");
    tap("btn_kaiyici");
    expect("Img_jixu");
    watchCards(*this, "imgCard");
    expect("buyView");
}

TEST_F(CardDrawTest, AHeroWhomThePlayerHasTurnsIntoFragments) {
    start();
    turnCard("img_disha");
    nextResults(kDraw, R"({"id":41001,"amount":1,"count2":12})");
    tap("btn_kaiyici");
    expect("转化为12个碎片");
    watchCards(*this, "imgCard");
    expect("imgCard/img_chip");
    expectText("imgCard/count", "数量：12");
}

TEST_F(CardDrawTest, ButtonsWaitForTheLastCardThatHasASlot) {
    start();
    turnCard("img_disha");
    nextResults(kDraw, pills(12));
    tap("btn_kaishici");
    expect("Pnl_chouka");
    tap("btn_kaiyici");
    tap("back");
    watchCards(*this, "img_10");
    EXPECT_EQ(timesSent(kDraw), 1);
    tap("back");
    expect("img_disha/Panel_zhengmian");
}

TEST_F(CardDrawTest, TheButtonsComeBackWithoutTheArmatures) {
    start();
    const TempFolder broken;
    for (const char* file : {"cardone/cardone.ExportJson", "cards/cards.ExportJson"})
        broken.write(std::string("Image/AniTakeCard/") + file, "?");
    std::vector<std::string> folders = engine::Files::getSearchPaths();
    folders.insert(folders.begin(), broken.path());
    engine::Files::setSearchPaths(folders);

    turnCard("img_tiangang");
    tap("btn_kaiyici");
    watchCards(*this, "imgCard");
    tap("btn_kaishici");
    watchCards(*this, "img_10");
    tap("back");
    expect("Panel_chouka");
    EXPECT_FALSE(getComplaints().empty()) << "the armatures were found";
    missingOnPurpose("card");
}

TEST_F(LimitedEventTest, GoesThroughItsFourStatesAndEndsUnderAnOpenPanel) {
    start({"limited?round=2&opensIn=100&open=90161&shown=100"});
    EXPECT_FALSE(sees(kEventButton));
    skipTime(100);
    tap(kEventButton);
    expectText("Label_tian", "1天");
    expect("01时02分");

    tap("Btn_ten");
    expect("Lab_Item10");
    skipTime(90161);
    pass(1.5f);
    tap("Btn_Once");
    EXPECT_EQ(timesSent(kEventDraw), 1);
    EXPECT_EQ(textOf("Label_time"), "00时00分00秒");

    skipTime(100);
    expectThat("the city", [this] { return isInCity(); });
    EXPECT_FALSE(sees(kEventButton));
    EXPECT_FALSE(LimitTimeHeroModel::getInstance()->getIsAddBuyLayer());
    EXPECT_NE(control("state?module=inbox").find("10051"), std::string::npos) << "no reward for his place";
}

TEST_F(LimitedEventTest, OneThatIsOverDrawsNoMoreButGivesItsBoxes) {
    start({"limited?round=2&open=100"});
    tap(kEventButton);
    tap("Btn_ten");
    expect("Lab_Item10");
    tap("back");
    skipTime(100);
    expectText("Label_time", "00时00分00秒");
    tap("Btn_one");
    expect("活动已结束");
    EXPECT_EQ(timesSent(kEventDraw), 1);

    const int before = gold();
    EXPECT_FLOAT_EQ(LimitTimeHeroModel::getInstance()->getBoxProgress(), 2.0f / 7);
    tap("Btn_box_2");  // its score is met exactly
    expectNo("Btn_box_2_Ani");
    EXPECT_EQ(gold(), before + 100);
}

TEST_F(LimitedEventTest, AnOddNumberOfResultsDoesNotHideTheNextDraw) {
    start();
    tap(kEventButton);
    expect("Img_Free");
    nextResults(kEventDraw, pills(3));
    tap("Btn_ten");
    pass(0.5f);
    EXPECT_FALSE(sees("Pnl_Card"));
    tap("Btn_ten");
    watchCards(*this, "img_10");
}

TEST_F(LimitedEventTest, RepliesWithoutAnEventKeepThePlayersOwnFigures) {
    start();
    auto data = [](const char* text) {
        Json::Value root;
        json::parse(text, root);
        return root;
    };
    LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    model->initActInfoFromSvr(data("{}"));
    model->initMainInfoFromSvr(
        data(R"({"myScore":30,"rewardList":[0],"topInfo":[{"topId":3},{"topId":1}]})"));
    model->getGetScoreBox(data(R"({"rewardList":[0],"changeInfo":{"gold":7}})"));
    EXPECT_EQ(model->getMyScoreData().score, 30);
    EXPECT_EQ(model->getScoreRankData().at(0).topId, 1);
    EXPECT_EQ(model->getBoxProgress(), 0);
    EXPECT_EQ(gold(), 7);
    EXPECT_FALSE(sees(kEventButton));
}

TEST(ActDataTest, ReadsBoxesAndBandsFromTheirTexts) {
    Json::Value entry;
    json::parse(R"({"point":"100|200|300","pointReward":"11001,5|10011,2;10012",
                    "mailInfoList":[{"rank":"4|10","rankReward":"11001;50|10051;3"}]})",
                entry);
    const ActData act = ActData::read(entry);
    ASSERT_EQ(act.boxes.size(), 2u);
    EXPECT_EQ(act.boxes[1].point, 200);
    EXPECT_EQ(act.boxes[1].items, (ItemCounts{{10011, 2}, {10012, 0}}));
    ASSERT_EQ(act.rankRewards.size(), 1u);
    EXPECT_EQ(act.rankRewards[0].rankFrom, 4);
    EXPECT_EQ(act.rankRewards[0].rankTo, 10);
    EXPECT_EQ(act.rankRewards[0].items, (ItemCounts{{11001, 50}, {10051, 3}}));
}

}  // namespace
