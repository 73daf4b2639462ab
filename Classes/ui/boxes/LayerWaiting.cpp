#include "ui/boxes/LayerWaiting.h"

#include "engine/draw/Sprite.h"
#include "engine/input/TouchListener.h"
#include "engine/scene/Actions.h"
#include "engine/scene/Director.h"
#include "ui/kit/StackingOrder.h"

engine::Own<LayerWaiting> LayerWaiting::mLayerWaiting;

void LayerWaiting::showWaiting() {
    auto* scene = engine::Director::getInstance().getRunningScene();
    if (mLayerWaiting || !scene) return;
    mLayerWaiting = create();
    if (mLayerWaiting) scene->addChild(mLayerWaiting, stacking::kBusy);
}

void LayerWaiting::hideWaiting() {
    // The scene that it stood on may be gone, and the layer with it but for this last hold.
    if (engine::Own<LayerWaiting> layer = std::move(mLayerWaiting)) layer->removeFromParent();
}

bool LayerWaiting::init() {
    if (!ColorLayer::init()) return false;
    setName("LayerWaiting");
    setColor({0, 0, 0});
    setOpacity(85);
    setZOrder(stacking::kBusy);

    auto& director = engine::Director::getInstance();
    mRing = engine::Sprite::create("Image/Icon/global/quan.png");
    mRing->setPosition(director.getVisibleOrigin() + director.getVisibleSize().middle());
    mRing->setScale(0.15f);
    addChild(mRing);

    auto* listener = addTouchListener(engine::TouchListener::create());
    listener->swallows = true;
    listener->onBegan = [](const engine::Touch&) { return true; };

    schedule("LayerWaiting::timerKillWaiting", [this](float seconds) { timerKillWaiting(seconds); },
             {.interval = 45, .realTime = true});
    return true;
}

void LayerWaiting::onEnter() {
    mRing->runAction(engine::repeatForever(engine::rotateBy(1, 360)));
    setOpacity(0);
    runAction(engine::fadeTo(1.5f, 85));
    mRing->setOpacity(0);
    mRing->runAction(engine::fadeIn(1.5f));
}

void LayerWaiting::timerKillWaiting(float) {
    unschedule("LayerWaiting::timerKillWaiting");
    hideWaiting();
}
