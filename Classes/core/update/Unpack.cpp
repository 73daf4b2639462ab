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

bool copyEntry(unzFile archive, const std::string& target) {
    if (unzOpenCurrentFile(archive) != UNZ_OK) return false;
    std::ofstream file(target, std::ios::binary);
    char block[kBlockSize];
    int count = 0;
    while (file && (count = unzReadCurrentFile(archive, block, kBlockSize)) > 0)
        file.write(block, count);
    file.close();
    // The check sum is compared at the closing, but only that of an entry that has reached its stated size.
    const bool whole = unzeof(archive) == 1;
    return unzCloseCurrentFile(archive) == UNZ_OK && whole && count == 0 && !file.fail();
}

/// Gives the names of all entries.
std::optional<std::set<std::string>> extract(const std::string& archivePath, const std::string& folder) {
    std::unique_ptr<void, int (*)(unzFile)> archive(unzOpen64(archivePath.c_str()), unzClose);
    if (!archive) return std::nullopt;
    std::set<std::string> names;
    int state = unzGoToFirstFile(archive.get());
    for (; state == UNZ_OK; state = unzGoToNextFile(archive.get())) {
        auto name = readSafeName(archive.get());
        if (!name || !makeFolderOf(folder + *name)) return std::nullopt;
        if (!name->ends_with('/') && !copyEntry(archive.get(), folder + *name)) return std::nullopt;
        names.insert(fs::path(*name).lexically_normal());
    }
    if (state != UNZ_END_OF_LIST_OF_FILE) return std::nullopt;
    return names;
}

bool moveAll(const std::set<std::string>& names, const std::string& from, const std::string& to) {
    for (const std::string& name : names) {
        if (!makeFolderOf(to + name)) return false;
        std::error_code error;
        if (!fs::is_directory(from + name, error)) fs::rename(from + name, to + name, error);
        if (error) return false;
    }
    return true;
}

}  // namespace

bool unpackArchive(const std::string& archivePath, const std::string& folder) {
    // Beside the folder, where the game looks for nothing: half a picture or half a patch must never be found.
    const std::string draft = folder.substr(0, folder.size() - 1) + ".unpacking/";
    std::error_code ignored;
    fs::remove_all(draft, ignored);
    auto names = extract(archivePath, draft);
    const bool unpacked = names && moveAll(*names, draft, folder);
    fs::remove_all(draft, ignored);
    return unpacked;
}
