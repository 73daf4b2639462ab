/// What the welfare hall and the carnival share.
#pragma once

#include <algorithm>

#include "world/Module.h"

namespace events {

/// A cell such as "11001;50|12004;3".
inline Goods goods(const RowData& row, std::string_view column) {
    std::string cell = row.getStringData(column);
    std::ranges::replace(cell, ';', ',');
    return parseGoods(cell);
}

inline bool holds(const Json::Value& list, int number) {
    return std::find(list.begin(), list.end(), Json::Value(number)) != list.end();
}

}  // namespace events
