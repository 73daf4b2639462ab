/*
 * Finds shipped files through an ordered list of folders and replaces written files as a whole.
 * Reads go through `fullPath`, which tries the search paths in turn; writes take their path as
 * given and fill a locked draft beside the target, which is then renamed over it. The mutex guards
 * only the configured paths, while writers of one file, in this process or another, keep each
 * other out by the lock on the draft.
 */
#include "engine/system/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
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

/// Opens it for one writer at a time, empty: also one that a process has left which was killed.
std::FILE* openDraft(const std::string& path) {
    for (;;) {
        // No O_TRUNC here: another writer may be in the middle of this draft, so it is emptied
        // only once the lock is held.
        int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0666);
        if (file < 0) return nullptr;
        ::flock(file, LOCK_EX);
        // While this one waited, another writer may have finished the draft and renamed it.
        struct stat opened, named;
        if (::fstat(file, &opened) == 0 && ::stat(path.c_str(), &named) == 0 &&
            opened.st_ino == named.st_ino && ::ftruncate(file, 0) == 0)
            return ::fdopen(file, "wb");
        ::close(file);
    }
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
    // `getSearchPaths` gives a copy, so the mutex isn't held while the disk is asked.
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
    // `fread` gives 0 at the end and on an error alike; only `ferror` tells them apart, and it
    // needs the file still open.
    bool failed = std::ferror(file);
    std::fclose(file);
    if (failed) return std::nullopt;
    return bytes;
}

bool Files::write(const std::string& fullPath, const std::string& bytes) {
    const std::string draft = fullPath + ".draft";
    std::FILE* file = openDraft(draft);
    if (!file) return false;
    bool written = std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size();
    // Buffered bytes go out before the rename, so that a full disk shows while the old file is
    // still in place.
    written = std::fflush(file) == 0 && written;
    std::error_code error;
    if (written) {
        fs::rename(draft, fullPath, error);
        written = !error;
    }
    // Removed while the lock is still held; after the close the name could belong to another
    // writer's draft.
    if (!written) fs::remove(draft, error);
    std::fclose(file);  // only now may the next one write
    return written;
}

bool Files::remove(const std::string& fullPath) {
    std::error_code error;
    // False also when there was nothing to remove.
    return fs::remove(fullPath, error);
}

std::string Files::setAside(const std::string& fullPath) {
    std::error_code error;
    std::string aside = fullPath + ".damaged";
    // Links aren't followed, so one that leads nowhere also counts as a taken name.
    for (int number = 2; fs::exists(fs::symlink_status(aside, error)); ++number)
        aside = fullPath + ".damaged-" + std::to_string(number);
    fs::rename(fullPath, aside, error);
    return error ? "" : aside;
}

bool Files::makeFolder(const std::string& fullPath) {
    // Others may look, but never write where the game finds its files again, whatever the process allows.
    for (size_t end = 0; end < fullPath.size();) {
        // For "/a/b" `end` becomes 2, then 4, which makes "/a" and "/a/b". The search starts one
        // further on, so a leading slash gives no empty name.
        end = std::min(fullPath.find('/', end + 1), fullPath.size());
        ::mkdir(fullPath.substr(0, end).c_str(), 0755);
    }
    std::error_code error;
    return fs::is_directory(fullPath, error);
}

}  // namespace engine
