/// So many of an item of "ALLITEM.d": a reward, a price, a drop.
#pragma once

#include <json/forwards.h>

#include <string_view>
#include <vector>

struct ItemCount {
    int id = 0;
    int count = 0;
    bool operator==(const ItemCount&) const = default;
};
using ItemCounts = std::vector<ItemCount>;

/// From a table's cell "id,n|id,n", in its order. An item without a count has the count -1.
ItemCounts parseItemCounts(std::string_view cell);
/// From a reply's array of objects, by the names that it gives to the two numbers.
ItemCounts readItemCounts(const Json::Value& list, const char* idKey, const char* countKey);
