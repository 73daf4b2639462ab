/*
 * Decides which buttons of the display carry a dot, and whether the carnival and first recharge
 * buttons are there at all. init paints from what the models hold, then asks the server for the
 * rest; the answers come back as model events, which the observer has to pass to update. There the
 * sender picks the setter, and each setter reads its model afresh, so an event serves mainly as a
 * signal. Some dots are part of the layout and are just shown or hidden, while others are made
 * through showMadeDot.
 */
#include "maincity/display/RedDots.h"

#include <algorithm>

#include "core/net/SocketCommunicator.h"
#include "engine/system/Settings.h"
#include "events/carnival/NewAreaActivityController.h"
#include "events/carnival/NewAreaActivityModel.h"
#include "events/welfare/OperateActController.h"
#include "events/welfare/OperateActModel.h"
#include "guide/GuideManager.h"
#include "hero/HeroModel.h"
#include "lineup/camp/StarsCampController.h"
#include "maincity/levelup/LevelUpModel.h"
#include "maincity/mail/MailController.h"
#include "maincity/mail/MailModel.h"
#include "maincity/sign/LayerSignController.h"
#include "maincity/sign/LayerSignModel.h"
#include "maincity/tasks/MainTaskModel.h"
#include "shop/vip/FirstRechargeModel.h"
#include "shop/vip/VipController.h"
#include "shop/vip/VipModel.h"
#include "social/chat/ChatController.h"
#include "social/friends/FriendController.h"
#include "social/friends/FriendModel.h"
#include "ui/Kit.h"
#include "ui/icons/Badges.h"

using namespace engine;

namespace {

constexpr float kInset = 10;  // on the large buttons

// Tells the sender by its address, which works because each model is a single instance.
template <class Model>
bool isFrom(const ObserverParam& event) {
    return event.sender == Model::getInstance();
}

template <class... Models>
void observe(Observer* observer) {
    (Models::getInstance()->addObserver(observer), ...);
}

/// Most of it once a login.
void askForNews() {
    if (!LayerSignModel::getInstance()->isListLoaded()) LayerSignController::getInstance()->sendGetSignList();
    if (!MailModel::getInstance()->isLoaded()) MailController::getInstance()->onGetMails();
    if (!FriendModel::getInstance()->requestsLoaded()) FriendController::getInstance()->onRequestFriendList();
    if (!VipModel::getInstance()->getIsInitted()) VipController::getInstance()->sendGetVipListMsg();
    // Asked for without a check, unlike the others. It is the first of two steps: update answers
    // the supplement event by asking for the activities' info, and the info event then sets the
    // welfare dot.
    OperateActController::getInstance()->getOprateSuppleMentTable();
    if (NewAreaActivityModel* carnival = NewAreaActivityModel::getInstance(); !carnival->getIsLoaded()) {
        // Set before the request goes out, so that it already holds when the reply is handled.
        carnival->setIsFristLoad(true);
        NewAreaActivityController::getInstance()->sendGetMainInfoMsg();
    }
}

}  // namespace

// The observer is registered before anything is requested, so no reply can come unheard. The
// display must be set first, as every setter looks its button up there.
void RedDots::init(Widget* display, Observer* observer) {
    mDisplay = display;
    observe<HeroModel, MainTaskModel, LayerSignModel, MailModel, FriendModel, ChatController,
            NewAreaActivityModel, FirstRechargeModel, OperateActModel, LevelUpModel, VipModel>(observer);

    // Starts from the stored setting; later events of LevelUpModel replace this with the
    // controller's own answer.
    showCampDots(Settings::getInt("isopencamp", 0) != 0);
    setSignFlag();
    setMailFlag();
    // No list has been announced to this display yet, so only pushes that the model already
    // remembers count here.
    setFriendFlag(false);
    setChatFlag();
    setVipFlag();
    setActivityFlag();
    setHeroAdvFlag();
    setTaskFlag();

    askServer(display, [this] {
        showFirstRecharge();  // the login has brought its state
        // The city isn't kept from the player for a dot.
        SocketCommunicator::getInstance()->quietly(askForNews);
    });
}

// At most one branch runs per event, and a sender that isn't listed changes nothing. A signing and
// a finished task also recompute the hero dot.
void RedDots::update(const ObserverParam& event) {
    if (isFrom<LayerSignModel>(event)) {
        setSignFlag();
        if (event.id == SIGN_SIGNED) setHeroAdvFlag();
    } else if (isFrom<MailModel>(event)) {
        setMailFlag();
    } else if (isFrom<HeroModel>(event)) {
        setOperateFlag();
    } else if (isFrom<FriendModel>(event)) {
        // A push is news of its own, also when it is the first that this display hears.
        setFriendFlag(!std::exchange(mHeardOfFriends, true) && event.id != kFriendNewsCame);
    } else if (isFrom<ChatController>(event)) {
        setChatFlag();
    } else if (isFrom<NewAreaActivityModel>(event)) {
        setActivityFlag();
    } else if (isFrom<OperateActModel>(event)) {
        if (event.id == OPRATEACT_EVENT_SUPPLEMENT)
            SocketCommunicator::getInstance()->quietly(
                [] { OperateActController::getInstance()->getOprateActInfo(); });
        if (event.id == OPRATEACT_EVENT_INFO) setOperateFlag();
    } else if (isFrom<FirstRechargeModel>(event)) {
        showFirstRecharge();
    } else if (isFrom<MainTaskModel>(event)) {
        setTaskFlag();
        if (event.id == TASK_DONE) setHeroAdvFlag();
    } else if (isFrom<LevelUpModel>(event)) {
        setNewStartCampFlage();
    } else if (isFrom<VipModel>(event)) {
        setVipFlag();
    }
}

