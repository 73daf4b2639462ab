/*
 * Dims what lies below and holds back its touches while the layer is visible. A touch that reaches
 * the sheet itself can close it; closing goes through dispose, which shuts off the children at
 * once and leaves the removal to a scheduled call.
 */
#include "ui/boxes/ModalLayer.h"

#include "Utils/SoundUtils.h"
#include "ui/controls/ButtonUtils.h"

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
    scheduleOnce("ModalLayer::callBackDispose", [this](float seconds) { callBackDispose(seconds); });
}

void ModalLayer::callBackDispose(float) {
    removeFromParent();
}

bool ModalLayer::onTouchBegan(const engine::Touch&) {
    // A hidden popup refuses the touch, so it is not swallowed here.
    return isVisible();
}

void ModalLayer::onTouchEnded(const engine::Touch&) {
    // Once closing has begun, another tap neither clicks nor schedules again.
    if (!mClickEmptyDispose || mDisposing) return;
    SoundUtils::playSoundEffect(kClickSound);
    dispose();
}
