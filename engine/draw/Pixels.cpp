/*
 * Turns picture files into rows of pixels and back, and keeps textures that reach the chip when
 * they are first bound. Until then a texture holds its pixels itself or through a PictureFile. A
 * range of new rows tells bind what to send: the whole picture at first, later just the rows that
 * change has marked. A picture that hadn't been changed by its first bind then lets its pixels go
 * and keeps at most their alpha, for getAlphaAt.
 */
#include "engine/draw/Pixels.h"

#include <GLES2/gl2.h>
#include <SDL_image.h>

#include <algorithm>
#include <cstdio>
#include <utility>

#include "engine/draw/Gpu.h"
#include "engine/draw/PictureFile.h"

namespace engine {
namespace {

// Counts four bytes a pixel for each living texture, even for glyph sheets with two, and goes on
// counting after the pixels are let go. Constructor and destructor use the same mSize, so the sums
// cancel out.
size_t gLivingBytes = 0;

size_t bytesOf(Size size) {
    return static_cast<size_t>(size.width) * static_cast<size_t>(size.height) * 4;
}

}  // namespace

size_t TextureCache::getLivingBytes() {
    return gLivingBytes;
}

std::optional<Pixels> Pixels::decode(const std::string& file) {
    // Left to the first picture, two threads might set a decoder up at once.
    [[maybe_unused]] static const int decoders = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
    SDL_Surface* surface = IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1);
    // The converted surface takes the old one's place before the old one is freed. A failed
    // conversion leaves null, which the next check catches.
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        SDL_FreeSurface(std::exchange(surface, SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0)));
    if (!surface) return std::nullopt;
    const size_t rowSize = size_t(surface->w) * 4;
    Pixels pixels{surface->w, surface->h, std::vector<uint8_t>(rowSize * surface->h)};
    // Copied row by row because a surface's rows may be padded: its pitch can exceed the packed
    // rowSize.
    for (int y = 0; y < surface->h; ++y)
        std::copy_n(static_cast<const uint8_t*>(surface->pixels) + size_t(y) * surface->pitch, rowSize,
                    &pixels.bytes[y * rowSize]);
    SDL_FreeSurface(surface);
    multiplyByAlpha(pixels.bytes);
    return pixels;
}

void Pixels::multiplyByAlpha(std::span<uint8_t> rgba) {
    for (uint8_t *pixel = rgba.data(), *end = pixel + rgba.size(); pixel < end; pixel += 4) {
        const int alpha = pixel[3];
        if (alpha == 255) continue;
        for (int k = 0; k < 3; ++k)
            pixel[k] = Tint::product(pixel[k], alpha);
    }
}

// Undoes the multiplication by alpha in a copy, as PNG wants plain colours. Expects four bytes a
// pixel.
bool Pixels::save(const std::string& fullPath) const {
    auto plain = bytes;
    for (size_t i = 0; i < plain.size(); i += 4) {
        int alpha = plain[i + 3];
        // Opaque colours are plain already, and an alpha of 0 would divide by zero.
        if (alpha == 255 || alpha == 0) continue;
        // Adding half the alpha rounds to the nearest: 64 at alpha 128 becomes (16320 + 64) / 128
        // = 128. Colours brighter than their alpha are capped at 255.
        for (size_t k = i; k < i + 3; ++k)
            plain[k] = static_cast<uint8_t>(std::min(255, (plain[k] * 255 + alpha / 2) / alpha));
    }
    // The surface borrows the memory of plain, which therefore has to outlive it.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width, height, 32, width * 4,
                                                              SDL_PIXELFORMAT_RGBA32);
    std::FILE* file = std::fopen(fullPath.c_str(), "wb");
    // SDL_FALSE leaves the file open when the stream is closed, so that it can still be asked for
    // errors below.
    bool saved = surface && file && IMG_SavePNG_RW(surface, SDL_RWFromFP(file, SDL_FALSE), 1) == 0;
    // Only the file itself knows of a full disk.
    if (file) {
        saved = !std::ferror(file) && saved;
        // Closing writes out what is still buffered, so it can fail too. It stands before the &&
        // so that the file is closed even after a failed save.
        saved = std::fclose(file) == 0 && saved;
    }
    SDL_FreeSurface(surface);
    return saved;
}

