#include "modes/maze/LayerMazeLimitBuy.h"

#include "core/LocalTimer.h"
#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "engine/scene/Actions.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/icons/UICardHead.h"
#include "ui/icons/UICardPrize.h"
#include "ui/popups/LayerGetCard.h"

using namespace engine;

namespace {

constexpr Vec2 kCentrePos{500, 200};
constexpr float kFlight = 0.5f;
constexpr int kCardZ = 12;
constexpr char kAwaitReply[] = "LayerMazeLimitBuy::expire";

void showGain(const tagTOOL_New_INFO& gain, const RowData& item) {
    switch (item.getIntData("itemTyp")) {
        case kItemConsumable:
            return CustomTips::showUtf8(format("获得：%d个", gain.amount) + item.getStringData("itemName"),
                                        "Image/Icon/global/img_tishi_di.png", 30, {84, 255, 38});
        case kItemHero:
            return showPopup(LayerGetCard::create(gain.templateId, false, gain.amount, nullptr));
        case kItemHeroChip:
            return showPopup(LayerGetCard::create(item.getIntData("transItem"), true, gain.amount, nullptr));
    }
}

}  // namespace

bool LayerMazeLimitBuy::init(IMazeLimitBuyObserver* observer) {
    if (!initPopup("Image/UIxianshi/UIxianshi.ExportJson")) return false;
    setOpacity(kFestiveShade);
    mObserver = observer;
    mTime = getRoot()->need<Text>("Img_xianshi/Lab_time");
    bindButton(getRoot(), [] {});
    bindButtons(getRoot(), {{"Btn_buy", [this] { buy(); }}, {"Btn_wait", [this] { wait(); }}});
    setDeliberate({getRoot()->need("Btn_buy")});
    return true;
}

LayerMazeLimitBuy::~LayerMazeLimitBuy() {
    if (MazeLimitController::exists()) MazeLimitController::getInstance()->onRemoveView(this);
}

void LayerMazeLimitBuy::onEnter() {
    MazeLimitController::getInstance()->onSetView(this);  // another maze may have stood over this one
}

void LayerMazeLimitBuy::updateInfo(const int& itemId, const int& secondsLeft, const int& price, Vec2 from,
                                   Widget* parent, int count) {
    const bool isHero = DataManager::getInstance()->searchCharacterById(itemId);
    if (!isHero && !DataManager::getInstance()->searchToolById(itemId)) return;
    mFromPos = from;
    mPrice = price;
    setText(getRoot(), "Btn_buy/Lab_coinNum", price);
    startCountdown(mTime, int64_t{LocalTimer::getInstance()->getCurServerTime()} + secondsLeft,
                   [this] { expire(); });

    if (mCard) mCard->removeFromParent();
    if (isHero) {
        mCard = UICardHead::create(itemId, false, true);
    } else {
        auto* prize = UICardPrize::create(itemId);
        prize->setCardCount(count);
        prize->setCardName(getItemName(itemId));
        mCard = prize;
    }
    if (!mCard) return;
    parent->addChild(mCard, kCardZ);
    mCard->setScale(0);
    mCard->setPosition(from);
    mCard->runAction(
        together({easeBackOut(moveTo(kFlight, kCentrePos)), scaleTo(kFlight, isHero ? 0.65f : 1.0f)}));
}

void LayerMazeLimitBuy::buy() {
    if (!checkGold(mPrice)) return;
    MazeLimitController::getInstance()->onLimitBuy();
}

void LayerMazeLimitBuy::wait() {
    stopCountdown(mTime);
    setChildrenTouchable(false);
    if (mCard) {
        mCard->stopAllActions();
        mCard->runAction(together({easeBackOut(moveTo(kFlight, mFromPos)), scaleTo(kFlight, 0)}));
    }
    runAction(sequence({delay(kFlight), call([this] { close(); })}));
    mObserver->onMazeLimitBuyWait();
}

// What was bought in the last second is still shown.
void LayerMazeLimitBuy::expire() {
    setVisible(false);
    if (mCard) mCard->setVisible(false);
    schedule(kAwaitReply, [this](float) {
        if (MazeLimitController::isBuying()) return;
        close();
        mObserver->onMazeLimitBuyWait();
    });
}

void LayerMazeLimitBuy::onLimitBuyResult(const int&, const std::vector<tagTOOL_New_INFO>& gains) {
    for (const tagTOOL_New_INFO& gain : gains)
        if (const RowData* item = DataManager::getInstance()->searchToolById(gain.templateId)) {
            showGain(gain, *item);
            break;
        }
    close();
    mObserver->onMazeLimitBuyEnd();
}

void LayerMazeLimitBuy::close() {
    stopCountdown(mTime);
    unschedule(kAwaitReply);
    MazeLimitController::getInstance()->onRemoveView(this);
    if (mCard) mCard->removeFromParent();
    dispose();
}
