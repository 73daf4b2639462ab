// The resource bar, the buy-more dialog and the rules screen, against the demo server.
#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "engine/scene/Director.h"
#include "player/Sight.h"
#include "support/InCity.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/popups/LayerCommonBuy.h"
#include "ui/popups/LayerGameRules.h"

namespace {

// Each helper lets some game time pass after changing the scene stack, so a test may look at the
// new screen at once. A pushBar that isn't matched by pop leaves its scene on top, and whatever
// the test does next then happens there.
class ResourceBarTest : public InCity {
protected:
    // The bar is made by a function handed to ScreenScene rather than ready-made. The function
    // holds its own copy of kind, so it stays valid after this method returns.
    void pushBar(int kind) {
        const auto makeBar = [kind] {
            return LayerCommHeadInfo::create(nullptr, static_cast<HEAD_INFO_TYPE>(kind));
        };
        engine::Director::getInstance().pushScene(ScreenScene::create(makeBar));
        pass(0.4f);
    }
    void pop() {
        engine::Director::getInstance().popScene();
        pass(0.1f);
    }
    /// From left to right; "-" for an empty place.
    std::string counters() {
        // The names stand for places, not for what is shown there: the arena has its score at
        // "gold" and the gold at "silver". The rightmost label is called silver but its plus
        // button coin, hence the pairs. A place gives its text or "-", then "+ " or a blank, so
        // the market with 7 gold reads "- 7+ 123万+ ".
        std::string all;
        for (auto [place, plus] : {std::pair{"energy", "energy"}, {"gold", "gold"}, {"silver", "coin"}}) {
            const std::string label = format("Label_%s_2", place);
            all += sees(label) ? textOf(label) : "-";
            all += sees(format("Button_add_%s", plus)) ? "+ " : " ";
        }
        return all;
    }
    // Looks only at the direct children of the scene on top. A dialog that waits in a scene below
    // counts as absent.
    static bool hasDialog() {
        const auto& shown = engine::Director::getInstance().getRunningScene()->getChildren();
        return std::ranges::any_of(shown, [](const auto& node) {
            return dynamic_cast<const LayerCommonBuy*>(node.get()) != nullptr;
        });
    }
};
using BuyMoreTest = ResourceBarTest;
using GameRulesTest = InCity;

}  // namespace

TEST_F(ResourceBarTest, EachKindShowsItsCountersAndHasItsPictures) {
    // Each amount differs from the others, so a counter in the wrong place shows up. The limits of
    // 50 and 40 lie below what the player has, and "500/50" must still be shown in full. 1230000
    // is 123 times ten thousand, therefore "123万".
    start({"set?gold=7&coin=1230000&power=500&energy=400&score=3&hunTiandan=4&jiuZhuandan=5"});
    role().maxPower = 50;
    role().maxEnergy = 40;
    const std::map<int, std::string> expected = {
        {HEAD_INFO_ARENA, "- 3 7+ "},       {HEAD_INFO_BACKPACK, "500/50+ 400/40+ 123万+ "},
        {HEAD_INFO_REFINERY, "4 5 7+ "},    {HEAD_INFO_VIP, "500/50+ 7 123万+ "},
        {HEAD_INFO_MARKET, "- 7+ 123万+ "}, {HEAD_INFO_TALENT, "- - - "}};
    // Kinds that the map doesn't list are opened too, though their counters aren't compared.
    for (int kind = 0; kind <= 32; ++kind) {
        pushBar(kind);
        EXPECT_FALSE(sees("back"));
        if (expected.contains(kind)) EXPECT_EQ(counters(), expected.at(kind)) << kind;
        pop();
    }
}

TEST_F(ResourceBarTest, OnlyTheCounterThatChangedPops) {
    start({"set?gold=7"});
    pushBar(HEAD_INFO_MARKET);
    engine::Node &gold = need("Label_gold_2"), &silver = need("Label_silver_2");
    // No frame passes between the two changes, so the second one arrives before the first pop has
    // begun to move. The single running action proves that pops replace each other and don't pile
    // up.
    for (int amount : {8, 9}) {
        role().gold = amount;
        MainModel::getInstance()->notifyObservers(nullptr);
    }
    EXPECT_EQ(gold.getRunningActionCount(), 1);
    pass(0.1f);
    EXPECT_GT(gold.getScale(), 1.2f);
    EXPECT_EQ(silver.getScale(), 1);
    // The label swells first and still says 7; the new number appears later in the pop. It goes
    // straight to 9, the latest amount, by the time the label is back at its size.
    EXPECT_EQ(sight::wordsOf(gold), "7");
    pass(0.3f);
    EXPECT_EQ(gold.getScale(), 1);
    EXPECT_EQ(sight::wordsOf(gold), "9");
}

TEST_F(ResourceBarTest, HangsFromTheTopOfAWideScreen) {
    setScreen({1600, 720});
    start();
    pushBar(HEAD_INFO_MARKET);
    // The box is in the coordinates of the bar's parent. The popups with web pages are held to the
    // same 648 on a screen of 2400 by 1080, which has the same shape as this one.
    EXPECT_FLOAT_EQ(need("UICommHeadInfo").getBoundingBox().top(), 648);
}

