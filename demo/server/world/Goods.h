/// What can be paid and gained, by its id in "ALLITEM": currencies, items, equipment and heroes alike.
#pragma once

#include <json/value.h>

#include <span>
#include <string_view>
#include <vector>

constexpr int kGold = 11001;
constexpr int kCoin = 11002;
constexpr int kArenaScore = 11003;
constexpr int kTrialPoints = 11004;
constexpr int kGuildCredit = 11005;
constexpr int kHunTiandan = 11006;
constexpr int kJiuZhuandan = 11007;
constexpr int kVipExperience = 11008;
constexpr int kTemperShards = 11009;
constexpr int kExperience = 11010;  ///< the protagonist's; can only be gained
// No table knows these two.
constexpr int kStamina = -10;
constexpr int kEnergy = -11;

struct Good {
    int id;
    int amount;
};
using Goods = std::vector<Good>;

/// "11001,50|12004,3"; a bare id counts once, and "-1" is nothing.
Goods parseGoods(std::string_view text);
/// [{"id", "amount"}, …], and back.
Json::Value toJson(const Goods& goods);
Goods toGoods(const Json::Value& list);

/// A good that is a number of the role's record, not a thing in his backpack.
struct Currency {
    int id;
    const char* key;
};
std::span<const Currency> currencies();
/// Null for what is no currency.
const char* currencyKey(int id);
