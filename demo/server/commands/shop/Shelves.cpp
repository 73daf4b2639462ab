/*
 * Keeps one shelf of goods for each kind of shop in the role's own state, and lists and sells from
 * it. restock() writes the goods together with the time when they expire; shelfOf() calls it for a
 * shelf that doesn't exist yet, and list() when the time is up or fresh goods are wanted. buy()
 * doesn't look at that time but sells from the shelf as it stands, and it counts purchases in the
 * same entries that list() sends.
 */
#include "commands/shop/Shelves.h"

#include <sstream>

#include "core/TextNumbers.h"

namespace {

constexpr int kRestockSeconds = 3 * 3600;

void restock(Json::Value& shelf, int kind) {
    std::map<int, std::vector<const RowData*>> slots;
    for (const RowData* row : tables::rows("SHOP"))
        if (row->getIntData("module") == kind) slots[row->getIntData("pos")].push_back(row);

    shelf["until"] = Json::Int64{calendar::now() + kRestockSeconds};
    shelf["goods"] = Json::arrayValue;
    // One row of each slot is picked by chance. Its "itemList" cell holds id, amount and price in
    // that order: "10008,3,50" offers three of 10008 for 50.
    for (const auto& [pos, rows] : slots) {
        const RowData& row = *dice::pick(rows);
        Json::Value entry;
        std::istringstream cell(row.getStringData("itemList"));
        for (const char* key : {"id", "amount", "price"}) {
            std::string number;
            std::getline(cell, number, ',');
            entry[key] = leadingInt(number);
        }
        entry["costTyp"] = row.getIntData("costTyp");
        entry["buyLimit"] = row.getIntData("buyLimit");
        entry["flag"] = 0;
        entry["pos"] = pos;
        shelf["goods"].append(entry);
    }
}

Json::Value& shelfOf(Role& role, int kind) {
    Json::Value& shelf = role.state("market")["shelves"][std::to_string(kind)];
    if (shelf.isNull()) restock(shelf, kind);
    return shelf;
}

}  // namespace

Json::Value shelves::list(Role& role, int kind, bool fresh) {
    Json::Value& shelf = shelfOf(role, kind);
    if (fresh || shelf["until"].asInt64() <= calendar::now()) restock(shelf, kind);
    Json::Value data;
    data["seconds"] = Json::Int64{shelf["until"].asInt64() - calendar::now()};
    data["storeItemList"] = shelf["goods"];
    return data;
}

Json::Value shelves::buy(Request& request, int kind, int money) {
    for (Json::Value& entry : shelfOf(request.role, kind)["goods"]) {
        if (entry["pos"].asInt() != request.number("pos")) continue;
        const int limit = entry["buyLimit"].asInt(), bought = entry["flag"].asInt(),
                  cost = entry["costTyp"].asInt();
        // A limit of -1 means no limit. A limit of 2 sells at a "flag" of 0 and 1 and refuses at
        // 2, until restock() sets the flag back to 0.
        require(limit == -1 || bought < limit, "已售罄");
        // Any "costTyp" but 1 and 2 means the currency that the caller passed in.
        request.ledger.pay(cost == 1 ? kGold : cost == 2 ? kCoin : money, entry["price"].asInt());
        request.ledger.gain(entry["id"].asInt(), entry["amount"].asInt());
        entry["flag"] = bought + 1;
        request.role.did(Deed::BoughtInShop, entry["id"].asInt());

        Json::Value data = request.ledger.changes();
        data["pos"] = request.number("pos");
        data["flag"] = bought + 1;
        return data;
    }
    refuse("商品不存在");
}
