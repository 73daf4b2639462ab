/*
 * Covers the guild building from both sides: a player without a guild joins or founds one, and a
 * leader handles members, settings, buildings and a game of covered prizes. The tours started with
 * `guildless` meet the list of guilds first, whereas the others land in a guild that exists. Names
 * repeated on a page are told apart by a parent's name or by `#` and a position.
 */
#include "player/Tour.h"

TOUR(guild, finding) {
    start({"guildless"});
    enterBuilding(BUILDING_GUILD);
    expectText("Lab_Page", "1/2");
    picture("list");
    tap("Btn_Right");
    expectText("Lab_Page", "2/2");
    tap("Btn_ApplyList");
    expect("没有申请任何帮派");

    tap("Button_45");
    type("TextField_Name", "2");
    picture("search", 2.2f);
    tap("Btn_Found");
    tap("Pnl_GangList@青云门");
    expect("青云直上");
    picture("details");
    tap("Btn_Close");
    tap("Btn_Apply");
    // Applying swaps the button for Btn_Cancel and cancelling swaps it back, so the second apply
    // works only if the first was withdrawn.
    tap("Btn_Cancel");
    tap("Btn_Apply");
    expect("Btn_Cancel");
    skipTime(60);
    expect("帮派青云门已经通过了你的加入请求!");
    tap("Btn_OK");
    expectText("Lab_MyJob", "帮众");
    // A plain member doesn't get the manage button that a leader uses below.
    expectNo("Btn_Manage");
    picture("as_member");

    tap("Btn_Quit");
    tap("Btn_OK");
    expect("你已退出帮派!");
    tap("Btn_OK");
    expectText("Lab_Page", "1/2");
    backToCity();
}

TOUR(guild, founding) {
    start({"guildless"});
    enterBuilding(BUILDING_GUILD);
    expectText("Lab_Page", "1/2");
    tap("Btn_Create");
    type("TextField_Name", "天下第一帮");
    tap("Btn_Modify");
    picture("emblems");
    tap("Btn_Emblem10");
    picture("founding");
    // The button that opened this panel has the same name, so the path picks the one inside
    // Img_Create.
    tap("Img_Create/Btn_Create");
    expectText("Lab_Member", "1/20");
    expectText("Lab_GangName", "天下第一帮");

    tap("groupHeadIcon");
    tap("Btn_Emblem7");
    expectNo("Img_Flag");
    tap("Btn_Manage");
    tap("解散帮派");
    tap("Btn_OK");
    expect("帮派已解散, 请加入其它帮派!");
    tap("Btn_OK");
    expectText("Lab_Page", "1/2");
    backToCity();
}

TOUR(guild, members) {
    start();
    enterBuilding(BUILDING_GUILD);
    expectText("Lab_MyJob", "帮主");
    picture("members");
    tap("Btn_Rank");
    expect("Pnl_Data@逍遥阁");
    tap("back");
    tap("Pnl_ManageList@帮众");
    picture("member");
    tap("Btn_Promote");
    expect("提升职位成功");
    tap("Btn_OK");
    tap("Pnl_ManageList@帮众");
    // The promotion above took the last of the 2 deputy places, so this one is refused and the
    // member can be expelled next.
    tap("Btn_Promote");
    expect("帮派只能有2个副帮主");
    tap("Btn_Out");
    tap("Btn_OK");
    expect("已将该成员逐出帮派");
    tap("Pnl_ManageList@帮众");
    tap("Btn_zhuanrang");
    tap("Btn_OK");
    expect("转让帮派成功");
    tap("Btn_OK");
    expectText("Lab_MyJob", "帮众");
    backToCity();
}

TOUR(guild, managing) {
    start();
    enterBuilding(BUILDING_GUILD);
    tap("Btn_Manage");
    tap("Button_178");
    expectText("Label_186", "11");
    tap("CheckBox_175_0");
    picture("settings");
    tap("保存设置");
    expect("保存设置成功!");
    tap("Btn_Approve");
    picture("applicants", 2.2f);
    tap("Btn_Accept#1");
    // Accepting the first of three leaves two rows, so there is no third; refusing the next one
    // leaves a single row.
    expectNo("Btn_Accept#3");
    tap("Btn_Refuse#1");
    expectNo("Btn_Accept#2");
    tap("Btn_Close");

    tap("Btn_Event");
    expect("加入了帮派");
    tap("Btn_Revise");
    type("TextField_Public_In", "今晚八点，聚义厅议事。");
    // Both notices are written before the one save; the page then shows the inner one.
    tap("Btn_Outside");
    type("TextField_Public_Out", "诚招副帮主一名");
    tap("Btn_Inside");
    picture("notice");
    tap("Btn_Save");
    expect("修改成功!");
    tap("Btn_Close");
    expectText("Lab_Public", "今晚八点，聚义厅议事。");
    picture("events", 2.2f);
    tap("Btn_Help");
    expect("审批申请");
    backToCity();
}

TOUR(guild, donating) {
    start();
    enterBuilding(BUILDING_GUILD);
    expectText("Lab_MyJob", "帮主");
    tap("Btn_Building");
    picture("buildings");
    tap("Btn_Up#1");
    expectText("Lab_Time", "5/5");
    tap("Img_Ordinary/Btn_Donate");
    expect("捐献成功");
    tap("Img_Special/Btn_Donate");
    // Two donations, one of each kind, bring 5 down to 3.
    expectText("Lab_Time", "3/5");
    expect("Img_Building/320");
    picture("donation", 2.2f);
    tap("Btn_Close");
    tap("Btn_Shop");
    expect("item_0");
    tap("back");
    expect("Btn_Up");
    backToCity();
}

TOUR(guild, drawing) {
    start();
    enterBuilding(BUILDING_GUILD);
    expectText("Lab_MyJob", "帮主");
    tap("Btn_Activity");
    picture("activities");
    tap("Btn_Enter");
    expectText("Lab_Count", "3/3");
    picture("boxes");
    tap("Btn_Dragon");
    expectText("Lab_Count", "2/3");
    picture("covering", 0.4f);
    // Lets the covering, pictured midway, finish before a cloud is tapped.
    pass(1);
    for (const char* cloud : {"Pnl_Item5/Btn_Cloud", "Pnl_Item1/Btn_Cloud"}) {
        tap(cloud);
        expectNo(cloud);
        pass(3);
        tapEmptySpace();  // the special prize comes in a popup
    }
    expectText("Lab_Gold", "20");
    picture("clouds");
    // A reset begins another round and costs one more of the 3 turns, so the record must then hold
    // two rounds.
    tap("Btn_Reset");
    expectText("Lab_Count", "1/3");
    pass(2.5f);
    tap("Btn_Record");
    expect("Img_Round#2");
    picture("history");
    backToCity();
}
