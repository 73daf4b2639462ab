/// All rules of the game that don't come from the server: 81 config tables, read at the first use.
/// ConfigTables.inc lists them with the names of their accessors, such as
///     RowData* searchSkillById(int id);   // the first row with that id, or null
///     DataTable* getDTVip();              // the whole table, never null
#pragma once

#include <array>
#include <span>
#include <string_view>

#include "core/Singleton.h"
#include "core/net/TEACrypt.h"
#include "core/tables/DataTable.h"

class DataManager : public Singleton<DataManager> {
public:
#define TABLE(name, search, get) TABLE_BY_ID(name, search) WHOLE_TABLE(name, get)
#define TABLE_BY_ID(name, search) \
    RowData* search(int id) { return mTables[T_##name].searchDataById(id); }
#define WHOLE_TABLE(name, get) \
    DataTable* get() { return &mTables[T_##name]; }
#define UNREAD_TABLE(name)
#include "core/tables/ConfigTables.inc"

    /// Two tables hold a row for each level of a hero.
    RowData* searchStarUpById(int templateId, int level);
    RowData* searchHeroAdvanceById(int templateId, int level);

    /// A number among the game's constants, "SYSTEM.d".
    int getSystemNumber(int row, int fallback = 0);

    /// The names of all files, in the order of loading.
    static std::span<const char* const> getFiles();
    /// Any table by the name of its file, such as "SKILL.d"; null when there is none.
    DataTable* getTable(std::string_view file);

    /// Fills the table from "Data/" + name; a missing file leaves it empty, and so does one that isn't
    /// enciphered with our key, which is logged.
    void loadFile(DataTable& table, const char* name);

private:
    enum TableIndex {
#define TABLE(name, search, get) T_##name,
#define TABLE_BY_ID(name, search) T_##name,
#define WHOLE_TABLE(name, get) T_##name,
#define UNREAD_TABLE(name) T_##name,
#include "core/tables/ConfigTables.inc"
        TableCount
    };

    DataManager();
    void initData();

    friend class Singleton<DataManager>;

    std::array<unsigned, 4> mKey;
    TEACrypt mCrypt;
    std::array<DataTable, TableCount> mTables;
};
