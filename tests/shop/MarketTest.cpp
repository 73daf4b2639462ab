// The market as a player meets it: he pays what he was shown, and nothing is sent that he can't pay.
#include "engine/scene/Director.h"
#include "engine/system/Files.h"
#include "item/backpack/ToolModel.h"
#include "player/Sight.h"
#include "shop/market/ShopController.h"
#include "support/InCity.h"
#include "support/TempFolder.h"
#include "ui/Screens.h"

namespace {

constexpr int kBoxDraw = 10019, kList = 12019, kBuy = 12020;
constexpr int kTicket = 10052, kTea = 10020;

// The tests tap through the real screens and then compare three things: what can be seen, what the
// role holds, and how many requests went out. Replies laid ready with nextReply() or control()
// stand in where the server's own goods wouldn't show the case.
class MarketTest : public InCity {
protected:
    // The state must be given before the market is entered, because the start of the game loads
    // the role with it.
    void openGrocery(State state = {}) {
        start(state);
        enterBuilding(BUILDING_MARKET);
        tap("Btn_zahuo");
        expect("item_0");
    }
    /// The shop is opened anew, on one entry and with three seconds left.
    void listTeaForThreeSeconds(int price) {
        // Leaving the tab first makes the next tap on it ask for the list again. The prepared
        // reply has a single entry, so a visible item_1 later tells that the server's own longer
        // list has replaced it.
        tap("Btn_Box");
        nextReply(
            kList,
            R"({"seconds":3,"storeItemList":[{"id":10020,"amount":1,"costTyp":1,"buyLimit":1,"pos":1,"price":)" +
                std::to_string(price) + "}]}");
        tap("Btn_zahuo");
    }
    static int held(int item) { return ToolModel::getInstance()->searchNumByTemplateId(item); }
};

TEST_F(MarketTest, APurchaseTakesItsPriceOnceAndStaysSoldOut) {
    // 25 gold pays for one item at 20 and leaves 5.
    openGrocery({"set?gold=25"});
    const int before = held(kTea);
    tap("Btn_Item@回气散");
    tap("Btn_Buy");
    expect("item_0/Img_SellOut");
    EXPECT_EQ(role().gold, 5);
    EXPECT_EQ(held(kTea), before + 1);

    // Leaving and returning shows that the sold-out mark isn't lost with the page.
    tap("Btn_Box");
    tap("Btn_zahuo");
    expect("item_0/Img_SellOut");
    // Tapping the place of a sold-out item must not open the confirmation.
    tapOver("item_0/Btn_Item");
    pass(0.5f);
    EXPECT_FALSE(sees("Btn_Buy"));
}

TEST_F(MarketTest, ADoubleTapPaysForNothingElse) {
    openGrocery();
    tap("item_0/Btn_Item");
    expect("Btn_Buy");
    pass(1);
    // The place is kept as a point, because the button is gone after the first tap while the
    // second still has to land there.
    const engine::Vec2 button = sight::middleOf(need("Btn_Buy"));
    tapFast(button, 2, 0.15f);
    expect("item_0/Img_SellOut");
    pass(1);
    EXPECT_FALSE(sees("Btn_Buy")) << "the taps were meant for the button, not for the goods below it";

    // The other way round: the first tap opens the confirmation and the second falls on whatever
    // has come to lie there. It may neither buy nor close it, so the count of purchases stays at
    // 1.
    tapFast("item_1/Btn_Item", 2, 0.3f);
    pass(1);
    EXPECT_TRUE(sees("Btn_Buy")) << "the taps were meant for the goods, not for what came to lie over them";
    EXPECT_EQ(timesSent(kBuy), 1);
    // A deliberate tap still works and makes the second purchase.
    tap("Btn_Buy");
    expectNo("Btn_Buy");
    EXPECT_EQ(timesSent(kBuy), 2);
}

TEST_F(MarketTest, AnUnansweredPurchaseFreesTheShopWhenItIsGivenUp) {
    openGrocery();
    tap("item_0/Btn_Item");
    // The purchase reaches the server but its answer doesn't come back.
    control("silence?command=12020");
    setReplyPatience(0);
    const engine::Vec2 button = sight::middleOf(need("Btn_Buy"));
    tap("Btn_Buy");
    // While the answer is awaited, ten taps at the button's old place must not open a confirmation
    // for the goods beneath.
    for (int i = 0; i < 10; ++i) {
        tapAt(button);
        pass(1);
        ASSERT_FALSE(sees("Btn_Buy"));
    }
    // Giving up must both bring the true state and let the shop take taps again, as the next item
    // shows.
    giveUpOnReply();
    expect("item_0/Img_SellOut");  // the server has sold it all the same
    tap("item_1/Btn_Item");
    expect("Btn_Buy");
}

TEST_F(MarketTest, SilverIsCountedInThePurse) {
    start({"set?coin=1234567"});
    enterBuilding(BUILDING_MARKET);
    // The entry sells 20000 silver, and the confirmation must show the 1234567 the role owns, not
    // a number looked up among the backpack's items. The reply has to wait before the tab is
    // opened.
    nextReply(
        kList,
        R"({"seconds":60,"storeItemList":[{"id":11002,"amount":20000,"costTyp":1,"price":1,"pos":1,"buyLimit":-1}]})");
    tap("Btn_zahuo");
    tap("item_0/Btn_Item");
    expectText("Img_di1/Lab_Count", "1234567");
}

TEST_F(MarketTest, WhatThePlayerCannotPayIsNotSent) {
    // Everything that could pay is at zero, and trailshopNum stands at its limit so that the last
    // tab refuses a refresh for another reason than a lack of points.
    openGrocery({"set?gold=0&coin=0&score=0&arenashopNum=0&trailshopNum=4"});
    auto buy = [this](const std::string& cell) {
        tap(cell + "/Btn_Item");
        tap("Btn_Buy");
    };
    // Goods and refresh for gold both end in a question, which is declined each time.
    buy("item_0");
    tap("btn_kaolv");
    tap("Btn_Refresh");
    tap("btn_kaolv");
    buy("item_2");
    expect("Btn_Multi_Buy");  // the prayer for silver
    tap("Btn_Close");

    tap("Btn_rongyu");
    buy("item_0");
    expect("荣誉不足");
    // The first message has to fade before the refresh, or the second expect() would be met by the
    // old one.
    expectNo("荣誉不足");
    tap("Btn_Refresh");
    expect("荣誉不足");
    tap("Btn_jifen");
    tap("Btn_Refresh");
    expect("刷新次数已用完");
    EXPECT_EQ(timesSent(kBuy), 0);
    // Three tabs were opened, so a fourth request would mean that a refresh had gone out unpaid.
    EXPECT_EQ(timesSent(kList), 3) << "one for each tab";
}

TEST_F(MarketTest, ClosedShopsLeaveTheOpenTabAsItIs) {
    // Level 1 and no gang close three of the tabs.
    openGrocery({"set?level=1&bangpaiId=0"});
    for (auto [tab, tip] : {std::pair{"Btn_rongyu", "竞技场未开启!"},
                            {"Btn_jifen", "地底试练未开启!"},
                            {"Btn_shengwang", "未加入帮派!"}}) {
        tap(tab);
        expect(tip);
    }
    // The grocery's goods, the shop type and the single list request show that a refused tab
    // changed nothing.
    expect("回气散");
    EXPECT_EQ(ShopModel::getInstance()->getShopType(), SHOP_ZAHUO);
    EXPECT_EQ(timesSent(kList), 1);
}

TEST_F(MarketTest, AnOpenConfirmationBuysOnlyWhatItShows) {
    openGrocery();
    // The first pair names its type because the braces after it take theirs from it. A price of 1
    // differs from the server's 20 and must send nothing; a price of 20 still matches and sends
    // one purchase.
    for (auto [shownPrice, purchases] : {std::pair{1, 0}, {20, 1}}) {  // the server's own list says 20
        listTeaForThreeSeconds(shownPrice);
        tap("item_0/Btn_Item");
        // The confirmation stays open while the three seconds run out and the server's own list
        // arrives beneath it.
        expect("item_1");
        tap("Btn_Buy");
        expectNo("Btn_Buy");
        EXPECT_EQ(timesSent(kBuy), purchases) << shownPrice;
    }
}

TEST_F(MarketTest, ARefusedListLeavesNoGoodsOfTheShopBefore) {
    openGrocery();
    // The refusal carries no goods, so those of the grocery must not remain under the newly opened
    // tab.
    control("reply?command=12019", R"({"result":0,"msg":"打烊了"})");
    tap("Btn_rongyu");
    expect("打烊了");
    EXPECT_FALSE(sees("Btn_Item"));
}

TEST_F(MarketTest, TheCountdownEndsWithTheLogout) {
    openGrocery();
    listTeaForThreeSeconds(20);
    // Makes sure the short list with its three seconds is in place before the logout.
    expectNo("item_1");
    const int sent = timesSent(kList);
    phone().logOut();
    // Eight seconds are well past the countdown. If it still ran, it would ask for a new list or
    // bring the controller back to life.
    pass(8);
    EXPECT_FALSE(ShopController::exists());
    EXPECT_FALSE(isRequestPending(kList));
    EXPECT_EQ(timesSent(kList), sent);
}

TEST_F(MarketTest, AListWithoutSecondsIsAskedForOnceMore) {
    openGrocery();
    // With the server silent, the answers made up below are the only ones, and the repeated
    // request can't be settled by a real one.
    control("silence?command=12019");
    for (int i = 0; i < 3; ++i) {
        ShopController::getInstance()->onRecvMessage(kList, R"({"result":1,"data":{}})");
        pass(0.5f);
    }
    hearServer();
    // One request came from opening the shop and one from the first answer without seconds. The
    // other two answers must not start a chain of further requests.
    EXPECT_EQ(timesSent(kList), 2);
}

TEST_F(MarketTest, TheBoxIsFreeOnceADayThenTakesTicketsThenGold) {
    // 49 gold is one short of a single draw at 50, and the tickets are set to exactly 12.
    start({"set?gold=49&quenching=0", "give?id=10052&amount=-999", "give?id=10052&amount=12"});
    enterBuilding(BUILDING_MARKET);
    expectText("Img_Tenth/Lab_KeyCost", "12/10");
    tap("Btn_Once");
    expect("Pnl_Once");
    // The free draw takes no ticket, so there can't be fewer than before.
    EXPECT_GE(held(kTicket), 12);
    tap("Btn_Tenth");
    expect("Lab_Item10");
    // Eleven draws at 10 each make 110, while the gold is untouched because tickets paid for the
    // ten.
    EXPECT_EQ(role().quenching, 110);
    EXPECT_EQ(role().gold, 49);
    // Too few tickets are left for ten more, so gold is asked for; the question is declined and
    // nothing is sent.
    tap("Btn_Tenth");
    tap("btn_kaolv");
    EXPECT_EQ(timesSent(kBoxDraw), 2);

    tap("back");
    expect("Img_Once/Lab_KeyCost");
    // A day later the free draw is offered without the page being opened again.
    skipTime(86400);
    expect("Img_Free");
}

TEST_F(MarketTest, AShortResultShowsWhatThereIsAndGivesTheButtonsBack) {
    start();
    enterBuilding(BUILDING_MARKET);
    expect("Img_Free");
    // Two entries where ten were asked for, then none at all: the page must neither wait for the
    // missing ones nor keep its buttons hidden.
    nextReply(kBoxDraw, R"({"newItemList":[{"id":10020,"amount":1},{"id":7,"amount":1}]})");
    tap("Btn_Tenth");
    expect("回气散");
    nextReply(kBoxDraw, "{}");
    tap("Btn_Once");
    expect("Pnl_Once");
    tap("Btn_Tenth");
    expect("Lab_Item10");
}

TEST_F(MarketTest, ARefusedDrawCanBeTriedAgain) {
    start();
    enterBuilding(BUILDING_MARKET);
    tap("Btn_Once");
    expect("Pnl_Once");
    // The refusal is ordered anew for each button, and its message is closed before the next try.
    // If a refused draw left a button locked, the last tap would fail.
    for (const char* button : {"Btn_Once", "Btn_Tenth"}) {
        control("fault?command=10019&way=refused");
        tap(button);
        tap("Btn_OK");
    }
    tap("Btn_Tenth");
    expect("Lab_Item10");
}

TEST_F(MarketTest, TheButtonsComeBackWithoutTheArmatures) {
    start();
    const TempFolder broken;
    // Unreadable files under the same names are put in front of the real ones.
    for (const char* file :
         {"Image/Ani_TakeItem/Ani_TakeItem.ExportJson", "Image/Ani_TakeItemss/Ani_TakeItemss.ExportJson"})
        broken.write(file, "?");
    std::vector<std::string> folders = engine::Files::getSearchPaths();
    // The first folder in which a file is found wins, so the broken copies hide the real
    // animations.
    folders.insert(folders.begin(), broken.path());
    engine::Files::setSearchPaths(folders);

    enterBuilding(BUILDING_MARKET);
    // Each draw must come to its end without the animation that normally leads to it; otherwise
    // the next tap would find no button.
    for (const char* button : {"Btn_Once", "Btn_Tenth", "Btn_Once"}) {
        tap(button);
        expect("Panel_38");
    }
    pass(0.2f);
    EXPECT_EQ(timesSent(kBoxDraw), 3);
    // Guards the test itself: without complaints the real animations would have been loaded and
    // nothing proved.
    EXPECT_FALSE(getComplaints().empty()) << "the armatures were found";
    missingOnPurpose("TakeItem");
}

TEST_F(MarketTest, ResultsAreShownAgainAfterTheirScreenWasTornDown) {
    start();
    for (int visit = 0; visit < 2; ++visit) {
        enterBuilding(BUILDING_MARKET);
        tap("Btn_Tenth");
        expect("Pnl_Tenth");
        // Tears the results down from outside instead of through their own back button. The second
        // visit fails if anything still points at the old screen.
        engine::Director::getInstance().popToRootScene();
        backToCity();
    }
}

TEST_F(MarketTest, ComingBackToTheOpenExchangeAddsNoSecondOne) {
    start({"set?quenching=100"});
    Screens::pushShop(SHOP_CUILIAN);
    expectText("Img_Bg/Lab_Score", "100");
    // Another screen is laid over the exchange and taken away again, so the exchange is entered a
    // second time.
    Screens::pushVip(VipPanel::Privileges);
    expect("Panel_tequan");
    tap("back");
    tap("item_0/Btn_Item");
    tap("Btn_Buy");
    expectText("Pnl_Box/Lab_Count", "80");
    // One tap on close must be enough; a second exchange would still show its background
    // afterwards.
    tap("Btn_Close");
    expectNo("Img_Bg");
    tap("back");
    expect("b7_title");
}

}  // namespace
