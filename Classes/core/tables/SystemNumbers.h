/// The lists among the game's constants.
#pragma once

#include <vector>

#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"

/// A row of "SYSTEM.d" such as "20|40|60"; empty when it is missing.
inline std::vector<int> getSystemNumbers(int row) {
    std::vector<int> numbers;
    if (const RowData* constant = DataManager::getInstance()->searchToolSystemById(row))
        StringFormat::parseCsvStringVec(constant->getStringData("value"), numbers);
    return numbers;
}
