/// The renderer: gathers the triangles of a picture in one buffer and the draw calls that they need. It never
/// touches the graphics chip; Gpu.h takes what it gathered.
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"

namespace engine {

/// What part of the stage goes to which pixels. Pixels count from the upper left.
struct Camera {
    Rect stage;     ///< what the whole target shows, in points
    Size pixels;    ///< the size of the target
    Rect visible;   ///< the part of the stage that may be drawn; outside of it stays what was there
    Vec2 middle;    ///< the eye stands above this point,
    float eye = 1;  ///< that high: pictures behind the stage shrink towards it
    float scale() const { return pixels.width / stage.width; }
};

struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;
    bool operator==(const PixelRect&) const = default;
};

/// How a draw call reads and changes the stencil. Its level counts the clips around a picture; the pixels
/// that all of them let through carry it.
struct Stencil {
    enum class Mode : uint8_t {
        Off,
        Inside,  ///< draws where the value is the level
        Raise,   ///< draws nothing, but lifts the level by one where it is hit
        Lower,   ///< takes one off a level that was lifted everywhere
        Reset,   ///< brings everything above the level back to it
    };
    Mode mode = Mode::Off;
    uint8_t level = 0;
    float threshold = -1;  ///< pictures count where they are more opaque than this
    bool operator==(const Stencil&) const = default;
};

struct Batch {
    Own<Texture> texture;
    Blend blend;
    bool grey;
    Own<Shader> shader;
    Stencil stencil;
    PixelRect clip;
    int firstVertex;  ///< the indices count from here
    int firstIndex;
    int indexCount;
};

class Batcher : public Renderer {
public:
    /// Starts a picture.
    void begin(const Camera& camera);
    /// Before the picture is drawn: lets batches with the same look go out together where nothing that lies
    /// between them overlaps. A grid of icons then takes one call for all its frames, one for all its counts.
    void regroup();
    /// Ends it and lets go of its textures.
    void end();

    const Camera& getCamera() const { return mCamera; }
    const std::vector<Vertex>& getVertices() const { return mVertices; }
    const std::vector<uint16_t>& getIndices() const { return mIndices; }
    const std::vector<Batch>& getBatches() const { return mBatches; }
    /// Draw calls of the last whole picture.
    int getDrawCalls() const { return mDrawCalls; }

    void drawPicture(const Paint& paint, Rect place, const Transform& world, Tint tint, Rect part) override;
    void drawTriangles(const Paint& paint, const Vertex* vertices, int vertexCount, const uint16_t* indices,
                       int indexCount) override;
    void beginClip(bool inverted, float alphaThreshold) override;
    void endClipShape() override;
    void endClip() override;
    void beginClipRect(Rect place, const Transform& world) override;
    void endClipRect() override;
    Vec2 toWholePixel(Vec2 stagePoint) const override;
    float getPixelsPerPoint() const override { return mCamera.scale(); }

private:
    Vertex* add(const Paint& paint, int vertexCount, int indexCount, uint16_t*& indices, int& firstVertex);
    void setStencil(Stencil::Mode mode, int level, float threshold = -1);
    void setClip(PixelRect clip);
    bool isInShape() const;
    void drawEverywhere(Stencil::Mode mode, int level);
    PixelRect toPixels(Rect stage) const;

    Camera mCamera;
    std::vector<Vertex> mVertices;
    std::vector<uint16_t> mIndices;
    std::vector<Batch> mBatches;
    int mDrawCalls = 0;

    Stencil mStencil;
    PixelRect mClip;
    Rect mSeen;  // the clip on the stage: what lies outside isn't drawn
    int mIgnoredClips = 0;
    std::vector<PixelRect> mClipRects;  // the ones to return to
};

}  // namespace engine
