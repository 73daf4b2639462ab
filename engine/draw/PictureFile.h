/// A picture file on its way to pixels: its size is known at once, so that a screen can be built while other
/// threads decode its pictures. Works on any thread.
#pragma once

#include <cstdint>
#include <cstdlib>
#include <memory>
#include <mutex>
#include <span>
#include <string>

namespace engine {

class PictureFile {
public:
    /// Null for a missing or broken picture. Only a whole PNG or JPEG waits to be decoded; one that proves
    /// damaged within is logged then, and is transparent.
    static std::shared_ptr<PictureFile> open(const std::string& path);

    int getWidth() const { return mWidth; }
    int getHeight() const { return mHeight; }
    /// Four bytes each, as in `Pixels`. The first to ask decodes them; who asks meanwhile waits for him.
    std::span<const uint8_t> getPixels();

private:
    enum class Format { Png, Jpeg, Other };

    bool readPngSize();
    bool readJpegSize();

    std::span<uint8_t> pixels() const { return {mPixels.get(), size_t(mWidth) * mHeight * 4}; }
    void allocate();
    bool decodePng();
    bool decodeJpeg();
    bool decodeOther();

    std::string mPath;
    std::string mBytes;  // until they are decoded
    Format mFormat = Format::Other;
    int mWidth = 0, mHeight = 0;
    std::once_flag mDecoding;
    std::unique_ptr<uint8_t, decltype(&std::free)> mPixels{nullptr, &std::free};
};

}  // namespace engine