PixelTexture::PixelTexture(Pixels pixels) : mPixels(std::move(pixels)), mNewTo(mPixels.height) {
    mSize = {static_cast<float>(mPixels.width), static_cast<float>(mPixels.height)};
    gLivingBytes += bytesOf(mSize);
}

// Takes only the size from the file; the bytes stay empty and getPixels asks the file for them.
PixelTexture::PixelTexture(std::shared_ptr<PictureFile> file)
    : PixelTexture(Pixels{file->getWidth(), file->getHeight(), {}}) {
    mFile = std::move(file);
}

PixelTexture::~PixelTexture() {
    gLivingBytes -= bytesOf(mSize);
    // Without a living context there is nothing to delete from, and GL mustn't be called.
    if (mId && Gpu::isAlive()) glDeleteTextures(1, &mId);
}

int PixelTexture::getAlphaAt(int x, int y) const {
    auto width = static_cast<int>(mSize.width), height = static_cast<int>(mSize.height);
    if (x < 0 || y < 0 || x >= width || y >= height) return 0;
    size_t place = size_t(y) * width + x;
    // Alpha is the last byte of a pixel in both layouts: for place 3 that is byte 15 with four
    // bytes a pixel, and byte 7 with two.
    if (const auto bytes = getPixels(); !bytes.empty()) return bytes[(place + 1) * mPixels.bytesPerPixel - 1];
    return mAlpha.empty() ? 255 : mAlpha[place];
}

std::span<const uint8_t> PixelTexture::getPixels() const {
    return mFile ? mFile->getPixels() : mPixels.bytes;
}

// Has to come before the first bind, or the pixels may be gone already; once called, they are kept
// for good. Pixels of a file are waited for and copied, since the caller writes into them.
Pixels& PixelTexture::change(int firstRow, int rowCount) {
    if (const auto file = std::exchange(mFile, nullptr))
        mPixels.bytes.assign(file->getPixels().begin(), file->getPixels().end());
    mChanges = true;
    bool none = mNewFrom == mNewTo;
    // One range covers all new rows, with those between: rows 2 to 5 and then 10 to 12 make 2 to
    // 12, the end not included.
    mNewFrom = none ? firstRow : std::min(mNewFrom, firstRow);
    mNewTo = none ? firstRow + rowCount : std::max(mNewTo, firstRow + rowCount);
    return mPixels;
}

void PixelTexture::bind() {
    bool isNew = !mId;
    if (isNew) glGenTextures(1, &mId);
    glBindTexture(GL_TEXTURE_2D, mId);
    if (mNewFrom == mNewTo) return;
    GLenum format = mPixels.bytesPerPixel == 4 ? GL_RGBA : GL_LUMINANCE_ALPHA;
    if (isNew) {
        for (auto [name, value] : {std::pair{GL_TEXTURE_MIN_FILTER, GL_LINEAR},
                                   {GL_TEXTURE_MAG_FILTER, GL_LINEAR},
                                   {GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE},
                                   {GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE}})
            glTexParameteri(GL_TEXTURE_2D, name, value);
        glTexImage2D(GL_TEXTURE_2D, 0, format, mPixels.width, mPixels.height, 0, format, GL_UNSIGNED_BYTE,
                     getPixels().data());
        // Changing pictures keep their pixels, because later partial uploads read from them.
        if (!mChanges && !getPixels().empty()) keepAlphaAlone();
    } else {
        size_t row = size_t(mPixels.width) * mPixels.bytesPerPixel;
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, mNewFrom, mPixels.width, mNewTo - mNewFrom, format,
                        GL_UNSIGNED_BYTE, mPixels.bytes.data() + mNewFrom * row);
    }
    mNewFrom = mNewTo = 0;
}

// The alpha is copied before anything is released, as bytes points into the very memory that is
// let go at the end. An opaque picture leaves mAlpha empty, which getAlphaAt reads as 255.
void PixelTexture::keepAlphaAlone() {
    const uint8_t* bytes = getPixels().data();
    bool opaque = true;
    std::vector<uint8_t> alpha(size_t(mPixels.width) * mPixels.height);
    for (size_t i = 0; i < alpha.size(); ++i) {
        alpha[i] = bytes[i * 4 + 3];
        opaque = opaque && alpha[i] == 255;
    }
    if (!opaque) mAlpha = std::move(alpha);
    mPixels.bytes = std::vector<uint8_t>();  // `= {}` would keep their memory
    mFile.reset();
}

}  // namespace engine
