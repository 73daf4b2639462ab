#include "ui/boxes/ModalLayer.h"

#include "Utils/SoundUtils.h"
#include "ui/controls/ButtonUtils.h"

namespace {

constexpr float kDoubleTap = 0.5f;  // seconds in which further taps belong to the first

}  // namespace

bool ModalLayer::init() {
    if (!ColorLayer::init()) return false;
    setColor({0, 0, 0});
    setOpacity(156);
    auto* listener = addTouchListener(engine::TouchListener::create());
    listener->swallows = true;
    listener->onBegan = [this](const engine::Touch& touch) { return onTouchBegan(touch); };
    listener->onEnded = [this](const engine::Touch& touch) { onTouchEnded(touch); };
    return true;
}

void ModalLayer::show(engine::Node* parent, int zOrder) {
    if (parent) parent->addChild(this, zOrder);
}

void ModalLayer::dispose() {
    mDisposing = true;
    setChildrenTouchable(false);
    if (mIgnoresDoubleTaps) {
        setOpacity(0);
        for (auto& child : getChildren())
            child->setVisible(false);
        return awaitLastTap();
    }
    scheduleOnce("ModalLayer::callBackDispose", [this](float seconds) { callBackDispose(seconds); });
}

void ModalLayer::ignoreDoubleTaps() {
    mIgnoresDoubleTaps = true;
    awaitLastTap();
}

void ModalLayer::awaitLastTap() {
    setChildrenTouchable(false);
    auto goOn = [this](float seconds) { mDisposing ? callBackDispose(seconds) : setChildrenTouchable(true); };
    scheduleOnce("ModalLayer::awaitLastTap", goOn, kDoubleTap);
}

void ModalLayer::callBackDispose(float) {
    removeFromParent();
}

bool ModalLayer::onTouchBegan(const engine::Touch&) {
    return isVisible();
}

void ModalLayer::onTouchEnded(const engine::Touch&) {
    if (!mClickEmptyDispose || mDisposing) return;
    SoundUtils::playSoundEffect(kClickSound);
    dispose();
}
