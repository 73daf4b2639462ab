/*
 * Walks the campaign as three players: a fresh one who meets the locks, one at the last chapter,
 * and one who sweeps a stage until the day's tries run out. Each tour starts its own player, goes
 * from the city to the map and a chapter's page, and returns to the city.
 */
#include "player/Tour.h"

namespace {

/// From the city to the barriers of the first chapter.
void openFirstChapter(Tour& tour) {
    tour.enterBuilding(BUILDING_CAMPAIGN);
    tour.tap("Btn_1");
    tour.pass(1);
    tour.tapOver("Chapter_10001");
    tour.expectText("Lab_Barrier_Name", "1-1 村口");
}

}  // namespace

TOUR(campaign, newcomer) {
    startFresh();
    enterBuilding(BUILDING_CAMPAIGN);
    expect("Chapter_10001");
    picture("map", 1);
    tapOver("Chapter_10002");
    // Gives a page time to open; without the wait, expectNo would be met before anything could
    // have appeared.
    pass(0.2f);
    expectNo("Btn_Fight");
    tapOver("Chapter_10001");
    expectText("Lab_Barrier_Name", "1-1 村口");
    picture("barriers");
    tap("Btn_Hard");
    expect("通关上一个难度后开放");
    tap("Btn_Sweep1");
    expect("3星通关开启扫荡");
    tap("Barrier_101002");
    expectNo("Btn_Fight");
    tap("Btn_Box_2");
    expectText("AtlasLab_Num3", "15");
    picture("box-preview", 2.2f);
    tapEmptySpace();
    tap("Btn_Back");
    expect("Chapter_10001");
    backToCity();
}

TOUR(campaign, lastStage) {
    start();
    enterBuilding(BUILDING_CAMPAIGN);
    expect("Chapter_10006");
    picture("map-end", 1.2f);
    tapOver("Chapter_10006");
    tap("Btn_Hard");
    expectText("Lab_Barrier_Name", "6-8 不灭战魂");
    picture("hard");
    tap("Btn_Normal");
    expectText("Lab_Barrier_Name", "6-5 战神冢");
    tap("Btn_Box_1");
    expect("中级经验丹");
    pass(1);
    tapEmptySpace();
    tap("Btn_Box_1");
    expect("已领取");
    backToCity();
}

TOUR(campaign, sweeps) {
    // The order matters: taking 999 clears the tickets, so the one given next is all he has.
    start({"give?id=10010&amount=-999", "give?id=10010&amount=1", "set?gold=100"});
    openFirstChapter(*this);
    tap("Btn_Sweep1");
    expect("Btn_Continue");
    expectText("Lab_Energy", "0");
    picture("sweep-one", 1.4f);
    tap("Btn_Close");
    expectText("Lab_DayCount", "9/10");

    tap("Btn_Sweep10");
    // The single sweep used the only ticket and one of ten tries, so nine remain, at one gold
    // each.
    expect("扫荡券不足，是否花费9金币扫荡9次？");
    tap("Btn_OK");
    expect("ScrollView_Settlement");
    expectNo("Btn_Close");
    expect("Btn_Continue");
    picture("sweep-ten", 1);
    tap("Btn_Continue");
    expectText("Lab_Cost", "20");
    picture("reset");
    tap("Btn_Tips_Buy_OK");
    tap("Btn_Close");
    expectText("Lab_DayCount", "10/10");
    expectText("Lab_Power", "6/60");
    backToCity();
}
