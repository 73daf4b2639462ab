#include "social/guild/draw/MyGroupActivity.h"

#include "engine/scene/Actions.h"
#include "social/guild/GuildLooks.h"
#include "social/guild/GuildRules.h"
#include "social/guild/MyGroupController.h"
#include "social/guild/MyGroupModel.h"
#include "social/guild/draw/MyGroupActivityHistory.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/controls/LayerCommHeadInfo.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/Armatures.h"
#include "ui/popups/LayerGameRules.h"
#include "ui/popups/PopReward.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

constexpr int kAboveTheBoxes = 99;

const GroupActivityData& activity() {
    return MyGroupModel::getInstance()->getGroupActivityInfo();
}

/// In its parent, where effects lie above the neighbouring cells.
Vec2 middleOf(const Node* cell) {
    const Rect area = cell->getBoundingBox();
    return {area.x + area.width / 2, area.y + area.height / 2};
}

void playAbove(Node* place, const std::string& name, const std::string& movement,
               std::function<void()> done) {
    Armature* armature = playArmatureOnce(place->getParent(), name, movement, std::move(done));
    armature->setPosition(middleOf(place));
    armature->setZOrder(kAboveTheBoxes);
}

}  // namespace

bool MyGroupActivity::init() {
    if (!ModalLayer::init()) return false;
    mRoot = loadLayout(this, "Image/UIGang/UIGang_Dragon.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_GUILD_ACTIVITY, [this] { dispose(); });
    bindButtons(mRoot,
                {{"Btn_Rule", unlessBusy([] { showPopup(LayerGameRules::create(RULES_GUILD_ACTIVITY)); })},
                 {"Btn_Record", unlessBusy([] { MyGroupController::getInstance()->sendXunlongHistory(); })},
                 {"Btn_Dragon", unlessBusy([this] { start(); })},
                 {"Btn_Reset", unlessBusy([] { MyGroupController::getInstance()->sendRefreshList(); })}});
    // Each throws one of the day's rounds away.
    setDeliberate({mRoot->need("Btn_Reset")}, [] { return Offer(0, activity().actCount); });
    showHeroAni();
    guild::showPrizes(mRoot, activity().itemShow);
    updateOtherUI();
    updateNineItemUI();
    MyGroupModel::getInstance()->addObserver(this);
    return true;
}

void MyGroupActivity::updateSelf(void* param) {
    switch (eventOf(param).id) {
        case kGuildMain:  // a draw without an answer may have been made
            if (isBusy()) break;
            updateOtherUI();
            updateNineItemUI();
            break;
        case kGuildDraw:
            onDrawn();
            break;
        case kGuildRefreshBoxes:
            mStartPending = false;
            guild::showPrizes(mRoot, activity().itemShow);
            updateOtherUI();
            playNineItemInAnimation();
            break;
        case kGuildDrawHistory:
            scheduleOnce("MyGroupActivityHistory::create", [this](float) { showHistory(); });
            break;
    }
}

// --- what the player does

bool MyGroupActivity::isBusy() const {
    return mAnimating || isRequestPending(kGuildDraw) || isRequestPending(kGuildRefreshBoxes);
}

std::function<void()> MyGroupActivity::unlessBusy(const std::function<void()>& action) {
    return [this, action] {
        if (!isBusy()) action();
    };
}

void MyGroupActivity::start() {
    mStartPending = true;
    mPressedBox.reset();
    MyGroupController::getInstance()->sendClieckNineList(kStartDraw);
}

void MyGroupActivity::openBox(int box) {
    const bool isFree = activity().actList.empty();
    if (!isFree && !checkGold(activity().price)) return;
    if (isBusy()) return;
    mStartPending = false;
    mPressedBox = box;
    MyGroupController::getInstance()->sendClieckNineList(box);
}

void MyGroupActivity::onDrawn() {
    updateOtherUI();
    if (const std::optional<int> box = std::exchange(mPressedBox, std::nullopt)) {
        if (activity().itemId != 0)
            updateOneItemAction(*box);
        else
            updateNineItemUI();
    } else if (mStartPending && activity().type == GroupActivityData::kCovered) {
        mStartPending = false;
        playStartAnimation();
    }
}

void MyGroupActivity::showHistory() {
    if (mHistory && mHistory->getParent()) return;
    Node* history = MyGroupActivityHistory::create();
    mHistory = history;
    showPopup(history);
}

// --- what he sees

void MyGroupActivity::showHeroAni() {
    if (activity().heroShow == 0) return;
    Widget* stand = mRoot->need("Pnl_Hero");
    mHero = SpineAnimation::createFighterWithResId(activity().heroShow);
    mHero->setPosition(stand->getContentSize().width / 2, -50);
    mHero->setAnimation(0, "wait", true);
    stand->addChild(mHero, 1, "HeroSpine");
}

void MyGroupActivity::updateOtherUI() {
    const int opened = static_cast<int>(activity().actList.size());
    setShown(mRoot, "Img_Free", opened == 0);
    for (const char* name : {"Img_Gold", "Lab_Go", "Lab_Gold"})
        setShown(mRoot, name, opened > 0 && opened < guild::kBoxCount);
    setText(mRoot, "Lab_Gold", activity().price);
    setShown(mRoot, "Lab_Over", opened >= guild::kBoxCount);

    bool exhausted = false;
    if (const BuildInfo* building = MyGroupModel::getInstance()->getBuildInfoByID(kBuildActivity)) {
        const int64_t left = std::max<int64_t>(int64_t{building->reset} - activity().actCount, 0);
        setText(mRoot, "Lab_Count", std::to_string(left) + "/" + std::to_string(building->reset));
        exhausted = left == 0;
    }
    const bool mayStart = opened == 0 && activity().type != GroupActivityData::kCovered && !exhausted;
    setShown(mRoot, "Btn_Dragon", mayStart);
    setShown(mRoot, "Btn_Reset", !mayStart);
    setUsable(mRoot->need("Btn_Reset"), !exhausted);
}

void MyGroupActivity::updateNineItemUI() {
    if (!activity().actList.empty() || activity().type == GroupActivityData::kCovered)
        showClouds();
    else if (activity().type == GroupActivityData::kFaceUp)
        showBoxes(false);
}

Widget* MyGroupActivity::getCell(int box) const {
    return mRoot->need(format("Pnl_Item%d", box + 1));
}

void MyGroupActivity::showBoxes(bool fadingIn) {
    for (int box = 0; box < guild::kBoxCount; ++box) {
        std::vector<int> content;
        if (box < std::ssize(activity().itemBox)) content = activity().itemBox[box];
        content.resize(2);
        getCell(box)->setVisible(true);
        UIToolHeader* icon = putItemIcon(getCell(box), {content[0], content[1]});
        if (!icon) continue;
        if (fadingIn) {
            icon->setOpacity(0);
            icon->runAction(fadeIn(0.5f));
        } else if (content[0] == activity().specialitem) {
            icon->showEquipEffe();
        }
    }
}

void MyGroupActivity::showClouds() {
    std::vector<Widget*> clouds;
    for (int box = 0; box < guild::kBoxCount; ++box) {
        auto* cloud = Button::create("Image/UIGang/img_yun3.png");
        cloud->setName("Btn_Cloud");
        bindButton(cloud, [this, box] { openBox(box); });
        putInto(getCell(box), cloud);
        getCell(box)->setVisible(std::ranges::count(activity().actList, box) == 0);
        clouds.push_back(cloud);
    }
    setDeliberate(clouds,
                  [] { return activity().actList.empty() ? Offer() : Offer(activity().price, true); });
}

// --- the animations

void MyGroupActivity::playNineItemInAnimation() {
    mAnimating = true;
    showBoxes(true);
    scheduleOnce(
        "MyGroupActivity::playStartAnimation", [this](float) { playStartAnimation(); }, 1);
}

void MyGroupActivity::playStartAnimation() {
    mAnimating = true;
    if (mHero) {
        mHero->setAnimation(0, "atk", false);
        mHero->addAnimation(0, "wait", true, 0);
    }
    playAbove(mRoot->need("Pnl_Dragon"), "Ani_YunHaiXunLong_ZheGai", "Animation1",
              [this] { mAnimating = false; });
    scheduleOnce(
        "MyGroupActivity::showClouds", [this](float) { showClouds(); }, 0.5f);
}

void MyGroupActivity::updateOneItemAction(int box) {
    mAnimating = true;
    getCell(box)->removeAllChildren();
    const ItemCount won{activity().itemId, activity().amount};
    const bool isSpecial = won.id == activity().specialitem;
    const auto showPrize = [this, box, won, isSpecial] {
        if (!isSpecial) return playItemOutAnimation(box, won);
        mAnimating = false;
        PopReward::showItems({won});
    };
    playAbove(getCell(box), "Ani_YunHaiXunLong", "dianji", showPrize);
}

void MyGroupActivity::playItemOutAnimation(int box, ItemCount won) {
    Widget* cell = getCell(box);
    if (UIToolHeader* icon = createItemIcon(won)) {
        icon->setTipsEnabled(false);
        icon->setScale(0.87f);
        icon->setPosition(middleOf(cell));
        cell->getParent()->addChild(icon, kAboveTheBoxes, "Img_Won");
        icon->runAction(sequence({together({fadeOut(1), scaleTo(1, 3)}), removeSelf()}));
    }
    scheduleOnce(
        "MyGroupActivity::playItemOutAnimation", [this](float) { mAnimating = false; }, 1);
}
