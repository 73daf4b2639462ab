// Real money: the player gets what he was shown, once, and nothing without paying.
#include "core/CLocalData.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "core/net/SocketCommunicator.h"
#include "core/sdk/ChannelSdk.h"
#include "engine/scene/Director.h"
#include "engine/system/JavaCalls.h"
#include "events/welfare/OperateActModel.h"
#include "hero/HeroModel.h"
#include "shop/vip/VipLayer.h"
#include "shop/vip/VipModel.h"
#include "support/InCity.h"
#include "ui/Screens.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

constexpr int kBuyBox = 12027, kOrder = 12031;
constexpr int kDay = 86400;
// Cells of the recharge panel.
constexpr int kMonthCard = 1, kExtremeCard = 2, kSixtyGold = 3, kThreeHundredGold = 4;

// The store's sheet is played by a panel that can pay, cancel or fail, so a payment runs the whole
// way: a press asks for an order, the order opens the sheet, and the server books the gold.
// onServer() and stored() let a test compare what the server and the device have kept.
class RechargeTest : public InCity {
protected:
    void openProducts(State state) {
        start(state);
        Screens::pushVip(VipPanel::Recharge);
        expect("Panel_pay");
    }
    // Cells count from 1, like the names of the panels.
    void choose(int cell) { tap("Panel_rmb" + std::to_string(cell) + "/Button_rmb"); }
    // Takes the total the role should have afterwards, not the gain. It has to wait, because the
    // gold comes only after the server has booked the payment.
    void pay(int cell, int goldAfterwards) {
        choose(cell);
        tap("Btn_StorePay");
        expectThat("the gold has come", [=] { return role().gold == goldAfterwards; });
    }
    // Reads what the server itself has saved, so a wrong display in the game can't hide a wrong
    // booking.
    Json::Value onServer() {
        Json::Value saved;
        json::parse(control("read"), saved);
        return saved;
    }
    static int stored(int key) { return CLocalData::getInstance()->getIntegerForKeyValue(key); }
};

TEST_F(RechargeTest, OnlyTheFirstPaymentOfAProductIsDoubled) {
    openProducts({"set?gold=0&vipLevel=0&vipexp=0"});
    expect("Panel_rmb3/Image_double");
    // The first payment gives 60 twice, the second only 60: 120, then 180.
    pay(kSixtyGold, 120);
    expectNo("Panel_rmb3/Image_double");
    expectText("Label_vipExpNum", "60/300");
    EXPECT_EQ(VipModel::getInstance()->getCurVipLv(), 1);
    pay(kSixtyGold, 180);
    // Two payments of 6 each. The sum the store has reported and the sum the server has confirmed
    // must agree in the end.
    EXPECT_EQ(stored(CLocalData::TotalPaid), 12);
    EXPECT_EQ(stored(CLocalData::ConfirmedPaid), 12);
}

TEST_F(RechargeTest, ACancelledOrFailedPaymentChangesNothing) {
    openProducts({"set?gold=7"});
    for (const char* way : {"Btn_StoreCancel", "Btn_StoreFail"}) {
        choose(kSixtyGold);
        tap(way);
        expectNo("Pnl_Store");
    }
    // Asked of the server, since the game might merely not show a change.
    EXPECT_EQ(onServer()["record"]["gold"], 7);
    EXPECT_EQ(onServer()["record"]["payReward"], 0);
    EXPECT_EQ(stored(CLocalData::TotalPaid), 0);
    // The full 120 on top of 7 shows that the failed tries didn't use up the doubled first
    // payment.
    pay(kSixtyGold, 127);
}

TEST_F(RechargeTest, AHastyFingerOpensTheStoreAndPaysNothingThere) {
    openProducts({"set?gold=7"});
    for (int cell : {1, 2, 3, 4, 5, 6, 7, 8}) {
        pass(1);
        // The first tap opens the sheet and the others fall on it at the same place, where they
        // must not pay.
        tapFast("Panel_rmb" + std::to_string(cell) + "/img_price", 5, 0.3f);
        pass(0.5f);
        // Taps may have closed the sheet or opened none, so it is cancelled only if it is there,
        // and the next cell starts with a free page.
        if (sees("Pnl_Store")) tap("Btn_StoreCancel");
        expectNo("Pnl_Store");
    }
    EXPECT_GE(timesSent(kOrder), 8);
    EXPECT_EQ(onServer()["record"]["gold"], 7);
}

