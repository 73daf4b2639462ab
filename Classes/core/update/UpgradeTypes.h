/// The kinds of updates, what the update service says of one, and the states that it goes through.
#pragma once

#include <string>

enum UPGRADE_TYPE {
    UPGRADE_NONE = 0,
    UPGRADE_RESOURCE = 1,  ///< an archive of files that stand in front of the shipped ones
    UPGRADE_PATCH = 2,     ///< an archive with a binary patch of the installed package
    UPGRADE_FULL = 3,      ///< a whole package to install
};

/// Failures and good news alike.
enum class ErrorCode {
    CreateFile = 0,
    Network = 1,  ///< of the version check
    NoNewVersion = 2,
    Uncompress = 3,
    Download = 4,
    Verifying = 6,
    WrongDigest = 7,
    Uncompressing = 8,
    PatchReady = 9,
    FullPackageReady = 10,
    Complete = 11,
};

struct tagVersionInfo {
    void clear() { *this = {}; }

    UPGRADE_TYPE publishType = UPGRADE_NONE;
    bool publish = true;  ///< false: the update counts as done without a download
    std::string newVersion;
    int packSize = 0;  ///< in bytes; good for showing progress, and for nothing else
    std::string download;
    std::string diffMD5;     ///< of what is downloaded
    std::string installMD5;  ///< of the package that the patch makes
};
