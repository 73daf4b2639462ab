#include "core/tables/DataTable.h"

void DataTable::loadText(std::string_view csv) {
    mColumns.clear();
    mRows.clear();
    csv = csv.substr(0, csv.find('\0'));
    size_t width = 0;  // of the head; 0 before it
    for (size_t start = 0; start <= csv.size();) {
        size_t end = std::min(csv.find('\n', start), csv.size());
        std::vector<std::string> cells;
        cells.reserve(width);
        csvline_populate(cells, csv.substr(start, end - start), ',');
        if (width) {
            addRowData(std::move(cells));
        } else {
            setTableHead(cells);
            width = cells.size();
        }
        start = end + 1;
    }
}

RowData* DataTable::searchDataById(int id) {
    auto row = mRows.lower_bound(id);
    return row != mRows.end() && row->first == id ? &row->second : nullptr;
}

std::vector<RowData*> DataTable::searchAllDataById(int id) {
    std::vector<RowData*> rows;
    auto [row, end] = mRows.equal_range(id);
    for (; row != end; ++row)
        rows.push_back(&row->second);
    return rows;
}

int DataTable::getFieldIndex(std::string_view name) const {
    auto column = mColumns.find(name);
    return column == mColumns.end() ? -1 : column->second;
}

void DataTable::setTableHead(const std::vector<std::string>& names) {
    for (size_t i = 0; i < names.size(); ++i) {
        std::string name = names[i];
        strim(name);
        mColumns.emplace(std::move(name), static_cast<int>(i));
    }
}

void DataTable::addRowData(std::vector<std::string> cells) {
    RowData row(this);
    row.setData(std::move(cells));
    int id = row.getIntData("id");
    if (id >= 0) mRows.emplace_hint(mRows.end(), id, std::move(row));
}

void DataTable::strim(std::string& name) {
    name.erase(0, name.find_first_not_of(' '));
    name.erase(name.find_last_not_of(' ') + 1);
}

void csvline_populate(std::vector<std::string>& fields, std::string_view line, char separator) {
    fields.clear();
    line = line.substr(0, line.find('\0'));
    size_t i = 0;
    auto at = [&](size_t place, char c) { return place < line.size() && line[place] == c; };
    for (;;) {
        std::string& field = fields.emplace_back();
        // A quote counts only at the field's beginning; inside the quotes, two of them are one.
        while (field.empty() && at(i, '"')) {
            for (++i; i < line.size() && (line[i] != '"' || at(i + 1, '"')); ++i) {
                field += line[i];
                if (line[i] == '"') ++i;
            }
            ++i;
        }
        i = std::min(i, line.size());
        size_t start = i;
        while (i < line.size() && line[i] != separator && line[i] != '\r' && line[i] != '\n')
            ++i;
        field.append(line, start, i - start);
        if (!at(i, separator)) return;
        ++i;
    }
}