TEST_F(RechargeTest, AnOrderThatComesTwiceIsPaidOnce) {
    openProducts({"set?gold=0"});
    // The same order is delivered twice. Paying the first sheet must not leave a second one
    // behind.
    control("fault?command=12031&way=twice");
    pay(kSixtyGold, 120);
    pass(1);
    EXPECT_FALSE(sees("Pnl_Store"));
}

TEST_F(RechargeTest, APressIsPaidOnceForItsProductWhateverComesBetween) {
    // Waits until the game asks whether to try again, then answers with the given button: one
    // gives up, the other sends the request once more.
    auto giveUp = [this](const char* button) {
        pass(18);
        expect("消息超时，是否重试？");
        tap(button);
    };
    const struct {
        const char* course;
        std::function<void()> play;
        // sheets counts only those paid in the loop at the end, not one already paid during
        // play(). Both products are doubled at first, so 120 stands for the small one, 600 for the
        // large one and 720 for both.
        int sheets, gold;
    } kCourses[] = {
        {"another product is pressed while the order is on its way",
         [&] {
             // With the line stalled the order stays on its way, and hiding the waiting layer lets
             // the second press through. Only the first product may be paid for: one sheet, 120
             // gold.
             control("stall");
             choose(kSixtyGold);
             LayerWaiting::hideWaiting();  // as it does by itself in the end
             choose(kThreeHundredGold);
             control("resume");
         },
         1, 120},
        {"the order comes after the player has given up",
         [&] {
             // An order given up on must open no sheet when it does arrive, and the next press
             // must get its own.
             control("stall");
             choose(kSixtyGold);
             giveUp("Btn_Cancel");
             control("resume");
             pass(1);
             EXPECT_FALSE(sees("Pnl_Store"));
             choose(kThreeHundredGold);
         },
         1, 600},
        {"the next is pressed before anybody knows what became of the order",
         [&] {
             control("stall");
             choose(kSixtyGold);
             giveUp("Btn_Cancel");
             // Pressed while the fate of the first order is unknown. Neither this press nor the
             // late order may open a sheet; only the later, clear press does.
             tapOver("Panel_rmb4/Button_rmb");
             control("resume");
             pass(1);
             EXPECT_FALSE(sees("Pnl_Store"));
             choose(kThreeHundredGold);
         },
         1, 600},
        {"the order never comes",
         [&] {
             control("fault?command=12031&way=silent");
             // The patience is cut to zero so that the silence is noticed, and set back to 10
             // before the next order, which needs time to be answered.
             setReplyPatience(0);
             choose(kSixtyGold);
             giveUp("Btn_Cancel");
             setReplyPatience(10);
             choose(kThreeHundredGold);
         },
         1, 600},
        {"the order is asked for again",
         [&] {
             // Trying again must lead to one sheet, although the first request may also be
             // answered. It is paid here, so the loop finds only that of the second product: 120 +
             // 600 = 720.
             control("stall");
             choose(kSixtyGold);
             giveUp("Btn_OK");
             control("resume");
             tap("Btn_StorePay");
             choose(kThreeHundredGold);
         },
         1, 720},
        {"the order is refused, and another screen is opened over this one",
         [&] {
             control("fault?command=12031&way=refused");
             choose(kSixtyGold);
             tap("Btn_OK");
             // Two recharge screens now lie over each other. If both reacted to the order, there
             // would be two sheets.
             Screens::pushVip(VipPanel::Recharge);
             pass(0.5f);
             choose(kThreeHundredGold);
         },
         1, 600},
        {"the order has no number",
         [&] {
             // A reply without an order number can't be paid, so no sheet opens, but the next
             // press must still work.
             nextReply(kOrder, "{}");
             choose(kSixtyGold);
             pass(1);
             EXPECT_FALSE(sees("Pnl_Store"));
             choose(kThreeHundredGold);
         },
         1, 600},
        {"the screen is closed before the order comes",
         [&] {
             // The order comes when its screen no longer exists, and must open nothing.
             control("stall");
             choose(kSixtyGold);
             engine::Director::getInstance().popScene();
             control("resume");
             pass(1);
         },
         0, 0},
    };
    for (const auto& [course, play, sheets, gold] : kCourses) {
        SCOPED_TRACE(course);
        // The server's record of purchases is emptied for each course, so each product is doubled
        // again.
        openProducts({"set?gold=0", R"(state?module=vip {"role":{}})"});
        play();
        int paid = 0;
        // The second that passes before each look gives a further sheet time to open, so one too
        // many is counted and not missed.
        for (; pass(1), sees("Pnl_Store"); ++paid)
            tap("Btn_StorePay");
        EXPECT_EQ(paid, sheets);
        expectThat("he gets what he has pressed", [=] { return role().gold == gold; });
    }
}

