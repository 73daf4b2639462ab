/// Updates: hands the check over to the application's Java side and hears from it when the login may go on; or,
/// for the update screen, fetches a new version by itself.
#pragma once

#include <string>

#include "core/Singleton.h"
#include "core/update/UpgradeManager.h"
#include "engine/base/Ref.h"
#include "engine/scene/Node.h"

class LayerUpgrade;

class UpgradeController : public UpgradeManagerDelegateProtocol, public Singleton<UpgradeController> {
public:
    /// Asks the Java side to look for updates.
    static void lb_checkUpgrade();

    /// The screen that waits for the end of the check. A login screen hears from the Java side, an
    /// update screen of the library's own update.
    void setView(engine::Node* view) { mView = view; }
    const std::string& getUpdateFolder() const { return mUpdateFolder; }

    // What the Java side reports. These may be called on any thread and do their work on the main one.
    static void writeVersion(const std::string& installedVersion);
    static void showUpdateMessage(const std::string& text);
    static void onLbCheckUpgradeDone(const std::string& result);

    // The library's own update: UpgradeControllerPackages.cpp.
    UpgradeManager* getUpgradeManager();
    bool checkUpgrade();
    /// Downloads what the last check has found.
    void upgrade();
    const tagVersionInfo& getVersionInfo() const { return mVersion; }

    void onGetVersionInfo(const char* json) override;
    void onProgress(int percent) override;
    bool onDownloadOver(const std::string& path, const std::string& digest) override;
    void onUncompressOver(const std::string& path) override;
    void onSuccess() override;
    void onFullSuccess() override;
    void onError(ErrorCode code) override;

private:
    UpgradeController();  ///< creates the folder for updates
    ~UpgradeController() override;

    LayerUpgrade* getScreen() const;
    /// 0 when the Java side has a place for a package.
    int initUpdateStorage();
    void offerUpdate();
    void setSearchPath();
    bool isPatchReaday() const;
    std::string getPatchFullPath() const;
    /// Deletes the path with all below it; the update folder itself is left empty.
    void clearDir(const char* path);

    friend class Singleton<UpgradeController>;

    engine::Weak<engine::Node> mView;
    std::string mUpdateFolder;
    engine::Own<UpgradeManager> mManager;
    tagVersionInfo mVersion;
};
