// Real money: the player gets what he was shown, once, and nothing without paying.
#include "core/CLocalData.h"
#include "core/JsonRead.h"
#include "core/MainModel.h"
#include "engine/system/JavaCalls.h"
#include "events/welfare/OperateActModel.h"
#include "hero/HeroModel.h"
#include "shop/vip/VipLayer.h"
#include "shop/vip/VipModel.h"
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

constexpr int kBuyBox = 12027, kOrder = 12031;
constexpr int kDay = 86400;
// Cells of the recharge panel.
constexpr int kMonthCard = 1, kExtremeCard = 2, kSixtyGold = 3;

class RechargeTest : public InCity {
protected:
    void openProducts(State state) {
        start(state);
        Screens::pushVip(VipPanel::Recharge);
        expect("Panel_pay");
    }
    void choose(int cell) { tap("Panel_rmb" + std::to_string(cell) + "/Button_rmb"); }
    void pay(int cell, int goldAfterwards) {
        choose(cell);
        tap("Btn_StorePay");
        expectThat("the gold has come", [=] { return role().gold == goldAfterwards; });
    }
    Json::Value onServer() {
        Json::Value saved;
        json::parse(control("read"), saved);
        return saved["record"];
    }
    static int stored(int key) { return CLocalData::getInstance()->getIntegerForKeyValue(key); }
};

TEST_F(RechargeTest, OnlyTheFirstPaymentOfAProductIsDoubled) {
    openProducts({"set?gold=0&vipLevel=0&vipexp=0"});
    expect("Panel_rmb3/Image_double");
    pay(kSixtyGold, 120);
    expectNo("Panel_rmb3/Image_double");
    expectText("Label_vipExpNum", "60/300");
    EXPECT_EQ(VipModel::getInstance()->getCurVipLv(), 1);
    pay(kSixtyGold, 180);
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
    EXPECT_EQ(onServer()["gold"], 7);
    EXPECT_EQ(onServer()["payReward"], 0);
    EXPECT_EQ(stored(CLocalData::TotalPaid), 0);
    pay(kSixtyGold, 127);
}

TEST_F(RechargeTest, AnOrderThatComesTwiceIsPaidOnce) {
    openProducts({"set?gold=0"});
    control("fault?command=12031&way=twice");
    pay(kSixtyGold, 120);
    pass(1);
    EXPECT_FALSE(sees("Pnl_Store"));
}

TEST_F(RechargeTest, OneChannelWaitsForTheLastPaymentToBeBooked) {
    openProducts({"set?gold=0"});
    control("fail?count=1");  // the store's word never reaches the server
    choose(kSixtyGold);
    tap("Btn_StorePay");
    expectThat("the store has told the game", [] { return stored(CLocalData::TotalPaid) == 6; });
    EXPECT_EQ(VipModel::getInstance()->checkPay(0), VipModel::PayCheck::Allowed);
    engine::JavaCalls::standIn("com/vantu/lorvel/AppActivity", "getChannelId",
                               [](const engine::JavaArguments&) { return engine::JavaValue("35"); });
    choose(kSixtyGold);
    expect("上次充值结果未返回!");
    EXPECT_EQ(timesSent(kOrder), 1);
}

TEST_F(RechargeTest, TheMonthCardRunsDownAndTheExtremeCardIsBoughtOnce) {
    openProducts({"set?gold=0"});
    pay(kExtremeCard, 680);
    pay(kMonthCard, 930);
    EXPECT_TRUE(OperateActModel::getInstance()->card2Status);
    EXPECT_EQ(OperateActModel::getInstance()->remaday, 29);

    restart();
    Screens::pushVip(VipPanel::Recharge);
    choose(kExtremeCard);
    expect("您已购买至尊卡!");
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
    openProducts({"set?gold=0&showMonthCard=0"});
    expectText("Panel_rmb1/Label_gold_num", "250");
    pay(kMonthCard, 250);
    pay(kMonthCard, 500);
    EXPECT_EQ(VipModel::getInstance()->getMonthCardResDays(), -1);
}

TEST_F(RechargeTest, GiftBoxesAreBoughtWithTheGoldThatIsLeft) {
    start({"set?gold=320"});
    expect("btn_chongzhianniu/Img_dian");
    tap("btn_chongzhianniu");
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
    EXPECT_EQ(timesSent(kBuyBox), 1);
}

TEST_F(RechargeTest, OddStatesOfTheServerAreShownWithinTheLevels) {
    start();
    control("reply?command=12026",
            R"({"result":1,"data":{"vipLevel":99,"vipExp":999999,"vipbuy":0,"boxList":[-1,15,16]}})");
    VipModel::destroyInstance();
    Screens::pushVip(VipPanel::Recharge, 15);
    expect("Image_bought");
    expectText("Label_vipExpNum", "160000/160000");
    tap("Button_chongzhi");
    expect("未开放充值功能");
}

TEST_F(RechargeTest, ATestPaymentChangesOnlyWhatIsShown) {
    openProducts({"set?gold=7"});
    VipLayer::testPay(VipModel::getInstance()->getVecRechargeInfo()[kSixtyGold - 1].id);
    expectText("Panel_rmb1/Label_days", "26");
    expectNo("Panel_rmb3/Image_double");
    EXPECT_EQ(role().gold, 7);
    EXPECT_EQ(timesSent(kOrder), 0);
}

TEST_F(RechargeTest, ARewardRaisesTheVipLimitsAtOnce) {
    start({"set?vipLevel=0&vipexp=0"});
    Json::Value changes;
    json::parse(control("give?id=11008&amount=300"), changes);
    MainModel::getInstance()->updateData(changes);
    EXPECT_EQ(VipModel::getInstance()->getCurVipLv(), 2);
    EXPECT_EQ(VipModel::getInstance()->getCurVipExp(), 300);
}

}  // namespace
