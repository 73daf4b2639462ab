/*
 * Builds lists of items and their counts, from the text of a table's cell or from JSON objects,
 * keeping order and duplicates.
 */
#include "Utils/ItemCount.h"

#include "Utils/StringFormat.h"
#include "core/JsonRead.h"

ItemCounts parseItemCounts(std::string_view cell) {
    std::vector<std::vector<int>> entries;
    StringFormat::parseCsvStringVec(cell, entries);
    ItemCounts items;
    for (auto& fields : entries)
        if (!fields.empty()) items.push_back({fields[0], fields.size() > 1 ? fields[1] : -1});
    return items;
}

ItemCounts readItemCounts(const Json::Value& list, const char* idKey, const char* countKey) {
    ItemCounts items;
    for (auto& entry : json::toArray(list))
        items.push_back({json::getInt(entry, idKey), json::getInt(entry, countKey)});
    return items;
}
