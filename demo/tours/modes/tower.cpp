#include "modes/tower/climb/LayerTrailRanking.h"
#include "player/TowerSteps.h"

using namespace tower;

TOUR(tower, climb) {
    start();
    enterChooser(*this);
    expect("Btn_Enter_Trail");
    picture("chooser");
    tap("Btn_Help");
    expect("从第一层起逐层挑战");
    tap("Btn_Close");
    tap("Btn_Enter_Tower");
    expectText("Lab_Max_Floor", "12");
    picture("floors");

    tap("Btn_Box");
    expect("青铜宝箱");
    picture("floor-reward");
    tapEmptySpace();
    tap("Btn_Tower_Reward");
    expect("RewardPreviewNode");
    picture("rewards");
    tap("Btn_Close");
    tap("Btn_Tower_Ranking");
    expect("RankNode");
    picture("ranking");
    tap("Pnl_Head#1");
    picture("line-up");
    tap("Button_close");
    tap("Btn_Close");

    tap("Target_10");
    fight(*this);
    expectText("Lab_Exp", "320");
    expectNo("Target_9");
    picture("next-floor", 1.2f);
    backToCity();
}

TOUR(tower, sweep) {
    start({R"(state?module=tower {"role": {"cleared": 8, "top": 10}})"});
    enterTower(*this);
    tap("Btn_Tower_Sweep");
    expectText("Lab_Time", "00:01:00");
    picture("sweep");
    tap("Btn_Sweep_OK");
    expect("Lab_time_2");
    tap("Target_9");
    expect("扫荡中，无法手动挑战");
    picture("sweeping");
    tap("back");
    expect("Img_Sweep_State");
    picture("badge", 2);
    tap("Btn_Enter_Tower");
    pass(60);
    expectText("Lab_Settlement_Coin", "5400");
    picture("swept");
    tap("Btn_Sweep_Settlement_Close");
    expect("Target_11");

    tap("Btn_Tower_Reset");
    expect("重置后返回第一关，是否确认？");
    tap("Btn_OK");
    expectText("Lab_Exp", "120");
    backToCity();
}

TOUR(tower, reset) {
    start({R"(state?module=tower {"role": {"cleared": 10, "top": 10}, "today": {"freeResets": 1}})",
           "set?vipLevel=4"});
    enterTower(*this);
    tap("Btn_Tower_Reset");
    expectText("Lab_Cost", "50");
    picture("price");
    tap("Btn_Tips_Buy_OK");
    expect("Target_1");
    backToCity();
}

TOUR(tower, limits) {
    start({R"(state?module=tower {"role": {"cleared": 10, "top": 10}, "today": {"freeResets": 1}})",
           "set?vipLevel=0&towerNum=1"});
    enterTower(*this);
    tap("Btn_Tower_Reset");
    expect("今日爬塔重置次数已用完");
    picture("vip");
    backToCity();
}

TOUR(trial, locked) {
    start({"hero?template=41099&level=9"});
    enterChooser(*this);
    expect("Img_Level");
    tap("Btn_Enter_Trail");
    expect("12级");
    picture("chooser");
    backToCity();
}

// No button of the trial leads to its ranking.
TOUR(trial, ranking) {
    start({R"(state?module=trial {"role": {"top": 25}})"});
    enterTrial(*this);
    expect("Target_1");
    show(LayerTrailRanking::create(TOWER_TRAIL));
    expectText("Lab_Ranking", "1");
    expectText("Lab_Top#1", "25层");
    picture("ranking");
    tap("Btn_Close");
    backToCity();
}

TOUR(trial, battle) {
    start();
    enterTrial(*this);
    expectText("Lab_Trail_Star", "0");
    picture("floors");
    tap("Target_1");
    tap("OpNode_2/Img_Face");
    expect("Pnl_LineUp");
    picture("opponents");
    tap("OpNode_3/Btn_Op_Challenge");
    fight(*this);

    expectText("Lab_Star", "6");
    tap("Btn_Buff_Card#1");
    expectText("Lab_Star", "4");
    picture("offer");
    tap("BuffNode_9055/Btn_Buff_Card");
    expect("TrailHeroNode");
    picture("wounded");
    tap("Btn_Hero#1");
    expectText("Lab_Star", "2");
    tap("Btn_Close");

    press("Btn_Buff");
    expect("Lab_Bonus_Value");
    picture("bonuses", 1.2f);
    release();
    tap("Target_2");
    expect("OpNode_1");
    backToCity();
}

TOUR(trial, treasure) {
    start({R"(state?module=trial {"today": {"cleared": 2}})", "set?gold=100"});
    enterTrial(*this);
    tap("Btn_Store");
    expectNo("Btn_Buff");
    tap("back");
    expect("Target_3");
    picture("chest");
    tap("Target_3");
    expect("洗炼石");
    picture("reward", 1);
    tapEmptySpace();

    tap("Btn_Open");
    picture("spinning", 0.6f);
    expectText("Lab_Gold", "90");
    expect("PopRewardContinue");
    tapEmptySpace();
    expectText("Lab_Cost", "20");
    expect("Img_Opened");
    picture("wheel");
    tap("Btn_Refresh");
    expectText("Lab_LeftRefreshTimes", "剩余次数：1");
    expectText("Lab_Cost", "10");
    expectNo("Img_Opened");
    tap("Btn_Close");
    tap("Target_4");
    expect("OpNode_1");
    backToCity();
}
