/*
 * Plays the world boss from the city, once while it is open and once after it has closed. The
 * strings given to start prepare the server, and the later checks rest on them: killed=1 leaves
 * BOSS1 beaten and BOSS2 next in turn, while damage=10000 returns as the figure in the ranking.
 */
#include "player/Tour.h"

TOUR(boss, fight) {
    start({"boss?killed=1&hp=500"});
    enterBuilding(BUILDING_WORLD_BOSS);
    expectText("Lab_MyRank", "未上榜");
    picture("open");
    tap("Pnl_BOSS1");
    expect("该BOSS已被击杀");
    tap("Pnl_BOSS3");
    expect("请先击杀上一个BOSS");
    tap("Btn_Inspire");
    tap("Btn_OK");
    expectText("Lab_AddDamage", "伤害加成10%");
    tap("Pnl_BOSS2");
    fightUntil("Panel_cankao");
    picture("battle", 0.3f);
    fightUntil("撼山熊罴被击杀");
    // The boss began with hp=500, and all of it falls to this player.
    expectText("Lab_Damage4", "500");
    picture("killed");
    tap("Pnl_BOSS3");
    expect("挑战冷却中");
    tap("Btn_Refresh");
    expectNo("Pnl_Reflush");
    backToCity();
}

TOUR(boss, rewards) {
    start({"boss?open=0&damage=10000"});
    enterBuilding(BUILDING_WORLD_BOSS);
    expect("Btn_Reward1/Img_dot");
    picture("closed");
    tap("Btn_LastRank");
    expectText("Lab_Damage1", "10000");
    picture("ranking");
    tap("Btn_Close1");
    tap("Btn_Reward1");
    tap("Btn_Get#1");
    expect("中级经验丹");
    pass(1.5f);
    tapEmptySpace();
    expect("Img_GettedFlag");
    picture("rewards");
    tap("Btn_Quick");
    expect("领取奖励成功");
    expectNo("Btn_Reward1/Img_dot");
    tap("Btn_Close2");
    tap("Btn_Rule1");
    expect("讨伐首领");
    backToCity();
}
