// The refinery and its shops: what is melted and bought is what was shown, and is counted once.
#include "core/MainModel.h"
#include "engine/scene/Director.h"
#include "engine/ui/ScrollView.h"
#include "item/backpack/ToolModel.h"
#include "item/refinery/Furnace.h"
#include "item/refinery/RefineryController.h"
#include "modes/arena/PvpModel.h"
#include "modes/tower/TowerModel.h"
#include "shop/exchange/ShopexcModel.h"
#include "support/InCity.h"
#include "support/readJson.h"
#include "ui/Screens.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

constexpr int kMelt = 12010, kList = 12011, kBuy = 12012, kMarketList = 12019, kMarketBuy = 12020;
constexpr int kToken = 10005, kFireStone = 12021;

class RefineryTest : public InCity {
protected:
    void open(State state = {}) {
        start(state);
        enterBuilding(BUILDING_REFINERY);
        expect("BaGua0");
    }
    void buy(const std::string& cell) {
        tap(cell + "/Btn_Item");
        tap("Btn_Buy");
    }
    static int held(int item) { return ToolModel::getInstance()->searchNumByTemplateId(item); }
};

TEST_F(RefineryTest, StacksAreSplitSortedAndFillSixSlots) {
    start();
    ToolModel* backpack = ToolModel::getInstance();
    backpack->clearToolInfo();
    Json::Value items;
    for (auto [id, templateId, stack] :
         {std::tuple{1, 12012, 25}, {2, 12011, 7}, {3, 12013, 30}, {4, 10011, 5}}) {
        items[id - 1]["id"] = id;
        items[id - 1]["templateId"] = templateId;
        items[id - 1]["stack"] = stack;
    }
    backpack->processToolJsonData(items);
    for (auto [id, most] : {std::pair{1, 10}, {2, 0}, {3, 10}})
        backpack->GetToolInfo(id)->maxSta = most;

    Furnace furnace;
    furnace.load(FURNACE_BAGUA);
    std::vector<int> amounts;
    for (const REFINERY_NODE& entry : furnace.getList())
        amounts.push_back(entry.amount);
    ASSERT_EQ(amounts, (std::vector{7, 10, 10, 5, 10, 10, 10}));

    for (int entry : {3, 3, 3, 3, 3, 0, 1, 2, 4, 5})
        EXPECT_EQ(furnace.add(entry), Furnace::Added::Yes);
    EXPECT_EQ(furnace.add(3), Furnace::Added::NoneLeft);
    EXPECT_EQ(furnace.add(6), Furnace::Added::NoSlotFree);
    EXPECT_EQ(furnace.getDanCount(), 7 * 5 + 2 + 2 * 15);
    furnace.takeBack(0);
    EXPECT_EQ(furnace.getList()[3].amount, 5);
    EXPECT_EQ(furnace.add(6), Furnace::Added::Yes);
    EXPECT_EQ(furnace.getSlots()[0].itemId, 12013);
}

TEST_F(RefineryTest, AMeltBringsWhatItPromisedAndTouchesInItsHalfSecondDoNothing) {
    open();
    hold("BaGua0", 1.04f);
    const int units = std::stoi(textOf("LuMateril")), promised = std::stoi(textOf("Label_amount"));
    EXPECT_NEAR(units, 6, 1);
    const int pills = role().hunTiandan;
    tap("Button_Refining");
    expectText("Label_amount", "0");
    EXPECT_EQ(role().hunTiandan, pills + promised);
    tapOver("LuMateril");
    tapOver("BaGua1");
    ASSERT_TRUE(sees("LuMateril"));
    expectNo("LuMateril");
    expectText("Label_amount", "0");
    tap("Button_Refining");
    EXPECT_EQ(timesSent(kMelt), 1);
}

TEST_F(RefineryTest, WhoPutsSomethingInMeltsItAtOnce) {
    open();
    pass(1);
    for (int melts = 1; melts <= 3; ++melts) {
        tapFast("BaGua" + std::to_string(melts), melts, 0.1f);
        tapFast("Button_Refining", 1, 0.1f);
        pass(1);
        EXPECT_EQ(timesSent(kMelt), melts);
    }
}

