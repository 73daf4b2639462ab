// The city's windows: tasks, mail, the sign-in, the profile and the leaderboards.

#include "player/Tour.h"

TOUR(windows, tasks) {
    start({"set?gold=1000"});
    tap("btn_renwu");
    expect("Task_106/Image_lingjiangli");
    picture("daily");
    // The task's button leads to a place where things are sold; one purchase fulfils the task, so
    // it reads 1/1 afterwards.
    tap("Task_103/Button_qianwang");
    tap("Btn_Buy");
    tap("Btn_Close");

    tap("btn_renwu");
    expectText("Task_103/Label_jindukuohao1", "(1/1)");
    tap("Task_103");
    expectNo("Task_103");
    picture("reward", 2);
    tapEmptySpace();

    tap("Image_chengjiu_2");
    expect("初试身手");
    expectNo("剿灭山贼");
    picture("achievements");
    // Achievements come in a chain: 剿灭山贼 shows up once the reward of this one is taken.
    tap("Task_1");
    expect("剿灭山贼");
    backToCity();
}

TOUR(windows, mail) {
    // From a balance of 0, the 100 read later is what the opened mail alone brought.
    start({"set?gold=0"});
    tap("btn_youjian");
    expect("Button_youjianjichu");
    picture("mails");
    scrollTo("List_Mails", "欢迎来到江湖");
    tap("Button_youjianjichu@欢迎来到江湖");
    picture("mail");
    tap("Button_lingqu");
    expectText("lab_jinbi2", "100");
    pass(2);
    tapEmptySpace();
    tap("Btn_delete");
    expect("邮件删除成功");
    expectNo("欢迎来到江湖");

    // The attachments are taken first, so that deleting in bulk can empty the list down to 0/100.
    tap("Button_yijianlingqu");
    expectNo("Image_fujian");
    pass(2);
    tapEmptySpace();
    tap("Button_yijianshanchu");
    expectText("Label_shuliang", "0/100");
    picture("no-mail", 2.2f);
    backToCity();
}

TOUR(windows, sign) {
    start({"set?gold=100&vipLevel=0"});
    tap("btn_qiandao");
    expectText("sign_count", "8");
    picture("month", 1);
    tap("icon9");
    expectText("sign_count", "9");
    pass(2);
    tapEmptySpace();
    // This day is signed already; with VIP level 0 a second tap just tells from which level the
    // extra reward can be had.
    tap("icon9");
    expect("VIP5可补领VIP奖励");

    // Making up a missed day costs 20, so 100 gold falls to 80 and the count goes from 9 to 10.
    tap("icon8");
    expect("是否花费20金币进行补签");
    tap("Btn_OK");
    expectText("lab_jinbi2", "80");
    expectText("sign_count", "10");
    pass(2);
    tapEmptySpace();
    picture("signed");
    tap("Button_Help");
    expect("VIP加赠");
    backToCity();
}

TOUR(windows, profile) {
    start({"set?gold=150&power=100"});
    tap("btn_playerInfo");
    expect("Lab_PowerTime");
    expect("Lab_EnergyFull");
    picture("card");
    tap("Btn_Change");
    tap("Btn_Dice");
    picture("rename");
    type("TF_Name_Edit", "独孤求败");
    tap("Btn_Sure");
    // The new name has to reach both labels that show it, and the change costs 100 of the 150
    // gold.
    expectText("Lab_Name", "独孤求败");
    expectText("lab_nicheng", "独孤求败");
    expectText("lab_jinbi2", "50");

    tap("Btn_GM");
    picture("customer-service", 2.2f);
    tap("Button_guanbi");
    tap("Btn_Set");
    picture("settings");
    type("TF_Input_Edit", "Jianghu");
    tap("Btn_Exchange");
    // The code brings 88 gold on top of the 50 left.
    expectText("lab_jinbi2", "138");
    picture("gift", 2);
    backToCity();
}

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
