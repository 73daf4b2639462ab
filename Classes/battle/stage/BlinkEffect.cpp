/*
 * Stretches a black and then a white picture over the layer, each for a tenth of a second, and
 * removes itself after both.
 */
#include "battle/stage/BlinkEffect.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Actions.h"

using namespace engine;

bool BlinkEffect::init() {
    constexpr float kBlink = 0.1f;
    setName("Blink");
    const Size whole = getContentSize();
    float start = 0;
    for (const char* path : {"Image/Fight/line_black.png", "Image/Fight/line_white.png"}) {
        auto* lines = Sprite::create(path);
        const Size size = lines->getContentSize();
        // Taking at least 1 avoids a division by zero for a picture without size.
        lines->setScale(whole.width / std::max(size.width, 1.0f), whole.height / std::max(size.height, 1.0f));
        lines->setPosition(whole.middle());
        lines->setVisible(false);
        lines->runAction(sequence({delay(start), blink(kBlink, 1), removeSelf()}));
        addChild(lines);
        start += kBlink;
    }
    // By now start is 0.2, the end of the second picture.
    runAction(sequence({delay(start), removeSelf()}));
    return true;
}
