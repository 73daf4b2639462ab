/*
 * Plays through the limited hero event twice, from the city and back. The first tour draws cards
 * until the score earns a box, then claims one; the second starts in another round with the
 * ten-card draw. Many checks build on what the taps before them spent or won.
 */
#include "player/CardDrawSteps.h"

TOUR(limited, heroes) {
    start();
    expect("btn_xianshishenjiang/Img_redDot");
    tap("btn_xianshishenjiang");
    expectText("Lab_myRank", "未上榜");
    expect("Img_Free");
    picture("event");

    tap("Btn_help");
    expect("积分宝箱");
    picture("rules");
    tap("Btn_Close");
    tap("Btn_box_2");
    expectText("Label_number", "100");
    picture("box");
    tapEmptySpace();

    tap("Btn_one");
    watchCards(*this, "imgCard");
    expectText("jinbiyici", "200");
    tap("btn_kaishici");
    watchCards(*this, "img_10");
    picture("cards");
    tap("back");
    expectText("Lab_myScore", "110");
    // The score is now past the 100 read from this box's popup.
    expect("Btn_box_2_Ani");

    tap("Btn_box_1");
    expect("中级经验丹");
    pass(2);
    tapEmptySpace();
    expectNo("Btn_box_1_Ani");
    picture("score");
    backToCity();
}

TOUR(limited, boxes) {
    start({"limited?round=2"});
    tap("btn_xianshishenjiang");
    expect("必得万能碎片宝箱");
    tap("Btn_ten");
    expect("Lab_Item10");
    expect("Btn_Once/Img_Free");
    picture("ten");
    tap("Btn_Once");
    expect("Pnl_Once/Lab_Item1");
    expectText("Btn_Once/Lab_GoldCost", "200");
    picture("one");
    tap("back");
    expectText("Lab_gold", "48200");
    backToCity();
}
