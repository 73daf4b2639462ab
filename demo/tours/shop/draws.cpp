/*
 * Draws cards in the same building, once through each of two offers, and checks what the page
 * shows before and after. In both tours a countdown must stand on the offer after the player has
 * drawn and gone back.
 */
#include "player/CardDrawSteps.h"

// The offer starts out free, and Img_shouchou, there at first, must be gone after the draws.
TOUR(draws, gold) {
    start({"give?id=10062&amount=-999", "give?id=10062&amount=1"});
    enterBuilding(BUILDING_CARD_DRAW);
    expect("Img_shouchou");
    expectText("img_tiangang/Label_cost", "免费");
    picture("cards");

    tap("img_tiangang");
    expectText("Img_cost_shici_bg/Label_cost", "2590");
    picture("prices");
    tap("btn_kaiyici");
    expect("Img_jixu");
    picture("new-hero");
    watchCards(*this, "imgCard");
    expectText("imgCard/name", "哪吒");
    expectText("cardCount1", "(1/1)");
    picture("one");

    tap("btn_kaiyici");
    watchCards(*this, "imgCard");
    expect("jinbiyici");
    tap("btn_kaishici");
    watchCards(*this, "img_10");
    picture("ten");

    tap("back");
    expect("img_tiangang/lab_daojishi");
    expectNo("Img_shouchou");
    picture("waiting");
    backToCity();
}

TOUR(draws, silver) {
    start({"give?id=10063&amount=-999"});
    enterBuilding(BUILDING_CARD_DRAW);
    expectText("img_disha/Lab_cishu", "(5/5)");
    tap("img_disha");
    tap("btn_kaiyici");
    watchCards(*this, "imgCard");
    expectText("yinbiyici", "10000");
    picture("one");
    tap("back");
    expect("img_disha/lab_daojishi");
    // Lets the countdown pass; the label then shows the count again, one less for the one draw: 5
    // has become 4.
    skipTime(600);
    expectText("img_disha/Lab_cishu", "(4/5)");
    backToCity();
}
