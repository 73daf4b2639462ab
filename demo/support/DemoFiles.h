/// The demo's assets, and a writable folder that is gone at the end of the test: what a freshly installed
/// game sees.
#pragma once

#include <string>
#include <vector>

#include "support/TempFolder.h"

class DemoFiles {
public:
    DemoFiles();
    ~DemoFiles();

    /// Files written here hide the assets of the same name.
    const TempFolder& folder() const { return mFolder; }
    /// Where the assets themselves are; ends in a slash.
    static std::string assets();

private:
    TempFolder mFolder;
    std::vector<std::string> mOldSearchPaths;
    std::string mOldWritablePath;
};
