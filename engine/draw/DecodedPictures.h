/// The picture files that were read last, with their pixels: scenes free their textures as they go, and a screen
/// that is opened again shouldn't have to decode its backdrop again. Works on any thread.
#pragma once

#include <filesystem>
#include <list>
#include <memory>
#include <mutex>
#include <string>

#include "engine/draw/PictureFile.h"

namespace engine {

class DecodedPictures {
public:
    /// Beyond so many bytes of pixels, what wasn't asked for the longest goes.
    explicit DecodedPictures(size_t mostBytes) : mMostBytes(mostBytes) {}

    /// Null for a missing or broken picture. A file that has changed since is read anew.
    std::shared_ptr<PictureFile> read(const std::string& path);
    void clear();

private:
    struct File {
        std::string fullPath;
        std::filesystem::file_time_type written;
        bool operator==(const File&) const = default;
    };
    struct Kept {
        File file;
        std::shared_ptr<PictureFile> picture;
    };

    std::shared_ptr<PictureFile> find(const File& file);
    void keep(const File& file, std::shared_ptr<PictureFile> picture);

    const size_t mMostBytes;
    std::mutex mMutex;
    std::list<Kept> mKept;  // the latest first; some hundreds
    size_t mBytes = 0;
};

}  // namespace engine
