/*
 * Keeps the sprites of the battlefield and swaps only their textures when the field changes.
 * Pictures are stacked around a horizon given by the height of one of them, and tilt turns them
 * for a close-up and back. The foreground hangs on the stage instead of this layer, so it is held
 * weakly and may be missing.
 */
#include "battle/stage/LayerFightBack.h"

#include "Utils/DisplayConstants.h"
#include "Utils/ResourceUtils.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"
#include "engine/scene/ColorLayer.h"
#include "engine/system/Files.h"

using namespace engine;

namespace {

constexpr float kTiltTime = 0.3f;
constexpr float kFarScale = 1.1f;

Sprite* addPicture(Node* parent, Vec2 anchor, int zOrder = 0) {
    auto* sprite = Sprite::create();
    sprite->setAnchorPoint(anchor);
    parent->addChild(sprite, zOrder);
    return sprite;
}

/// Gives the picture's height; a missing one has none.
float showPicture(Sprite* sprite, const std::string& path) {
    // A missing file hides the sprite and empties it, so that nothing of the former field remains.
    const bool exists = Files::exists(path);
    sprite->setVisible(exists);
    sprite->setTexture(exists ? path : "");
    return exists ? sprite->getContentSize().height : 0;
}

}  // namespace

bool LayerFightBack::init(int id, Node* stage) {
    mFarBack = addPicture(this, {0.5f, 1});
    mFarBack->setScale(kFarScale);
    mBack = addPicture(this, {0.5f, 1});
    mMiddleBack = addPicture(this, {0.5f, 0});
    mMiddleFront = addPicture(this, {0.5f, 0});
    if (stage) {
        // Far above the figures, whose order is 42 for cell 8.
        mForeground = addPicture(stage, {0.5f, 1}, 999);
        // Multiplies the picture with what lies behind it, so it tints the stage instead of
        // covering it.
        mForeground->setBlend({BlendFactor::TargetColor, BlendFactor::OneMinusSourceAlpha});
    }
    change(id);

    mOverlay = Sprite::create("Image/Fight/b.png");
    mOverlay->setPosition(getContentSize().middle());
    mOverlay->setScale(2.2f);
    mOverlay->setOpacity(0);
    addChild(mOverlay);
    return true;
}

void LayerFightBack::change(int id) {
    const std::string folder = ResourceUtils::getFightBgPath(id);
    const float middle = getContentSize().width / 2;
    showPicture(mFarBack, folder + kPictureB2);
    mFarBack->setPosition(middle, getContentSize().height + 45);
    // The ground hangs from the horizon by its top and the middle pictures stand on it: a ground
    // 400 high puts all three at y 400. Without a ground the horizon is 0.
    const float horizon = showPicture(mBack, folder + kPictureB1);
    showPicture(mMiddleBack, folder + kPictureF2);
    showPicture(mMiddleFront, folder + kPictureF1);
    for (Sprite* sprite : {mBack, mMiddleBack, mMiddleFront})
        sprite->setPosition(middle, horizon);
    if (mForeground) mForeground->setPosition(middle, showPicture(mForeground.get(), folder + kPictureF3));
}

// The field changes under full black, half a second in; the callback follows after the second
// half.
void LayerFightBack::changeWithFade(int id, const std::function<void()>& callback) {
    auto* black = ColorLayer::create({0, 0, 0}, 0);
    addChild(black);
    black->runAction(sequence(
        {fadeIn(0.5f), call([this, id] { change(id); }), fadeOut(0.5f), removeSelf(), call([callback] {
             if (callback) callback();
         })}));
}

void LayerFightBack::tilt(bool close, const std::function<void()>& callback) {
    const std::pair<Sprite*, float> angles[] = {
        {mFarBack, 15}, {mMiddleBack, -10}, {mMiddleFront, -10}, {mBack, -30}, {mForeground.get(), -30}};
    // The far picture leans the opposite way to the others. Returning turns them back to 0, and
    // the foreground is checked because it may be absent.
    for (auto [sprite, angle] : angles)
        if (sprite) sprite->runAction(easeInOut(tiltTo(kTiltTime, {close ? angle : 0, 0}), 2));
    mFarBack->runAction(easeInOut(scaleTo(kTiltTime, close ? 1 : kFarScale), 2));
    mOverlay->runAction(fadeTo(kTiltTime, close ? 255 : 0));
    // The wait equals the time of the tilt, so the callback finds the pictures at rest.
    if (callback) runAction(sequence({delay(kTiltTime), call(callback)}));
}
