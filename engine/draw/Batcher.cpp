/*
 * Turns the pictures of one frame into a vertex buffer, an index buffer and a list of draw calls.
 * After begin, drawPicture and drawTriangles write through add, which extends the last batch while
 * look, stencil and clip stay the same. Clips work by changing mStencil and mClip, which add
 * compares with the last batch. A stencil clip needs its calls in order: beginClip, the pictures
 * of the shape, endClipShape, the clipped pictures, endClip.
 */
#include "engine/draw/Batcher.h"

#include <cstring>

namespace engine {
namespace {

constexpr int kMostVertices = 65536;  // what 16-bit indices reach
constexpr int kStencilClip = -1;      // in place of a width: the clip to end is one of the stencil

/// Colours go out multiplied by their alpha, as the textures' are.
Tint multiplied(Tint t) {
    if (t.a == 255) return t;
    return {Tint::product(t.r, t.a), Tint::product(t.g, t.a), Tint::product(t.b, t.a), t.a};
}

PixelRect common(PixelRect a, PixelRect b) {
    int x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    int right = std::min(a.x + a.width, b.x + b.width), bottom = std::min(a.y + a.height, b.y + b.height);
    return {x, y, std::max(0, right - x), std::max(0, bottom - y)};
}

}  // namespace

void Batcher::begin(const Camera& camera) {
    mCamera = camera;
    mVertices.clear();
    mIndices.clear();
    mBatches.clear();
    mClipRects.clear();
    mStencil = {};
    mIgnoredClips = 0;
    // Needs mCamera set, since both the conversion to pixels and mSeen come from it.
    setClip(toPixels(camera.visible));
}

void Batcher::end() {
    mDrawCalls = static_cast<int>(mBatches.size());
    mBatches.clear();
}

// --- triangles

Vertex* Batcher::add(const Paint& paint, int vertexCount, int indexCount, uint16_t*& indices,
                     int& firstVertex) {
    // The pointers given out hold only until the next call, as growing the buffers may move them.
    int vertexEnd = static_cast<int>(mVertices.size()), indexEnd = static_cast<int>(mIndices.size());
    Batch* last = mBatches.empty() ? nullptr : &mBatches.back();
    // Indices count from the batch's origin: with 65534 vertices since then, four more would make
    // 65538, so a new origin is needed.
    bool full = last && vertexEnd + vertexCount - last->firstVertex > kMostVertices;
    bool same = last && !full && last->texture.get() == paint.texture && last->blend == paint.blend &&
                last->grey == paint.grey && last->shader.get() == paint.shader && last->stencil == mStencil &&
                last->clip == mClip;
    if (!same) {
        // A batch that differs only in look or clip keeps the origin of the one before; regroup
        // joins only batches that share it.
        int origin = last && !full ? last->firstVertex : vertexEnd;
        mBatches.push_back(
            {paint.texture, paint.blend, paint.grey, paint.shader, mStencil, mClip, origin, indexEnd, 0});
        last = &mBatches.back();
    }
    last->indexCount += indexCount;
    mVertices.resize(vertexEnd + vertexCount);
    mIndices.resize(indexEnd + indexCount);
    indices = &mIndices[indexEnd];
    firstVertex = vertexEnd - last->firstVertex;
    return &mVertices[vertexEnd];
}

void Batcher::drawPicture(const Paint& paint, Rect place, const Transform& w, Tint tint, Rect part) {
    Vec2 corner = w.apply({place.x, place.y});
    Vec2 right{w.xx * place.width, w.yx * place.width}, up{w.xy * place.height, w.yy * place.height};
    if (w.isFlat()) {
        // Adding the positive parts of both edges to the corner gives the greatest coordinate,
        // adding the negative parts the least, however the picture is turned. Tilted pictures skip
        // this test, for they are seen elsewhere than they lie.
        auto outside = [](float from, float a, float b, float low, float high) {
            return from + std::max(a, 0.0f) + std::max(b, 0.0f) < low ||
                   from + std::min(a, 0.0f) + std::min(b, 0.0f) > high;
        };
        if (outside(corner.x, right.x, up.x, mSeen.x, mSeen.right()) ||
            outside(corner.y, right.y, up.y, mSeen.y, mSeen.top()))
            return;
    }

    float u0 = 0, v0 = 0, u1 = 1, v1 = 1;
    // A part without width or height stands for the whole texture.
    if (paint.texture && part.width != 0 && part.height != 0) {
        Size size = paint.texture->getSize();
        u0 = part.x / size.width;
        v0 = part.y / size.height;
        u1 = part.right() / size.width;
        v1 = part.top() / size.height;
    }
    uint16_t* index;
    int first;
    Vertex* v = add(paint, 4, 6, index, first);
    float z = w.zx * place.x + w.zy * place.y + w.tz;
    float zRight = w.zx * place.width, zUp = w.zy * place.height;
    tint = multiplied(tint);
    // The lower corners take v1 and the upper ones v0: the texture's v runs downwards while the
    // stage's y points up.
    v[0] = {corner.x, corner.y, z, u0, v1, tint};
    v[1] = {corner.x + right.x, corner.y + right.y, z + zRight, u1, v1, tint};
    v[2] = {corner.x + up.x, corner.y + up.y, z + zUp, u0, v0, tint};
    v[3] = {corner.x + right.x + up.x, corner.y + right.y + up.y, z + zRight + zUp, u1, v0, tint};
    for (int corner : {0, 1, 2, 2, 1, 3})
        *index++ = static_cast<uint16_t>(first + corner);
}

void Batcher::drawTriangles(const Paint& paint, const Vertex* vertices, int vertexCount,
                            const uint16_t* indices, int indexCount) {
    if (vertexCount <= 0 || vertexCount > kMostVertices || indexCount <= 0) return;
    uint16_t* index;
    int first;
    Vertex* to = add(paint, vertexCount, indexCount, index, first);
    for (int i = 0; i < vertexCount; ++i) {
        to[i] = vertices[i];
        to[i].tint = multiplied(vertices[i].tint);
    }
    for (int i = 0; i < indexCount; ++i)
        index[i] = static_cast<uint16_t>(first + indices[i]);
}

// --- clips

PixelRect Batcher::toPixels(Rect stage) const {
    float scale = mCamera.scale();
    // Rounds the edges, not the width, so neighbours meet: at scale 1.5, the spans 0 to 1 and 1 to
    // 2 become pixels 0 to 2 and 2 to 3.
    auto left = static_cast<int>(std::lround((stage.x - mCamera.stage.x) * scale));
    auto right = static_cast<int>(std::lround((stage.right() - mCamera.stage.x) * scale));
    auto top = static_cast<int>(std::lround((mCamera.stage.top() - stage.top()) * scale));
    auto bottom = static_cast<int>(std::lround((mCamera.stage.top() - stage.y) * scale));
    return common({left, top, right - left, bottom - top},
                  {0, 0, static_cast<int>(mCamera.pixels.width), static_cast<int>(mCamera.pixels.height)});
}

void Batcher::setClip(PixelRect clip) {
    mClip = clip;
    float scale = mCamera.scale();
    // Computed back from the whole pixels, so that what drawPicture leaves out agrees with the
    // clip.
    mSeen = {mCamera.stage.x + clip.x / scale, mCamera.stage.top() - (clip.y + clip.height) / scale,
             clip.width / scale, clip.height / scale};
}

void Batcher::setStencil(Stencil::Mode mode, int level, float threshold) {
    mStencil = {mode, static_cast<uint8_t>(level), threshold};
}

bool Batcher::isInShape() const {
    return mStencil.mode == Stencil::Mode::Raise || mStencil.mode == Stencil::Mode::Lower;
}

void Batcher::drawEverywhere(Stencil::Mode mode, int level) {
    setStencil(mode, level);
    // An empty paint over mSeen covers just the current clip.
    drawPicture({}, mSeen, {}, {}, {});
}

void Batcher::beginClip(bool inverted, float alphaThreshold) {
    // A clip within the shape of another one is left out: its pictures all belong to the shape.
    if (isInShape()) {
        ++mIgnoredClips;
        return;
    }
    int level = mStencil.level;
    // At 1 or more the whole area of a picture counts, even where it is transparent, because any
    // opacity is above -1.
    float threshold = alphaThreshold >= 1 ? -1 : alphaThreshold;
    if (inverted) {
        // Lifts everything first and lets the shape take one off again, so that what lies outside
        // the shape is left one level up. Without inversion the shape itself is lifted.
        drawEverywhere(Stencil::Mode::Raise, level);
        setStencil(Stencil::Mode::Lower, level + 1, threshold);
    } else {
        setStencil(Stencil::Mode::Raise, level, threshold);
    }
}

void Batcher::endClipShape() {
    if (mIgnoredClips > 0) return;
    // Both ways end one level up: from level 0, Raise still holds 0 and gets one added, while
    // Lower already holds 1.
    setStencil(Stencil::Mode::Inside,
               mStencil.mode == Stencil::Mode::Lower ? mStencil.level : mStencil.level + 1);
}

void Batcher::endClip() {
    if (mIgnoredClips > 0) {
        --mIgnoredClips;
        return;
    }
    int level = mStencil.level - 1;
    // The stencil must be brought back before the outer level applies again, or the next clip at
    // this depth would find the old shape in it.
    drawEverywhere(Stencil::Mode::Reset, level);
    setStencil(level > 0 ? Stencil::Mode::Inside : Stencil::Mode::Off, level);
}

void Batcher::beginClipRect(Rect place, const Transform& w) {
    bool upright = w.isFlat() && w.xy == 0 && w.yx == 0;
    if (upright) {
        // A mirrored transform may swap the corners, hence the minimum and the absolute sizes.
        Vec2 a = w.apply({place.x, place.y}), b = w.apply({place.right(), place.top()});
        mClipRects.push_back(mClip);
        setClip(common(mClip, toPixels({std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x),
                                        std::abs(b.y - a.y)})));
    } else if (isInShape()) {
        // A turned rectangle within a shape doesn't clip; the current clip is pushed so that
        // endClipRect has its entry to pop.
        mClipRects.push_back(mClip);
    } else {
        mClipRects.push_back({0, 0, kStencilClip, 0});
        beginClip(false, 1);
        drawPicture({}, place, w, {}, {});
        endClipShape();
    }
}

void Batcher::endClipRect() {
    if (mClipRects.empty()) return;
    PixelRect before = mClipRects.back();
    mClipRects.pop_back();
    // The mark can't be taken for a real clip, as common never gives a negative width.
    if (before.width == kStencilClip)
        endClip();
    else
        setClip(before);
}

Vec2 Batcher::toWholePixel(Vec2 p) const {
    // Counts from the left and top edges as toPixels does: at scale 2 with the stage's left at 0,
    // x = 10.3 becomes 20.6, then 21, then 10.5.
    float scale = mCamera.scale();
    return {mCamera.stage.x + std::round((p.x - mCamera.stage.x) * scale) / scale,
            mCamera.stage.top() - std::round((mCamera.stage.top() - p.y) * scale) / scale};
}

}  // namespace engine
