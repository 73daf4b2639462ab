#include "shop/draw/CardReveal.h"

#include "core/tables/DataManager.h"
#include "core/tables/ItemIds.h"
#include "engine/anim/Armature.h"
#include "engine/scene/Actions.h"
#include "ui/Kit.h"
#include "ui/icons/UICardPrize.h"
#include "ui/popups/LayerGetCard.h"

using namespace engine;

namespace {

constexpr int kTen = 10;
constexpr int kBackTag = 10, kFrontTag = 11;
constexpr float kHalfTurn = 0.1f;

void showSide(Node* slot, bool front) {
    slot->getChildByTag(kBackTag)->setVisible(!front);
    slot->getChildByTag(kFrontTag)->setVisible(front);
}

}  // namespace

CardReveal* CardReveal::addTo(Node* screen, Widget* panel, std::function<void()> onDone) {
    auto* reveal = engine::create<CardReveal>(panel, std::move(onDone));
    screen->addChild(reveal);
    return reveal;
}

bool CardReveal::init(Widget* panel, std::function<void()> onDone) {
    mPanel = panel;
    mOnDone = std::move(onDone);
    for (int number = 0; number <= kTen; ++number) {
        Widget* slot = panel->need(number == 0 ? "imgCard" : format("img_%d", number));
        const Vec2 middle = slot->getContentSize().middle();
        addPicture(slot, "Image/Icon/global/img_kapai_beimian.png", middle)->setTag(kBackTag);
        auto* front = Picture::create();
        front->setTag(kFrontTag);
        front->setPosition(middle - Vec2{0, 20});  // the name hangs below the card
        slot->addChild(front);
        slot->setVisible(false);
        mSlots.push_back(slot);
    }
    return Node::init();
}

void CardReveal::play(const DrawResults& results) {
    if (mBusy) return;
    for (Widget* slot : mSlots)
        slot->setVisible(false);
    if (results.empty()) return;
    mResults.assign(results.begin(), results.begin() + std::min<size_t>(results.size(), kTen));
    mBusy = true;

    const bool single = mResults.size() == 1;
    const char* name = single ? "cardone" : "cards";
    Armature* opening = Armature::load(format("Image/AniTakeCard/%s/%s.ExportJson", name, name));
    opening->setScale(single ? 1.124f : 1.028f);
    opening->setPosition(mPanel->getContentSize().middle() + Vec2{0, 40});
    opening->onMovement = [this, opening](MovementEvent, const std::string&) {
        opening->removeFromParent();
        showResultCards();
    };
    opening->play(0, Armature::Loop::Once);
    mPanel->addChild(opening, 99);
}

Widget* CardReveal::slotOf(size_t index) const {
    return mSlots[mResults.size() == 1 ? 0 : index + 1];
}

void CardReveal::showResultCards() {
    for (size_t index = 0; index < mResults.size(); ++index) {
        Widget* slot = slotOf(index);
        slot->stopAllActions();
        slot->setScale(mResults.size() == 1 ? 1 : 0.5f);
        slot->setVisible(true);
        showSide(slot, false);
        showResultCardsItem(index, false);
    }
    animationShowCard(0);
}

void CardReveal::showResultCardsItem(size_t index, bool converted) {
    const tag_New_Card_INFO& result = mResults[index];
    Node* front = slotOf(index)->getChildByTag(kFrontTag);
    const RowData* item = DataManager::getInstance()->searchToolById(result.id);
    if (!item) return putInto(front, nullptr);
    auto* card = UICardPrize::create(converted ? item->getIntData("transNeed") : result.id);
    card->setName("UICardPrize");
    card->setCardCount(converted ? result.count2 : result.amount);
    card->setCardName(item->getStringData("itemName"));
    putInto(front, card);
}

void CardReveal::animationShowCard(size_t index) {
    if (index == mResults.size()) {
        mBusy = false;
        if (mOnDone) mOnDone();
        return;
    }
    Widget* slot = slotOf(index);
    const float scale = slot->getScaleY();
    auto turnOver = [this, slot, index] {
        slot->setZOrder(0);
        showSide(slot, true);
        presentThenContinue(index);
    };
    slot->setZOrder(5);
    slot->runAction(sequence({scaleTo(kHalfTurn, 0, scale), call(turnOver), scaleTo(kHalfTurn, scale)}));
}

void CardReveal::presentThenContinue(size_t index) {
    const tag_New_Card_INFO& result = mResults[index];
    const RowData* item = DataManager::getInstance()->searchToolById(result.id);
    if (!item || item->getIntData("itemTyp") != kItemHero) return animationShowCard(index + 1);

    const bool owned = result.count2 >= 1;
    auto goOn = [this, index, owned] {
        showResultCardsItem(index, owned);
        animationShowCard(index + 1);
    };
    if (auto* show = LayerGetCard::create(result.id, owned, result.count2, goOn))
        getParent()->addChild(show, 4);
    else
        goOn();
}
