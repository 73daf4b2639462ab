/// The engine's own kind of texture: pixels in memory that go to the graphics chip when they are first drawn.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine {

class PictureFile;

/// Rows from the top, colours multiplied by their alpha.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> bytes;
    int bytesPerPixel = 4;  ///< 4: red, green, blue, alpha; 2: white and alpha, as for glyphs

    /// From and to the bytes of a picture file. Work on any thread.
    static std::optional<Pixels> decode(const std::string& file);
    bool save(const std::string& fullPath) const;

    static void multiplyByAlpha(std::span<uint8_t> rgba);
};

class PixelTexture : public Texture {
public:
    explicit PixelTexture(Pixels pixels);
    /// Of a file that may not be decoded yet: nothing waits for that before it needs the pixels.
    explicit PixelTexture(std::shared_ptr<PictureFile> file);

    int getAlphaAt(int x, int y) const override;

    /// For pictures that go on changing, such as a sheet of glyphs: the pixels, of which some rows are new.
    Pixels& change(int firstRow, int rowCount);

    /// Empty once the chip has them. Waits for those of a file.
    std::span<const uint8_t> getPixels() const;

    /// Makes it the texture that the next triangles are drawn with.
    void bind();

protected:
    ~PixelTexture() override;

    unsigned mId = 0;

private:
    void keepAlphaAlone();

    Pixels mPixels;                      // let go once the chip has them, unless they change
    std::shared_ptr<PictureFile> mFile;  // in their place
    std::vector<uint8_t> mAlpha;         // empty where all is opaque
    int mNewFrom = 0, mNewTo = 0;        // rows that the chip doesn't have yet
    bool mChanges = false;
};

}  // namespace engine
