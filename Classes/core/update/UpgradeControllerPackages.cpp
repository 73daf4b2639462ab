// The library's own update: what to do with the service's answer, and with the package that it names.
#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "core/CLocalData.h"
#include "core/GameSettings.h"
#include "core/JsonRead.h"
#include "core/TextNumbers.h"
#include "core/update/LayerUpgrade.h"
#include "core/update/UpgradeController.h"
#include "core/update/UpgradeManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/system/Files.h"
#include "engine/system/JavaCalls.h"
#include "engine/ui/LayoutReader.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* kActivity = "com/vantu/lorvel/AppActivity";
constexpr unsigned kConnectionTimeout = 10;
constexpr size_t kLongestVersion = 64;

std::string stored(CLocalData::Key key) {
    return CLocalData::getInstance()->getStringForKeyValue(key);
}

void store(CLocalData::Key key, const std::string& value) {
    CLocalData::getInstance()->setStringForKeyValue(key, value);
}

void tellActivity(const char* method, const std::string& text) {
    engine::JavaCalls::callOnObject(kActivity, "getJavaActivity", method, "(Ljava/lang/String;)V", {text});
}

void handOn(const char* method, const std::string& text) {
    engine::logInfo("UpgradeController", "cpp upgrade android, FOUND_1");
    engine::logInfo("UpgradeController", "cpp upgrade android, FOUND_2");
    tellActivity(method, text);
}

/// It becomes a part of file names.
bool isPlainVersion(const std::string& version) {
    auto isPlain = [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '.' ||
               c == '_' || c == '-';
    };
    return !version.empty() && version.size() <= kLongestVersion && version != ".." &&
           std::all_of(version.begin(), version.end(), isPlain);
}

tagVersionInfo readVersionInfo(const Json::Value& data) {
    const unsigned type = static_cast<unsigned>(json::getInt(data, "publishTyp"));
    return {
        .publishType = type > UPGRADE_FULL ? UPGRADE_RESOURCE : static_cast<UPGRADE_TYPE>(type),
        .publish = json::getBool(data, "publish"),
        .newVersion = json::getString(data, "newVersion"),
        .packSize = json::getInt(data, "packSize"),
        .download = json::getString(data, "download"),
        .diffMD5 = json::getString(data, "diffMD5"),
        .installMD5 = json::getString(data, "installMD5"),
    };
}

}  // namespace

UpgradeManager* UpgradeController::getUpgradeManager() {
    if (mManager) return mManager;
    const std::string url = GameSettings::getInstance().updateHost + "/userver/game/checkVersion";
    mManager = UpgradeManager::create("", url.c_str(), mUpdateFolder.c_str());
    mManager->setDelegate(this);
    mManager->setConnectionTimeout(kConnectionTimeout);
    // A program that ends in mid-download must stop the worker before the scheduler that it posts to is gone.
    [[maybe_unused]] static const int stopsAtExit = std::atexit(destroyInstance);
    return mManager;
}

LayerUpgrade* UpgradeController::getScreen() const {
    return dynamic_cast<LayerUpgrade*>(mView.get());
}

// --- deciding

bool UpgradeController::checkUpgrade() {
    tellActivity("checkAlreadyDownloaded", "");
    // An update that outlived its screen goes on, and reports to the new one.
    if (!getUpgradeManager()->isWorking()) getUpgradeManager()->checkUpdate();
    return true;
}

int UpgradeController::initUpdateStorage() {
    auto answer = engine::JavaCalls::call(kActivity, "initUpdateStoragePath", "()Ljava/lang/String;");
    auto* text = answer ? std::get_if<std::string>(&*answer) : nullptr;
    return text ? leadingInt(*text) : -1;
}

void UpgradeController::onGetVersionInfo(const char* text) {
    Json::Value answer;
    if (!json::parse(text, answer) || !json::getBool(answer, "result")) return onError(ErrorCode::Network);
    mVersion = readVersionInfo(json::get(answer, "data"));
    const UPGRADE_TYPE type = mVersion.publishType;
    if (type == UPGRADE_NONE) {
        onError(ErrorCode::NoNewVersion);
        setSearchPath();
    } else if (type == UPGRADE_RESOURCE && !mVersion.publish) {
        setSearchPath();
        onSuccess();
    } else if (!isPlainVersion(mVersion.newVersion)) {
        mVersion.clear();
        onError(ErrorCode::Network);
    } else if (type == UPGRADE_RESOURCE || initUpdateStorage() == 0) {
        offerUpdate();
    }
}

