/*
 * Shows the player's card, with a box for a new name over it and a settings panel that takes its
 * place. The init methods look up the panels and must run before anything shows or redraws them.
 * Requests go out through PlayerInfoController, and the answers arrive in updateSelf as
 * PlayerInfoModel events, where the labels are read again from MainModel. The layer can also be
 * opened for the settings alone, and then closing them closes the layer.
 */
#include "maincity/profile/PlayerInfoLayer.h"

#include "Utils/ResourceUtils.h"
#include "Utils/SoundUtils.h"
#include "Utils/StringFormat.h"
#include "Utils/TimeUtils.h"
#include "core/CLocalData.h"
#include "core/MainModel.h"
#include "core/login/LoginController.h"
#include "hero/HeroModel.h"
#include "maincity/profile/PlayerInfoModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/controls/ButtonSwitch.h"
#include "ui/controls/EditBoxEx.h"
#include "ui/icons/UIToolHeader.h"
#include "ui/kit/ActionCreator.h"
#include "ui/pages/LayerCustomerService.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

constexpr int kLongestName = 10;  // in narrow characters

const tagMainParam& player() {
    return MainModel::getInstance()->getMainParam();
}

void addSwitch(Widget* place, bool on, const std::function<void(bool)>& onChanged = nullptr) {
    auto* toggle =
        ButtonSwitch::create("Image/Icon/global/img_duihuan_6.png", "Image/Icon/global/img_duihuan_3.png",
                             "Image/Icon/global/img_duihuan_5.png", "Image/Icon/global/btn_kaiguan_2.png");
    if (!toggle) return;
    toggle->setName("Switch");
    toggle->setOn(on);
    // The listener holds its own copy of onChanged, since the reference ends with this call while
    // the switch lives on. It is attached after setOn, so the starting state is in place before
    // anything listens.
    toggle->addEventListener([onChanged](Switch*, bool isOn) {
        SoundUtils::playSoundEffect(kClickSound);
        if (onChanged) onChanged(isOn);
    });
    putInto(place, toggle);
}

/// The labels of stamina and energy differ by their prefix alone.
void showRefill(Widget* card, const std::string& prefix, int amount, int maximum, int secondsUntilFull) {
    // Either sign is enough: 130 of 120 is full, and so is 119 of 120 when no second is left to
    // wait. The "Full" label and the pair of countdown labels exclude each other.
    const bool full = amount >= maximum || secondsUntilFull < 1;
    setText(card, prefix + "Count", format("%d/%d", amount, maximum));
    setShown(card, prefix + "Full", full);
    setShown(card, prefix + "Tips", !full);
    setShown(card, prefix + "Time", !full);
    setText(card, prefix + "Time", formatTime(secondsUntilFull, ':'));
}

// Only OK sends the logout; cancelling or closing the question changes nothing.
void offerLogout(Node* asker) {
    auto answered = [](CustomPop*, CustomRetType answer) {
        if (answer == CUSTOM_RET_OK) LoginController::getInstance()->sendLogoutMsg();
    };
    CustomPop::ask(asker, "是否注销并返回登录", answered, CUSTOM_POP_OK_CANCEL_CLOSE);
}

}  // namespace

bool PlayerInfoLayer::init(bool settingsOnly) {
    if (!initPopup("Image/UIInformation/UIInformation.ExportJson", "", "Btn_infoClose")) return false;
    initCard();
    initRename();
    initSettings(settingsOnly);
    // Needs both mCard and mSettings, so it comes after the methods that look them up.
    showSettings(settingsOnly);
    if (!settingsOnly) ActionCreator::runCommDlgAction(mCard, nullptr);
    PlayerInfoModel::getInstance()->addObserver(this);
    // His new name may have been taken without an answer.
    askServerAgain(this, [this] {
        // The label holds the name from the last showName, so a difference from the model means
        // that the change went through, and the box for it can close.
        if (mCard->need<Text>("Lab_Name")->getString() != player().name) showRename(false);
    });
    return true;
}

void PlayerInfoLayer::onEnter() {
    // Also on the return from the VIP screen, where his level may have risen.
    showName();
    showRefills();
}

// The order is a contract with goTo: settings first, rename box second. {0, 1} stands for the card
// with the rename box open, and {0, 0} for the card alone, where goTo has nothing to do.
std::vector<int> PlayerInfoLayer::getPlace() const {
    return {mSettings->isVisible(), mRename->isVisible()};
}

