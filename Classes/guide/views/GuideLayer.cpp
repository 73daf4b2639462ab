#include "guide/views/GuideLayer.h"

#include "Utils/ResourceUtils.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"
#include "engine/scene/ColorLayer.h"
#include "guide/GuideManager.h"
#include "ui/Kit.h"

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
    mTouchListener->onBegan = [this](const Touch& touch) {
        mStrayed = false;
        follow(touch);
        return true;
    };
    mTouchListener->onMoved = [this](const Touch& touch) { follow(touch); };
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

void GuideLayer::follow(const Touch& touch) {
    const bool inside =
        mArea && Rect{0, 0, mArea->getContentSize().width, mArea->getContentSize().height}.contains(
                     mArea->convertToNodeSpace(touch.position));
    mStrayed = mStrayed || !inside;
    mTouchListener->swallows = !inside;
}

void GuideLayer::onTouchEnded(const Touch& touch) {
    follow(touch);
    // A finger that only slid in has pressed nothing: the tutorial would wait for a screen that doesn't come.
    if (mArea && mTapInsideOnly && mStrayed) return;
    removeFromParent();
    GuideManager::getInstance()->next();
}
