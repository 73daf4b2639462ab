// The panels of the game's own accounts: login, registration, change of the password, activation of a guest.
#include <cstring>

#include "Utils/SoundUtils.h"
#include "Utils/StringFormat.h"
#include "core/CLocalData.h"
#include "core/login/LoginController.h"
#include "core/login/LoginModel.h"
#include "core/login/screens/LayerLogin.h"
#include "core/sdk/ReyunController.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/Text.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/ButtonUtils.h"
#include "ui/controls/EditBoxEx.h"

using engine::Widget;

namespace {

// The key of the countdown. Both places that stop it use this key, so whoever schedules downTime
// must do so under the same one.
constexpr const char* kCountDown = "downTime";
constexpr int kCountDownStart = 2;
// Both limits are inclusive and count bytes, as strlen does: 6 and 15 pass, 5 and 16 do not.
constexpr size_t kShortest = 6;
constexpr size_t kLongest = 15;

}  // namespace

// Finds the panels, puts edit boxes over their fields and binds the buttons. Needs mRoot, and must
// run before showPanel or downTime, which rely on the pointers set here.
void LayerLogin::initAccountPanels() {
    mLoginPanel = mRoot->need<Widget>("Panel_denglu");
    mRegisterPanel = mRoot->need<Widget>("Panel_kuaisuzhuce");
    mModifyPanel = mRoot->need<Widget>("Panel_xiugaimima");
    mActivatePanel = mRoot->need<Widget>("Panel_jihuozhanghao");
    mAccountTips = mRoot->need<Widget>("Panel_zhanghaodenglutips");
    mGuestTips = mRoot->need<Widget>("Panel_youkedenglutips");
    for (Widget* panel :
         {mLoginPanel, mRegisterPanel, mModifyPanel, mActivatePanel, mAccountTips, mGuestTips})
        panel->setVisible(false);
    // showPanel hides the current panel without asking whether there is one, so it needs a first
    // value, even though this panel is still hidden.
    mCurrentPanel = mLoginPanel;
    mCountDown = mRoot->need<engine::Text>("Label_CntDown");
    mGuestCountDown = mRoot->need<engine::Text>("Label_TryCntDown");

    // Password boxes make room for the mark that shows the password.
    mBoxes = {
        addEditBox("TF_LoginName", 0),  addEditBox("TF_LoginPwd", 52),   addEditBox("TF_RegName", 0),
        addEditBox("TF_RegPwd", 16),    addEditBox("TF_RegSurePwd", 16), addEditBox("TF_ModName", 0),
        addEditBox("TF_ModOldPwd", 16), addEditBox("TF_ModNewPwd", 16),  addEditBox("TF_ModSureNewPwd", 16),
        addEditBox("TF_ActName", 0),    addEditBox("TF_ActPwd", 16)};
    // The mark beside the box switches the masking that addEditBox has turned on. The password box
    // of the login panel gets no such mark here.
    bindShowPassword("CB_ShowRegPwd", mBoxes.regPwd);
    bindShowPassword("CB_ShowRegSurePwd", mBoxes.regSurePwd);
    bindShowPassword("CB_ModShowOldPwd", mBoxes.modOldPwd);
    bindShowPassword("CB_ModShowNewPwd", mBoxes.modNewPwd);
    bindShowPassword("CB_ModShowSureNewPwd", mBoxes.modSureNewPwd);
    bindShowPassword("CB_ShowActPwd", mBoxes.actPwd);

    // Two labels share BTN_SWITCH_ACCOUNT: both notices offer the way back to the login panel.
    const std::pair<const char*, UI_BTN_FALG> buttons[] = {
        {"Button_ModPwd", BTN_MODIFY_PWD},
        {"Button_FastReg", BTN_FAST_REGISTER},
        {"Button_TryPlay", BTN_TRY_PLAY},
        {"Button_Login", BTN_LOGIN},
        {"Button_RegAndLogin", BTN_REGISTER_AND_LOGIN},
        {"Button_RegBack", BTN_REGISTER_BACK},
        {"Button_Modify", BTN_MODIFY},
        {"Button_ModBack", BTN_MODIFY_BACK},
        {"Button_Act", BTN_ACTIVATE},
        {"Button_ActBack", BTN_ACTIVATE_BACK},
        {"Label_ActSwitch", BTN_SWITCH_ACCOUNT},
        {"Label_TipsSwitch", BTN_SWITCH_ACCOUNT},
        {"Label_TipsActTry", BTN_ACTIVATE_GUEST},
        {"Label_xieyi", BTN_AGREEMENT},
    };
    for (auto [name, flag] : buttons) {
        auto* button = mRoot->need<Widget>(name);
        button->setTouchEnabled(true);
        // The flag is copied into the listener, because the loop variable is gone by the time of
        // the touch.
        button->addTouchEventListener([this, flag = flag](Widget*, engine::TouchEventType type) {
            if (type != engine::TouchEventType::Ended) return;
            SoundUtils::playSoundEffect(kClickSound);
            onBtnClick(flag);
        });
    }
}

