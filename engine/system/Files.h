/// Files of the game: what was shipped with it, found through search paths, and what it writes itself.
/// Every function may be called from any thread.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

class Files {
public:
    /// Folders that relative paths are looked up in, the first one first. Absolute paths are taken as they
    /// are.
    static void setSearchPaths(std::vector<std::string> folders);
    static std::vector<std::string> getSearchPaths();

    /// The folder that the game may write to, ending in a slash.
    static void setWritablePath(std::string folder);
    static std::string getWritablePath();

    static bool exists(const std::string& path);
    /// The real path of a file that exists, or "".
    static std::string fullPath(const std::string& path);
    /// The whole file, or nothing when there is none or it can't be read.
    static std::optional<std::string> read(const std::string& path);
    /// Writes the file anew, so that a crash leaves the old or the new one, never half of one.
    static bool write(const std::string& fullPath, const std::string& bytes);
    static bool remove(const std::string& fullPath);
    /// Renames a file that can't be used, so that a new one doesn't replace it. Gives its new path, or "" when it
    /// had to stay.
    static std::string setAside(const std::string& fullPath);
    /// Creates the folder and those above it; true when it is there at the end.
    static bool makeFolder(const std::string& fullPath);
};

}  // namespace engine
