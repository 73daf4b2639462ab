// What the player does on the fate screen, and what the replies change on it.
#include "guide/GuideManager.h"
#include "hero/fate/FateModel.h"
#include "hero/fate/LayerHeroFate.h"
#include "item/backpack/ToolModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"

namespace {

constexpr int kGuideInterface = 10047;
constexpr char kMoreSlotsLater[] = "提升等级或VIP获得更多空位";
constexpr char kAllSlotsTaken[] = "结缘位置已满";

/// Says so when he can't.
bool checkPrice() {
    int itemId, count;
    if (!FateModel::getRefreshCost(itemId, count)) return false;
    const tagTOOL_INFO* held = ToolModel::getInstance()->GetToolInfoBytemplateId(itemId);
    // No entry in the backpack counts as holding none.
    if (held && held->stack >= count) return true;
    CustomTips::show("道具不足");
    return false;
}

}  // namespace

// --- placing and choosing

void LayerHeroFate::onBtnHeroClicked(int heroId) {
    FateModel* model = FateModel::getInstance();
    if (model->getFateInfo(heroId)) return;
    const FateSlots open = FateSlots::current();
    // Only tied heroes use up room, since one who is only placed can be displaced. With six slots
    // open and six tied, the tip promises more slots; with eight open it says that they are full.
    if (std::ranges::count_if(model->getFateInfos(), &FateItemInfo::isTied) >= open.countOpen())
        return CustomTips::show(open.countOpen() < FateSlots::kCount ? kMoreSlotsLater : kAllSlotsTaken);

    const int slot = getFatesSpacepos(open);
    if (slot == kNoSlot) return CustomTips::show(kAllSlotsTaken);
    // Asked after the other checks, so that the player isn't questioned about a roll when the tap
    // would have no effect anyway.
    if (checkNeedReplaceFate()) return;

    // Aims cancelSelectedHeroIcon at the target slot, so that it drops whoever is only placed
    // there. That call may move the selection to another slot, which is why the final select names
    // the slot again.
    mSelectedSlot = slot;
    cancelSelectedHeroIcon();
    // The entry must be in the model before showSlot, which finds it by position.
    model->addFateItem({.petId = heroId, .pos = slot + 1});
    showSlot(slot);
    showFateMark(heroId);
    select(slot, true);
}

int LayerHeroFate::getFatesSpacepos(const FateSlots& open) const {
    // Level slots are tried before VIP slots. With byLevel 2, byVip 1 and slots 0 and 1 tied,
    // slots 2 and 3 are closed, so slot 4 is returned.
    for (int slot = 0; slot < FateSlots::kCount; ++slot)
        if (mSlots[slot].isFree && open.isOpen(slot)) return slot;
    return kNoSlot;
}

void LayerHeroFate::onBtnFateClicked(int slot) {
    const int heroId = mSlots[slot].heroId;
    if (heroId == kLocked) return CustomTips::show(kMoreSlotsLater);
    if (heroId < 1 || checkNeedReplaceFate()) return;
    // A second tap on a hero who is only placed takes him out again; a tied one is merely selected
    // anew.
    if (slot == mSelectedSlot && !FateModel::getInstance()->heroIsTiedFate(heroId))
        cancelSelectedHeroIcon();
    else
        select(slot, true);
}

void LayerHeroFate::cancelSelectedHeroIcon() {
    // Kept in a local, because showSlot overwrites the slot's id before the strip's mark is
    // updated.
    const int heroId = getSelectedHeroId();
    if (heroId < 1) return;
    FateModel::getInstance()->removeFateItem(heroId);
    showSlot(mSelectedSlot);
    showFateMark(heroId);
    select(FateSlots::current().byLevel > 0 ? 0 : kNoSlot);
}

// --- requests

void LayerHeroFate::onBtnTiedFates() {
    if (getSelectedHeroId() > 0 && checkPrice())
        HeroFateController::sendBindFateMsg(getSelectedHeroId(), mSelectedSlot + 1);
}

void LayerHeroFate::onBtnRefreshFates() {
    if (getSelectedHeroId() > 0 && checkPrice()) HeroFateController::sendrRefreshFateMsg(getSelectedHeroId());
}

void LayerHeroFate::onBtnRefreshReplace() {
    HeroFateController::sendReplaceFateMsg(getSelectedHeroId());
}

void LayerHeroFate::onBtnRemoveFates(int slot) {
    CustomPop::confirm(this, "是否确认解除缘分?",
                       [heroId = mSlots[slot].heroId] { HeroFateController::sendCancelFateMsg(heroId); });
}

void LayerHeroFate::onBtnBack() {
    if (!checkNeedReplaceFate()) ScreenScene::goBack(true);
}

bool LayerHeroFate::checkNeedReplaceFate() {
    const FateItemInfo* fate = FateModel::getInstance()->getFateInfo(getSelectedHeroId());
    if (!fate) return false;
    // A roll that is equal or worse is dropped without a question, and the caller goes on with
    // what it was doing.
    if (fate->newVal <= fate->propVal) {
        discardRoll(mSelectedSlot);
        return false;
    }
    // The slot and the hero are captured now, as the selection may be another one by the time of
    // the answer. The interrupted deed isn't resumed afterwards.
    auto answered = [this, slot = mSelectedSlot, heroId = fate->petId](CustomPop*, CustomRetType answer) {
        if (answer == CUSTOM_RET_OK) return HeroFateController::sendReplaceFateMsg(heroId);
        discardRoll(slot);
        select(slot, true);
    };
    CustomPop::ask(this, "有更高属性可替换，是否替换?", answered, CUSTOM_POP_OK_CANCEL_CLOSE);
    return true;
}

void LayerHeroFate::discardRoll(int slot) {
    FateItemInfo* fate = FateModel::getInstance()->getFateInfo(mSlots[slot].heroId);
    if (!fate) return;
    // With newVal at 0, the next checkNeedReplaceFate doesn't ask about this roll again.
    fate->newVal = 0;
    fate->hasRoll = false;
    showBonus(slot, *fate);
}

// --- replies

void LayerHeroFate::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    if (event.id == HeroFateController::kList) {
        initHeroList();
        showFates();
        GuideManager::getInstance()->startGuide(kGuideInterface);
    } else if (event.id >= HeroFateController::kBind && event.id <= HeroFateController::kReplace) {
        const int* heroId = event.data.as<int>();
        const FateItemInfo* fate = heroId ? FateModel::getInstance()->getFateInfo(*heroId) : nullptr;
        // The position becomes an index into mSlots, so one outside 1 to 8 is ignored, as is a
        // hero without an entry.
        if (fate && fate->pos >= 1 && fate->pos <= FateSlots::kCount) applyReply(event.id, *fate);
    }
}

void LayerHeroFate::applyReply(int command, const FateItemInfo& fate) {
    const int slot = fate.pos - 1;
    showSlot(slot);
    showFateMark(fate.petId);
    select(slot);
    // The thread isn't drawn here: the heart animation draws it when it is through.
    if (command == HeroFateController::kBind) playTiedFatesHeartAni(slot);
}
