/*
 * Exercises the friends window and the chat: giving and collecting power, finding, adding and
 * deleting friends, answering requests, and talking in public and in private. A tour skips time
 * where another character has to act first.
 */
#include "player/Tour.h"
#include "ui/Screens.h"

TOUR(friends, gifts) {
    start({"set?power=50"});
    tap("btn_haoyou");
    expectText("Label_number_1", "0/20");
    picture("mine");
    tap("Player#1/Button_give");
    expect("赠送体力成功");
    tap("Player#1/Button_give");
    expect("一天只能赠送一次体力");
    tap("一键领取");
    expectText("Label_number_1", "6/20");
    tap("一键赠送");
    expect("一键赠送体力成功");
    picture("given");
    tap("一键领取");
    expect("没有体力可以领取");

    tap("Button_request");
    skipTime(15);  // the residents give back
    expect("Button_myfriend/dian");
    tap("Button_myfriend");
    tap("Player#2/Button_get");
    expectText("Label_number_1", "8/20");
    tap("Button_close");
    // The 50 at the start plus the 6 and the 2 collected make 58; the slash keeps the maximum out
    // of the check.
    expect("58/");
    backToCity();
}

TOUR(friends, adding) {
    start();
    tap("btn_haoyou");
    tap("添加好友");
    expectText("Label_number_2", "6/30");
    tap("Button_change");
    picture("recommended");
    tap("Button_search");
    expect("请输入好友名字");
    type("input_name_Edit", "无此人");
    tap("Button_search");
    expect("Image_tips");
    picture("nobody", 2.2f);
    type("input_name_Edit", "九天");
    tap("Button_search");
    expectNo("Image_tips");
    expect("九天玄音");
    tap("Panel_add/Button_add");
    expect("好友申请发送成功");
    tap("Button_back");
    expect("Button_change");

    // Gives the other side time to accept; the steps below need him in the friends list.
    skipTime(15);
    tap("Button_myfriend");
    tap("Button_di@九天玄音");
    picture("player", 2.2f);
    tap("Button_delete");
    tap("Btn_OK");
    expectNo("九天玄音");
    backToCity();
}

TOUR(friends, requests) {
    start();
    tap("btn_haoyou");
    tap("Button_request");
    expect("Player#3");
    picture("requests");
    // There are three requests. Refusing the first moves the others up, so no third row is left
    // and the next `Player#1` is somebody else.
    tap("Player#1/Button_refuse");
    expectNo("Player#3");
    tap("Player#1/Button_agree");
    expect("成功添加好友");
    tap("全部同意");
    expect("没有待处理的申请");
    tap("全部拒绝");
    expect("暂时没有好友请求");

    tap("Button_myfriend");
    skipTime(300);
    expect("Button_request/dian");
    tap("Button_request");
    expect("Panel_request");
    tap("全部拒绝");
    expect("没有待处理的申请");
    tap("添加好友");
    // The adding tour reads 6 after the same start; the two agreed to above make it 8, and the
    // refused ones add nothing.
    expectText("Label_number_2", "8/30");
    backToCity();
}

TOUR(friends, chat) {
    start();
    for (int line = 0; line < 8; ++line)
        skipTime(25);
    expect("Pnl_Notice");
    picture("notice", 6);
    tap("btn_liaotian");
    type("TextField_input_Edit", "大家好，初来乍到！");
    tap("Btn_Send");
    expect("我: 大家好，初来乍到！");
    picture("world");

    tap("Bangpai");
    expectText("Lab_toName", "同帮好友");
    // What was said in the world channel mustn't show up in the guild's.
    expectNo("初来乍到");
    tap(": ");
    picture("sender");
    tap("Btn_Jiahaoyou");
    tap(": ");
    tap("Btn_Sixin");
    skipTime(5);
    type("TextField_input_Edit", "久仰大名");
    tap("Btn_Send");
    expect("我: 久仰大名");
    picture("private");
    backToCity();
}

/// As the carnival opens the window: on a scene of its own.
TOUR(friends, scene) {
    start();
    Screens::enterFriends();
    expect("Player#1/Button_give");
    picture("window");
    tap("Button_close");
    // Closing has to bring the city back itself, as the window had a scene of its own.
    expectThat("the city", [this] { return isInCity(); });
}
