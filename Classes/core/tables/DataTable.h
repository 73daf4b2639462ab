/// One config table: rows by id, in the order of the file where ids are equal, and the columns' names.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/tables/RowData.h"

class DataTable {
public:
    DataTable() = default;
    DataTable(const DataTable&) = delete;  // the rows know their table
    DataTable& operator=(const DataTable&) = delete;

    /// Replaces the table by a CSV text: the first line names the columns, "id" among them.
    void loadText(std::string_view csv);

    /// The first row with that id, or null. It stays valid while the table lives.
    RowData* searchDataById(int id);
    std::vector<RowData*> searchAllDataById(int id);
    /// All rows, in ascending order of their ids.
    std::multimap<int, RowData>& getTableData() { return mRows; }
    /// The column's position, or -1.
    int getFieldIndex(std::string_view name) const;

    void setTableHead(const std::vector<std::string>& names);
    /// A row without an id of 0 or more is dropped.
    void addRowData(std::vector<std::string> cells);
    static void strim(std::string& name);

private:
    std::map<std::string, int, std::less<>> mColumns;
    std::multimap<int, RowData> mRows;
};

/// Splits one line of a CSV text. Quoted fields may hold the separator, and a quote written twice.
void csvline_populate(std::vector<std::string>& fields, std::string_view line, char separator);