// On channel 35 a new payment is held back while the store has reported more than the server has
// confirmed. The two may report in either order, twice, or while the game is away, and none of
// this may lock the player out for good.
TEST_F(RechargeTest, OneChannelWaitsForTheLastPaymentToBeBooked) {
    auto setChannel = [](const char* id) {
        // Replaces the call that asks the platform for the channel, so it can change in the middle
        // of a test.
        engine::JavaCalls::standIn("com/vantu/lorvel/AppActivity", "getChannelId",
                                   [id](const engine::JavaArguments&) { return engine::JavaValue(id); });
    };
    // The same state is tried on both kinds of channel: elsewhere payment must be allowed whatever
    // is pending. The channel is set back to 1001 before returning, so that the next course isn't
    // held up.
    auto isLocked = [&] {
        EXPECT_EQ(VipModel::getInstance()->checkPay(0), VipModel::PayCheck::Allowed) << "elsewhere";
        setChannel("35");
        const bool locked = VipModel::getInstance()->checkPay(0) == VipModel::PayCheck::LastOnePending;
        setChannel("1001");
        return locked;
    };
    // Plays the store's word of success without any sheet being paid.
    auto storeTells = [this] {
        ChannelSdk::onCallback(R"({"method":"OnPaySuc"})");
        pass(0.1f);
    };
    // Books 6 under an order number read from the server, so at least one order must have been
    // placed before it is called; the sheet may have been cancelled.
    auto serverBooks = [this] {
        const std::string order = onServer()["state"]["vip"]["orders"].getMemberNames().at(0);
        control("paid?price=6&roleId=" + std::to_string(role().id) + "&orderID=" + order);
    };
    const struct {
        const char* course;
        std::function<void()> play;
        bool locked;
    } kCourses[] = {
        {"the server hasn't booked it", [&] { storeTells(); }, true},
        {"nor after a restart", [&] { storeTells(), restart(); }, true},
        {"the server is slower", [&] { storeTells(), serverBooks(); }, false},
        {"the server is faster", [&] { serverBooks(), storeTells(); }, false},
        {"the server is faster, and the next one is cancelled",
         [&] {
             // The store's late word belongs to the payment already booked, not to the order
             // opened in between, so it must not count as a new pending one.
             serverBooks();
             choose(kThreeHundredGold);
             storeTells();
             tap("Btn_StoreCancel");
         },
         false},
        {"the first try was cancelled, and the store tells of the second one twice",
         [&] {
             // Of two orders one is booked, while the store reports twice. The repeated word must
             // not leave a payment that never gets confirmed, not even after a restart.
             choose(kSixtyGold);
             tap("Btn_StoreCancel");
             storeTells(), serverBooks(), storeTells(), restart();
         },
         false},
        {"it is booked while the game is away",
         [&] {
             storeTells();
             // The line is cut first, so the booking can't be announced and has to be learnt at
             // the next login.
             control("drop");
             serverBooks();
             restart();
         },
         false},
        {"it is booked while the line is down, before the store's word",
         [&] {
             control("drop");
             // Waits until the game has noticed the cut, or the booking might still arrive over
             // the old line.
             expectThat("the line is down", [] { return !SocketCommunicator::getInstance()->isOpen(); });
             serverBooks();
             Screens::pushVip(VipPanel::Recharge);
             choose(kThreeHundredGold);
             tap("Btn_StoreCancel");
             // The gold shows that the booking was already taken in before the store's word comes,
             // which must then not lock anything.
             EXPECT_EQ(role().gold, 120);
             storeTells();
         },
         false},
        {"the role has paid on another device", [&] { control("set?totalPay=648"), restart(); }, false},
        {"the role begins anew", [&] { serverBooks(), storeTells(), control("set?totalPay=0"), restart(); },
         false},
    };
    for (const auto& [course, play, locked] : kCourses) {
        SCOPED_TRACE(course);
        openProducts({"set?gold=0&totalPay=0", R"(state?module=vip {"role":{}})"});
        // Places the order that serverBooks() will look for.
        choose(kSixtyGold);
        tap("Btn_StoreCancel");  // the test speaks for the store
        play();
        EXPECT_EQ(isLocked(), locked);
        // These sums are kept on the device and outlast a restart, so they are cleared by hand, or
        // one course would decide the next.
        CLocalData::getInstance()->setIntegerForKeyValue(CLocalData::TotalPaid, 0);
        CLocalData::getInstance()->setIntegerForKeyValue(CLocalData::ConfirmedPaid, 0);
    }

    // The same lock as the player meets it: the press brings a message instead of the store.
    openProducts({"set?gold=0&totalPay=0"});
    choose(kSixtyGold);
    tap("Btn_StoreCancel");
    storeTells();
    setChannel("35");
    choose(kSixtyGold);
    expect("上次充值结果未返回!");
}

