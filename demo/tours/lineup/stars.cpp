/*
 * Lights stars on the star chart, breaks out to the next rank, and buys and sets stones for the
 * heroes of the camps. openStarSign() leads to the chart and openStarCamps() to the camps. Tours
 * that need a particular rank or level set it before opening either.
 */
#include "player/StarSteps.h"

// The seasoned role stands at the fifth star of 心宿; in the first camp two heroes have stones.

TOUR(stars, lighting) {
    start();
    openStarSign(*this);
    expectText("Lab_rank", "心宿");
    expectText("freeCount", "免费次数：3");
    press("Img_star6");
    expectText("tips/count", "+15");
    picture("chart");
    release();

    tap("Button_Onekey");
    expect("消耗25000银币直接点亮当前星宿");
    tap("Btn_OK");
    expect("Img_star5/Anichongpo");
    expect("UINewstarAtrrChange");
    picture("lit", 0.3f);
    // Uses up the three free turns counted above, after which the next one costs 2500.
    for (int i = 0; i < 3; ++i)
        tap("Button_zhanxing");
    expectText("Astrology_coin_count", "2500");
    tap("Button_zhanxing");
    picture("for_silver");
    backToCity();
}

TOUR(stars, breaking_out) {
    // Puts the role at a point where the chart goes no further without a breakthrough.
    start({R"(state?module=starSign {"role":{"sId":40}})"});
    openStarSign(*this);
    expectText("Lab_Tips", "升星需要突破至尾宿");
    picture("node");
    tap("Button_chongpo");
    expectText("Lab_rank", "尾宿");
    expect("Image_dianji");
    picture("new_rank");
    backToCity();
}

TOUR(stars, new_camp) {
    start({"set?level=50"});
    // Reaching 50 is celebrated first, and that has to be dealt with before the camps can be
    // opened.
    celebrateLevel(*this, 50);
    openStarCamps(*this);
    expect("BPanel_Hero_4/Image_New");
    picture("new_camp");
    tap("Button_Tip");
    expect("每座星盘对应五位英雄");
    backToCity();
}

TOUR(stars, first_stones) {
    start({"set?level=14"});
    openStarCamps(*this);
    tap("Button_Jewel");
    tap("Panel_Hero_3/Button_Hero");
    tap("Button_Buy");
    expect("土系星石");
    expect("45级开放");
    picture("first_stones");
    backToCity();
}

TOUR(stars, stones) {
    start();
    openStarCamps(*this);
    expectText("Label_Power_number_Max_1", "(最高990)");
    picture("camps");
    tap("Button_Right");
    expect("BPanel_Hero_5");
    picture("other_page", 1);
    tap("BPanel_Hero_5/Button_Astrolabe");
    tap("Button_Jewel");
    expect("70级开放!");
    picture("closed_camp");
    tap("Button_Left");
    tap("BPanel_Hero_1/Button_Astrolabe");
    tap("Button_Jewel");
    expectText("Label_Jewel_3", "无");
    picture("camp");

    tap("Panel_Hero_3/Button_Hero");
    expectText("Label_Jewel", "未镶嵌星石");
    picture("without_stone");
    tap("Button_Buy");
    tap("Stone_1/Button_Buy");
    // The hero had no stone, so the first one bought is set at once.
    expect("Stone_1/Image_Setting");
    tap("Stone_4/Button_Buy");
    // The second purchase takes its place, and the first can be set again.
    expect("Stone_1/Button_Set");
    picture("stones", 1.5f);
    tap("Button_Jewel_Water");
    tap("Stone_2/Button_Buy");
    tap("Button_Jewel_Earth");
    // Buying the water stone put that one in, so the earth stone offers its button and has to be
    // set by hand.
    tap("Stone_4/Button_Set");
    expect("Stone_4/Image_Setting");
    tap("back");
    expectText("Label_Jewel", "厚土天珠");
    picture("with_stone");
    tap("Button_Close");
    // The camp's own list must follow what was set in the hero's window.
    expectText("Label_Jewel_3", "厚土天珠");
    backToCity();
}
