/*
 * Keeps one busy sheet in a static owner, so showing and hiding need no handle from the caller.
 * The sheet swallows touches while a ring fades in and turns, and a timer ends a wait that nobody
 * hides. When its scene exits, the sheet detaches itself, and a posted call puts it on the next
 * running scene if the communicator is still waiting, or drops it.
 */
#include "ui/boxes/LayerWaiting.h"

#include "core/net/SocketCommunicator.h"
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

// Emptying the static owner comes first: the removal can lead to onExit, which then sees that this
// sheet is no longer the shared one and posts no followScene.
void LayerWaiting::hideWaiting() {
    // It may stand on no scene any more.
    if (engine::Own<LayerWaiting> layer = std::move(mLayerWaiting)) layer->removeFromParent();
}

void LayerWaiting::stayBehind() {
    if (mLayerWaiting) mLayerWaiting->mStaysBehind = true;
}

bool LayerWaiting::init() {
    if (!ColorLayer::init()) return false;
    setColor({0, 0, 0});
    setZOrder(stacking::kBusy);
    setName("LayerWaiting");

    auto& director = engine::Director::getInstance();
    auto* ring = engine::Sprite::create("Image/Icon/global/quan.png");
    ring->setPosition(director.getVisibleOrigin() + director.getVisibleSize().middle());
    ring->setScale(0.15f);
    addChild(ring);

    auto* listener = addTouchListener(engine::TouchListener::create());
    listener->swallows = true;
    listener->onBegan = [](const engine::Touch&) { return true; };

    // Touches are blocked from the start, while the sheet is still fully transparent; only the
    // look takes 1.5 seconds to arrive.
    setOpacity(0);
    runAction(engine::fadeTo(1.5f, 85));
    ring->setOpacity(0);
    ring->runAction(engine::fadeIn(1.5f));
    ring->runAction(engine::repeatForever(engine::rotateBy(1, 360)));
    schedule("LayerWaiting::timerKillWaiting", [this](float seconds) { timerKillWaiting(seconds); },
             {.interval = 45, .realTime = true});
    return true;
}

void LayerWaiting::onExit() {
    if (mLayerWaiting != this || mStaysBehind) return;
    // Its scene gives way to another. Its timer and actions wait with it, and go on.
    removeFromParent(false);
    engine::Director::getInstance().getScheduler().post(followScene);
}

void LayerWaiting::followScene() {
    // By the time this runs the sheet may have been hidden, or have a parent again; either way
    // nothing is left to move.
    if (!mLayerWaiting || mLayerWaiting->mStaysBehind || mLayerWaiting->getParent()) return;
    auto* scene = engine::Director::getInstance().getRunningScene();
    if (scene && SocketCommunicator::getInstance()->isWaiting())
        scene->addChild(mLayerWaiting, stacking::kBusy);
    else
        hideWaiting();
}

void LayerWaiting::timerKillWaiting(float) {
    unschedule("LayerWaiting::timerKillWaiting");
    hideWaiting();
}
