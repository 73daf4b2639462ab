/*
 * Walks through the maze and meets its events: treasure, enemies, a boss and offers. The events
 * are lined up in start(), and each walk with Pnl_go leads to the next one. Rewards cover the
 * road, so they are tapped away before walking on.
 */
#include "player/Tour.h"

namespace {

// The greeting has to be tapped away, or it would stand before the road.
void enterMaze(Tour& tour) {
    tour.enterBuilding(BUILDING_MAZE);
    tour.expect("这里便是幻境么？");
    tour.tap("Img_talkBg");
}

void tapRewardsAway(Tour& tour) {
    // Needed first: without it the check below would hold before the window had even appeared.
    tour.expect("PopReward");
    tour.expectThat("the rewards have gone", [&] {
        // The check does the tapping itself. It taps near the left edge while the window is up and
        // then looks again, so a repeated check taps once more if the window is still there.
        if (tour.sees("PopReward")) tour.player().tap(engine::Vec2{20, 360});
        return !tour.sees("PopReward");
    });
}

}  // namespace

TOUR(maze, treasure) {
    start({"maze?event=201"});
    enterMaze(*this);
    picture("road", 1.5f);
    press("Map_2");
    expect("沧海遗图");
    picture("map");
    release();

    tap("Pnl_go");
    expect("华佗");
    picture("talk", 0.45f);
    expect("藏宝图");
    picture("reward", 1);
    tapRewardsAway(*this);
    expect("Btn_box");
    picture("box", 1);
    tapOver("Btn_box");
    expect("Img_card10_0");
    picture("prizes");
    pass(4);
    tap("Img_card3");
    // One free card is used and two are left.
    expectText("Pnl_free/Lab_num", "2");
    tap("Btn_close");
    picture("leaving-early");
    // Declines to leave, so the remaining cards can still be turned.
    tap("Btn_quxiao");
    tap("Img_card4");
    tap("Img_card9");
    // Cards 4 and 9 used up the free turns, so the next card costs 10 gold, and the one after it
    // 20.
    expectText("Pnl_gold/Lab_num", "10");
    tap("Img_card6");
    expectText("Pnl_gold/Lab_num", "20");
    picture("cards");
    tap("Btn_close");
    expect("Pnl_go");
    backToCity();
}

TOUR(maze, enemies) {
    start({"maze?event=101", "maze?event=102"});
    enterMaze(*this);
    tap("Pnl_go");
    expect("Img_qiangdi");
    picture("banner", 0.8f);
    expect("挑战");
    picture("encounter", 1.5f);
    // The first enemy is avoided and only the second is fought, which is why two events are lined
    // up.
    tap("Btn_fight2");
    expect("算你识相");
    tap("Pnl_go");
    tap("Btn_fight1");
    fightUntil("PopReward");
    tapRewardsAway(*this);
    expect("Pnl_go");
    backToCity();
}

TOUR(maze, boss) {
    start({"maze?event=301"});
    enterMaze(*this);
    tap("Pnl_go");
    expect("Img_boss");
    picture("banner", 0.8f);
    fightUntil("PopReward");
    tapRewardsAway(*this);
    backToCity();
}

TOUR(maze, offer) {
    start({"maze?event=401", "maze?event=403"});
    enterMaze(*this);
    tap("Pnl_go");
    expectText("Lab_coinNum", "60");
    tapOver("back");  // the bar lies under the offer
    picture("item");
    tap("Btn_wait");
    picture("waiting", 1.5f);
    // An offer put off stays behind this icon, which goes away once it is bought.
    tap("UIxianshiIcon");
    tap("Btn_buy");
    expect("获得：5个高级经验丹");
    expectNo("UIxianshiIcon");
    tap("Pnl_go");
    expectText("Lab_coinNum", "980");
    picture("hero");
    tap("Btn_buy");
    expect("资质");
    backToCity();
}
