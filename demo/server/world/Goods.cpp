/*
 * Translates lists of goods between the tables' text, JSON and Goods, and maps currency ids to the
 * members of a role's record that hold them. Ledger asks currencyKey first to tell a number in the
 * record from a thing in the backpack.
 */
#include "world/Goods.h"

#include "Utils/StringFormat.h"
#include "core/JsonRead.h"

namespace {

constexpr Currency kCurrencies[] = {
    {kGold, "gold"},
    {kCoin, "coin"},
    {kArenaScore, "score"},
    {kTrialPoints, "trials"},
    {kGuildCredit, "credit"},
    {kHunTiandan, "hunTiandan"},
    {kJiuZhuandan, "jiuZhuandan"},
    {kVipExperience, "vipexp"},
    {kTemperShards, "quenching"},
    {kStamina, "power"},
    {kEnergy, "energy"},
};

}  // namespace

// Pieces whose id isn't above 0 are dropped, so stamina and energy, with their negative ids, can't
// come from such text. "12004" gives {12004, 1}.
Goods parseGoods(std::string_view text) {
    std::vector<std::string> pieces;
    StringFormat::split(pieces, text, "|");
    Goods goods;
    for (const std::string& piece : pieces) {
        std::vector<int> numbers;
        StringFormat::parseCsvStringVecByDu(piece, numbers);
        if (!numbers.empty() && numbers[0] > 0)
            goods.push_back({numbers[0], numbers.size() > 1 ? numbers[1] : 1});
    }
    return goods;
}

Json::Value toJson(const Goods& goods) {
    Json::Value list(Json::arrayValue);
    for (auto [id, amount] : goods) {
        Json::Value& entry = list.append({});
        entry["id"] = id;
        entry["amount"] = amount;
    }
    return list;
}

Goods toGoods(const Json::Value& list) {
    Goods goods;
    for (const Json::Value& entry : json::toArray(list))
        goods.push_back({json::getInt(entry, "id"), json::getInt(entry, "amount")});
    return goods;
}

std::span<const Currency> currencies() {
    return kCurrencies;
}

// Experience isn't in the table, so kExperience gives null as well.
const char* currencyKey(int id) {
    for (const Currency& currency : kCurrencies)
        if (currency.id == id) return currency.key;
    return nullptr;
}