TEST_F(BuyMoreTest, UsedUpItOffersTheNextVipLevelThatAllowsMoreOrNothing) {
    start({"set?vipLevel=0&actionNum=1&powerNum=99"});
    Screens::buyMore(COMMON_BUY_ACTION);
    expect("增加购买至2次");  // level 1 allows no more than level 0
    EXPECT_FALSE(sees("Btn_OK"));
    tap("Btn_Vip_Close");
    pass(0.1f);
    EXPECT_FALSE(hasDialog());

    // This changes the role on the server only, so the game has to start again to learn its new
    // level.
    control("set?vipLevel=15");
    restart();
    // With 99 purchases used up and no higher level that allows more, there is nothing to offer. A
    // message takes the dialog's place.
    Screens::buyMore(COMMON_BUY_POWER);
    expect("今日购买次数不足");
    pass(0.1f);
    EXPECT_FALSE(hasDialog());
}

TEST_F(BuyMoreTest, SendsNothingWithoutGoldOrWithoutAPrice) {
    // One gold less than the 90 that the multiple purchase costs, so this catches a comparison
    // that is off by one.
    start({"set?vipLevel=0&gold=89"});
    Screens::buyMore(COMMON_BUY_COIN);
    tap("Btn_Multi_Buy");
    expectText("Lab_Multi_Gold", "90");
    tap("Btn_Multi_OK");
    tap("btn_kaolv");
    expectNo("Btn_Buy");

    // The row is changed in the loaded table, before the dialog is opened. With -1 as its price
    // the OK button leads to the message, not to an order.
    DataManager::getInstance()->searchToolSystemById(10066)->setData({"10066", "-1"});
    Screens::buyMore(COMMON_BUY_POWER);
    tap("Btn_OK");
    expect("今日购买次数不足");
    EXPECT_EQ(timesSent(12023) + timesSent(12025), 0);
}

TEST_F(BuyMoreTest, ARefusalChangesNothing) {
    start({"set?vipLevel=0&gold=100&power=500"});
    // The game isn't told of this and still believes that two purchases are left. It therefore
    // sends its order, and only the server can refuse it.
    control("set?powerNum=2");  // bought on another device
    Screens::buyMore(COMMON_BUY_POWER);
    tap("Btn_OK");
    expect("今日购买次数不足");
    EXPECT_EQ(timesSent(12023), 1);
    EXPECT_EQ(role().gold, 100);
    EXPECT_EQ(role().power, 500);
    // The label tells how many are left, not how many are used. "(2/2)" means that the refused
    // order was not counted.
    expectText("Lab_Count1", "(2/2)");
}

TEST_F(BuyMoreTest, ALateAnswerIsBookedWithoutTheDialogAndOnlyOnce) {
    start({"set?vipLevel=0&gold=1000&power=500"});
    // The first round has its answer held back until the dialog is gone, the second gets the same
    // answer twice. Both must be booked exactly once.
    for (bool late : {true, false}) {
        Screens::buyMore(COMMON_BUY_POWER);
        // The fourth heartbeat after the last answer ends the line. It mustn't come before the time-out.
        const int heartbeats = timesSent(1);
        expectThat("a heartbeat", [&] { return timesSent(1) > heartbeats; });
        control(late ? "stall" : "fault?command=12023&way=twice");
        tap("Btn_OK");
        if (late) {
            pass(18);
            expect("消息超时，是否重试？");
            tap("Btn_Cancel");
        }
        tap("Btn_Close");
        pass(0.1f);
        // If the dialog were still there, it could book the answer itself and the round would
        // prove nothing.
        ASSERT_FALSE(hasDialog());
        control("resume");
        // The answer has to be taken in before the next round starts or the totals are compared.
        hearServer();
    }
    // Two purchases of 60 power for 50 gold each: 500 + 120 and 1000 - 100. A repeated booking
    // would give 680 and 850.
    EXPECT_EQ(role().power, 620);
    EXPECT_EQ(role().gold, 900);
    EXPECT_EQ(MainModel::getInstance()->getTradingStatus().powerNum, 2);
}

TEST_F(BuyMoreTest, DialogsInScenesBelowKeepOutAndGoOnLater) {
    start({"set?vipLevel=0&gold=1000&coin=0&power=500"});
    // Two dialogs lie in the city's scene, power over coin. The button in the pushed scene then
    // opens a second coin dialog, so two of the same kind are alive when the answer comes.
    Screens::buyMore(COMMON_BUY_COIN);
    Screens::buyMore(COMMON_BUY_POWER);
    pushBar(HEAD_INFO_VIP);
    tap("Button_add_coin");
    tap("Btn_Buy");
    expectText("Lab_Count1", "(4/5)");
    EXPECT_EQ(role().power, 500);
    // The coin dialog below hears of the same purchase. Had it booked the answer as well, this
    // would be 2.
    EXPECT_EQ(MainModel::getInstance()->getTradingStatus().coinNum, 1);
    pop();
    // Back in the city the power dialog is on top and still works. Its 50 gold and the 10 for
    // coins leave 940.
    tap("Btn_OK");
    expectText("Lab_Count1", "(1/2)");
    EXPECT_EQ(role().power, 560);
    EXPECT_EQ(role().gold, 940);
}

