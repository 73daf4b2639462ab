/// One row of a config table, read cell by cell by the name of its column. A column or cell that isn't there
/// reads as -1 or as the empty text.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class DataTable;

class RowData {
public:
    explicit RowData(const DataTable* table) : mTable(table) {}
    void setData(std::vector<std::string> cells) { mCells = std::move(cells); }

    int getIntData(std::string_view column) const;
    float getFloatData(std::string_view column) const;
    /// Numbers beyond a double's precision are rounded to it.
    int64_t getLongData(std::string_view column) const;
    std::string getStringData(std::string_view column) const;

private:
    const std::string* find(std::string_view column) const;

    const DataTable* mTable;
    std::vector<std::string> mCells;
};