TEST_F(RechargeTest, TheMonthCardRunsDownAndTheExtremeCardIsBoughtOnce) {
    openProducts({"set?gold=0"});
    // The extreme card gives 680 and the month card 250, so the totals are 680 and 930.
    pay(kExtremeCard, 680);
    pay(kMonthCard, 930);
    EXPECT_TRUE(OperateActModel::getInstance()->card2Status);
    EXPECT_EQ(OperateActModel::getInstance()->remaday, 29);

    // After a restart the purchase must be known from the server, not from what the last session
    // remembered.
    restart();
    Screens::pushVip(VipPanel::Recharge);
    choose(kExtremeCard);
    expect("您已购买至尊卡!");
    // 29 days less 25 leave 4, one too many for buying again. One more day leaves 3, and the
    // purchase adds 30 to them: 33 days, and 930 + 250 = 1180 gold.
    skipTime(25 * kDay);
    expectText("Label_days", "4");
    choose(kMonthCard);
    expect("剩余时间大于3天不能购买!");
    skipTime(kDay);
    expectText("Label_days", "3");
    pay(kMonthCard, 1180);
    expectText("Label_days", "33");
}

TEST_F(RechargeTest, CardsThatAreSwitchedOffArePlainGold) {
    VipModel::getInstance();  // as left behind by a scene that outlived the last logout
    // The switch must reach a model that already exists, not only one created after the login.
    openProducts({"set?gold=0&showMonthCard=0"});
    expectText("Panel_rmb1/Label_gold_num", "250");
    // Bought twice for 250 each: neither doubled nor held back by days left, and no running card
    // is begun.
    pay(kMonthCard, 250);
    pay(kMonthCard, 500);
    EXPECT_EQ(VipModel::getInstance()->getMonthCardResDays(), -1);
}

