#include "core/update/Unpack.h"

#include <minizip/unzip.h>

#include <filesystem>
#include <fstream>
#include <memory>
#include <optional>
#include <set>

#include "engine/system/Files.h"

namespace fs = std::filesystem;

namespace {

constexpr size_t kNameLimit = 512;
constexpr unsigned kBlockSize = 8192;
// A pack of pictures hardly grows, one of texts some tenfold: what grows more is made to fill the disk.
constexpr int64_t kMostGrowth = 20, kAlwaysFits = 64 << 20;

/// The name of the present entry, when it stays inside the folder.
std::optional<std::string> readSafeName(unzFile archive) {
    char bytes[kNameLimit];
    unz_file_info64 info;
    if (unzGetCurrentFileInfo64(archive, &info, bytes, sizeof bytes, nullptr, 0, nullptr, 0) != UNZ_OK ||
        info.size_filename == 0 || info.size_filename >= kNameLimit)
        return std::nullopt;
    std::string name(bytes, info.size_filename);
    if (name.front() == '/' || name.find('\\') != name.npos || name.find('\0') != name.npos ||
        ("/" + name + "/").find("/../") != name.npos)
        return std::nullopt;
    return name;
}

bool makeFolderOf(const std::string& path) {
    return engine::Files::makeFolder(path.substr(0, path.rfind('/')));
}

/// `left` is how many bytes may still be written.
bool copyEntry(unzFile archive, const std::string& target, int64_t& left) {
    if (unzOpenCurrentFile(archive) != UNZ_OK) return false;
    std::ofstream file(target, std::ios::binary);
    char block[kBlockSize];
    int count = 0;
    while (file && (count = unzReadCurrentFile(archive, block, kBlockSize)) > 0 && (left -= count) >= 0)
        file.write(block, count);
    file.close();
    // The check sum is compared at the closing, but only that of an entry that has reached its stated size.
    const bool whole = unzeof(archive) == 1;
    return unzCloseCurrentFile(archive) == UNZ_OK && whole && count == 0 && !file.fail();
}

/// Gives the names of all entries.
std::optional<std::set<std::string>> extract(const std::string& archivePath, const std::string& folder) {
    std::unique_ptr<void, int (*)(unzFile)> archive(unzOpen64(archivePath.c_str()), unzClose);
    std::error_code error;
    const auto packed = static_cast<int64_t>(fs::file_size(archivePath, error));
    if (!archive || error) return std::nullopt;
    std::set<std::string> names;
    int64_t left = kAlwaysFits + kMostGrowth * packed;
    int state = unzGoToFirstFile(archive.get());
    for (; state == UNZ_OK; state = unzGoToNextFile(archive.get())) {
        auto name = readSafeName(archive.get());
        if (!name || !makeFolderOf(folder + *name)) return std::nullopt;
        if (!name->ends_with('/') && !copyEntry(archive.get(), folder + *name, left)) return std::nullopt;
        names.insert(fs::path(*name).lexically_normal());
    }
    if (state != UNZ_END_OF_LIST_OF_FILE) return std::nullopt;
    return names;
}

/// Renames files and folders, and takes all of it back unless it was kept.
class Renaming {
public:
    ~Renaming() {
        for (auto done = mDone.rbegin(); done != mDone.rend(); ++done) {
            std::error_code ignored;
            fs::remove_all(done->first, ignored);  // the folders made where a file had stood
            fs::rename(done->second, done->first, ignored);
        }
    }
    bool rename(const fs::path& from, const fs::path& to) {
        std::error_code error;
        fs::rename(from, to, error);
        if (!error) mDone.emplace_back(from, to);
        return !error;
    }
    void keep() { mDone.clear(); }

private:
    std::vector<std::pair<fs::path, fs::path>> mDone;
};

/// Puts the files in the place of those that are there, also where a folder was and now a file is, or the
/// reverse. What they replace goes to `old`.
bool moveAll(const std::set<std::string>& names, const fs::path& from, const fs::path& to,
             const fs::path& old) {
    Renaming renaming;
    int replaced = 0;
    auto clear = [&](const fs::path& place) {
        return renaming.rename(place, old / std::to_string(replaced++));
    };
    std::error_code error;
    for (const std::string& name : names) {
        const bool isFolder = fs::is_directory(from / name, error);
        fs::path place = to;
        for (const fs::path& part : isFolder ? fs::path(name) : fs::path(name).parent_path()) {
            place /= part;
            if (fs::exists(place, error) && !fs::is_directory(place, error) && !clear(place)) return false;
        }
        if (!engine::Files::makeFolder(place)) return false;
        if (isFolder) continue;
        if (fs::exists(to / name, error) && !clear(to / name)) return false;
        if (!renaming.rename(from / name, to / name)) return false;
    }
    renaming.keep();
    return true;
}

}  // namespace

bool unpackArchive(const std::string& archivePath, const std::string& folder) {
    // Beside the folder, where the game looks for nothing: half a picture or half a patch must never be found.
    const std::string draft = folder.substr(0, folder.size() - 1) + ".unpacking/";
    std::error_code ignored;
    fs::remove_all(draft, ignored);
    auto names = extract(archivePath, draft + "new/");
    const bool unpacked = names && engine::Files::makeFolder(draft + "old") &&
                          moveAll(*names, draft + "new", folder, draft + "old");
    fs::remove_all(draft, ignored);
    return unpacked;
}
