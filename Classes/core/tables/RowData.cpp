#include "core/tables/RowData.h"

#include <algorithm>

#include "core/TextNumbers.h"
#include "core/tables/DataTable.h"

const std::string* RowData::find(std::string_view column) const {
    int index = mTable->getFieldIndex(column);
    if (index < 0 || index >= static_cast<int>(mCells.size()) || mCells[index].empty()) return nullptr;
    return &mCells[index];
}

int RowData::getIntData(std::string_view column) const {
    const std::string* cell = find(column);
    return cell ? leadingInt(*cell) : -1;
}

float RowData::getFloatData(std::string_view column) const {
    const std::string* cell = find(column);
    return cell ? static_cast<float>(leadingDouble(*cell)) : -1.0f;
}

int64_t RowData::getLongData(std::string_view column) const {
    const std::string* cell = find(column);
    if (!cell) return -1;
    constexpr double kEnd = 9.2e18;  // short of the type's end, where the conversion has no result
    return static_cast<int64_t>(std::clamp(leadingDouble(*cell), -kEnd, kEnd));
}

std::string RowData::getStringData(std::string_view column) const {
    const std::string* cell = find(column);
    return cell ? *cell : "";
}
