#include "guide/views/GuideLayer.h"

#include "Utils/ResourceUtils.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomPop.h"

using namespace engine;

namespace {

constexpr int kDarkness = 160;
constexpr float kBeat = 0.7f;

void pulse(Widget& ring) {
    auto to = [&](float factor) {
        return scaleTo(kBeat, ring.getScaleX() * factor, ring.getScaleY() * factor);
    };
    ring.runAction(repeatForever(sequence({to(0.88f), to(1.12f)})));
}

void bob(Widget& arrow, const Widget& ring) {
    const Vec2 home = arrow.getPosition();
    const Vec2 nearer = home + (ring.getPosition() - home) * 0.2f;
    arrow.runAction(repeatForever(sequence({moveTo(kBeat, nearer), moveTo(kBeat, home)})));
}

/// A square around the ring, dark but for its round middle, that closes in from far away.
Sprite* createHole(const Widget& ring) {
    Sprite* hole = Sprite::create(ResourceUtils::getIconGlobalPath("img_quanquandi.png"));
    hole->setPosition(ring.getParent()->convertToWorldSpace(ring.getPosition()));
    hole->setScale(15);
    hole->runAction(easeSineOut(scaleTo(0.4f, ring.getScaleX(), ring.getScaleY())));
    return hole;
}

}  // namespace

bool GuideLayer::init(const std::string& layoutName, bool tapInsideOnly) {
    Panel* root = LayoutReader::load(ResourceUtils::getGuideResPath(layoutName));
    if (!Layer::init() || !root) return false;
    setName(layoutName);
    mTapInsideOnly = tapInsideOnly;
    fitToScreen(root);
    root->setTouchEnabled(false);
    addChild(root, 1);

    mArea = root->find("Panel_yindaoqu");
    if (auto* tip = dynamic_cast<Text*>(root->find("lab_tishi"))) tip->setTouchEnabled(false);
    if (Widget* ring = root->find("img_quan")) {
        if (Widget* arrow = root->find("img_jiantou")) bob(*arrow, *ring);
        if (ring->isVisible()) {
            darkenAround(*ring);
            pulse(*ring);
        }
    }

    mTouchListener = addTouchListener(TouchListener::create());
    mTouchListener->onBegan = [this](const Touch& touch) { return onTouchBegan(touch); };
    mTouchListener->onMoved = [this](const Touch& touch) { mStrayed = mStrayed || !isLit(touch); };
    mTouchListener->onEnded = [this](const Touch& touch) { onTouchEnded(touch); };
    return true;
}

void GuideLayer::darkenAround(const Widget& ring) {
    auto* darkness = ClippingNode::create(createHole(ring));
    darkness->setInverted(true);
    darkness->setAlphaThreshold(1);
    darkness->addChild(ColorLayer::create({0, 0, 0}, kDarkness));
    addChild(darkness);

    Sprite* corners = createHole(ring);
    corners->setOpacity(kDarkness);
    addChild(corners);
}

bool GuideLayer::isLit(const Touch& touch) const {
    return mArea && mArea->containsPoint(touch.position);
}

bool GuideLayer::onTouchBegan(const Touch& touch) {
    mTouchListener->swallows = !mPressing;
    mStrayed = !isLit(touch);
    return true;
}

void GuideLayer::onTouchEnded(const Touch& touch) {
    mStrayed = mStrayed || !isLit(touch);
    if (!mPressing) {
        // One that has come meanwhile is answered first.
        if (CustomPop::standsOn(*getParent())) return;
        if (!mStrayed) return pressWidget();
        if (mArea && mTapInsideOnly) return;
    }
    // Before the widget hears of its tap's end: what it opens may ask for the next step at once.
    removeFromParent();
    GuideManager::getInstance()->next();
}

void GuideLayer::pressWidget() {
    // What the widget doesn't do for that reason would be passed over.
    if (!ensureUpToDate()) return;
    // The player's own finger may miss the widget, or drag its list away from under the light.
    auto& director = Director::getInstance();
    mPressing = true;
    director.getTouches().tap(*director.getRunningScene(),
                              mArea->convertToWorldSpace(mArea->getContentSize().middle()));
    mPressing = false;
}
