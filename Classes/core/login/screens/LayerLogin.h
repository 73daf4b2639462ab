/// The login screen: hands the update check to the Java side, starts the channel SDK's login when that is
/// over, and puts the server selection on top of itself when the player is known.
///
/// It also carries the panels of the game's own accounts. They stay hidden on this road.
#pragma once

#include <string>

#include "core/login/ILoginView.h"
#include "core/update/IUpgradeOwner.h"
#include "engine/scene/Layer.h"

namespace engine {
class CheckBox;
class Text;
class Widget;
enum class TouchEventType;
}  // namespace engine
class EditBoxEx;

class LayerLogin : public engine::Layer, public ILoginView, public IUpgradeOwner {
public:
    enum UI_BTN_FALG {
        BTN_MODIFY_PWD = 0,
        BTN_FAST_REGISTER = 1,
        BTN_TRY_PLAY = 2,
        BTN_LOGIN = 3,
        BTN_REGISTER_AND_LOGIN = 4,
        BTN_REGISTER_BACK = 5,
        BTN_MODIFY = 6,
        BTN_MODIFY_BACK = 7,
        BTN_ACTIVATE = 8,
        BTN_ACTIVATE_BACK = 9,
        BTN_SWITCH_ACCOUNT = 10,
        BTN_ACTIVATE_GUEST = 11,
        BTN_AGREEMENT = 12,
    };

    static LayerLogin* create() { return engine::create<LayerLogin>(); }
    ~LayerLogin() override;
    bool init() override;
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;

    /// The update check has ended, and the login may go on.
    void onUpgradeDone(std::string) override;
    /// Starts the channel SDK's login on the next frame.
    void loginSdk();
    /// Starts the update check by hand.
    void lbCheckUpdate();
    /// The same with the library's own update and its screen. Nothing on the road calls it.
    void checkUpdate();

    /// Shows one of the account panels in the place of the last one. A build with accounts of its own begins
    /// with "Panel_denglu"; or, for a player whom it knows, with one of the two notices and `downTime` every
    /// second.
    void showPanel(engine::Widget* panel);
    /// Counts a notice down; then the player is let in.
    void downTime(float);

    void onRecvLoginData(int code, const char* text) override;
    void onRecvRegisterData(int code, const char* text) override;
    void onRecvModifyPwdData(int code, const char* text) override;
    void onRecvActivateData(int code, const char* text) override;
    void onRecvTryGameData(int code, const char* text) override;
    void onRecvCreateRoleData() override;

private:
    void initUI();
    void showLoginRole();

    // The account panels: LayerLoginAccount.cpp.
    struct AccountBoxes {
        EditBoxEx *loginName, *loginPwd;
        EditBoxEx *regName, *regPwd, *regSurePwd;
        EditBoxEx *modName, *modOldPwd, *modNewPwd, *modSureNewPwd;
        EditBoxEx *actName, *actPwd;
    };
    void initAccountPanels();
    EditBoxEx* addEditBox(const char* fieldName, float shiftLeft);
    void bindShowPassword(const char* checkBoxName, EditBoxEx* box);
    void onBtnClick(UI_BTN_FALG button);
    void onEventLogin();
    void onEventRegister();
    void onEventModifyPwd();
    void onEventActivate();
    void onEventTryGame();
    int checkNameFormat(const char* name);
    int checkPwdFormat(const char* password);

    engine::Widget* mRoot = nullptr;
    engine::Widget* mSdkLogin = nullptr;

    engine::Widget* mLoginPanel = nullptr;
    engine::Widget* mRegisterPanel = nullptr;
    engine::Widget* mModifyPanel = nullptr;
    engine::Widget* mActivatePanel = nullptr;
    engine::Widget* mAccountTips = nullptr;
    engine::Widget* mGuestTips = nullptr;
    engine::Widget* mCurrentPanel = nullptr;
    engine::Text* mCountDown = nullptr;
    engine::Text* mGuestCountDown = nullptr;
    AccountBoxes mBoxes{};

    int mSecondsLeft = 2;
    std::string mAccountName;
    std::string mPassword;
    int mGuestUserId = 0;
    bool mIsGuest = false;
};
