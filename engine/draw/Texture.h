/// A picture in memory, ready to be drawn, and the cache that loads each file once.
#pragma once

#include <functional>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class Texture : public Ref {
public:
    Size getSize() const { return mSize; }

    /// How opaque the picture is at a pixel from the upper left, 0 to 255; 0 outside of it.
    virtual int getAlphaAt(int x, int y) const = 0;

protected:
    Size mSize;
};

/// Textures by path. It keeps what was loaded until it is told to forget what nobody uses.
class TextureCache {
public:
    /// Null when there is no such picture, or a broken one: that is logged once a path.
    static Texture* load(const std::string& path);

    /// Decodes on another thread and calls back exactly once, on the main thread, on a later frame: with the
    /// texture, or null for a missing or broken one.
    static void loadAsync(const std::string& path, std::function<void(Texture*)> done);

    /// A texture made by the program: rows from the top, four bytes a pixel, colours not multiplied by alpha.
    static Texture* create(int width, int height, const void* rgba);

    static void removeUnused();
    static void removeAll();
    /// What the cache holds, for tests and statistics.
    static int getCount();
    /// The memory that all living textures take, cached or not, at four bytes a pixel.
    static size_t getLivingBytes();
};

}  // namespace engine
