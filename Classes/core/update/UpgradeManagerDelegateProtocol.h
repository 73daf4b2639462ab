/// Whom the `UpgradeManager` tells how its work goes, always on the main thread.
#pragma once

#include <string>

#include "core/update/UpgradeTypes.h"

class UpgradeManagerDelegateProtocol {
public:
    virtual ~UpgradeManagerDelegateProtocol() = default;

    virtual void onError(ErrorCode code) = 0;
    virtual void onProgress(int percent) = 0;
    virtual void onSuccess() = 0;
    virtual void onFullSuccess() = 0;

    virtual void onGetVersionInfo(const char* json) = 0;
    /// The package is on disk and has this digest. True has it unpacked.
    virtual bool onDownloadOver(const std::string& path, const std::string& digest) = 0;
    virtual void onUncompressOver(const std::string& path) = 0;
};