TEST_F(RefineryTest, AfterAMeltTheSameMaterialLiesUnderTheFinger) {
    open();
    dragBy("List_Items", {0, 200});
    pass(2);
    const engine::Vec2 place = sight::middleOf(need("List_Items"));
    auto meltFromThere = [&] {
        player().tap(place);
        expect("LuMateril");
        tap("Button_Refining");
        expectNo("LuMateril");
        return json::getArray(readJson(server().lastBody(kMelt)), "itemList")[0]["itemId"].asInt();
    };
    const int material = meltFromThere();
    control("give?amount=" + std::to_string(2 - held(material)) + "&id=" + std::to_string(material));
    EXPECT_EQ(meltFromThere(), material);
    EXPECT_EQ(meltFromThere(), material);
    player().tap(place);
    expect("材料个数不足");
}

TEST_F(RefineryTest, ATapThatStopsTheGlidingListPutsNothingIn) {
    open();
    dragBy("List_Items", {0, 200});
    ASSERT_TRUE(dynamic_cast<engine::ScrollView&>(need("List_Items")).isScrolling());
    tapFast("List_Items", 1, 0.1f);
    EXPECT_FALSE(sees("LuMateril"));
    tapOver("List_Items");
    expect("LuMateril");
}

TEST_F(RefineryTest, AHeldPressEndsWithTheListThatItBeganOn) {
    open();
    press("BaGua0");
    pass(0.8f);
    expect("LuMateril");
    RefineryController::getInstance();  // as after a melt
    control("push?command=12010", R"({"result":1,"data":{"hunTiandan":1,"jiuZhuandan":1}})");
    pass(1.5f);
    release();
    EXPECT_FALSE(sees("LuMateril"));
    expectText("Label_amount", "0");
}

TEST_F(RefineryTest, EveryVisitsPurchaseReachesTheList) {
    open();
    for (const auto& [cell, count] : {std::pair{"item_0", "210"}, {"item_1", "201"}}) {
        tap("BaGua0");
        tap("Button_Shop_1");
        expectNo("LuMateril");
        buy(cell);
        tap("Btn_Close");
        scrollTo("List_Items", std::string("ScrollView_ItemList/") + count);
        tap("jiugong");
        tap("bagua");
    }
}

TEST_F(RefineryTest, WhatIsAnsweredAfterItsWindowHasGoneIsBooked) {
    open({"set?hunTiandan=100000&jiuZhuandan=100000&gold=100000"});
    const auto leaveBeforeTheAnswer = [this](const char* wayOut) {
        LayerWaiting::hideWaiting();  // he has given up on it
        tap(wayOut);
        pass(0.5f);
        control("resume");
        pass(0.5f);
    };
    tap("Button_Shop_1");
    expect("item_0");
    control("stall");
    buy("item_0");
    leaveBeforeTheAnswer("Btn_Close");
    tap("BaGua0");
    control("stall");
    tap("Button_Refining");
    leaveBeforeTheAnswer("back");

    const Json::Value saved = server().ask("read");
    EXPECT_EQ(role().hunTiandan, saved["record"]["hunTiandan"].asInt());
    EXPECT_EQ(role().gold, saved["record"]["gold"].asInt());
    EXPECT_NE(role().hunTiandan, 100000);
    std::map<int, int> stacks;
    for (const Json::Value& item : saved["items"])
        stacks[item["templateId"].asInt()] += item["stack"].asInt();
    for (auto [item, count] : stacks)
        EXPECT_EQ(held(item), count) << item;
}

TEST_F(RefineryTest, APurchaseWhoseAnswerWasLostLeavesThePlayerInTheShop) {
    open();
    tap("jiugong");
    tap("Button_Shop_2");
    tap("item_0/Btn_Item");
    control("fault?command=12012&way=silent");
    tapInVain("Btn_Buy");
    expect("item_0/Img_SellOut");
    buy("item_1");
    expect("item_1/Img_SellOut");
    tap("Btn_Close");
    expect("JiuGong0");
}

