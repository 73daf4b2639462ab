#include "engine/draw/DecodedPictures.h"

#include <algorithm>

#include "engine/system/Files.h"

namespace engine {

std::shared_ptr<const Pixels> DecodedPictures::read(const std::string& path) {
    const std::string fullPath = Files::fullPath(path);
    std::error_code error;
    const File file{fullPath, std::filesystem::last_write_time(fullPath, error)};
    if (error) return nullptr;
    if (auto pixels = find(file)) return pixels;

    const auto bytes = Files::read(path);
    auto decoded = bytes ? Pixels::decode(*bytes) : std::nullopt;
    if (!decoded) return nullptr;
    auto pixels = std::make_shared<const Pixels>(std::move(*decoded));
    keep(file, pixels);
    return pixels;
}

void DecodedPictures::clear() {
    std::lock_guard lock(mMutex);
    mKept.clear();
    mBytes = 0;
}

std::shared_ptr<const Pixels> DecodedPictures::find(const File& file) {
    std::lock_guard lock(mMutex);
    const auto kept = std::ranges::find(mKept, file, &Kept::file);
    if (kept == mKept.end()) return nullptr;
    mKept.splice(mKept.begin(), mKept, kept);
    return kept->pixels;
}

void DecodedPictures::keep(const File& file, std::shared_ptr<const Pixels> pixels) {
    if (pixels->bytes.size() > mMostBytes) return;
    std::lock_guard lock(mMutex);
    mBytes += pixels->bytes.size();
    mKept.push_front({file, std::move(pixels)});
    for (; mBytes > mMostBytes; mKept.pop_back())
        mBytes -= mKept.back().pixels->bytes.size();
}

}  // namespace engine
