/// A fresh folder that is gone at the end of the test.
#pragma once

#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <string>

class TempFolder {
public:
    TempFolder() {
        std::string pattern = (std::filesystem::temp_directory_path() / "lorvel-XXXXXX").string();
        mPath = std::string(mkdtemp(pattern.data())) + "/";
    }
    ~TempFolder() {
        std::error_code error;
        std::filesystem::remove_all(mPath, error);
    }
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;

    /// Ends in a slash.
    const std::string& path() const { return mPath; }

    /// Creates the folders above the file as well.
    void write(const std::string& file, const std::string& bytes) const {
        std::filesystem::create_directories(std::filesystem::path(mPath + file).parent_path());
        std::ofstream(mPath + file, std::ios::binary) << bytes;
    }

private:
    std::string mPath;
};