// Makes an edit box for a field of the layout and puts it into the field's parent. The shift does
// two jobs: it moves the box left from the middle, and a value above 0 also masks the text. So 16
// gives a masked box 16 to the left, and 0 a readable one in the middle.
EditBoxEx* LayerLogin::addEditBox(const char* fieldName, float shiftLeft) {
    auto* field = mRoot->need<engine::TextBox>(fieldName);
    EditBoxEx* box = EditBoxEx::create(field);
    box->setFontSize(26);
    box->setTextColor({253, 255, 205});
    box->setPlaceHolder("6-15个英文或数字");
    box->setPlaceHolderColor({127, 95, 67});
    box->setPasswordEnabled(shiftLeft > 0);
    engine::Node* parent = field->getParent();
    box->setPosition(parent->getContentSize().middle() - engine::Vec2{shiftLeft, 0});
    parent->addChild(box);
    return box;
}

void LayerLogin::bindShowPassword(const char* checkBoxName, EditBoxEx* box) {
    auto* checkBox = mRoot->need<engine::CheckBox>(checkBoxName);
    checkBox->addEventListener([box](engine::CheckBox*, bool checked) { box->setPasswordEnabled(!checked); });
}

// Hides before it shows, so that asking for the panel that is already up leaves it visible.
void LayerLogin::showPanel(Widget* panel) {
    mCurrentPanel->setVisible(false);
    mCurrentPanel = panel;
    panel->setVisible(true);
}

void LayerLogin::onBtnClick(UI_BTN_FALG button) {
    switch (button) {
        // The name last stored on the device is filled in, to spare the player typing it again.
        case BTN_MODIFY_PWD:
            mBoxes.modName->setString(
                CLocalData::getInstance()->getStringForKeyValue(CLocalData::AccountName));
            showPanel(mModifyPanel);
            break;
        case BTN_FAST_REGISTER:
            showPanel(mRegisterPanel);
            break;
        case BTN_TRY_PLAY:
            onEventTryGame();
            break;
        case BTN_LOGIN:
            onEventLogin();
            break;
        case BTN_REGISTER_AND_LOGIN:
            onEventRegister();
            break;
        case BTN_MODIFY:
            onEventModifyPwd();
            break;
        case BTN_ACTIVATE:
            onEventActivate();
            break;
        case BTN_REGISTER_BACK:
        case BTN_MODIFY_BACK:
        case BTN_ACTIVATE_BACK:
            showPanel(mLoginPanel);
            break;
        case BTN_SWITCH_ACCOUNT:
        case BTN_ACTIVATE_GUEST:
            // Without this the count would stay scheduled while the player works on another panel.
            // The seconds go back to the start for the next notice.
            unschedule(kCountDown);
            mSecondsLeft = kCountDownStart;
            // Two buttons share the steps above and differ only in the panel they open.
            showPanel(button == BTN_SWITCH_ACCOUNT ? mLoginPanel : mActivatePanel);
            break;
        case BTN_AGREEMENT:
            break;
    }
}

// --- what the buttons ask for

void LayerLogin::onEventLogin() {
    // The two checks run from left to right and stop at the first fault, so the player sees one
    // message at a time.
    const char *name = mBoxes.loginName->getString().c_str(),
               *password = mBoxes.loginPwd->getString().c_str();
    if (checkNameFormat(name) && checkPwdFormat(password))
        LoginController::getInstance()->loginAcount(name, password);
}

void LayerLogin::onEventRegister() {
    const std::string &name = mBoxes.regName->getString(), &password = mBoxes.regPwd->getString();
    if (!checkNameFormat(name.c_str()) || !checkPwdFormat(password.c_str())) return;
    if (password != mBoxes.regSurePwd->getString())
        CustomPop::show("两次输入密码不一致!");
    else
        LoginController::getInstance()->sendRegAndLoginMsg(name, password);
}

// The checks go from the name to the old password to the new one, and the first that fails ends
// the matter with its message. Only a new password that is well formed, typed twice alike and
// different from the old one is sent.
void LayerLogin::onEventModifyPwd() {
    const std::string &name = mBoxes.modName->getString(), &oldPassword = mBoxes.modOldPwd->getString(),
                      &newPassword = mBoxes.modNewPwd->getString();
    if (!checkNameFormat(name.c_str())) return;
    // Compared on the device with the password that the last successful answer left in mPassword;
    // the service is not asked for this.
    if (oldPassword != mPassword) {
        CustomPop::show("原密码不正确!");
        return;
    }
    if (!checkPwdFormat(newPassword.c_str())) return;
    if (newPassword != mBoxes.modSureNewPwd->getString())
        CustomPop::show("两次输入新密码不一致!");
    else if (newPassword == oldPassword)
        CustomPop::show("新密码和原密码不能一样!");
    else
        LoginController::getInstance()->sendModifyPasswordMsg(name, oldPassword, newPassword);
}

