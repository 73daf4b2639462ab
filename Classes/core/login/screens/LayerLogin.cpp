/*
 * Leads the player from the update check through the login to the server selection. Once the stage
 * is entered, lbCheckUpdate names this screen as the controller's view and starts the check;
 * onUpgradeDone then starts the login, and onRecvLoginData takes the answer. A success puts
 * LayerLoginRole on top of this screen, while a player who still needs a role gets a new scene.
 * LoginController must hold this screen as its view for answers to arrive, so registration and
 * removal follow the life of the screen.
 */
#include "core/login/screens/LayerLogin.h"

#include "Utils/ResourceLoader.h"
#include "Utils/SoundUtils.h"
#include "Utils/SystemUtils.h"
#include "core/CLocalData.h"
#include "core/login/LoginController.h"
#include "core/login/screens/LayerCreateRole.h"
#include "core/login/screens/LayerLoginRole.h"
#include "core/net/HttpCommunicator.h"
#include "core/sdk/ReyunController.h"
#include "core/update/LayerUpgrade.h"
#include "core/update/UpgradeController.h"
#include "engine/scene/Director.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/ButtonUtils.h"
#include "ui/controls/EditBoxEx.h"

using engine::Director;

namespace {

// The name by which showLoginRole finds the selection that an earlier success has put up.
constexpr const char* kLoginRole = "LAYER_LOGIN_ROLE";
/// What the law wants every player to read.
constexpr const char* kAdvice =
    "抵制不良游戏，拒绝盗版游戏。"
    "注意自我保护，谨防上当受骗。"
    "适度游戏益脑，沉迷游戏伤身。"
    "合理安排时间，享受健康生活";

/// Stores whose SDK shows its own login button.
bool hasOwnLoginButton(int channelId) {
    // On these channels onUpgradeDone leaves Btn_login_SDK hidden; elsewhere the button lets the
    // player start the login again.
    return channelId == 35 || channelId == 10;
}

}  // namespace

LayerLogin::~LayerLogin() {
    // A scene that is replaced before it enters never exits.
    LoginController::getInstance()->onRemoveView(this);
}

bool LayerLogin::init() {
    if (!Layer::init()) return false;
    LoginController::getInstance()->onSetView(this);
    mSecondsLeft = 2;
    initUI();
    return true;
}

// Sets mRoot first, because initAccountPanels looks up its widgets in it. The edit boxes made
// there must exist before onEnter fills them.
void LayerLogin::initUI() {
    auto* root = engine::LayoutReader::need("Image/UILogin/UILogin.ExportJson");
    mRoot = root;
    addChild(mRoot);
    engine::Size window = Director::getInstance().getWinSize(), size = mRoot->getContentSize();
    // Centres the layout, even one larger than the window: a width of 1136 in a window of 960
    // gives x = -88, so both sides lose the same.
    mRoot->setPosition((window.width - size.width) / 2, (window.height - size.height) / 2);
    root->setBackgroundImage("Image/Bg/img_bg_login.jpg");

    initAccountPanels();
    mSdkLogin = mRoot->need<engine::Widget>("Btn_login_SDK");
    mSdkLogin->setVisible(false);

    auto* notice = mRoot->need<engine::Text>("Lab_88");
    notice->setVisible(true);
    notice->setString(kAdvice);
    mLoginPanel->setVisible(false);
}

void LayerLogin::onEnter() {
    LoginController::getInstance()->onSetView(this);  // leaving the stage has ended it
    const CLocalData* local = CLocalData::getInstance();
    mBoxes.loginName->setString(local->getStringForKeyValue(CLocalData::AccountName));
    mBoxes.loginPwd->setString(local->getStringForKeyValue(CLocalData::AccountPassword));
    SoundUtils::playSoundMusic("login");
}

void LayerLogin::onEnterTransitionDidFinish() {
    lbCheckUpdate();
}

void LayerLogin::onExit() {
    engine::LayoutReader::destroyInstance();
    ResourceLoader::removeUIResource("UILoginnew");
    LoginController::getInstance()->onRemoveView(this);
}

void LayerLogin::lbCheckUpdate() {
    UpgradeController::getInstance()->setView(this);
    UpgradeController::lb_checkUpgrade();
}

void LayerLogin::checkUpdate() {
    auto* screen = LayerUpgrade::create();
    if (!screen) return CustomPop::show("更新模块异常");
    mLoginPanel->setVisible(false);
    addChild(screen);
    screen->setOwner(this);
    // The check starts after this call has returned. The weak reference covers the case that the
    // upgrade screen is gone by then.
    scheduleOnce("LayerLogin::checkUpdate", [screen = engine::Weak(screen)](float) {
        if (screen) screen->checkUpgrade();
    });
}

void LayerLogin::onUpgradeDone(std::string) {
    loginSdk();
    if (hasOwnLoginButton(SystemUtils::getChannelId())) return;
    mSdkLogin->setVisible(true);
    bindButton(mSdkLogin, [this] { loginSdk(); });
}

// Passes an empty name and no password, unlike onEventLogin, which sends what the player has
// typed.
void LayerLogin::loginSdk() {
    scheduleOnce("LayerLogin::loginSdk",
                 [](float) { LoginController::getInstance()->loginAcount("", nullptr); });
}

// Code 1 is the success. Codes 2 and 3 share one message, and a code without a case is passed over
// in silence.
void LayerLogin::onRecvLoginData(int code, const char* text) {
    switch (code) {
        case 0:
            CustomTips::show(text, "Image/Icon/global/img_tishi_di.png", 35, {255, 255, 255});
            break;
        case 1:
            ReyunController::ReYunLogin();
            // Kept for later: onEventModifyPwd compares the old password with mPassword, and
            // downTime shows part of mAccountName.
            mAccountName = mBoxes.loginName->getString();
            mPassword = mBoxes.loginPwd->getString();
            mIsGuest = false;
            showLoginRole();
            break;
        case 2:
        case 3:
            CustomPop::show("账号或密码错误");
            break;
        case 4:
            CustomPop::show("账号异常，请联系客服");
            break;
        case HttpCommunicator::kFailed:
            CustomPop::show("网络链接错误");
            break;
        default:
            break;
    }
}

void LayerLogin::showLoginRole() {
    // The old selection goes first, so that a second success does not stack two of them.
    removeChild(getChildByName(kLoginRole));
    addChild(LayerLoginRole::create(), 9, kLoginRole);
    mAccountTips->setVisible(false);
    mGuestTips->setVisible(false);
}

void LayerLogin::onRecvCreateRoleData() {
    Director::getInstance().replaceScene(LayerCreateRole::createScene());
}