void RedDots::showMadeDot(const std::string& button, const std::string& name, bool shown, float inset) {
    showRedDot(mDisplay->need<Widget>(button), name, shown, inset);
}

// --- what lights each

void RedDots::setSignFlag() {
    setShown(mDisplay->need<Widget>("btn_qiandao"), "Img_redDot", LayerSignModel::getInstance()->canSign());
}

void RedDots::setMailFlag() {
    showMadeDot("btn_youjian", "mail_flg", MailModel::getInstance()->hasSomethingToTake());
}

// `fromList` is true only for the first friend event this display hears, and only if that isn't a
// push. Waiting requests are then recorded in the model as a request push, so that later events,
// which look at the pushes alone, keep the dot lit.
void RedDots::setFriendFlag(bool fromList) {
    FriendModel* friends = FriendModel::getInstance();
    const bool asked = fromList && !friends->getRequests().empty();
    if (asked) friends->setHasRequestPush(true);
    showMadeDot("btn_haoyou", "mail_flg",
                fromList ? asked : friends->hasGiftPush() || friends->hasRequestPush());
}

void RedDots::setChatFlag() {
    showMadeDot("btn_liaotian", "chat_flg", FriendModel::getInstance()->getHavePrivateChatMessagesNotRead());
}

void RedDots::setTaskFlag() {
    // Waiting tasks light nothing while the player's level hasn't opened them. The check is
    // silent, since nobody has tapped.
    const bool open = GuideManager::getInstance()->isFunctionOpen(FUNCTION_TASK, false);
    showMadeDot("btn_renwu", "task_flg", open && MainTaskModel::getInstance()->hasActivedTask(TASK_ANY),
                kInset);
}

void RedDots::setHeroAdvFlag() {
    HeroModel* model = HeroModel::getInstance();
    const HeroModel::HeroList& heroes = model->getHeroList();
    // Those on the bench ask for nothing but something to wear.
    auto canGrow = [](const HeroParam* hero) {
        return hero->isOnBattle() ? hero->hasRedDot() : hero->isHeroEquipPutOn();
    };
    // One recruitable hero or one that can grow is enough; an empty list gives no dot. For
    // example, a benched hero with hasRedDot but nothing to put on doesn't light it, while the
    // same hero in battle does.
    const bool shown =
        !heroes.empty() && (model->hasRecruitableHero() || std::ranges::any_of(heroes, canGrow));
    showMadeDot("btn_yingxiong", "adv_lab", shown, kInset);
}

void RedDots::setVipFlag() {
    const VipModel* vip = VipModel::getInstance();
    // The boxes count only once the VIP list has come.
    setShown(mDisplay->need<Widget>("btn_chongzhianniu"), "Img_dian",
             vip->getIsInitted() && vip->isCanGetVipBox());
}

void RedDots::setOperateFlag() {
    setShown(mDisplay->need<Widget>("btn_fulidating"), "Img_redDot",
             OperateActModel::getInstance()->isHaveGet());
}

void RedDots::setActivityFlag() {
    const NewAreaActivityModel* carnival = NewAreaActivityModel::getInstance();
    auto* button = mDisplay->need<Widget>("btn_kuanghuan");
    // Here the button itself comes and goes with the activity, not just its dot.
    button->setVisible(carnival->getActStates());
    setShown(button, "Img_redDot", carnival->isHaveCanGetReward());
}

void RedDots::showFirstRecharge() {
    const int state = FirstRechargeModel::getInstance()->state;
    // A state outside the known range leaves the button as it is, which at the start means hidden.
    // Within it, kNothingPaid shows the button without a dot, kClaimable with one, and kClaimed
    // takes the button away.
    if (state < FirstRechargeModel::kNothingPaid || state > FirstRechargeModel::kClaimed) return;
    auto* button = mDisplay->need<Widget>("btn_shouchong");
    button->setVisible(state != FirstRechargeModel::kClaimed);
    setShown(button, "Img_redDot", state == FirstRechargeModel::kClaimable);
}

void RedDots::setNewStartCampFlage() {
    showCampDots(StarsCampController::getInstance()->isShowNewCampRedFlag());
}

void RedDots::showCampDots(bool shown) {
    // Both are lit together: the button that slides out the side panel, and the one that opens the
    // star camp.
    for (const char* button : {"btn_duiwu", "Button_xingpan"})
        setShown(mDisplay->need<Widget>(button), "dian", shown);
}
