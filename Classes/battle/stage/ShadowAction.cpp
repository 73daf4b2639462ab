/*
 * Adds one glowing copy of an image per update, as a child of the moving node, and shifts the
 * older copies back against that node's movement.
 */
#include "battle/stage/ShadowAction.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"

using namespace engine;

ShadowAction* ShadowAction::create(float duration, Look look) {
    return handOver(new ShadowAction(duration, std::move(look)), true);
}

void ShadowAction::at(double, bool) {
    // They are children of the moving node, and must stay behind all the same.
    const Vec2 here = mNode->getPosition();
    // Made at x 100 with the node now at 130, an image goes to -30 inside the node and so stays
    // put on the stage.
    for (const Afterimage& image : mAfterimages)
        if (image.sprite) image.sprite->setPosition(image.place - here);

    auto* sprite = Sprite::create(mLook.image);
    sprite->setColor(mLook.color);
    sprite->setBlend(Blend::add());
    sprite->setScale(mLook.mirror ? -mLook.scale : mLook.scale, mLook.scale);
    sprite->setAnchorPoint(mLook.anchor);
    sprite->runAction(sequence({fadeOut(mLook.fade), removeSelf()}));
    mNode->addChild(sprite, -999);
    mAfterimages.push_back({sprite, here});
}
