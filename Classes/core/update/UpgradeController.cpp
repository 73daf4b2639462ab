#include "core/update/UpgradeController.h"

#include <utility>

#include "core/CLocalData.h"
#include "core/TextNumbers.h"
#include "core/update/IUpgradeOwner.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "engine/system/Application.h"
#include "engine/system/Files.h"
#include "engine/system/JavaCalls.h"
#include "ui/boxes/CustomPop.h"

namespace {

constexpr const char* kTag = "UpgradeController";
constexpr int kUpdateTakesOver = 4;

void onMainThread(std::function<void()> work) {
    engine::Director::getInstance().getScheduler().runOnMainThread(std::move(work));
}

}  // namespace

UpgradeController::UpgradeController()
    : mUpdateFolder(engine::Files::getWritablePath() + "Vantu/Lorvel/Update/") {
    engine::Files::makeFolder(mUpdateFolder);
}

UpgradeController::~UpgradeController() {
    if (mManager) mManager->stop();
}

void UpgradeController::lb_checkUpgrade() {
    engine::JavaCalls::callOnObject("com/vantu/lorvel/AppActivity", "getJavaActivity", "lb_checkUpdate",
                                    "()V");
}

void UpgradeController::writeVersion(const std::string& installedVersion) {
    engine::logInfo(kTag, "cpp writeVersion %s", installedVersion.c_str());
    onMainThread([installedVersion] {
        const CLocalData* local = CLocalData::getInstance();
        if (local->getStringForKeyValue(CLocalData::PackageVersion) == installedVersion) return;
        local->setStringForKeyValue(CLocalData::PackageVersion, installedVersion);
        local->setStringForKeyValue(CLocalData::ResourceVersion, installedVersion);
    });
}

void UpgradeController::showUpdateMessage(const std::string& text) {
    engine::logInfo(kTag, "cpp showUpdateMessage %s", text.c_str());
    engine::Director::getInstance().getScheduler().post([text] {
        CustomPop::show(text, [](CustomPop*, CustomRetType) {
            if (auto* application = engine::Application::getInstance()) application->quit();
        });
    });
}

void UpgradeController::onLbCheckUpgradeDone(const std::string& result) {
    int code = leadingInt(result);
    engine::logInfo(kTag, "onLbCheckUpgradeDone result = %d", code);
    if (code == kUpdateTakesOver) return;
    onMainThread([] {
        if (auto* login = dynamic_cast<IUpgradeOwner*>(getInstance()->mView.get())) login->onUpgradeDone("");
    });
}
