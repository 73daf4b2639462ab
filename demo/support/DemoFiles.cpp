/*
 * Points the file search and the writable path at a temporary folder for the object's lifetime,
 * then puts the old paths back.
 */
#include "support/DemoFiles.h"

#include "core/GameSettings.h"
#include "engine/system/Files.h"
#include "engine/system/Settings.h"

using engine::Files;

DemoFiles::DemoFiles()
    : mOldSearchPaths(Files::getSearchPaths()), mOldWritablePath(Files::getWritablePath()) {
    // The folder comes first, so its files win over the assets.
    Files::setSearchPaths({mFolder.path(), assets()});
    Files::setWritablePath(mFolder.path() + "written");
    Files::makeFolder(mFolder.path() + "written");
    // Settings are read again only once the new paths hold.
    engine::Settings::reload();
    GameSettings::reload();
}

DemoFiles::~DemoFiles() {
    Files::setSearchPaths(mOldSearchPaths);
    Files::setWritablePath(mOldWritablePath);
    engine::Settings::reload();
}

std::string DemoFiles::assets() {
    return DEMO_ASSETS;
}
