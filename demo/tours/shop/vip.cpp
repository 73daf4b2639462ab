/*
 * Goes through the VIP pages in three ways: buying level gifts, recharging up to the
 * first-recharge reward, and stepping through the privileges. The first two tours start from the
 * city's buttons, while the third puts the popup up by itself.
 */
#include "player/Tour.h"
#include "shop/vip/LayerVip.h"

TOUR(vip, gifts) {
    start();
    tap("btn_chongzhianniu");
    expect("每日可购买体力8次");
    picture("privileges");

    // This gift is for a higher level than the player's, so buying must be refused.
    tap("Button_vip7");
    tap("Button_buyGift");
    expect("VIP7开放");
    tap("Button_vip4");
    tap("Button_buyGift");
    expect("Image_bought");
    expectNo("Button_vip4/buy_flag");
    picture("gift", 2.5f);
    backToCity();
}

TOUR(vip, recharge) {
    start({"set?gold=100"});
    tap("btn_shouchong");
    picture("first_recharge");
    tap("Btn_Pay");
    picture("products");

    tap("Panel_rmb1/Button_rmb");
    expectText("Lab_Price", "25 元");
    picture("store");
    tap("Btn_StorePay");
    expectText("Label_vipExpNum", "4250/7000");
    expect("Panel_rmb1/Label_days");
    // A second card is refused while more than 3 days of the first remain.
    tap("Panel_rmb1/Button_rmb");
    expect("剩余时间大于3天不能购买!");
    picture("month_card", 2.5f);
    tap("back");

    tap("Btn_Get");
    expect("PopReward");
    picture("first_reward", 2.5f);
    backToCity();
    expectNo("btn_shouchong");
}

TOUR(vip, popup) {
    start();
    showPopup(LayerVip::create());
    expect("Pnl_Privilege");
    picture("privileges");
    for (int press = 0; press < 4; ++press)  // one more than there are levels below the first page
        tap("Pnl_Privilege/Btn_Left");
    expectText("Lab_Lv_Show_2", "每日可购买体力3次");
    // Landing on 4 shows that the surplus press to the left wasn't counted.
    tap("Pnl_Privilege/Btn_Right");
    expectText("Lab_Lv_Show_2", "每日可购买体力4次");

    tap("Btn_Deposit");
    expectNo("Pnl_Privilege");
    picture("deposit");
    tap("Btn_Gold2");
    expect("未开放充值功能");
    tap("UICustomPop/Btn_OK");
    tap("Btn_Privilege");
    expectNo("Pnl_Deposit");
    tap("Pnl_Vip/Btn_Close");
    expectNo("Pnl_Vip");
}
