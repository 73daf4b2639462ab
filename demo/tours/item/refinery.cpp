/*
 * Melts materials in the refinery and buys in its two shops, one for each of its pages.
 */
#include "player/Tour.h"

TOUR(refinery, melting) {
    start();
    enterBuilding(BUILDING_REFINERY);
    tap("Button_Refining");
    expect("还未放入炼化材料");
    for (const char* entry : {"BaGua0", "BaGua0", "BaGua1", "BaGua7"})
        tap(entry);
    // BaGua0 was tapped twice, so its slot counts 2 while the other two hold different materials.
    expectText("Image_Item_1/LuMateril", "2");
    hold("BaGua2", 1.5f);
    // Tapping a filled slot empties it again, which undoes the hold above.
    tap("Image_Item_3/LuMateril");
    expectNo("Image_Item_3/LuMateril");
    picture("materials");
    tap("Button_Refining");
    expectText("Label_amount", "0");
    picture("fire", 0.3f);
    expectNo("LuMateril");

    tap("jiugong");
    tap("JiuGong0");
    picture("chips");
    backToCity();
}

TOUR(refinery, shops) {
    // Together these leave a single 10005, however many there were before. The refresh then uses
    // it up: the amount reads 0 and a cost of 20 appears.
    start({"give?id=10005&amount=-999", "give?id=10005&amount=1"});
    enterBuilding(BUILDING_REFINERY);
    tap("Button_Shop_1");
    tap("Btn_Item@淬火石");
    picture("confirmation");
    tap("Btn_Buy");
    expect("道具购买成功!");
    expect("item_0/Img_SellOut");
    picture("bagua_shop", 2.5f);
    tap("Btn_Refresh");
    expectNo("Img_SellOut");
    expectText("Lab_Amount", "0");
    expectText("Lab_Cost", "20");
    tap("Btn_Close");

    tap("jiugong");
    tap("Button_Shop_2");
    expect("万能碎片");
    picture("jiugong_shop");
    backToCity();
}
