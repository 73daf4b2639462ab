// What gold buys a few times a day, dearer each time: stamina, energy, the maze's action points, and silver.

#include "world/Module.h"

namespace {

constexpr int kMostPrayersAtOnce = 5;

// One thing for sale, given as record, limit and table keys, so that charge() can serve all four
// commands.
struct Offer {
    const char* boughtToday;  // in the role's record
    const char* vipColumn;
    // Rows of SYSTEM.
    int prices;
    int amount;
};
constexpr Offer kPowerOffer{"powerNum", "power", 10066, 10068};
constexpr Offer kEnergyOffer{"energyNum", "energy", 10067, 10069};
constexpr Offer kActionOffer{"actionNum", "action", 10072, 10073};
constexpr Offer kPrayerOffer{"coinNum", "coinNum", 10064, 10065};

/// Takes the gold and counts the purchases; gives how much they bring.
int charge(Request& request, const Offer& offer, int times = 1) {
    // The count rises inside the loop, so every purchase of a batch meets the limit and gets its
    // own price: with 2 bought today and 3 asked for, the prices are those after 2, 3 and 4
    // earlier purchases.
    for (int i = 0; i < times; ++i) {
        const int bought = request.role.number(offer.boughtToday);
        require(bought < request.role.vipLimit(offer.vipColumn), "今日购买次数不足");
        request.ledger.pay(kGold, tables::risingPrice(offer.prices, bought));
        request.role.add(offer.boughtToday, 1);
    }
    return times * tables::constant(offer.amount);
}

// Callers pass the new total, not what was bought. Gold is read here, so this comes after the
// payment.
Json::Value receipt(const Role& role, const char* field, int amount) {
    Json::Value data;
    data["gold"] = role.number("gold");
    data[field] = amount;
    return success(data);
}

Json::Value buyPower(Request& request) {
    request.role.add("power", charge(request, kPowerOffer));
    request.role.did(Deed::BoughtStamina);
    return receipt(request.role, "power", request.role.number("power"));
}

Json::Value buyEnergy(Request& request) {
    request.role.add("energy", charge(request, kEnergyOffer));
    request.role.did(Deed::BoughtEnergy);
    return receipt(request.role, "energy", request.role.number("energy"));
}

Json::Value buyActionPoints(Request& request) {
    const int bought = charge(request, kActionOffer);
    // These points live in the maze's state rather than in a field of the role. A missing value
    // reads as 0.
    Json::Value& points = request.role.state("maze")["movePower"];
    points = points.asInt() + bought;
    return receipt(request.role, "movePower", points.asInt());
}

Json::Value pray(Request& request) {
    const int times = request.number("times");
    // This must come before charge(): a count below 1 would skip its loop, and so the limit and
    // the payment, yet still be multiplied into the result.
    require(times >= 1 && times <= kMostPrayersAtOnce, "祈福次数有误");
    request.ledger.gain(kCoin, charge(request, kPrayerOffer, times));
    request.role.did(Deed::Prayed, 0, times);
    return receipt(request.role, "coin", request.role.number("coin"));
}

const Module kBuyMore([](Module& module) {
    module.command(12023, buyPower);
    module.command(12024, buyEnergy);
    module.command(12025, pray);
    module.command(14030, buyActionPoints);
});

}  // namespace
