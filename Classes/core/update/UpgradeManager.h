/// The network and file work of an update: asks for the newest version, and downloads, digests and unpacks its
/// package on a thread of its own.
///
/// All its functions are the main thread's. The worker gets a copy of what it needs and posts what it finds.
#pragma once

#include <atomic>
#include <functional>
#include <string>
#include <thread>

#include "core/update/UpgradeManagerDelegateProtocol.h"
#include "engine/base/Ref.h"

class UpgradeManager : public engine::Ref {
public:
    static UpgradeManager* create(const char* packageUrl, const char* versionFileUrl,
                                  const char* storagePath);
    ~UpgradeManager() override;

    /// Waits for the service's answer; the delegate hears of it, or of the failure, with the next frame.
    bool checkUpdate();
    /// Starts or resumes the download of the new version; ignored while one is at work.
    void update(UPGRADE_TYPE type);
    /// From the start of an update until its last report.
    bool isWorking() const { return mWorking; }
    /// Ends the work for good and waits for the worker. What was downloaded stays.
    void stop();

    /// The size is for the percents; the digest tells whether a package of an earlier run is still good.
    void setNewVersion(const std::string& version, int packageSize, const std::string& digest);
    void setPackageUrl(const std::string& url) { mPackageUrl = url; }
    const std::string& getPackageUrl() const { return mPackageUrl; }
    void setVersionFileUrl(const std::string& url) { mVersionFileUrl = url; }
    const std::string& getVersionFileUrl() const { return mVersionFileUrl; }
    void setDelegate(UpgradeManagerDelegateProtocol* delegate) { mDelegate = delegate; }
    /// In seconds; 0 is the network library's own.
    void setConnectionTimeout(unsigned seconds) { mConnectionTimeout = seconds; }
    unsigned getConnectionTimeout() const { return mConnectionTimeout; }

    // The folder of packages and of what is unpacked.
    void setStoragePath(const std::string& path);
    const std::string& getStoragePath() const { return mStoragePath; }
    void createStoragePath();
    void destroyStoragePath();
    /// Its files win over the shipped ones from now on.
    void setSearchPath();
    /// An empty version is the new one.
    std::string getDownloadPkgFullPath(const std::string& version, UPGRADE_TYPE type) const;
    /// How many bytes of that package are on disk.
    int64_t isUpgradePkgExist(const std::string& version, UPGRADE_TYPE type) const;

    // The version that is stored for the package's address.
    std::string keyOfVersion() const;
    std::string keyOfDownloadedVersion() const;
    std::string getVersion() const;
    void deleteVersion();

    static std::string getIdentifier();

private:
    struct Job {
        std::string url, path, digest;
        int size;
        unsigned connectionTimeout;
        bool wasComplete;
    };

    UpgradeManager() = default;

    void startWorker(std::function<void()> work);
    void onDownloaded(const std::string& path, const std::string& digest);

    // On the worker.
    void t_download(const Job& job);
    bool downLoad(const Job& job);
    void t_uncompress(const std::string& path, const std::string& folder);
    /// Runs on the main thread, unless the manager or its delegate is gone by then.
    void post(std::function<void()> report);
    void postFailure(ErrorCode code);

    std::string mStoragePath;
    std::string mVersionFileUrl;
    std::string mPackageUrl;
    std::string mNewVersion;
    std::string mDigest;
    int mPackageSize = 0;
    unsigned mConnectionTimeout = 0;
    UpgradeManagerDelegateProtocol* mDelegate = nullptr;
    bool mWorking = false;

    const engine::Weak<UpgradeManager> mSelf{this};
    std::atomic<bool> mStopped{false};
    std::thread mWorker;
};
