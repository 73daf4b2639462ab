#include "core/update/UpgradeManager.h"

#include <algorithm>
#include <filesystem>

#include "Utils/MD5/MD5Checksum.h"
#include "Utils/SystemUtils.h"
#include "core/CLocalData.h"
#include "core/JsonRead.h"
#include "core/net/UrlEncode.h"
#include "core/update/Transfer.h"
#include "core/update/Unpack.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"
#include "engine/system/Settings.h"

using engine::Files;

namespace {

int percentOf(int64_t length, int size) {
    return size < 1 ? 0 : static_cast<int>(std::clamp<int64_t>(length * 100 / size, 0, 100));
}

std::string keyOf(const char* name, const std::string& url) {
    return name + std::to_string(static_cast<int64_t>(std::hash<std::string>()(url)));
}

}  // namespace

UpgradeManager* UpgradeManager::create(const char* packageUrl, const char* versionFileUrl,
                                       const char* storagePath) {
    auto* manager = new UpgradeManager;
    manager->setPackageUrl(packageUrl);
    manager->setVersionFileUrl(versionFileUrl);
    manager->setStoragePath(storagePath);
    return engine::handOver(manager, true);
}

UpgradeManager::~UpgradeManager() {
    stop();
}

void UpgradeManager::stop() {
    mStopped = true;
    mDelegate = nullptr;
    if (mWorker.joinable()) mWorker.join();
}

// --- the version check

bool UpgradeManager::checkUpdate() {
    if (mVersionFileUrl.empty()) return false;
    const CLocalData* local = CLocalData::getInstance();
    Json::Value question;
    question["versionId"] = local->getStringForKeyValue(CLocalData::ResourceVersion, "xx");
    question["installId"] = local->getStringForKeyValue(CLocalData::PackageVersion, "xx");
    question["channelId"] = SystemUtils::getChannelId();
    question["mac"] = getIdentifier();
    auto answer = transfer::fetchText(mVersionFileUrl + "?data=" + UrlEncode::Encode(json::write(question)),
                                      mConnectionTimeout);
    post([this, answer] {
        if (answer)
            mDelegate->onGetVersionInfo(answer->c_str());
        else
            mDelegate->onError(ErrorCode::Network);
    });
    return answer.has_value();
}

std::string UpgradeManager::getIdentifier() {
    return SystemUtils::getMAC();
}

// --- the package

void UpgradeManager::setNewVersion(const std::string& version, int packageSize, const std::string& digest) {
    mNewVersion = version;
    mPackageSize = packageSize;
    mDigest = digest;
}

void UpgradeManager::update(UPGRADE_TYPE type) {
    if (mWorking) return;
    mWorking = true;
    if (mVersionFileUrl.empty() || mPackageUrl.empty()) return postFailure(ErrorCode::Download);
    const std::string downloaded =
        CLocalData::getInstance()->getStringForKeyValue(CLocalData::DownloadedVersion);
    Job job{
        .url = mPackageUrl,
        .path = getDownloadPkgFullPath("", type),
        .digest = mDigest,
        .size = mPackageSize,
        .connectionTimeout = mConnectionTimeout,
        .wasComplete = downloaded == mNewVersion,
    };
    startWorker([this, job] { t_download(job); });
}

void UpgradeManager::startWorker(std::function<void()> work) {
    // The last one has sent its last report: this doesn't wait.
    if (mWorker.joinable()) mWorker.join();
    mWorker = std::thread(std::move(work));
}

void UpgradeManager::t_download(const Job& job) {
    auto digestPackage = [&] {
        post([this] { mDelegate->onError(ErrorCode::Verifying); });
        return MD5Checksum::GetMD5(job.path);
    };
    std::string digest = job.wasComplete ? digestPackage() : "";
    if (digest.empty() || digest != job.digest) {
        if (job.wasComplete) {  // but was deleted or changed since
            post([] { CLocalData::getInstance()->setStringForKeyValue(CLocalData::DownloadedVersion, ""); });
            Files::remove(job.path);
        }
        if (!downLoad(job)) return;
        digest = digestPackage();
    }
    post([this, path = job.path, digest] { onDownloaded(path, digest); });
}

bool UpgradeManager::downLoad(const Job& job) {
    int lastPercent = -1;
    auto result = transfer::download(job.url, job.path, job.connectionTimeout, [&](int64_t length) {
        const int percent = percentOf(length, job.size);
        if (percent != lastPercent) post([this, percent] { mDelegate->onProgress(percent); });
        lastPercent = percent;
        return !mStopped;
    });
    if (result == transfer::Result::Complete) return true;
    postFailure(result == transfer::Result::CannotWrite ? ErrorCode::CreateFile
                : result == transfer::Result::TooLarge  ? ErrorCode::WrongDigest
                                                        : ErrorCode::Download);
    return false;
}

void UpgradeManager::onDownloaded(const std::string& path, const std::string& digest) {
    mWorking = mDelegate->onDownloadOver(path, digest);
    if (mWorking) startWorker([this, path, folder = mStoragePath] { t_uncompress(path, folder); });
}

void UpgradeManager::t_uncompress(const std::string& path, const std::string& folder) {
    post([this] { mDelegate->onError(ErrorCode::Uncompressing); });
    if (!unpackArchive(path, folder)) return postFailure(ErrorCode::Uncompress);
    post([this, path] {
        mWorking = false;
        mDelegate->onUncompressOver(path);
    });
}

void UpgradeManager::post(std::function<void()> report) {
    engine::Director::getInstance().getScheduler().post([self = mSelf, report = std::move(report)] {
        if (self && self->mDelegate) report();
    });
}

void UpgradeManager::postFailure(ErrorCode code) {
    post([this, code] {
        mWorking = false;
        mDelegate->onError(code);
    });
}

// --- the folder

void UpgradeManager::setStoragePath(const std::string& path) {
    mStoragePath = path.empty() || path.ends_with('/') ? path : path + "/";
}

void UpgradeManager::createStoragePath() {
    Files::makeFolder(mStoragePath);
}

void UpgradeManager::destroyStoragePath() {
    deleteVersion();
    std::error_code ignored;
    std::filesystem::remove_all(mStoragePath, ignored);
}

void UpgradeManager::setSearchPath() {
    auto folders = Files::getSearchPaths();
    std::erase(folders, mStoragePath);
    folders.insert(folders.begin(), mStoragePath);
    Files::setSearchPaths(folders);
}

std::string UpgradeManager::getDownloadPkgFullPath(const std::string& version, UPGRADE_TYPE type) const {
    return mStoragePath + "lorvel_upgrade_pkg_" + (version.empty() ? mNewVersion : version) +
           (type == UPGRADE_FULL ? ".apk" : ".zip");
}

int64_t UpgradeManager::isUpgradePkgExist(const std::string& version, UPGRADE_TYPE type) const {
    return transfer::fileLength(getDownloadPkgFullPath(version, type));
}

// --- stored versions

std::string UpgradeManager::keyOfVersion() const {
    return keyOf("current-version", mPackageUrl);
}

std::string UpgradeManager::keyOfDownloadedVersion() const {
    return keyOf("downloaded-version", mPackageUrl);
}

std::string UpgradeManager::getVersion() const {
    return engine::Settings::getString(keyOfVersion());
}

void UpgradeManager::deleteVersion() {
    engine::Settings::setString(keyOfVersion(), "");
}
