/*
 * Looks through the rankings for levels, arena and guilds, and opens another player's card from
 * one of them.
 */
#include "player/Tour.h"

TOUR(windows, ranking) {
    start();
    tap("btn_paihang");
    expectText("Lab_MyValue", "60");
    picture("levels");
    tap("Btn_RankTop2");
    tap("Pnl_Data#2");
    picture("player");
    tap("Button_close");
    tap("Btn_RankTop3");
    expectText("Lab_MyRank", "13");
    dragBy("TableView_pnl", {0, 300});
    picture("arena");
    tap("Btn_RankTop4");
    picture("guilds");
    expect("逍遥阁");
    backToCity();
}
