#include "affection/window/LoveGiftView.h"

#include "Utils/SoundUtils.h"
#include "affection/LoveController.h"
#include "affection/LoveModel.h"
#include "affection/LoveRules.h"
#include "affection/LoveWidgets.h"
#include "core/sdk/TalkingData.h"
#include "core/tables/DataManager.h"
#include "guide/GuideManager.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/popups/GeneralBuy.h"

using namespace engine;

namespace {

constexpr int kGuide = 10040;
constexpr char kHoldTimer[] = "onGiftSend";
constexpr char kAtTheTop[] = "好感度达到上限！";

/// Columns of "LOVE_HERO.d", the best class first.
constexpr struct {
    const char* gifts;
    const char* answer;
} kGiftClasses[] = {{"goodGift", "giftAnswer1"}, {"ordinaryGift", "giftAnswer2"}, {"badGift", "giftAnswer3"}};

std::string getRowName(int giftId) {
    return format("Gift_%d", giftId);
}

}  // namespace

LoveGiftView::LoveGiftView(LoveStage& stage, LoveHeroView& hero)
    : mStage(stage), mHero(hero), mBoard(stage.getRoot()->need("Pnl_gift/Img_bg"), SlidingWidget::kRight) {
    CustomScrollBar::addTo(getList(), mBoard->need("Img_di"));
}

void LoveGiftView::initGiftList() {
    LoveModel::getInstance()->getUnshown().giftGoodwillGains.clear();
    mBoard.waitOutside();
    mHero.stepAside({-125, 0}, 1, true);
    addGiftList();
}

void LoveGiftView::enterGift() {
    mBoard.enter();
    mStage.getTalkBox().enter([this] {
        GuideManager::getInstance()->startGuide(kGuide);
        mStage.setHeroRandSay("giftAnswer");
    });
}

void LoveGiftView::exitGift() {
    if (mPress) onGiftSend(TouchEventType::Cancelled, mPress->giftId);
    mBoard.leave();
}

// --- the list

ScrollView* LoveGiftView::getList() const {
    return mBoard->need<ScrollView>("ListView_23");
}

int LoveGiftView::getGiftToHeroGoodWill(int itemId) {
    const RowData* row = DataManager::getInstance()->searchLoveHeroById(mStage.getPetId());
    for (size_t kind = 0; row && kind < std::size(kGiftClasses); ++kind)
        for (ItemCount gift : parseItemCounts(row->getStringData(kGiftClasses[kind].gifts)))
            if (gift.id == itemId) return mClassEffects[kind] = gift.count;
    return 0;
}

void LoveGiftView::addGiftList() {
    std::vector<LOVE_GIFT_INFO> gifts = LoveModel::getInstance()->getGifts();
    std::ranges::stable_sort(gifts, std::greater(), [this](const LOVE_GIFT_INFO& gift) {
        return getGiftToHeroGoodWill(gift.templateId);
    });
    ScrollView* list = getList();
    fillRows(list, LayoutReader::need("Image/UIqingyuan/UIGiftItem.ExportJson"), gifts.size(),
             [&](Widget* row, int index) {
                 const int id = gifts[index].templateId, effect = getGiftToHeroGoodWill(id);
                 row->setName(getRowName(id));
                 setText(row, "Lab_name", getItemName(id));
                 setText(row, "Lab_num", format("+%d", effect));
                 setShown(row, "Image_96", effect == mClassEffects.front());
                 setText(row, "Lab_price", gifts[index].price);
                 bindButton(row->need("Btn_buy"), [this, id] { onGiftBuyBtn(id); });
                 row->need("Btn_give")->addTouchEventListener([this, id](Widget*, TouchEventType type) {
                     onGiftSend(type, id);
                 });
                 setRepeating(row, {"Btn_give"});
             });
    list->jumpToTop();
    updataGiftList();
}

void LoveGiftView::updataGiftList() {
    for (const LOVE_GIFT_INFO& gift : LoveModel::getInstance()->getGifts())
        updataGiftListItemById(gift.templateId);
}

