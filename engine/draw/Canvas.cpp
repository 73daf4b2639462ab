/*
 * Draws nodes into a Surface by running them through a Batcher of its own and passing the result
 * to Gpu.
 */
#include "engine/draw/Canvas.h"

#include "engine/draw/Gpu.h"
#include "engine/scene/Director.h"

namespace engine {

Canvas* Canvas::create(int width, int height) {
    Surface* surface = Surface::create(width, height);
    if (!surface) return nullptr;
    auto* canvas = new Canvas;
    // The other methods cast mTexture back to Surface, so nothing else may be put there.
    canvas->mTexture = surface;
    return handOver(canvas, true);
}

void Canvas::clear(Rgb color, int opacity) {
    static_cast<Surface*>(mTexture.get())->clear(color, opacity);
}

void Canvas::draw(Node& node) {
    // Seen as on the stage: tilted pictures look the same in a picture of the screen.
    auto& director = Director::getInstance();
    Size size = mTexture->getSize();
    Rect area{0, 0, size.width, size.height};
    Batcher batcher;
    // Stage and target have the same size, so one point is one pixel.
    batcher.begin({area, size, area, director.getWinSize().middle(), director.getEyeHeight()});
    node.visit(batcher, {}, {});
    Gpu::draw(batcher, static_cast<Surface*>(mTexture.get()));
}

bool Canvas::save(const std::string& fullPath) {
    return static_cast<Surface*>(mTexture.get())->save(fullPath);
}

}  // namespace engine
