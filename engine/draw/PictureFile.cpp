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

/// Hands the opened picture over; false when it is damaged. The library tells of that by a jump out of whatever
/// runs, so `use` holds nothing that wants destroying.
template <class Use>
bool withJpeg(const std::string& bytes, Use use) {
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
    jpeg_mem_src(&jpeg, reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
    jpeg_read_header(&jpeg, TRUE);
    const bool isUsed = use(jpeg);
    jpeg_destroy_decompress(&jpeg);
    return isUsed;
}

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
            allocate();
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
    if (!mBytes.ends_with("IEND\xae\x42\x60\x82")) return false;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, mBytes.data(), mBytes.size())) return false;
    mWidth = static_cast<int>(image.width);
    mHeight = static_cast<int>(image.height);
    png_image_free(&image);
    return true;
}

bool PictureFile::readJpegSize() {
    constexpr int kInksOfPrint = 4;
    return mBytes.starts_with("\xff\xd8") && mBytes.ends_with("\xff\xd9") &&
           withJpeg(mBytes, [this](const jpeg_decompress_struct& jpeg) {
               mWidth = static_cast<int>(jpeg.image_width);
               mHeight = static_cast<int>(jpeg.image_height);
               return jpeg.num_components != kInksOfPrint;
           });
}

// --- the pixels

/// Touching a backdrop's fresh memory for the first time can take longer than decoding it: so it is decoded
/// straight into its place, and that lies in large pages as far as it nearly fills them.
void PictureFile::allocate() {
    constexpr size_t kLargePage = 2 << 20;
    const size_t size = pixels().size(), large = (size + kLargePage / 4) / kLargePage * kLargePage;
    void* memory = nullptr;
    if (posix_memalign(&memory, large ? kLargePage : alignof(std::max_align_t), std::max(size, large)) != 0)
        throw std::bad_alloc();
    if (large) madvise(memory, large, MADV_HUGEPAGE);
    mPixels.reset(static_cast<uint8_t*>(memory));
}

bool PictureFile::decodePng() {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    bool isRead = png_image_begin_read_from_memory(&image, mBytes.data(), mBytes.size());
    image.format = PNG_FORMAT_RGBA;
    image.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    isRead = isRead && png_image_finish_read(&image, nullptr, mPixels.get(), 0, nullptr);
    png_image_free(&image);
    if (isRead) Pixels::multiplyByAlpha(pixels());
    return isRead;
}

bool PictureFile::decodeJpeg() {
    return withJpeg(mBytes, [this](jpeg_decompress_struct& jpeg) {
        jpeg.out_color_space = JCS_EXT_RGBA;
        jpeg_start_decompress(&jpeg);
        while (jpeg.output_scanline < jpeg.output_height) {
            uint8_t* row = mPixels.get() + size_t(jpeg.output_scanline) * mWidth * 4;
            jpeg_read_scanlines(&jpeg, &row, 1);
        }
        return true;
    });
}

bool PictureFile::decodeOther() {
    const auto decoded = Pixels::decode(mBytes);
    if (!decoded) return false;
    mWidth = decoded->width;
    mHeight = decoded->height;
    allocate();
    std::ranges::copy(decoded->bytes, mPixels.get());
    return true;
}

}  // namespace engine
