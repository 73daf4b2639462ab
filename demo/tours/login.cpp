/*
 * Goes from the logo to the city as a newcomer, comes back as a returning player, and looks at the
 * account panels. The newcomer meets a closed server first and then creates a role on an open one.
 */
#include "core/login/screens/LayerLogin.h"
#include "engine/ui/Widget.h"
#include "player/Tour.h"

TOUR(login, newcomer) {
    startAtLogo();
    picture("logo");
    expect("Button_guanbi");
    expect("欢迎来到这片江湖");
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
    // The role made by startFresh() has to survive the restart and lead into the city with no
    // further taps.
    restart();
    expect("b7_title");
}

// No button leads to the panels of the game's own accounts: a build that has them opens the first one.
LONG_TOUR(login, accounts) {
    // Has to be set before the start, so that the login stays on its button.
    phone().refusesLogin = true;
    startAtLogo();
    expect("Btn_login_SDK");
    picture("store-login", 1);

    auto* root = static_cast<engine::Widget*>(need("Btn_login_SDK").getParent());
    // The casts aren't checked: the button must be a child of the root widget, and that one a
    // child of the login layer.
    auto* login = static_cast<LayerLogin*>(root->getParent());
    need("Btn_login_SDK").setVisible(false);
    const auto open = [&](const char* panel) { login->showPanel(root->need<engine::Widget>(panel)); };

    open("Panel_denglu");
    picture("login");
    tap("Button_FastReg");
    picture("registration");
    tap("Button_RegBack");
    tap("Button_ModPwd");
    picture("new-password");

    open("Panel_youkedenglutips");
    // Sets the countdown to one second, which the label shows as 1S.
    login->downTime(1);
    expectText("Label_TryCntDown", "游客帐号登陆中....1S");
    picture("guest");
    tap("Label_TipsActTry");
    expect("Button_Act");
    picture("activation");
}
