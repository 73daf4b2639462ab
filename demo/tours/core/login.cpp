/*
 * Goes through everything before the first city: notice, server list, role creation, login panels
 * and the update screen. The first two tours play it by touch. The others reach what no touch
 * opens by calling LayerLogin and LayerUpgrade directly or by showing a layer themselves, then
 * picture each state.
 */
#include "core/login/screens/LayerLogin.h"
#include "core/login/screens/LayerRoleSelect.h"
#include "core/update/LayerUpgrade.h"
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
    // The role made by startFresh is kept, so this second start must reach the city without
    // creating one.
    restart();
    expect("b7_title");
}

// No button leads to the panels of the game's own accounts: a build that has them opens the first one.
LONG_TOUR(login, accounts) {
    // Set before the start, so that the login is refused and the screen stays at its button.
    phone().refusesLogin = true;
    startAtLogo();
    expect("Btn_login_SDK");
    picture("store-login", 1);

    // The casts aren't checked at run time: the button has to sit directly in the root widget, and
    // that directly in LayerLogin.
    auto* root = static_cast<engine::Widget*>(need("Btn_login_SDK").getParent());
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
    // Sets the countdown by hand, so the text is known to read 1S.
    login->downTime(1);
    expectText("Label_TryCntDown", "游客帐号登陆中....1S");
    picture("guest");
    tap("Label_TipsActTry");
    expect("Button_Act");
    picture("activation");
}

LONG_TOUR(login, knownAccount) {
    phone().refusesLogin = true;
    startAtLogo();
    auto* root = static_cast<engine::Widget*>(need("Btn_login_SDK").getParent());
    auto* login = static_cast<LayerLogin*>(root->getParent());
    need("Btn_login_SDK").setVisible(false);
    login->showPanel(root->need<engine::Widget>("Panel_zhanghaodenglutips"));
    login->downTime(1);
    expect("登陆中....1S");
    picture("notice", 1);
}

// The demo's web service has no update to offer: the screen is told what a download would tell it.
LONG_TOUR(login, update) {
    phone().refusesLogin = true;
    startAtLogo();
    need("Btn_login_SDK").setVisible(false);
    auto* screen = LayerUpgrade::create();
    show(screen);
    expect("正在检查更新...");
    picture("checking", 1);
    screen->onError(ErrorCode::Network);
    expect("Btn_Npc_Wait");
    picture("no-network", 0);
    screen->onDownloadUnfinished(1 << 20);
    expect("Btn_Npc_Continue");
    picture("unfinished", 0);
    // 5 << 19 is 2621440 bytes, and divided by 1048576 that makes the 2.5M expected below.
    screen->onForceUpgrade(5 << 19);
    expectText("Lab_Size", "2.5M");
    picture("offer", 0);

    // The dialogue is hidden so that the progress behind it can be seen.
    need("Pnl_Npc").setVisible(false);
    screen->onProgress(64);
    expectText("Lab_Percent", "64");
    picture("download", 0);
    screen->onError(ErrorCode::WrongDigest);
    expect("文件校验失败");
    picture("failed", 0);
}

// No screen opens this chooser; new roles are made on the one of the tour "newcomer".
LONG_TOUR(login, chooser) {
    startFresh();
    show(LayerRoleSelect::create());
    tap("UIRoleSel_Chk_Female");
    picture("heroine", 1);
}
