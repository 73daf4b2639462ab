/// The events write their rewards in a form of their own.
#pragma once

#include <algorithm>
#include <string>

#include "Utils/ItemCount.h"

/// From "id;count|id;count"; "" and "-1" are nothing.
inline ItemCounts parseEventRewards(std::string cell) {
    std::ranges::replace(cell, ';', ',');
    return parseItemCounts(cell);
}

/// In gold.
struct EventPrice {
    int usual = -1;
    int charged = -1;
};

/// From "usual|charged"; a number that is missing is -1.
inline EventPrice parseEventPrice(const std::string& cell) {
    const ItemCounts numbers = parseItemCounts(cell);
    return {numbers.empty() ? -1 : numbers[0].id, numbers.size() < 2 ? -1 : numbers[1].id};
}
