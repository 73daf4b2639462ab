#include "engine/draw/PictureFile.h"

#include <sys/mman.h>

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <new>
// After <cstdio>, which the first of them needs.
#include <jpeglib.h>
#include <png.h>

#include "engine/base/Log.h"
#include "engine/draw/Pixels.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

/// A header that tells of more isn't believed before the picture is decoded.
constexpr int kLongestSide = 4096;

}  // namespace

std::shared_ptr<PictureFile> PictureFile::open(const std::string& path) {
    auto bytes = Files::read(path);
    if (!bytes) return nullptr;
    auto file = std::make_shared<PictureFile>();
    file->mPath = path;
    file->mBytes = std::move(*bytes);
    const Format format = file->readPngSize()    ? Format::Png
                          : file->readJpegSize() ? Format::Jpeg
                                                 : Format::Other;
    const auto isLikely = [](int side) { return side > 0 && side <= kLongestSide; };
    if (isLikely(file->mWidth) && isLikely(file->mHeight)) file->mFormat = format;
    return file->mFormat != Format::Other || file->decodeOther() ? file : nullptr;
}

std::span<const uint8_t> PictureFile::getPixels() {
    std::call_once(mDecoding, [this] {
        if (!mPixels) {
            makeRoom();
            if (!(mFormat == Format::Png ? decodePng() : decodeJpeg())) {
                logError("picture", "%s: can't be read", mPath.c_str());
                std::ranges::fill(pixels(), 0);
            }
        }
        std::string().swap(mBytes);
    });
    return pixels();
}

// --- the size

bool PictureFile::readPngSize() {
    if (!mBytes.starts_with("\x89PNG") || !mBytes.ends_with("IEND\xae\x42\x60\x82")) return false;
    mWidth = static_cast<int>(numberAt(16, 4));
    mHeight = static_cast<int>(numberAt(20, 4));
    return true;
}

bool PictureFile::readJpegSize() {
    constexpr unsigned kBaselineFrame = 0xffc0, kProgressiveFrame = 0xffc2, kInksOfPrint = 4;
    if (!mBytes.starts_with("\xff\xd8") || !mBytes.ends_with("\xff\xd9")) return false;
    // Segments of a marker and a length, two bytes each.
    for (size_t place = 2; numberAt(place, 1) == 0xff; place += 2 + numberAt(place + 2, 2)) {
        const unsigned marker = numberAt(place, 2);
        if (marker < kBaselineFrame || marker > kProgressiveFrame) continue;
        mHeight = static_cast<int>(numberAt(place + 5, 2));
        mWidth = static_cast<int>(numberAt(place + 7, 2));
        return numberAt(place + 9, 1) != kInksOfPrint;
    }
    return false;
}

/// The highest byte first; 0 beyond the end.
unsigned PictureFile::numberAt(size_t place, size_t length) const {
    if (place + length > mBytes.size()) return 0;
    unsigned number = 0;
    for (size_t i = 0; i < length; ++i)
        number = number << 8 | static_cast<uint8_t>(mBytes[place + i]);
    return number;
}

// --- the pixels

/// Touching a backdrop's fresh memory for the first time can take longer than decoding it: so it is decoded
/// straight into its place, and that lies in large pages as far as it nearly fills them.
void PictureFile::makeRoom() {
    constexpr size_t kLargePage = 2 << 20;
    const size_t size = pixels().size(), large = (size + kLargePage / 4) / kLargePage * kLargePage;
    void* room = nullptr;
    if (posix_memalign(&room, large ? kLargePage : alignof(std::max_align_t), std::max(size, large)) != 0)
        throw std::bad_alloc();
    if (large) madvise(room, large, MADV_HUGEPAGE);
    mPixels.reset(static_cast<uint8_t*>(room));
}

bool PictureFile::decodePng() {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    bool sound = png_image_begin_read_from_memory(&image, mBytes.data(), mBytes.size()) &&
                 image.width == unsigned(mWidth) && image.height == unsigned(mHeight);
    image.format = PNG_FORMAT_RGBA;
    image.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    sound = sound && png_image_finish_read(&image, nullptr, mPixels.get(), 0, nullptr);
    png_image_free(&image);
    if (sound) Pixels::multiplyByAlpha(pixels());
    return sound;
}

bool PictureFile::decodeJpeg() {
    // The library tells of a fault only by a call that must not return.
    std::jmp_buf onFault;
    jpeg_error_mgr faults;
    jpeg_decompress_struct jpeg{};
    jpeg.err = jpeg_std_error(&faults);
    jpeg.client_data = &onFault;
    faults.error_exit = [](j_common_ptr at) {
        std::longjmp(*static_cast<std::jmp_buf*>(at->client_data), 1);
    };
    faults.output_message = [](j_common_ptr) {};
    if (setjmp(onFault)) {
        jpeg_destroy_decompress(&jpeg);
        return false;
    }
    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, reinterpret_cast<const uint8_t*>(mBytes.data()), mBytes.size());
    jpeg_read_header(&jpeg, TRUE);
    jpeg.out_color_space = JCS_EXT_RGBA;
    const bool sound = jpeg.image_width == unsigned(mWidth) && jpeg.image_height == unsigned(mHeight) &&
                       jpeg_start_decompress(&jpeg);
    while (sound && jpeg.output_scanline < jpeg.output_height) {
        uint8_t* row = mPixels.get() + size_t(jpeg.output_scanline) * mWidth * 4;
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    jpeg_destroy_decompress(&jpeg);
    return sound;
}

bool PictureFile::decodeOther() {
    const auto decoded = Pixels::decode(mBytes);
    if (!decoded) return false;
    mWidth = decoded->width;
    mHeight = decoded->height;
    makeRoom();
    std::ranges::copy(decoded->bytes, mPixels.get());
    return true;
}

}  // namespace engine
