#include "engine/draw/View.h"

#include "engine/draw/Gpu.h"
#include "engine/scene/Director.h"

namespace engine {
namespace {

Size gWishedPixels{1280, 720};
bool gWishedInMemory = false;

}  // namespace

struct View::Inside {
    Size pixels;
    Size design{1280, 720};
    Size visible = design;
    Batcher batcher;
    Own<Surface> memory;
    bool inWindow = false;
    bool drawsInWindow = false;

    float scale() const { return std::min(pixels.width / visible.width, pixels.height / visible.height); }
};

View::View() : mInside(std::make_unique<Inside>()) {}

View::~View() {
    if (mInside->inWindow) Gpu::closeWindow();
}

View* View::create(const std::string& name) {
    if (gWishedInMemory || !Gpu::openWindow(name, gWishedPixels))
        return Gpu::start() ? createInMemory(gWishedPixels) : nullptr;
    View* view = createInMemory(Gpu::getWindowPixels());
    view->mInside->inWindow = view->mInside->drawsInWindow = true;
    return view;
}

View* View::createInMemory(Size pixels) {
    View* view = new View;
    view->mInside->pixels = pixels;
    return handOver(view, true);
}

void View::setWish(Size pixels, bool inMemory) {
    gWishedPixels = pixels;
    gWishedInMemory = inMemory;
}

Size View::getFrameSize() const {
    return mInside->pixels;
}

void View::setFrameSize(Size pixels) {
    mInside->pixels = pixels;
}

void View::setDesignResolution(Size size, FitPolicy policy, float widest) {
    auto& in = *mInside;
    in.design = in.visible = size;
    if (policy == FitPolicy::ShowAll) return;
    const float shape = std::min(in.pixels.width / in.pixels.height, widest);
    in.visible = {std::min(size.width, size.height * shape), std::min(size.height, size.width / shape)};
}

Size View::getDesignSize() const {
    return mInside->design;
}

Rect View::getVisibleArea() const {
    auto& in = *mInside;
    auto [width, height] = in.visible;
    return {(in.design.width - width) / 2, (in.design.height - height) / 2, width, height};
}

Vec2 View::toStage(Vec2 pixel) const {
    auto& in = *mInside;
    return {(pixel.x - in.pixels.width / 2) / in.scale() + in.design.width / 2,
            (in.pixels.height / 2 - pixel.y) / in.scale() + in.design.height / 2};
}

Vec2 View::toPixel(Vec2 stagePoint) const {
    auto& in = *mInside;
    return {(stagePoint.x - in.design.width / 2) * in.scale() + in.pixels.width / 2,
            in.pixels.height / 2 - (stagePoint.y - in.design.height / 2) * in.scale()};
}

Renderer& View::beginDrawing() {
    auto& in = *mInside;
    if (in.inWindow && Gpu::getWindowPixels() != Size{}) setFrameSize(Gpu::getWindowPixels());
    Vec2 corner = toStage({0, in.pixels.height});
    Rect stage{corner.x, corner.y, in.pixels.width / in.scale(), in.pixels.height / in.scale()};
    float eye = Director::getInstance().getEyeHeight();
    in.batcher.begin({stage, in.pixels, getVisibleArea(), in.design.middle(), eye});
    return in.batcher;
}

void View::endDrawing() {
    auto& in = *mInside;
    in.batcher.regroup();
    if (in.drawsInWindow) {
        Gpu::clearWindow();
        Gpu::draw(in.batcher, nullptr);
        Gpu::showWindow();
    } else {
        if (!in.memory || in.memory->getSize() != in.pixels)
            in.memory =
                Surface::create(static_cast<int>(in.pixels.width), static_cast<int>(in.pixels.height));
        if (in.memory) {
            in.memory->clear({0, 0, 0}, 255);
            Gpu::draw(in.batcher, in.memory);
        }
    }
    in.batcher.end();
}

bool View::savePicture(const std::string& fullPath) {
    auto& in = *mInside;
    if (in.inWindow) {
        // What a window shows can't be read back everywhere: the stage is drawn once more, in memory.
        in.drawsInWindow = false;
        Director::getInstance().draw();
        in.drawsInWindow = true;
    }
    if (!in.memory) return false;
    bool saved = in.memory->save(fullPath);
    if (in.inWindow) in.memory.reset();
    return saved;
}

Rgb View::getPixel(Vec2 stagePoint) const {
    auto& in = *mInside;
    Vec2 pixel = toPixel(stagePoint);
    if (!in.memory || !Rect{0, 0, in.pixels.width - 1, in.pixels.height - 1}.contains(pixel))
        return {0, 0, 0};
    auto bytes = in.memory->read(static_cast<int>(pixel.x), static_cast<int>(pixel.y), 1, 1).bytes;
    return {bytes[0], bytes[1], bytes[2]};
}

int View::getDrawCalls() const {
    return mInside->batcher.getDrawCalls();
}

}  // namespace engine