TEST_F(RefineryTest, AShopThatNeverShowedDoesNotCountBesideTheNext) {
    open({"give?id=12021&amount=-999"});
    control("fault?command=12011&way=refused");
    tap("Button_Shop_1");
    tap("Btn_OK");
    tap("Button_Shop_1");
    buy("item_0");
    expect("道具购买成功!");
    EXPECT_EQ(held(kFireStone), 10);

    // Nor does a list that the market's countdown asked for.
    const int pills = role().hunTiandan;
    control("push?command=" + std::to_string(kMarketList), R"({"result":1,"data":{"seconds":99}})");
    pass(0.2f);
    EXPECT_EQ(role().hunTiandan, pills);
    expect("item_0/Img_SellOut");
}

TEST_F(RefineryTest, ARefreshTakesATokenThenGoldAndNothingIsSentWithoutThem) {
    open({"give?id=10005&amount=-999", "give?id=10005&amount=1", "set?gold=25&hunTiandan=149"});
    tap("Button_Shop_1");
    buy("item_0");
    expect("浑天丹不足");
    tap("Btn_Refresh");
    expectText("Lab_Count", "3");
    EXPECT_EQ(std::pair(held(kToken), role().gold), std::pair(0, 25));
    tap("Btn_Refresh");
    expectText("Lab_Count", "2");
    EXPECT_EQ(role().gold, 5);
    tap("Btn_Refresh");
    expect("金币不足");
    MainModel::getInstance()->getTradingStatus().hunTiandanNum = 4;
    tap("Btn_Refresh");
    expect("刷新次数已用完");
    EXPECT_EQ(std::pair(timesSent(kList), timesSent(kBuy)), std::pair(3, 0));
}

TEST_F(RefineryTest, GoodsThatChangeUnderTheConfirmationAreNotBought) {
    open();
    nextReply(kList, R"({"seconds":3,"changeInfo":{"hunTiandan":500},)"
                     R"("storeItemList":[{"id":10020,"amount":1,"costTyp":3,"price":1,"pos":1}]})");
    tap("Button_Shop_1");
    tap("item_0/Btn_Item");
    expectText("Lab_Time", "00:00:01");
    expect("item_5");
    tap("Btn_Buy");
    expectNo("Btn_Buy");
    EXPECT_EQ(timesSent(kBuy), 0);
    tap("Btn_Close");
    expectNo("Img_Bg");
    EXPECT_FALSE(ShopexcModel::exists());
}

TEST_F(RefineryTest, TheArenasAndTheTrialsKindsSellForTheirPointsAndOnlyTheArenasByRank) {
    open();
    PvpModel::getInstance()->pvporder = 150;
    auto show = [this](ShopType kind) {
        nextReply(kMarketList, R"({"seconds":99,"pvpscore":50,"storeItemList":[)"
                               R"({"id":10020,"amount":1,"costTyp":3,"price":20,"pos":1,"costRank":100},)"
                               R"({"id":10021,"amount":1,"costTyp":3,"price":51,"pos":2,"costRank":150}]})");
        Screens::showExchangeShop(engine::Director::getInstance().getRunningScene(), kind);
    };
    show(EXCHANGE_PVP);
    buy("item_0");
    expect("未达到排名条件");
    buy("item_1");
    expect("荣誉不足");
    EXPECT_EQ(std::pair(role().score, timesSent(kMarketBuy)), std::pair(50, 0));
    tap("Btn_Close");
    expectNo("item_0");

    show(EXCHANGE_TRAIL);
    nextReply(kMarketBuy, R"({"pos":1,"score":30})");
    buy("item_0");
    expect("item_0/Img_SellOut");
    EXPECT_EQ(TowerModel::getInstance()->trailInfo.score, 30);
}

}  // namespace
