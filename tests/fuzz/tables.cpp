// A config table: its text, every cell read as every type, and the lists in the cells.

#include <cstdint>

#include "Utils/StringFormat.h"
#include "core/tables/DataTable.h"

// Loads the input as a table, takes the column names from its first line and reads the cells of
// each row by these names as numbers, text, maps, lists and colours. The results are dropped: what
// counts is that no input breaks a parser.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view csv(reinterpret_cast<const char*>(data), size);
    DataTable table;
    table.loadText(csv);
    std::vector<std::string> columns;
    // Without a line break find gives npos, and the whole text is the first line.
    csvline_populate(columns, csv.substr(0, csv.find('\n')), ',');
    for (auto& [id, row] : table.getTableData())
        for (std::string& column : columns) {
            DataTable::strim(column);
            row.getIntData(column);
            row.getLongData(column);
            row.getFloatData(column);
            std::string cell = row.getStringData(column);
            std::map<int, int> map;
            StringFormat::parseCsvStringMap(cell, map);
            std::vector<std::vector<int>> lists;
            StringFormat::parseCsvStringVec(cell, lists);
            std::vector<float> floats;
            StringFormat::parseCsvFloatVec(cell, floats);
            StringFormat::getStringLenth(cell);
            StringFormat::machString(cell);
            StringFormat::parseCsvStringToColor(cell);
        }
    return 0;
}
