#include "modes/tower/trial/LayerTreasure.h"

#include <algorithm>

#include "core/MainModel.h"
#include "engine/scene/Actions.h"
#include "modes/tower/TowerController.h"
#include "modes/tower/TowerModel.h"
#include "modes/tower/trial/TreasureNode.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/Armatures.h"
#include "ui/popups/PopReward.h"

using namespace engine;

namespace {

constexpr char kSpin[] = "LayerTreasure::openTreasure";
constexpr char kPoll[] = "LayerTreasure::pollResult";

TowerModel& model() {
    return *TowerModel::getInstance();
}

TowerController& controller() {
    return *TowerController::getInstance();
}

bool holds(const TreasureNode* node, ItemCount item) {
    return !node->isOpened() && node->getItem() == item;
}

}  // namespace

bool LayerTreasure::init(const std::function<void()>& onClosed) {
    if (!initPopup("Image/UINewtower/UINewtower_baozang.ExportJson", "Img_di")) return false;
    auto close = [this, onClosed] {
        // It stops at once for who doesn't wait, and shows what he has won.
        if (!mResult) mResult = model().isTreasureOpend();
        if (mResult) givePrize(nullptr);
        controller().handleTreasureClose();
        dispose();
        onClosed();
    };
    bindButtons(getRoot(), {{"Btn_Close", close},
                            {"Btn_Open", [this] { openTreasure(); }},
                            {"Btn_Refresh", [this] { refresh(); }}});
    setDeliberate({getRoot()->need("Btn_Open")}, [] { return model().getNextTreasureCost(); });
    setDeliberate({getRoot()->need("Btn_Refresh")}, [] { return model().getRefreshTreasureCost(); });
    setText(getRoot(), "Lab_Gold", MainModel::getInstance()->getMainParam().gold);
    model().addObserver(this);
    model().firstUpdateTreasure();
    return true;
}

void LayerTreasure::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    if (event.id == OBS_TOWER_TREASURE) showContents(*event.data.as<const TreasureContents>());
    if (event.id == OBS_TOWER_TRAIL_INFO) setText(getRoot(), "Lab_Gold", model().trailInfo.gold);
    if (event.id == OBS_TOWER_TREASURE_REFUSED) comeToRest();
}

void LayerTreasure::showContents(const TreasureContents& contents) {
    comeToRest();
    for (TreasureNode* node : std::exchange(mNodes, {}))
        node->removeFromParent();
    for (auto [id, amount] : contents) {
        if (mNodes.size() == TowerModel::kTreasureSlots) break;
        auto* node = mNodes.emplace_back(TreasureNode::create({id, amount}));
        node->setPosition(getRoot()->need("Img_T" + std::to_string(mNodes.size()))->getPosition());
        getRoot()->need("Image_zhuanpan")->addChild(node, 2);
    }
    for (ItemCount item : model().getOpenedTreasures())
        if (auto node = std::ranges::find_if(mNodes, [=](auto* one) { return holds(one, item); });
            node != mNodes.end())
            (*node)->setOpened();
}

void LayerTreasure::showPrices() {
    auto show = [this](const char* button, const char* label, int price) {
        setUsable(getRoot()->need(button), price != -1);
        setShown(getRoot(), label, price != -1);
        setText(getRoot(), label, price);
    };
    show("Btn_Open", "Lab_Cost", model().getNextTreasureCost());
    show("Btn_Refresh", "Lab_Refresh_Cost", model().getRefreshTreasureCost());
    auto* left = getRoot()->need<Text>("Lab_LeftRefreshTimes");
    left->setString(format("剩余次数：%d", model().getRefreshesLeft()));
    if (model().getRefreshesLeft() == 0) left->setTextColor({255, 60, 40});
}

void LayerTreasure::refresh() {
    switch (controller().handleRefreshTreasure()) {
        case TowerController::kNoRefreshLeft:
            return CustomTips::show("刷新次数不足");
        case TowerController::kRefreshTooDear:
            return showPopup(CustomGoldTips::create());
        case TowerController::kRefreshSent:
            return awaitReply();
    }
}

void LayerTreasure::openTreasure() {
    const auto start = std::ranges::find(mNodes, false, &TreasureNode::isOpened);
    if (start == mNodes.end()) return;
    if (!controller().handleOpenTreasure()) return showPopup(CustomGoldTips::create());
    awaitReply();

    auto* highlight = loadArmature("Ani_BaoXiang_G");
    highlight->play("Animation1", Armature::Loop::Forever);
    highlight->setPosition((*start)->getPosition());
    getRoot()->need("Image_zhuanpan")->addChild(highlight, 1);
    mHighlight = highlight;
    mLit = start - mNodes.begin();
    schedule(kSpin, [this](float) { spinStep(); }, {.interval = 0.15f});
}

void LayerTreasure::awaitReply() {
    for (const char* button : {"Btn_Open", "Btn_Refresh"})
        getRoot()->need(button)->setTouchEnabled(false);
    // However fast the server is, the wheel spins for a while.
    schedule(kPoll, [this](float) { pollResult(); }, {.interval = 2});
}

void LayerTreasure::pollResult() {
    mResult = model().isTreasureOpend();
    if (!mResult) {
        if (!controller().isTreasureAwaited()) comeToRest();  // the player has given up on the reply
        return;
    }
    unschedule(kPoll);
    const bool onWheel = std::ranges::any_of(mNodes, [this](auto* node) { return holds(node, *mResult); });
    if (!onWheel || !mHighlight) givePrize(nullptr);
}

void LayerTreasure::spinStep() {
    do
        mLit = (mLit + 1) % mNodes.size();
    while (mNodes[mLit]->isOpened());
    mHighlight->setPosition(mNodes[mLit]->getPosition());
    if (mResult && holds(mNodes[mLit], *mResult)) givePrize(mNodes[mLit]);
}

void LayerTreasure::givePrize(TreasureNode* node) {
    if (node) {
        node->setOpened();
        std::exchange(mHighlight, nullptr)
            ->runAction(sequence({together({scaleTo(1, 2), fadeOut(1)}), removeSelf()}));
    }
    if (!getItemName(mResult->id).empty()) PopReward::showItems({*mResult});
    comeToRest();
}

void LayerTreasure::comeToRest() {
    unschedule(kSpin);
    unschedule(kPoll);
    mResult.reset();
    if (mHighlight) std::exchange(mHighlight, nullptr)->removeFromParent();
    showPrices();
}
