#include "ui/popups/PopReward.h"

#include "Utils/DisplayConstants.h"
#include "Utils/DisplayUtils.h"
#include "Utils/SoundUtils.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "guide/GuideManager.h"
#include "ui/icons/UIToolHeader.h"
#include "ui/kit/ActionCreator.h"
#include "ui/kit/Armatures.h"
#include "ui/kit/StackingOrder.h"

using namespace engine;

namespace {

constexpr int kGuideInterface = 10054;
constexpr int kItemsPerPage = 4;
constexpr float kItemSpacing = 146;
constexpr float kGrow = 0.25f, kBeat = 0.08f;  // seconds

}  // namespace

void PopReward::show(std::vector<PopRewardItem> items, Callback callback) {
    create(std::move(items), std::move(callback));
}

void PopReward::showItems(const ItemCounts& items, std::function<void()> onClosed) {
    std::vector<PopRewardItem> entries;
    for (ItemCount item : items)
        entries.push_back(PopRewardItem::fromItem(item));
    show(std::move(entries), [onClosed = std::move(onClosed)](PopReward*, PopRewardEventType) {
        if (onClosed) onClosed();
    });
}

void PopReward::showItems(const ItemCounts& items, Node* listener, std::function<void()> onClosed) {
    showItems(items, [listener = Weak(listener), onClosed = std::move(onClosed)] {
        if (listener) onClosed();
    });
}

PopReward* PopReward::create(std::vector<PopRewardItem> items, Callback callback) {
    auto* popup = new PopReward;
    return handOver(popup, popup->init(std::move(items), std::move(callback)));
}

bool PopReward::init(std::vector<PopRewardItem> items, Callback callback) {
    Scene* scene = Director::getInstance().getRunningScene();
    if (!scene || !ColorLayer::init()) return false;
    mItems = std::move(items);
    mCallback = std::move(callback);
    setColor({0, 0, 0});
    setOpacity(210);

    mRoot = Panel::create();
    mRoot->setContentSize(Director::getInstance().getWinSize());
    mRoot->setTouchEnabled(true);
    addChild(mRoot);

    mPanel = Picture::create("Image/UITask/img_tanchu1_di.png");
    mPanel->setPosition(mRoot->getContentSize().middle());
    mPanel->setVisible(false);
    mPanel->setScale(0.1f);
    mRoot->addChild(mPanel);
    Size size = mPanel->getContentSize();
    for (bool upper : {true, false}) {
        auto* line = Picture::create("Image/UITask/img_tanchu1_xian.png");
        line->setPosition(size.width / 2, upper ? size.height - 2 : 2);
        line->setFlippedX(!upper);
        mPanel->addChild(line);
    }
    showTitle();

    mItemsArea = Widget::create();
    mItemsArea->setContentSize(size);
    mItemsArea->setPosition(mPanel->getPosition());
    mRoot->addChild(mItemsArea, 1);

    setPosition(scene->getPosition());
    scene->addChild(this, stacking::kReward, "PopReward");
    return true;
}

void PopReward::onEnter() {
    SoundUtils::playSoundEffect("jiangli");
    GuideManager::getInstance()->startGuide(kGuideInterface);
}

void PopReward::showTitle() {
    auto* title = Picture::create("Image/UITask/img_gongxihuode.png");
    title->setScale(0.1f);
    title->setPosition(mPanel->getPosition() + Vec2{0, 190});
    mRoot->addChild(title);
    auto shine = [this, title] {
        auto* shining = loadArmature("Anigongxihuode");
        shining->setPosition(title->getPosition());
        shining->play("Animation1", Armature::Loop::Forever);
        mRoot->addChild(shining);
    };
    title->runAction(
        sequence({easeSineOut(scaleTo(kGrow, 1.06f)), call([this] { showPanel(); }), scaleTo(kBeat, 1.1f),
                  delay(kBeat), scaleTo(kBeat, 1), call(shine), removeSelf()}));
}

void PopReward::showPanel() {
    mPanel->setVisible(true);
    mPanel->runAction(sequence({easeSineOut(scaleTo(kGrow, 1.03f)), call([this] { showPage(); }),
                                easeSineOut(scaleTo(kBeat, 1.05f)), delay(kBeat), scaleTo(kBeat, 1)}));
}

void PopReward::showPage() {
    mItemsArea->removeAllChildren();
    showItemAnimation(0, std::min(static_cast<int>(mItems.size()) - mCurrentIndex, kItemsPerPage));
}

void PopReward::showItemAnimation(int place, int pageCount) {
    if (place == pageCount) return showTouchContinue();
    const PopRewardItem& item = mItems[mCurrentIndex++];
    Vec2 position =
        mItemsArea->getContentSize().middle() + Vec2{(place - (pageCount - 1) / 2.0f) * kItemSpacing, 0};
    UIToolHeader* icon = item.createIcon();
    icon->setScale(0.1f);
    icon->setPosition(position);
    mItemsArea->addChild(icon);

    auto nameAndGoOn = [=, this, name = item.getName()] {
        auto* label = Text::create(name, kCommonFont, 24);
        setTextAddStroke(label, {121, 3, 3}, 2);
        label->setPosition(position - Vec2{0, 75});
        mItemsArea->addChild(label);
        showItemAnimation(place + 1, pageCount);
    };
    icon->runAction(
        sequence({easeSineOut(scaleTo(kBeat, 0.75f)), call(nameAndGoOn), easeSineOut(scaleTo(kGrow, 1.2f)),
                  delay(kBeat), easeSineIn(scaleTo(kBeat, 1))}));
}

void PopReward::showTouchContinue() {
    if (!mTouchContinue) {
        mTouchContinue = Picture::create("Image/Icon/global/img_dianjipingmu.png");
        mTouchContinue->setPosition(mPanel->getPosition() - Vec2{0, 250});
        mRoot->addChild(mTouchContinue, 3, "PopRewardContinue");
    }
    ActionCreator::inviteTap(
        mRoot, mTouchContinue, [this] { onTap(); }, TouchDispatcher::kGlance, "");
}

void PopReward::onTap() {
    SoundUtils::playSoundEffect("jiangli");
    if (mCurrentIndex < std::ssize(mItems)) return showPage();
    Own<PopReward> alive = this;
    scheduleUpdate();
    if (mCallback) mCallback(this, PopRewardEventType::Closed);
}

void PopReward::update(float) {
    removeFromParent();
}