void PlayerInfoLayer::goTo(const std::vector<int>& place) {
    if (place[0]) showSettings(true);
    if (place[1]) showRename(true);
}

void PlayerInfoLayer::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case PlayerInfoModel::kRandomNames:
            // Only takes a name from those that came. Going through setRoleName here would ask
            // again whenever a reply held no usable name, and could go on without end.
            showRandomName();
            break;
        case PlayerInfoModel::kRename:
            showName();
            CustomTips::show("修改昵称成功");
            showRename(false);
            break;
        case PlayerInfoModel::kExchange:
            PopReward::showItems(PlayerInfoModel::getInstance()->getNewTools());
            break;
        default:
            showRefills();
    }
}

// --- the card

void PlayerInfoLayer::initCard() {
    mCard = getRoot()->need<Widget>("Img_Player");
    bindButtons(mCard, {{"Btn_vipLv", [] { Screens::pushVip(VipPanel::Privileges); }},
                        {"Btn_Change", [this] { showRename(true); }},
                        {"Btn_Set", [this] { showSettings(true); }},
                        {"Btn_GM", [] { showPopup(LayerCustomerService::create()); }},
                        {"Btn_BackLogin", [this] { offerLogout(this); }}});
    setText(mCard, "Lab_UID", player().id);
    auto* guild = mCard->need<Text>("Lab_Gang");
    // The text depends on the guild's name and the colour on its id, each tested on its own.
    guild->setString(player().bangpaiName.empty() ? "暂无帮派" : player().bangpaiName);
    guild->setTextColor(player().bangpaiId < 1 ? Rgb{143, 139, 141} : Rgb{255, 233, 52});

    const HeroParam* hero = HeroModel::getInstance()->getMainHero();
    // Without a main hero the head and the experience are left as the layout has them; the
    // buttons, the id and the guild are already set by then.
    if (!hero) return;
    auto* head = UIToolHeader::create(ResourceUtils::getSmallIconPath(hero->resId), UIToolHeader::kNoTool);
    head->setLvl(hero->level);
    putInto(mCard->need<Widget>("Pnl_Head"), head);
    setText(mCard, "Lab_EXP", format("%d/%d", hero->exp, hero->maxExp));
    // At the highest level nothing more is needed.
    setBar(mCard, "Bar_EXP", hero->maxExp > 0 ? share(hero->exp, hero->maxExp) : 1, 1);
}

// The VIP badge follows the end of the name, so the text must be set before its width is read: a
// name at x 100 that is 80 wide puts the badge at 190.
void PlayerInfoLayer::showName() {
    auto* name = mCard->need<Text>("Lab_Name");
    name->setString(player().name);
    setPicture(mCard, "Btn_vipLv", format("Image/UIVip/VipLv/btn_VIP%d.png", player().vipLevel));
    mCard->need<Widget>("Btn_vipLv")->setPositionX(name->getPositionX() + name->getContentSize().width + 10);
}

void PlayerInfoLayer::showRefills() {
    const MainModel* model = MainModel::getInstance();
    showRefill(mCard, "Lab_Power", player().power, player().maxPower, model->getPowerFullTime());
    showRefill(mCard, "Lab_Energy", player().energy, player().maxEnergy, model->getEnergyFullTime());
}

// --- a new name

void PlayerInfoLayer::initRename() {
    mRename = getRoot()->need<Widget>("Img_Change");
    mNameBox = EditBoxEx::replace(mRename, "TF_Name");
    // The box starts with the present name, which rename refuses until it is changed.
    mNameBox->setString(player().name);
    setText(mRename, "Lab_Price", PlayerInfoController::getRenameCost());
    bindButtons(mRename, {{"Btn_modifyClose", [this] { showRename(false); }},
                          {"Btn_Dice", [this] { setRoleName(); }},
                          {"Btn_Cancel", [this] { showRename(false); }},
                          {"Btn_Sure", [this] { rename(); }}});
    setRepeating(mRename, {"Btn_Dice"});
    setDeliberate({mRename->need("Btn_Sure")});
}

