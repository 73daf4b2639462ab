#include "engine/system/Files.h"

#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <mutex>

namespace engine {
namespace {

namespace fs = std::filesystem;

std::mutex gMutex;
std::vector<std::string> gSearchPaths;
std::string gWritablePath = "./";

std::string withSlash(std::string folder) {
    if (!folder.empty() && folder.back() != '/') folder += '/';
    return folder;
}

}  // namespace

void Files::setSearchPaths(std::vector<std::string> folders) {
    for (auto& folder : folders)
        folder = withSlash(folder);
    std::lock_guard lock(gMutex);
    gSearchPaths = std::move(folders);
}

std::vector<std::string> Files::getSearchPaths() {
    std::lock_guard lock(gMutex);
    return gSearchPaths;
}

void Files::setWritablePath(std::string folder) {
    std::lock_guard lock(gMutex);
    gWritablePath = withSlash(std::move(folder));
}

std::string Files::getWritablePath() {
    std::lock_guard lock(gMutex);
    return gWritablePath;
}

bool Files::exists(const std::string& path) {
    return !fullPath(path).empty();
}

std::string Files::fullPath(const std::string& path) {
    std::error_code error;
    if (path.empty()) return "";
    if (path.front() == '/') return fs::is_regular_file(path, error) ? path : "";
    for (const auto& folder : getSearchPaths())
        if (std::string full = folder + path; fs::is_regular_file(full, error)) return full;
    return "";
}

std::optional<std::string> Files::read(const std::string& path) {
    std::FILE* file = std::fopen(fullPath(path).c_str(), "rb");
    if (!file) return std::nullopt;
    std::string bytes;
    // Growing step by step would copy a font of many megabytes several times over.
    if (struct stat status; ::fstat(fileno(file), &status) == 0) bytes.reserve(status.st_size);
    char buffer[65536];
    size_t count;
    while ((count = std::fread(buffer, 1, sizeof buffer, file)) > 0)
        bytes.append(buffer, count);
    bool failed = std::ferror(file);
    std::fclose(file);
    if (failed) return std::nullopt;
    return bytes;
}

bool Files::write(const std::string& fullPath, const std::string& bytes) {
    static std::atomic<unsigned> serial{0};
    std::string draft = fullPath + "." + std::to_string(getpid()) + "-" + std::to_string(++serial);
    std::FILE* file = std::fopen(draft.c_str(), "wb");
    if (!file) return false;
    bool written = std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size();
    written = std::fclose(file) == 0 && written;
    std::error_code error;
    if (written) {
        fs::rename(draft, fullPath, error);
        written = !error;
    }
    if (!written) fs::remove(draft, error);
    return written;
}

bool Files::remove(const std::string& fullPath) {
    std::error_code error;
    return fs::remove(fullPath, error);
}

bool Files::makeFolder(const std::string& fullPath) {
    // Others may look, but never write where the game finds its files again, whatever the process allows.
    for (size_t end = 0; end < fullPath.size();) {
        end = std::min(fullPath.find('/', end + 1), fullPath.size());
        ::mkdir(fullPath.substr(0, end).c_str(), 0755);
    }
    std::error_code error;
    return fs::is_directory(fullPath, error);
}

}  // namespace engine
