/// Spells out the rows that a table has alike for every row of another one.
///
///     each PET_BASE {id}30,{name}的佩剑      a row for every hero, with his cells in the braces
#pragma once

#include <functional>
#include <sstream>
#include <string>
#include <vector>

#include "core/tables/DataTable.h"

/// `readTable` gives the CSV text of a table by its name. A line whose table has no rows stays as it is, for
/// the check of the table to complain of.
inline std::string deriveRows(const std::string& csv,
                              const std::function<std::string(const std::string&)>& readTable) {
    if (csv.find("\neach ") == csv.npos) return csv;
    std::string derived;
    std::istringstream lines(csv);
    for (std::string line; std::getline(lines, line);) {
        const size_t sizeBefore = derived.size();
        std::string word, name, pattern, text;
        std::istringstream words(line);
        if (words >> word >> name >> std::ws && word == "each" && std::getline(words, pattern)) {
            std::istringstream rows(readTable(name));
            std::vector<std::string> columns, cells;
            if (std::getline(rows, text)) csvline_populate(columns, text, ',');
            while (std::getline(rows, text)) {
                csvline_populate(cells, text, ',');
                if (cells.size() != columns.size()) continue;
                std::string row = pattern;
                for (size_t i = 0; i < columns.size(); ++i) {
                    const std::string place = "{" + columns[i] + "}";
                    for (size_t at = 0; (at = row.find(place, at)) != row.npos; at += cells[i].size())
                        row.replace(at, place.size(), cells[i]);
                }
                derived += row + "\n";
            }
        }
        if (derived.size() == sizeBefore) derived += line + "\n";
    }
    return derived;
}
