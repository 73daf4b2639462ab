/*
 * Scrolls and filters the backpack, sells a stack down to nothing and uses items from it. The
 * counts are set up by taking most of a stack away at the start, which makes the numbers on screen
 * small enough to follow to the end.
 */
#include "player/Tour.h"

TOUR(backpack, browsing) {
    start();
    tap("btn_beibao");
    picture("all", 1);
    dragBy("List_tool", {0, 300});
    picture("scrolled");
    tap("Cb_patch");
    expect("Lab_name");
    expectNo("Tool_10014");
    picture("chips", 1);
    backToCity();
}

TOUR(backpack, selling) {
    start({"set?coin=0", "give?id=12013&amount=-197"});
    tap("btn_beibao");
    tap("Cb_equ");
    scrollTo("List_tool", "Tool_12013");
    tap("Tool_12013");
    expect("拥有3个");
    expectNo("Btn_use");
    tap("Btn_sell");
    expectText("Lab_Pnum_totle", "400");
    tap("Btn_Max");
    // All three at 400 each.
    expectText("Lab_Pnum_totle", "1200");
    picture("sell");
    // Closing the window sells nothing, so the next sale still starts from three.
    tap("Btn_close");
    tap("Btn_sell");
    tap("Btn_makesure");
    expect("拥有2个");
    tap("Btn_sell");
    tap("Btn_makesure");
    expect("拥有1个");

    // The last one is asked about separately, unlike the two sales before it.
    tap("Btn_sell");
    expect("是否出售该道具？");
    tap("Btn_OK");
    expectNo("天外陨铁");
    // Three single sales of 400, on top of a purse that started at 0.
    expect("1200");
    backToCity();
}

TOUR(backpack, using) {
    start({"give?id=13002&amount=-197"});
    tap("btn_beibao");
    tap("Cb_item");
    scrollTo("List_tool", "Tool_10020");
    tap("Tool_10020");
    tap("Btn_use");
    picture("use");
    tap("Btn_makesure");
    expect("拥有199个");

    tap("Cb_all");
    scrollTo("List_tool", "Tool_13002");
    tap("Tool_13002");
    tap("Btn_use");
    tap("Btn_makesure");
    expect("拥有2个");
    picture("chest", 2);
    backToCity();
}