TEST_F(BuyMoreTest, AHastyHandPaysOnlyWhatItCouldRead) {
    const struct {
        COMMON_BUY_TYPE kind;
        const char* button;
        int price;
    } kGoods[] = {{COMMON_BUY_POWER, "Btn_OK", 50},
                  {COMMON_BUY_ENERGY, "Btn_OK", 50},
                  {COMMON_BUY_COIN, "Btn_Buy", 10}};
    for (float pace : {0.2f, 0.3f, 0.45f}) {
        SCOPED_TRACE(pace);
        start({"set?vipLevel=4&gold=1000&energy=0&powerNum=1&energyNum=1&coinNum=1"});
        for (const auto& [kind, button, price] : kGoods) {
            const int before = role().gold;
            Screens::buyMore(kind);
            // The pause lets the dialog settle and its price be read. The second tap of the pair
            // gets no such time, so it must not buy at the price that has just appeared.
            pass(1);
            expectText("Lab_Count2", std::to_string(price));
            tapFast(button, 2, pace);
            EXPECT_EQ(role().gold, before - price) << "a double click buys once";
            pass(1);
            tap("Btn_Close");
        }
    }
}

TEST_F(BuyMoreTest, TheLastOneTodayLeadsToNoOrder) {
    for (float pace : {0.2f, 0.3f, 0.45f}) {
        SCOPED_TRACE(pace);
        start({"set?vipLevel=0&gold=1000&coinNum=4"});  // the last one is no dearer
        Screens::buyMore(COMMON_BUY_COIN);
        pass(1);
        // The place is taken while the button exists. The finger stays there after the button has
        // gone and hits whatever comes to lie under it.
        const engine::Vec2 place = sight::middleOf(need("Btn_Buy"));
        tapFast(place, 9, pace);
        // Four of five are used, so the first tap buys the last one for 30 and the other eight
        // must do nothing.
        EXPECT_EQ(role().gold, 970);
        EXPECT_TRUE(sees("Btn_Vip_OK")) << "he hasn't read that there are no more today";
        pass(1);
        // After a second's rest the first tap may follow the offer to the payment panel. The eight
        // after it must not order the product that appears at the same place.
        tapFast(place, 9, pace);
        expect("Panel_pay");
        EXPECT_EQ(timesSent(12031), 0) << "a product has come to lie there";
    }
}

TEST_F(BuyMoreTest, AfterALostAnswerItOffersWhatIsTrue) {
    start({"set?vipLevel=0&gold=1000&coinNum=3"});
    Screens::buyMore(COMMON_BUY_COIN);
    // The server carries out the order but its answer is lost. The dialog then has to find out the
    // true count and price before it offers anything again.
    control("silence?command=12025");
    tapInVain("Btn_Buy");
    expectText("Lab_Count1", "(1/5)");
    expectText("Lab_Count2", "30");
    tapInVain("Btn_Buy");
    expectNo("Btn_Buy");
    expect("Btn_Vip_OK");
    // The two unanswered purchases cost 20 and 30. Both were booked, and neither was ordered
    // twice.
    EXPECT_EQ(role().gold, 950);
}

TEST_F(GameRulesTest, EveryFeatureHasTextsAndAnUnknownOneStillCloses) {
    start();
    for (int id = RULES_ARENA; id <= RULES_GUILD_ACTIVITY; ++id) {
        const auto sections = LayerGameRules::parseDesByRuleId(id);
        EXPECT_FALSE(sections.empty()) << id;
        for (const labelAndPlayDes& section : sections) {
            EXPECT_NE(section.label, "") << id;
            EXPECT_FALSE(section.playDes.empty()) << id;
            EXPECT_EQ(std::ranges::count(section.playDes, ""), 0) << id;
        }
    }
    showPopup(LayerGameRules::create(7));
    tap("Btn_Close");
    expectNo("ScrollView_Help");
}

TEST_F(GameRulesTest, CountsLinesAndDropsGroupsWithoutAHeading) {
    start();
    std::string full;
    for (int i = 0; i < 30; ++i)
        full += "字";
    DataManager::getInstance()->getTable("RULE.d")->loadText("id,label,ruleId\n1,1,2;3;9;3;3|1\n");
    DataManager::getInstance()
        ->getTable("RULE_DES.d")
        ->loadText("id,rule\n1,题\n2," + full + "\n3," + full + "多\n");
    showPopup(LayerGameRules::create(1));
    auto& page = dynamic_cast<engine::ScrollView&>(need("ScrollView_Help"));
    const int lines = 1 + 2 + 0 + 2 + 2, between = 4;
    EXPECT_EQ(page.getInnerContainerSize().height, (lines + between) * 32 + 104);
}
