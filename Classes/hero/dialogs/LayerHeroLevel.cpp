/*
 * Shows the experience items beside a hero's progress and turns touches on them into use requests.
 * Touching an item fills mPress with a snapshot and starts a half-second timer; if that fires, a
 * repeating timer spends items in the preview alone. Lifting the finger stops both timers, empties
 * mPress and sends at most one message with the whole amount. The models' own values are drawn
 * again when the kUseExpItem event arrives.
 */
#include "hero/dialogs/LayerHeroLevel.h"

#include "Utils/SoundUtils.h"
#include "core/tables/DataManager.h"
#include "guide/GuideManager.h"
#include "hero/HeroController.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10038;
constexpr int kExpItems[] = {10011, 10012, 10013, 10014};
constexpr char kJudgeTimer[] = "judgeLongPressed", kHoldTimer[] = "onLongPressed";

// An item that the backpack does not hold has no entry, which counts as 0.
int countOf(int itemId) {
    const tagTOOL_INFO* entry = ToolModel::getInstance()->GetToolInfoBytemplateId(itemId);
    return entry ? entry->stack : 0;
}

int expOf(int itemId) {
    return DataManager::getInstance()->searchToolById(itemId)->getIntData("value");
}

}  // namespace

bool LayerHeroLevel::init(int heroId) {
    if (!initPopup("Image/UIArray/UILevelUp.ExportJson")) return false;
    mHeroId = heroId;
    setOpacity(0);
    setClickEmptyDispose(true);

    for (int i = 0; i < std::ssize(kExpItems); ++i) {
        Widget* place = getRoot()->need(format("Panel_daju_%d", i + 1));
        UIToolHeader* icon = putIcon(place, UIToolHeader::create(kExpItems[i]));
        // An icon that could not be made stays out of mIcons, so updateUI needs no null check.
        if (!icon) continue;
        setText(place, "Label_jingyan", format("+%d", expOf(kExpItems[i])));
        // The icon carries its item id, which press, lift and updateUI read back instead of an
        // index into kExpItems.
        icon->setToolId(kExpItems[i]);
        icon->setTouchEnabled(true);
        icon->setRepeating(true);
        icon->addTouchEventListener(
            [this, icon](Widget*, TouchEventType type) { onExpItemClicked(icon, type); });
        mIcons.push_back(icon);
    }
    updateUI();

    HeroModel::getInstance()->addObserver(this);
    ActionCreator::runCommDlgAction(getRoot()->need("Image_di"),
                                    [] { GuideManager::getInstance()->startGuide(kGuideInterface); });
    return true;
}

void LayerHeroLevel::updateSelf(void* param) {
    if (eventOf(param).id == HeroController::kUseExpItem) updateUI();
}

// Reads everything from the models again, and so replaces the counts and progress that a long
// press has drawn ahead.
void LayerHeroLevel::updateUI() {
    for (UIToolHeader* icon : mIcons)
        icon->setNumEx(countOf(icon->getToolId()));
    if (const HeroParam* hero = HeroModel::getInstance()->searchHeroById(mHeroId))
        showProgress(hero->level, hero->exp, hero->maxExp);
}

void LayerHeroLevel::showProgress(int level, int exp, int need) {
    setText(getRoot(), "Label_dengji", format("%d/%d", level, HeroModel::getInstance()->getMainHeroLevel()));
    setText(getRoot(), "AtlasLabel_shuzi_1", exp);
    setText(getRoot(), "AtlasLabel_shuzi_2", need);
    setBar(getRoot(), "ProgressBar_jindutiao", exp, need);
}

void LayerHeroLevel::onExpItemClicked(UIToolHeader* icon, TouchEventType type) {
    if (type == TouchEventType::Began) {
        // A touch that ends in any way other than Ended reaches lift as no tap: a long press still
        // sends what it used, a short one sends nothing. mPress is empty here when press() has
        // turned the touch down.
        press(icon);
    } else if (type != TouchEventType::Moved && mPress) {
        lift(type == TouchEventType::Ended);
    }
}

void LayerHeroLevel::press(UIToolHeader* icon) {
    SoundUtils::playSoundEffect(kClickSound);
    const HeroParam* hero = HeroModel::getInstance()->searchHeroById(mHeroId);
    if (!hero || !ensureUpToDate()) return;
    // The preview and the owned count are copies taken at the touch; the models stay unchanged
    // while the finger is down.
    mPress = Press{.icon = icon,
                   .preview = {hero->level, hero->exp, HeroModel::getInstance()->getMainHeroLevel()},
                   .itemExp = expOf(icon->getToolId()),
                   .ownedCount = countOf(icon->getToolId())};
    scheduleOnce(
        kJudgeTimer, [this](float) { judgeLongPressed(); }, 0.5f);
}

// mPress holds a value here and in onLongPressed, because lift stops both timers before it empties
// it.
void LayerHeroLevel::judgeLongPressed() {
    mPress->isLong = true;
    schedule(kHoldTimer, [this](float) { onLongPressed(); }, {.interval = 0.1f});
}

// Checks before it spends, so pendingCount cannot pass ownedCount. With 3 items owned, three ticks
// show 2, 1 and 0, and the fourth shows the tip and stops the timer. mPress stays filled, for lift
// has yet to send the 3.
void LayerHeroLevel::onLongPressed() {
    ExpPreview& preview = mPress->preview;
    const bool usedUp = mPress->pendingCount >= mPress->ownedCount;
    if (usedUp || preview.isFull()) {
        CustomTips::show(usedUp ? "经验道具不足" : "不能超过主角等级！");
        return unschedule(kHoldTimer);
    }
    preview.calExp(mPress->itemExp);
    mPress->icon->setNumEx(mPress->ownedCount - ++mPress->pendingCount);
    showProgress(preview.level, preview.exp, preview.getNeed());
}

void LayerHeroLevel::lift(bool isTap) {
    unschedule(kJudgeTimer);
    unschedule(kHoldTimer);
    // Takes the press out and empties mPress in one step; the caller has checked that there is
    // one.
    const Press press = *std::exchange(mPress, std::nullopt);
    if (!press.isLong && !isTap) return;
    if (!press.isLong && press.preview.isFull()) return CustomTips::show("不能超过主角等级");
    if (!press.isLong && press.ownedCount < 1) return CustomTips::show("经验道具不足");
    // A long press that is lifted before its first tick has a pendingCount of 0 and sends nothing.
    const int amount = press.isLong ? press.pendingCount : 1;
    if (amount > 0) HeroController::sendUseExpItemMsg(mHeroId, press.icon->getToolId(), amount);
}
