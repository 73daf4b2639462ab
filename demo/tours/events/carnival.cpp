/*
 * Visits the carnival's days, tasks and packs, then the timed activities, which a level and a boss
 * countdown given to start put into a known state.
 */
#include "player/Tour.h"
#include "ui/Screens.h"

TOUR(carnival, days) {
    start();
    tap("btn_kuanghuan");
    expect("第3天登录");
    picture("today");
    tap("Btn_Day5");
    expect("活动未开启");
    tap("Btn_Day1");
    tap("Btn_Label2");
    tap("Btn_Get@通关第一章第2关");
    expect("PopReward");
    pass(2);
    tapEmptySpace();
    // The same row is looked up again by its words: the claimed flag has to stand where the button
    // was.
    expect("Img_GetFlag@通关第一章第2关");
    picture("tasks");

    tap("Btn_Label4");
    picture("pack");
    tap("Btn_Buy");
    expect("购买成功");
    expectText("Lab_Limit2", "2");
    picture("pack_bought", 2.5f);
    backToCity();
}

TOUR(carnival, timed_activities) {
    start({"set?level=6", "boss?open=0&seconds=600"});
    Screens::enterMarvellousActive();  // no button leads there
    expect("剩余时间：");
    picture("timed");
    tap("Mode_4/Pnl_NotOpen");
    expect("9级开放#2");  // on the card, and as a toast
    tap("Mode_2/Btn_anniu");
    expect("Activity_1");
    backToCity();
}
