/*
 * Keeps decoded pictures in a list ordered by use, under a limit of bytes. read looks for the path
 * together with its time of writing, and decodes outside the lock, so that a slow file doesn't
 * hold up other threads.
 */
#include "engine/draw/DecodedPictures.h"

#include <algorithm>

#include "engine/system/Files.h"

namespace engine {
namespace {

size_t bytesOf(const PictureFile& picture) {
    return size_t(picture.getWidth()) * picture.getHeight() * 4;
}

}  // namespace

std::shared_ptr<PictureFile> DecodedPictures::read(const std::string& path) {
    const std::string fullPath = Files::fullPath(path);
    std::error_code error;
    const File file{fullPath, std::filesystem::last_write_time(fullPath, error)};
    if (error) return nullptr;
    if (auto picture = find(file)) return picture;

    auto picture = PictureFile::open(path);
    if (picture) keep(file, picture);
    return picture;
}

void DecodedPictures::clear() {
    std::lock_guard lock(mMutex);
    mKept.clear();
    mBytes = 0;
}

std::shared_ptr<PictureFile> DecodedPictures::find(const File& file) {
    std::lock_guard lock(mMutex);
    const auto kept = std::ranges::find(mKept, file, &Kept::file);
    if (kept == mKept.end()) return nullptr;
    // Moves the entry to the front without copying it; the iterator stays valid.
    mKept.splice(mKept.begin(), mKept, kept);
    return kept->picture;
}

void DecodedPictures::keep(const File& file, std::shared_ptr<PictureFile> picture) {
    // A picture beyond the whole limit would push out all others and then itself.
    if (bytesOf(*picture) > mMostBytes) return;
    std::lock_guard lock(mMutex);
    mBytes += bytesOf(*picture);
    mKept.push_front({file, std::move(picture)});
    for (; mBytes > mMostBytes; mKept.pop_back())
        mBytes -= bytesOf(*mKept.back().picture);
}

}  // namespace engine