// The card stays visible behind the box, but dimmed from 255 to 220 and disabled, so its buttons
// can't be used until the box closes.
void PlayerInfoLayer::showRename(bool shown) {
    mCard->setEnabled(!shown);
    mCard->setOpacity(shown ? 220 : 255);
    setShown(getRoot(), "Pnl_Shade", shown);
    mRename->setVisible(shown);
    if (shown) ActionCreator::runCommDlgAction(mRename, nullptr);
}

// Names already fetched are used up first, and a request goes out only when none is left; its
// reply fills the box through updateSelf. Any sexTyp other than 0 is sent as 1, and a missing hero
// as 0.
void PlayerInfoLayer::setRoleName() {
    if (showRandomName()) return;
    const HeroParam* hero = HeroModel::getInstance()->getMainHero();
    PlayerInfoController::getInstance()->sendGetRandomNameMsg(hero && hero->sexTyp != 0 ? 1 : 0);
}

bool PlayerInfoLayer::showRandomName() {
    const std::string name = PlayerInfoController::getInstance()->takeRandomName();
    if (!name.empty()) mNameBox->setString(name);
    return !name.empty();
}

// The checks run here so that a hopeless name costs no request. A length of 10 still passes and 11
// is refused, counted by getStringLenth rather than in bytes. The gold is only compared with the
// price: the balance and the shown name change when the reply comes.
void PlayerInfoLayer::rename() {
    const std::string& name = mNameBox->getString();
    if (name == player().name) return CustomTips::show("昵称相同，请重新修改");
    if (StringFormat::getStringLenth(name) > kLongestName) return CustomTips::show("昵称太长，请重新输入");
    if (name.empty()) return CustomTips::show("请输入有效昵称");
    if (!checkGold(PlayerInfoController::getRenameCost())) return;
    PlayerInfoController::getInstance()->sendModifyNickNameMsg(name);
}

// --- the settings

void PlayerInfoLayer::initSettings(bool settingsOnly) {
    mSettings = getRoot()->need<Widget>("Img_Set");
    bindButtons(mSettings,
                {{"Btn_settingClose", [=, this] { settingsOnly ? dispose() : showSettings(false); }},
                 {"Btn_Exchange", [this] { exchange(); }}});

    const SoundUtils* sound = SoundUtils::getInstance();
    addSwitch(mSettings->need<Widget>("Pnl_switchMusic"), sound->getSoundMusicOn(), [](bool on) {
        SoundUtils::getInstance()->setSoundMusicOn(on);
        // Switching the music on also has to start a track, so the main one is played from here.
        if (on) SoundUtils::playSoundMusic("main_1");
    });
    addSwitch(mSettings->need<Widget>("Pnl_switchSound"), sound->getSoundEffectOn(),
              [](bool on) { SoundUtils::getInstance()->setSoundEffectOn(on); });
    // Nothing reads the reminders yet.
    for (const char* name :
         {"Pnl_switchPowerTips", "Pnl_switchEnergyTips", "Pnl_switchFreePowerTips", "Pnl_switchBossTips"})
        addSwitch(mSettings->need<Widget>(name), true);

    mCodeBox = EditBoxEx::replace(mSettings, "TF_Input");
    mCodeBox->setPlaceHolder("输入兑换码");
    // Hides the code's panel when codes are closed at the time of opening; exchange asks the flag
    // again at the tap, as it may have changed since.
    setShown(mSettings, "Pnl_Code", MainModel::getInstance()->getActCodeIsOpen());
    setText(mSettings, "Lab_Ver1",
            CLocalData::getInstance()->getStringForKeyValue(CLocalData::ResourceVersion));
}

// The card and the settings are never visible together. Only the settings come in with an
// animation; the card just reappears.
void PlayerInfoLayer::showSettings(bool shown) {
    mCard->setVisible(!shown);
    mSettings->setVisible(shown);
    if (shown) ActionCreator::runCommDlgAction(mSettings, nullptr);
}

void PlayerInfoLayer::exchange() {
    const std::string& code = mCodeBox->getString();
    if (!MainModel::getInstance()->getActCodeIsOpen()) return CustomPop::show("暂不支持兑换");
    // The limit is the edit box's own, so changing it there changes this check too. What the code
    // brings is shown later, on kExchange.
    if (StringFormat::getStringLenth(code) > mCodeBox->getMaxLength()) return CustomPop::show("兑换码过长");
    PlayerInfoController::getInstance()->sendExchangeMsg(code);
}
