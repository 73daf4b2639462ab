// What the Java side reports of its update check, and where updates are kept.
#include "core/update/UpgradeController.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>
#include <thread>

#include "core/CLocalData.h"
#include "engine/scene/Director.h"
#include "support/DemoFiles.h"

namespace {

// Checks the controller without a screen: the rights on the folders it makes, and the versions
// written when Java reports a package. Both tests work on DemoFiles, and the second turns the
// director's frames by hand, since these decide when a report from another thread takes effect.
TEST(UpgradeControllerTest, NobodyElseMayWriteInTheFolderOfUpdates) {
    DemoFiles files;
    UpgradeController::destroyInstance();
    // With no mask, the rights found below are those the code asked for itself. The mask belongs
    // to the whole process, so it is restored at once.
    mode_t usual = umask(0);
    const std::string folder = UpgradeController::getInstance()->getUpdateFolder();
    umask(usual);
    ASSERT_TRUE(std::filesystem::is_directory(folder)) << folder;
    EXPECT_TRUE(folder.ends_with("/Vantu/Lorvel/Update/"));
    // The folder ends in a slash, so the first parent_path is the folder itself; from there each
    // one up to "written" is checked.
    for (auto path = std::filesystem::path(folder).parent_path(); path.filename() != "written";
         path = path.parent_path())
        EXPECT_EQ(std::filesystem::status(path).permissions(), std::filesystem::perms(0755)) << path;
    UpgradeController::destroyInstance();
}

TEST(UpgradeControllerTest, ANewPackageBringsItsOwnResources) {
    DemoFiles files;
    const CLocalData* local = CLocalData::getInstance();
    engine::Director::getInstance().frame(false);  // this is the game's thread
    UpgradeController::writeVersion("1.2");
    EXPECT_EQ(local->getStringForKeyValue(CLocalData::ResourceVersion), "1.2");
    local->setStringForKeyValue(CLocalData::ResourceVersion, "1.2.7");
    // The same package again is no new one, so the newer resources stay.
    UpgradeController::writeVersion("1.2");
    EXPECT_EQ(local->getStringForKeyValue(CLocalData::ResourceVersion), "1.2.7");

    // Java has threads of its own: what they report waits for the game's.
    std::thread([] { UpgradeController::writeVersion("1.3"); }).join();
    EXPECT_EQ(local->getStringForKeyValue(CLocalData::PackageVersion), "1.2");
    engine::Director::getInstance().frame(false);
    EXPECT_EQ(local->getStringForKeyValue(CLocalData::PackageVersion), "1.3");
    EXPECT_EQ(local->getStringForKeyValue(CLocalData::ResourceVersion), "1.3");
}

}  // namespace
