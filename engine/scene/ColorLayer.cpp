/*
 * Fills a layer's whole content rectangle with one colour. The factories set colour, opacity and
 * size, by default the design area, and draw() passes the tint it is given on to the renderer.
 */
#include "engine/scene/ColorLayer.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

// Black and fully transparent, so a layer from the plain create() shows nothing until it gets an
// opacity.
ColorLayer::ColorLayer() {
    setColor({0, 0, 0});
    setOpacity(0);
    setCascades(false);
}

ColorLayer* ColorLayer::create(Rgb color, int opacity) {
    return create(color, opacity, Director::getInstance().getWinSize());
}

ColorLayer* ColorLayer::create(Rgb color, int opacity, Size size) {
    ColorLayer* layer = create();
    layer->setColor(color);
    layer->setOpacity(opacity);
    layer->setContentSize(size);
    return layer;
}

void ColorLayer::draw(Renderer& renderer, const Transform& world, Tint tint) {
    Size size = getContentSize();
    renderer.drawPicture({}, {0, 0, size.width, size.height}, world, tint);
}

}  // namespace engine
