#include "engine/draw/View.h"

#include "engine/draw/Renderer.h"

namespace engine {
namespace {

/// Stands in until the first picture is asked for.
class BlindRenderer : public Renderer {
public:
    void drawPicture(const Paint&, Rect, const Transform&, Tint, Rect) override {}
    void drawTriangles(const Paint&, const Vertex*, int, const uint16_t*, int) override {}
    void beginClip(bool, float) override {}
    void endClipShape() override {}
    void endClip() override {}
    void beginClipRect(Rect, const Transform&) override {}
    void endClipRect() override {}
    int getDrawCalls() const override { return 0; }
};

Size gWish{1280, 720};

}  // namespace

struct View::Inside {
    Size pixels;
    Size design{1280, 720};
    FitPolicy policy = FitPolicy::ShowAll;
    BlindRenderer renderer;

    float scale() const {
        float x = pixels.width / design.width, y = pixels.height / design.height;
        return policy == FitPolicy::ShowAll ? std::min(x, y) : std::max(x, y);
    }
};

View::View() : mInside(std::make_unique<Inside>()) {}
View::~View() = default;

View* View::create(const std::string&) {
    return createInMemory(gWish);
}

View* View::createInMemory(Size pixels) {
    View* view = new View;
    view->mInside->pixels = pixels;
    return handOver(view, true);
}

void View::setWish(Size pixels, bool) {
    gWish = pixels;
}

Size View::getFrameSize() const {
    return mInside->pixels;
}

void View::setDesignResolution(Size size, FitPolicy policy) {
    mInside->design = size;
    mInside->policy = policy;
}

Size View::getDesignSize() const {
    return mInside->design;
}

Rect View::getVisibleArea() const {
    auto& in = *mInside;
    float scale = in.scale();
    float width = std::min(in.design.width, in.pixels.width / scale);
    float height = std::min(in.design.height, in.pixels.height / scale);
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
    return mInside->renderer;
}

void View::endDrawing() {}

bool View::savePicture(const std::string&) {
    return false;
}

}  // namespace engine
