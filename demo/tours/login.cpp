#include "player/Tour.h"

TOUR(login, newcomer) {
    startAtLogo();
    picture("logo");
    expect("Button_guanbi");
    picture("notice", 1);
    tap("Button_guanbi");
    picture("server");

    tap("Btn_Zone");
    expect("推荐服务器");
    picture("server-list");
    tap("001区-010区");
    tap("桃花渡口");
    tap("Btn_Enter");
    expect("Btn_OK");
    picture("closed-server");
    tap("Btn_OK");

    tap("Btn_Zone");
    tap("011区-020区");
    tap("Pnl_Zone_List/初入江湖");
    tap("Btn_Enter");
    expect("Btn_go");
    picture("new-role", 2);
    tap("Button_female");
    tap("Btn_roll");
    picture("new-heroine");
    tap("Btn_go");
    expect("b7_title");
    picture("first-city", 2);
}

TOUR(login, returning) {
    startFresh();
    restart();
    expect("b7_title");
}
