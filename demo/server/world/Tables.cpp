/*
 * Looks up rows of the loaded data tables by table name and turns their text cells into numbers,
 * goods and prices. Both find and rows reach a table through named, and row adds the refusal that
 * find leaves to its caller.
 */
#include "world/Tables.h"

#include <algorithm>
#include <stdexcept>

#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"
#include "world/Refusal.h"

namespace tables {

namespace {

// A missing table throws logic_error, which World::attempt doesn't catch, while a missing row
// becomes a refusal in row().
DataTable& named(std::string_view name) {
    DataTable* table = DataManager::getInstance()->getTable(std::string(name) + ".d");
    if (!table) throw std::logic_error("there is no table " + std::string(name));
    return *table;
}

}  // namespace

const RowData* find(std::string_view table, int id) {
    return named(table).searchDataById(id);
}

const RowData& row(std::string_view table, int id) {
    const RowData* found = find(table, id);
    if (!found) refuse("没有这项数据：" + std::string(table) + " " + std::to_string(id));
    return *found;
}

std::vector<const RowData*> rows(std::string_view table) {
    std::vector<const RowData*> all;
    for (auto& [id, row] : named(table).getTableData())
        all.push_back(&row);
    return all;
}

std::vector<int> numbers(const RowData& row, std::string_view column) {
    std::vector<int> list;
    StringFormat::parseCsvStringVec(row.getStringData(column), list);
    return list;
}

Goods goods(const RowData& row, std::string_view column) {
    return parseGoods(row.getStringData(column));
}

Goods materials(const RowData& row) {
    Goods goods;
    for (std::string number : {"1", "2", "3"})
        goods.push_back({row.getIntData("mat" + number + "Id"), row.getIntData("amount" + number)});
    goods.push_back({kCoin, row.getIntData("costCoin")});
    // Empty columns fall out here: with mat1Id 12004, amount1 3, the other materials 0 and
    // costCoin 500, two goods remain, the coins last.
    std::erase_if(goods, [](const Good& good) { return good.id <= 0 || good.amount <= 0; });
    return goods;
}

int constant(int id) {
    return row("SYSTEM", id).getIntData("value");
}

int risingPrice(int id, int timesBought) {
    std::vector<int> prices = numbers(row("SYSTEM", id), "value");
    require(!prices.empty(), "无法购买");
    // From "20|50|100" the first purchase costs 20, the third and each later one 100. An empty
    // list is refused above, because clamp needs an upper bound of at least 0.
    return prices[std::clamp(timesBought, 0, static_cast<int>(prices.size()) - 1)];
}

}  // namespace tables
