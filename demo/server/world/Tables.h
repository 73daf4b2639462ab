/// The game's tables as the server reads them, by their names in demo/tables: `tables::row("SHOP", id)`.
#pragma once

#include <string_view>
#include <vector>

#include "core/tables/RowData.h"
#include "world/Goods.h"

namespace tables {

/// Null when there is none.
const RowData* find(std::string_view table, int id);
/// Refuses when there is none.
const RowData& row(std::string_view table, int id);
/// In the order of their ids.
std::vector<const RowData*> rows(std::string_view table);

/// A cell such as "10|20|50".
std::vector<int> numbers(const RowData& row, std::string_view column);
/// A cell such as "11001,50|12004,3".
Goods goods(const RowData& row, std::string_view column);
/// The columns "mat1Id" and "amount1" to "mat3Id" and "amount3", and "costCoin", as far as the row has them.
Goods materials(const RowData& row);

/// The value of a row of "SYSTEM".
int constant(int id);
/// The next price from a row of "SYSTEM" such as "20|50|100", whose last one holds from then on.
int risingPrice(int id, int timesBought);

}  // namespace tables
