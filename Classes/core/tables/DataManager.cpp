#include "core/tables/DataManager.h"

#include <string>
#include <utility>

#include "core/GameSettings.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace {

constexpr const char* kFiles[] = {
#define TABLE(name, search, get) #name ".d",
#define TABLE_BY_ID(name, search) #name ".d",
#define WHOLE_TABLE(name, get) #name ".d",
#define UNREAD_TABLE(name) #name ".d",
#include "core/tables/ConfigTables.inc"
};

/// The row id of a hero's level, or one that no row has.
int levelId(int templateId, int level) {
    int64_t id = int64_t{templateId} * 100 + level;
    return std::in_range<int>(id) ? static_cast<int>(id) : -1;
}

}  // namespace

DataManager::DataManager() : mKey(GameSettings::getInstance().cipherKey) {
    initData();
}

void DataManager::initData() {
    for (size_t i = 0; i < mTables.size(); ++i)
        loadFile(mTables[i], kFiles[i]);
}

void DataManager::loadFile(DataTable& table, const char* name) {
    auto bytes = engine::Files::read(std::string("Data/") + name);
    if (!bytes) return;
    mCrypt.setKey(mKey.data());
    mCrypt.decrypt(bytes->data(), static_cast<unsigned>(bytes->size()));
    table.loadText({mCrypt.getBuffer(), mCrypt.getBufferSize()});
    mCrypt.clear();
    // Its columns tell an empty table from one that can't be read.
    if (table.getFieldIndex("id") < 0)
        engine::logError("tables", "%s can't be read: is it enciphered with the settings' cipherKey?", name);
}

RowData* DataManager::searchStarUpById(int templateId, int level) {
    return searchStarUpById(levelId(templateId, level));
}

RowData* DataManager::searchHeroAdvanceById(int templateId, int level) {
    return searchHeroAdvanceById(levelId(templateId, level));
}

int DataManager::getSystemNumber(int row, int fallback) {
    RowData* constant = searchToolSystemById(row);
    return constant ? constant->getIntData("value") : fallback;
}

std::span<const char* const> DataManager::getFiles() {
    return kFiles;
}

DataTable* DataManager::getTable(std::string_view file) {
    for (size_t i = 0; i < mTables.size(); ++i)
        if (kFiles[i] == file) return &mTables[i];
    return nullptr;
}
