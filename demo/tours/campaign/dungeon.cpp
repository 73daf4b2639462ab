/*
 * Enters the daily dungeons, once to fight and once to sweep. Both tours end by reading the
 * activity's remaining times on its card, which shows that the visit was counted.
 */
#include "player/Tour.h"

TOUR(dungeon, fight) {
    start();
    enterBuilding(BUILDING_DUNGEONS);
    expect("Btn_Enter");
    picture("opened", 1);
    tap("Activity_2");
    tap("Activity_1");
    expect("Tips:与敌方阵容相同可降低难度！");
    picture("cards", 1);
    tap("Btn_Enter");
    expectText("Lab_Number", "-6");
    expectNo("Btn_Sweep");
    tap("Difficulty_1/Btn_Frame");
    pass(1);  // the heroes take their places
    tap("Btn_Challenge");
    fightUntil("img_dianjipingmu");
    tapEmptySpace();
    expectText("Activity_1/Lab_Times", "1/2");
    backToCity();
}

TOUR(dungeon, sweeps) {
    start({"set?level=20&vipLevel=1"});
    enterBuilding(BUILDING_DUNGEONS);
    tap("Activity_3");
    tap("Btn_Enter");
    expect("Difficulty_3/Img_Dense_fog");
    picture("difficulties");
    // Two sweeps use up the day's two times. The third has to buy one more, the 1/1 that
    // vipLevel=1 allows, and the tap after the loop meets the VIP offer instead.
    for (int sweep = 1; sweep <= 3; ++sweep) {
        tap("Difficulty_2/Btn_Sweep");
        if (sweep == 3) {
            expectText("Lab_Left_Times", "1/1");
            tap("Btn_Tips_Buy_OK");  // and the sweep follows by itself
        }
        expect("40000");
        pass(1);
        tapEmptySpace();
        // The old reward must be gone, or it would satisfy the next round's expect.
        expectNo("40000");
    }
    tap("Difficulty_2/Btn_Sweep");
    expect("增加购买至2次");
    picture("vip");
    tap("Btn_Vip_Cancel");
    tap("Btn_Close");
    expectText("Activity_3/Lab_Times", "0/2");
    backToCity();
}
