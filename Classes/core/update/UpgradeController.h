/// Hands the update check over to the application's Java side and hears from it when the login may go on.
#pragma once

#include <string>

#include "core/Singleton.h"
#include "engine/base/Ref.h"
#include "engine/scene/Node.h"

class UpgradeController : public Singleton<UpgradeController> {
public:
    /// Asks the Java side to look for updates.
    static void lb_checkUpgrade();

    /// The screen that waits for the end of the check. Only a login screen is told of it.
    void setView(engine::Node* view) { mView = view; }
    const std::string& getUpdateFolder() const { return mUpdateFolder; }

    // What the Java side reports. These may be called on any thread and do their work on the main one.
    static void writeVersion(const std::string& installedVersion);
    static void showUpdateMessage(const std::string& text);
    static void onLbCheckUpgradeDone(const std::string& result);

private:
    UpgradeController();  ///< creates the folder for updates

    friend class Singleton<UpgradeController>;

    engine::Weak<engine::Node> mView;
    std::string mUpdateFolder;
};
