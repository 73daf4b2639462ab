/*
 * Takes the player through the market building, first its prize boxes and then its shops. The
 * single draws go from the free one to the key and on to gold, so their order decides which price
 * the button shows.
 */
#include "player/Tour.h"

TOUR(market, box) {
    // Taking 999 before giving one leaves a single key, which the 1/1 below counts on.
    start({"give?id=10052&amount=-999", "give?id=10052&amount=1"});
    enterBuilding(BUILDING_MARKET);
    expect("Img_Free");
    control("dice?seed=7");  // no ticket among the first prizes
    picture("box");

    tap("Btn_Once");
    expect("Pnl_Once/Lab_Item1");
    expectText("Btn_Once/Lab_KeyCost", "1/1");
    picture("one", 1);
    tap("Btn_Once");
    expectText("Btn_Once/Lab_GoldCost", "50");
    tap("Btn_Tenth");
    expect("Lab_Item10");
    picture("ten");
    tap("back");

    tap("Btn_Exchange");
    picture("exchange");
    tap("item_0/Btn_Item");
    tap("Btn_Buy");
    expect("道具购买成功!");
    tap("Btn_Close");
    expectNo("Img_Bg");
    backToCity();
}

TOUR(market, shops) {
    start({"set?bangpaiId=1"});
    enterBuilding(BUILDING_MARKET);
    tap("Btn_zahuo");
    tap("Btn_Item@回气散");
    picture("confirmation");
    tap("Btn_Buy");
    expect("道具购买成功!");
    expect("item_0/Img_SellOut");
    picture("grocery", 2.5f);

    tap("Btn_Refresh");
    expect("刷新成功!");
    expectNo("Img_SellOut");
    expectText("Lab_Count", "3");
    expectText("Lab_Cost", "50");

    // Each word completes a button's name and also names the picture.
    for (const char* shop : {"rongyu", "jifen", "shengwang"}) {
        tap(std::string("Btn_") + shop);
        expect("Img_di2");
        expectText("Lab_Cost", "10");
        picture(shop, 2);
    }
    backToCity();
}