void UpgradeController::offerUpdate() {
    const UPGRADE_TYPE type = mVersion.publishType;
    if (type == UPGRADE_PATCH && (isPatchReaday() || !mVersion.publish)) return onSuccess();
    LayerUpgrade* screen = getScreen();
    if (!screen) return;
    const int64_t onDisk = getUpgradeManager()->isUpgradePkgExist(mVersion.newVersion, type);
    if (type == UPGRADE_FULL)
        screen->onFullUpgrade();
    else if (type == UPGRADE_PATCH && onDisk > 0)
        screen->onDownloadUnfinished(mVersion.packSize - onDisk);
    else
        screen->onForceUpgrade(mVersion.packSize);
}

// --- the package

void UpgradeController::upgrade() {
    UpgradeManager* manager = getUpgradeManager();
    manager->setNewVersion(mVersion.newVersion, mVersion.packSize, mVersion.diffMD5);
    manager->setPackageUrl(mVersion.download);
    manager->update(mVersion.publishType);
    onProgress(0);
}

bool UpgradeController::onDownloadOver(const std::string& path, const std::string& digest) {
    if (digest.empty() || digest != mVersion.diffMD5) {
        engine::Files::remove(path);
        onError(ErrorCode::WrongDigest);
        return false;
    }
    store(CLocalData::DownloadedVersion, mVersion.newVersion);
    if (mVersion.publishType != UPGRADE_FULL) return true;
    onFullSuccess();
    return false;
}

void UpgradeController::onUncompressOver(const std::string& path) {
    if (mVersion.publishType == UPGRADE_RESOURCE) store(CLocalData::ResourceVersion, mVersion.newVersion);
    store(CLocalData::DownloadedVersion, "");
    setSearchPath();
    engine::Files::remove(path);
    if (mVersion.publishType == UPGRADE_PATCH && !isPatchReaday()) return onError(ErrorCode::Uncompress);
    onSuccess();
}

void UpgradeController::onSuccess() {
    if (mVersion.publishType == UPGRADE_RESOURCE) onError(ErrorCode::Complete);
    if (mVersion.publishType != UPGRADE_PATCH) return;
    onError(ErrorCode::PatchReady);
    handOn("OnPatchFileDownloadFinished", getPatchFullPath() + "|" + mVersion.installMD5);
}

void UpgradeController::onFullSuccess() {
    if (mVersion.publishType != UPGRADE_FULL) return;
    onError(ErrorCode::FullPackageReady);
    handOn("onFullApkDownloadFinished",
           getUpgradeManager()->getDownloadPkgFullPath(mVersion.newVersion, UPGRADE_FULL));
}

void UpgradeController::onError(ErrorCode code) {
    if (LayerUpgrade* screen = getScreen()) screen->onError(code);
    // The installed package has its own resources: those of older updates mustn't stand in front of them.
    if (code == ErrorCode::NoNewVersion &&
        stored(CLocalData::ResourceVersion) == stored(CLocalData::PackageVersion))
        clearDir(mUpdateFolder.c_str());
}

void UpgradeController::onProgress(int percent) {
    LayerUpgrade* screen = getScreen();
    if (screen && percent >= 0 && percent <= 100) screen->onProgress(static_cast<float>(percent));
}

// --- the folder

void UpgradeController::setSearchPath() {
    getUpgradeManager()->setSearchPath();
    // What was read before would go on winning.
    engine::TextureCache::removeAll();
    engine::LayoutReader::destroyInstance();
}

bool UpgradeController::isPatchReaday() const {
    std::error_code ignored;
    return fs::is_regular_file(getPatchFullPath(), ignored);
}

std::string UpgradeController::getPatchFullPath() const {
    return mUpdateFolder + "lorvel_" + stored(CLocalData::PackageVersion) + "_" + mVersion.newVersion +
           ".patch";
}

void UpgradeController::clearDir(const char* path) {
    std::error_code ignored;
    fs::remove_all(path, ignored);
    engine::Files::makeFolder(mUpdateFolder);
}
