/*
 * Signs for the day, then makes up for a missed one.
 */
#include "player/Tour.h"

TOUR(windows, sign) {
    start({"set?gold=100&vipLevel=0"});
    tap("btn_qiandao");
    expectText("sign_count", "8");
    picture("month", 1);
    tap("icon9");
    expectText("sign_count", "9");
    pass(2);
    tapEmptySpace();
    // A second tap on the same day only explains the VIP reward.
    tap("icon9");
    expect("VIP5可补领VIP奖励");

    tap("icon8");
    expect("是否花费20金币进行补签");
    tap("Btn_OK");
    expectText("lab_jinbi2", "80");
    // Making up adds one to the nine and costs 20 of the 100 gold.
    expectText("sign_count", "10");
    pass(2);
    tapEmptySpace();
    picture("signed");
    tap("Button_Help");
    expect("VIP加赠");
    backToCity();
}