void LoveGiftView::updataGiftListItemById(int giftId) {
    const LOVE_GIFT_INFO* gift = LoveModel::getInstance()->findGift(giftId);
    Widget* row = mBoard->find(getRowName(giftId));
    if (!gift || !row) return;
    setShown(row, "Btn_buy", gift->amount < 1);
    setShown(row, "Btn_give", gift->amount >= 1);
    Widget* place = row->need("Pnl_icon");
    place->removeAllChildren();
    if (Node* icon = putItemIcon(place, {giftId, gift->amount})) icon->setName("GIFT_ITEM_IMG");
}

// --- giving

void LoveGiftView::onGiftSend(TouchEventType type, int giftId) {
    if (type == TouchEventType::Began) {
        SoundUtils::playSoundEffect(kClickSound);
        if (!ensureUpToDate()) return;
        mPress = Press{giftId, mStage.getPetId()};
        if (LOVE_HERO_INFO* hero = LoveModel::getInstance()->getHeroByHeroId(mPress->petId))
            hero->lastLevel = hero->level;
        auto onCallGiftSend = [this](float) {
            mPress->holdRepeating = true;
            mBoard->schedule(kHoldTimer, [this](float) { onAddGiftSendCount(); }, {.interval = 0.1f});
        };
        mBoard->scheduleOnce(kHoldTimer, onCallGiftSend, 0.5f);
    }
    const bool released = type == TouchEventType::Ended;
    if ((!released && type != TouchEventType::Cancelled) || !mPress) return;

    Press press = *mPress;
    stopGiving();
    // A short touch that was cancelled has only scrolled the list.
    if (released && !press.holdRepeating) {
        if (love::isTopLevel(mStage.getHero().level)) return CustomTips::show(kAtTheTop);
        press.count = 1;
    }
    if (press.count < 1) return;
    mSendCount = press.count;
    LoveController::sendGift(press.petId, giftId, press.count);
}

void LoveGiftView::onAddGiftSendCount() {
    LoveModel* model = LoveModel::getInstance();
    const LOVE_GIFT_INFO* gift = model->findGift(mPress->giftId);
    if (const bool top = love::isTopLevel(mStage.getHero().level); top || !gift || gift->amount < 1) {
        mBoard->unschedule(kHoldTimer);
        return CustomTips::show(top ? kAtTheTop : "道具不足！");
    }
    model->previewGift(mPress->petId, mPress->giftId, getGiftToHeroGoodWill(mPress->giftId));
    ++mPress->count;
    mHero.setHerofavour();
    updataGiftListItemById(mPress->giftId);
}

void LoveGiftView::stopGiving() {
    mBoard->unschedule(kHoldTimer);
    mPress.reset();
}

void LoveGiftView::onGiftSent() {
    updataGiftList();
    mHero.setHerofavour();
    std::deque<int>& gains = LoveModel::getInstance()->getUnshown().giftGoodwillGains;
    if (!gains.empty() && mSendCount >= 1) {
        // Where two classes have one effect, he takes it for the worse.
        const auto kind = std::find(mClassEffects.rbegin(), mClassEffects.rend(), gains.front() / mSendCount);
        if (kind != mClassEffects.rend())
            mStage.setHeroRandSay(kGiftClasses[mClassEffects.rend() - kind - 1].answer);
    }
    love::floatGain(mBoard->getParent(), 1, gains, love::Gain::Goodwill);
    mHero.showPopReward();
}

// --- buying

void LoveGiftView::onGiftBuyBtn(int giftId) {
    const LOVE_GIFT_INFO* gift = LoveModel::getInstance()->findGift(giftId);
    if (!gift) return;
    auto buy = [this, giftId](int count) {
        mBought = {giftId, count};
        LoveController::buyGift(giftId, count);
    };
    showPopupFor(mStage.getScreen(), GeneralBuy::create(gift->resCount, gift->price, buy));
}

void LoveGiftView::onGiftBought() {
    const LOVE_GIFT_INFO* gift = LoveModel::getInstance()->findGift(mBought.id);
    if (!gift) return;
    updataGiftListItemById(mBought.id);
    const std::string name = getItemName(mBought.id);
    CustomTips::showUtf8(format("成功购买%d个", mBought.count) + name, "Image/Icon/global/img_tishi_di.png",
                         35, {84, 255, 38});
    TalkingData::onPurchase(name, mBought.count, gift->price);
}
