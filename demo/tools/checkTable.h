/// Finds the slips in a table's CSV text that the game would read without a word.
#pragma once

#include <map>
#include <sstream>
#include <string>
#include <vector>

#include "core/tables/DataTable.h"

/// Each one as "LINE: what is wrong".
inline std::vector<std::string> checkTable(const std::string& csv) {
    std::vector<std::string> mistakes, cells;
    // The line where each id was first seen.
    std::map<int, int> lineOfId;
    std::istringstream lines(csv);
    size_t width = 0;
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        auto complain = [&](const std::string& what) {
            mistakes.push_back(std::to_string(number) + ": " + what);
        };
        // Blank lines are passed over but still counted, so the numbers agree with an editor's.
        if (number > 1 && (line.empty() || line == "\r")) continue;
        csvline_populate(cells, line, ',');
        int id = 0;
        if (number == 1) {
            // The header sets the width for all rows. The checks form a chain, so a row gets one
            // complaint at most, and a row of the wrong width doesn't register its id.
            width = cells.size();
        } else if (cells.size() != width) {
            complain(std::to_string(cells.size()) + " cells under " + std::to_string(width) + " columns");
        } else if (!(std::istringstream(cells[0]) >> id)) {
            complain("the id is no number");
        } else if (auto [first, isNew] = lineOfId.emplace(id, number); !isNew) {
            complain("the id " + cells[0] + " is in line " + std::to_string(first->second) + " too");
        }
    }
    return mistakes;
}