TEST_F(RechargeTest, GiftBoxesAreBoughtWithTheGoldThatIsLeft) {
    // The box costs 300, so 20 gold remain, too little for the one tried afterwards.
    start({"set?gold=320"});
    expect("btn_chongzhianniu/Img_dian");
    tap("btn_chongzhianniu");
    // Counted before the purchase, to show that exactly one hero was added and not merely
    // displayed.
    const size_t heroes = HeroModel::getInstance()->getHeroList().size();
    tap("Button_buyGift");
    expectText("Lab_RoleName", "哪吒");
    EXPECT_FALSE(sees("PopReward"));
    EXPECT_EQ(role().gold, 20);
    EXPECT_EQ(HeroModel::getInstance()->getHeroList().size(), heroes + 1);
    backToCity();

    Screens::pushVip(VipPanel::Privileges, 1);
    tap("Button_buyGift");
    expect("金币不足，是否充值?");
    tap("Btn_OK");
    expect("Panel_pay");
    // The second box led to the recharge panel without a request, so only the first was sent.
    EXPECT_EQ(timesSent(kBuyBox), 1);
}

TEST_F(RechargeTest, AGiftBoxIsMarkedThatWasBought) {
    start({"set?gold=5000"});
    Screens::pushVip(VipPanel::Privileges, 1);
    expect("Button_buyGift");
    // The answer is held back while the player turns to the next level's page. When it comes, the
    // mark must go to the box that was asked for, not to the one now open.
    control("stall");
    tap("Button_buyGift");
    LayerWaiting::hideWaiting();  // as it does by itself in the end
    tap("Button_vip2");
    tap("Button_buyGift");
    control("resume");
    expectThat("the box is paid", [] { return role().gold < 5000; });
    pass(0.5f);
    const Json::Value boxes = onServer()["state"]["vip"]["boxes"];
    // Compares each level with the server's own list, so a mark on the wrong box fails as surely
    // as a missing one.
    for (const VipData& level : VipModel::getInstance()->getVecVipInfo())
        EXPECT_EQ(level.bought, std::ranges::count(boxes, Json::Value(level.level)) > 0) << level.level;
}

TEST_F(RechargeTest, OddStatesOfTheServerAreShownWithinTheLevels) {
    start();
    // Level 99 and the numbers -1 and 16 lie outside what the page can show. The reply is set
    // before the model is destroyed, so that the new one is filled from it.
    control("reply?command=12026",
            R"({"result":1,"data":{"vipLevel":99,"vipExp":999999,"vipbuy":0,"boxList":[-1,15,16]}})");
    VipModel::destroyInstance();
    Screens::pushVip(VipPanel::Recharge, 15);
    expect("Image_bought");
    // The experience is cut to the last level's limit instead of showing 999999.
    expectText("Label_vipExpNum", "160000/160000");
    // With "vipbuy" at 0 the recharge panel is refused with a message.
    tap("Button_chongzhi");
    expect("未开放充值功能");
}

TEST_F(RechargeTest, ATestPaymentChangesOnlyWhatIsShown) {
    openProducts({"set?gold=7"});
    // Cells count from 1 and the list from 0, hence the subtraction.
    VipLayer::testPay(VipModel::getInstance()->getVecRechargeInfo()[kSixtyGold - 1].id);
    expectText("Panel_rmb1/Label_days", "26");
    expectNo("Panel_rmb3/Image_double");
    // The display has changed, but no gold has come and no order was sent.
    EXPECT_EQ(role().gold, 7);
    EXPECT_EQ(timesSent(kOrder), 0);
}

TEST_F(RechargeTest, ARewardRaisesTheVipLimitsAtOnce) {
    start({"set?vipLevel=0&vipexp=0"});
    Json::Value changes;
    json::parse(control("give?id=11008&amount=300"), changes);
    // The changes go through the same update as other rewards, with no VIP screen open. 300 points
    // are just what the second level needs, so the model must already tell the new level.
    MainModel::getInstance()->updateData(changes);
    EXPECT_EQ(VipModel::getInstance()->getCurVipLv(), 2);
    EXPECT_EQ(VipModel::getInstance()->getCurVipExp(), 300);
}

}  // namespace