void LayerLogin::onEventActivate() {
    const std::string &name = mBoxes.actName->getString(), &password = mBoxes.actPwd->getString();
    // The guest's id goes along with the new name and password, so that the request says which
    // guest is to get them.
    if (checkNameFormat(name.c_str()) && checkPwdFormat(password.c_str()))
        LoginController::getInstance()->sendActAccountMsg(mGuestUserId, name, password);
}

void LayerLogin::onEventTryGame() {
    // The id is 0 until a guest has been let in; after that the same id is sent again.
    LoginController::getInstance()->sendTryGameMsg(mGuestUserId);
}

// Returns 1 for a good name; otherwise shows the first fault and returns 0. The order decides the
// message: a name that is too short and also has a forbidden character is told about the
// character.
int LayerLogin::checkNameFormat(const char* name) {
    size_t length = std::strlen(name);
    const char* fault = length == 0                                     ? "帐号不能为空!"
                        : !StringFormat::machString_E_N_UNDERLINE(name) ? "用户名包含非法字符!"
                        : length < kShortest                            ? "帐号最少6个字符!"
                        : length > kLongest                             ? "帐号不能超过15个字符!"
                                                                        : nullptr;
    if (fault) CustomPop::show(fault);
    return fault ? 0 : 1;
}

// The same order as for the name, with messages of its own.
int LayerLogin::checkPwdFormat(const char* password) {
    size_t length = std::strlen(password);
    const char* fault = length == 0 ? "密码不能为空!"
                        : !StringFormat::machString_E_N_UNDERLINE(password)
                            ? "密码只有由字母/下划线/数字组成!"
                        : length < kShortest ? "密码最少6个字符!"
                        : length > kLongest  ? "密码不能超过15个字符!"
                                             : nullptr;
    if (fault) CustomPop::show(fault);
    return fault ? 0 : 1;
}

// --- what the account service answers

void LayerLogin::onRecvRegisterData(int code, const char* text) {
    // Here and in the three answers below, code 1 is the success, and with another code the
    // service's own text is shown.
    if (code != 1) {
        CustomPop::showUtf8(text);
        return;
    }
    // A registration also lets the player in, so both events are reported.
    ReyunController::ReYunRegister();
    ReyunController::ReYunLogin();
    mAccountName = mBoxes.regName->getString();
    mPassword = mBoxes.regPwd->getString();
    mIsGuest = false;
    showLoginRole();
}

void LayerLogin::onRecvModifyPwdData(int code, const char* text) {
    if (code != 1) {
        CustomPop::showUtf8(text);
        return;
    }
    CustomTips::show("修改密码成功!");
    mAccountName = mBoxes.modName->getString();
    mPassword = mBoxes.modNewPwd->getString();
    // The login panel gets the new password too, or it would go on offering the old one.
    mBoxes.loginPwd->setString(mPassword);
    mIsGuest = false;
    showLoginRole();
}

void LayerLogin::onRecvActivateData(int code, const char* text) {
    if (code != 1) {
        CustomPop::showUtf8(text);
        return;
    }
    CustomPop::show("帐号激活成功!");
    // The guest has become an account. With the id back at 0, a later trial does not ask for this
    // guest again.
    mGuestUserId = 0;
    mAccountName = mBoxes.actName->getString();
    mPassword = mBoxes.actPwd->getString();
    mIsGuest = false;
    showLoginRole();
}

void LayerLogin::onRecvTryGameData(int code, const char* text) {
    if (code != 1) {
        // The player may close the box long after this call, when the screen could be gone; hence
        // the weak reference.
        CustomPop::showUtf8(text, [self = engine::Weak(this)](CustomPop*, CustomRetType) {
            if (!self) return;
            self->showPanel(self->mLoginPanel);
            self->mSecondsLeft = kCountDownStart;
            self->mGuestCountDown->setString("");
        });
        return;
    }
    mGuestUserId = LoginModel::getInstance()->getUserId();
    mIsGuest = true;
    showLoginRole();
}

// Expects a call every second, and counts only while one of the two notices is the current panel.
void LayerLogin::downTime(float) {
    bool guest = mCurrentPanel == mGuestTips;
    if (!guest && mCurrentPanel != mAccountTips) return;
    // The test sees the value before it is lowered. From 2, the first call leaves 1 and writes
    // "1S"; the second finds 1, stops the count, restores 2 and lets the player in.
    if (mSecondsLeft-- <= 1) {
        unschedule(kCountDown);
        mSecondsLeft = kCountDownStart;
        showLoginRole();
        return;
    }
    // An account name is shown only in part: "player01" becomes "pl***1". A name shorter than two
    // characters is shown whole, since there would be nothing to cut.
    std::string who = guest                     ? "游客帐号"
                      : mAccountName.size() < 2 ? mAccountName
                                                : mAccountName.substr(0, 2) + "***" + mAccountName.back();
    (guest ? mGuestCountDown : mCountDown)
        ->setString(who + "登陆中...." + std::to_string(mSecondsLeft) + "S");
}
