/*
 * Changes the line-up from the places that lead to it: the city, a dungeon and the tower's trial.
 * Other tours go through the talents, the rows and the tactics. Several of them leave a screen and
 * look again from elsewhere, to show that a change was kept and not merely drawn.
 */
#include "player/TowerSteps.h"

// The seasoned role: the protagonist in the middle, four companions in the corners.

TOUR(lineup, editing) {
    start();
    tap("btn_zhenxing");
    expectText("Lab_Hero_Count", "5/5");
    expectText("Lab_Addition", "6%血量");
    picture("field");
    // The tip is pictured while the button is held down, so release() comes after the picture.
    press("Btn_Skill2");
    expect("tipSkill");
    picture("skill");
    release();

    tap("Figure_41001");
    // Tapping a figure takes that hero off the field: five become four.
    expectText("Lab_Hero_Count", "4/5");
    tap("Btn_Combo");
    picture("combo");
    tap("Btn_Close_Combo");
    tap("Img_Pos_2");
    scrollTo("ScrollView_HeroList", "Card_41006");
    tap("Card_41006");
    expect("Figure_41006");
    // Dragged 150 to the right, the protagonist changes his place without leaving the field.
    dragBy("Figure_41099", {150, 0});
    picture("changed");
    tap("back");

    // Opened afresh, the screen must show the new hero and not the one taken off.
    tap("btn_zhenxing");
    expect("Figure_41006");
    expectNo("Figure_41001");
    backToCity();
}

TOUR(lineup, for_a_dungeon) {
    start();
    enterBuilding(BUILDING_DUNGEONS);
    tap("Activity_1");
    tap("Btn_Enter");
    tap("Difficulty_1/Btn_Frame");
    expect("Pnl_Activity_Hero_list");
    picture("dungeon");
    backToCity();
}

TOUR(lineup, for_the_trial) {
    start();
    tower::enterTrial(*this);
    tap("Target_1");
    tap("OpNode_3/Btn_Op_Challenge");
    expectText("Lab_Hero_Count", "5/5");
    tap("Figure_41099");
    expectText("Lab_Hero_Count", "4/5");
    picture("trial");
    backToCity();
}

TOUR(lineup, talents) {
    // One level short of the talent that opens at 26, so its lock can be seen.
    start({"set?level=25"});
    tap("btn_zhenxing");
    tap("Btn_Edit_Skill");
    expectText("Label_jinengming", "横扫千军");
    picture("ultimate");
    tap("CheckBox_beidong1-3/Pnl_click");
    expectText("CheckBox_beidong1-3/lab_jiesuodengji", "26级解锁");
    picture("locked");
    tap("CheckBox_aoyi2/Pnl_click");
    expectText("Label_jinengming", "山河动");
    tap("back");
    // The tip on the battlefield has to name the ultimate chosen a moment ago.
    press("Btn_Skill2");
    expect("山河动");
    release();
    backToCity();
}

TOUR(lineup, rows) {
    start();
    tap("btn_duiwu");
    tap("Button_zhenfa");
    expectText("Lab_Exp", "120/380");
    picture("row");

    tap("Btn_Item1");
    tap("LEFT_BTN#1");
    tap("RIGHT_BTN#2");
    expectText("Lab_getExp", "320");
    picture("picker");
    tap("Btn_Sure");
    tap("Btn_Close1");
    tap("Btn_Str");
    expectText("Lab_Exp", "220/380");

    tap("Btn_Auto");
    expectText("Lab_ValueUp1", "+20");
    picture("forecast", 1.4f);
    tap("Btn_Str");
    expectText("Lab_Front_Level", "15级");
    // The same 20 that was forecast before the button was tapped.
    expect("血量 +  20");
    picture("risen", 0.6f);
    expectText("Pnl_item4/Lab_ZhenLv", "一阶");
    backToCity();
}

TOUR(lineup, tactics) {
    start();
    tap("btn_zhenxing");
    tap("Btn_Zhenfa");
    tap("Btn_zhen7");
    expectText("Lab_CountMaterial", "14/30");
    picture("inactive");
    tap("Btn_zhen2");
    tap("Btn_Use");
    expectText("Lab_Count", "4.00% 防御");
    picture("used");
    tap("Btn_Refine");
    expect("法防 +  6.00%");
    picture("refined", 0.4f);
    expectText("Lab_quality", "当前品质:二阶");
    // Kept so that the formation screen can be compared with it: the two must agree on the power
    // after the refinement.
    const std::string power = textOf("Lab_Fc");
    tap("back");
    expectText("Lab_Addition", "6%防御");
    expectText("Lab_Fc", power);
    backToCity();
}
