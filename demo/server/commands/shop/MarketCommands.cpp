// The market: its box, and its shops.

#include "commands/shop/Shelves.h"
#include "world/Module.h"

namespace {

// One ticket pays for one draw, and the box itself can give a ticket as a prize.
constexpr int kTicket = 10052;
constexpr int kOnePriceRow = 10121;
constexpr int kTenPriceRow = 10122;
constexpr int kShardsADraw = 10;

struct Prize {
    Good good;
    int weight;
};
// The weights are percent.
constexpr Prize kPrizes[] = {{{12021, 5}, 30},  {{12022, 1}, 8}, {{12012, 3}, 16}, {{12013, 1}, 8},
                             {{10008, 3}, 10},  {{10012, 2}, 8}, {{12004, 1}, 6},  {{10051, 2}, 6},
                             {{kTicket, 1}, 5}, {{13002, 1}, 3}};

// A role that has never drawn has no "freeAt", which reads as 0, so his first single draw is free.
// A time that has passed is held at 0 too, which lets openBox() compare with 0.
int secondsUntilFreeDraw(Role& role) {
    return static_cast<int>(std::max<int64_t>(role.state("market")["freeAt"].asInt64() - calendar::now(), 0));
}

Json::Value boxState(Request& request) {
    Json::Value data;
    data["freecount"] = secondsUntilFreeDraw(request.role);
    return success(data);
}

// A single draw is free once the wait is over. Otherwise tickets pay if there are enough for all
// the draws, and gold if not: with 9 tickets, ten draws cost gold only, as the two are never
// mixed.
Json::Value openBox(Request& request) {
    const int times = request.number("times");
    require(times == 1 || times == 10, "开启次数错误");
    if (times == 1 && secondsUntilFreeDraw(request.role) == 0)
        request.role.state("market")["freeAt"] = Json::Int64{calendar::now() + calendar::kDay};
    else if (request.ledger.canPay(kTicket, times))
        request.ledger.pay(kTicket, times);
    else
        request.ledger.pay(kGold, tables::constant(times == 1 ? kOnePriceRow : kTenPriceRow));

    // The weights keep the order of kPrizes, so the index that the dice give picks the prize
    // itself. Each draw is made on its own, so ten draws can give the same prize more than once.
    std::vector<int> weights;
    for (const Prize& prize : kPrizes)
        weights.push_back(prize.weight);
    Goods won;
    for (int i = 0; i < times; ++i)
        won.push_back(kPrizes[dice::weighted(weights)].good);
    request.ledger.gain(won);
    request.ledger.gain(kTemperShards, kShardsADraw * times);
    request.role.did(Deed::OpenedBox, 0, times);

    Json::Value data = request.ledger.changes();
    data["newItemList"] = toJson(won);
    return success(data);
}

// A shop without a counter can't be refreshed. One with a counter needs priceRow and vipColumn
// too, because payForRefresh() tests the counter alone.
struct Shop {
    int kind;
    int money;
    // Of its paid refreshes, if it has any.
    int priceRow = 0;
    const char* vipColumn = nullptr;
    const char* counter = nullptr;
};
constexpr int kGuildShop = 6;
constexpr Shop kShops[] = {{0, kGold},  // the box's tab: no goods
                           {1, kTemperShards},
                           {3, kGold, 10126, "goldshop", "goldshopNum"},
                           {4, kArenaScore, 10059, "arenashop", "arenashopNum"},
                           {5, kTrialPoints, 10060, "trialshop", "trailshopNum"},
                           {kGuildShop, kGuildCredit, 10061, "factionshop", "factionshopNum"}};

const Shop& shopOf(Request& request) {
    const Shop* shop = std::ranges::find(kShops, request.number("storeTyp"), &Shop::kind);
    require(shop != std::end(kShops), "商店不存在");
    require(shop->kind != kGuildShop || request.role.number("bangpaiId") > 0, "未加入帮派");
    return *shop;
}

void payForRefresh(Request& request, const Shop& shop) {
    require(shop.counter != nullptr, "该商店不能刷新");
    const int made = request.role.number(shop.counter);
    require(made < request.role.vipLimit(shop.vipColumn), "刷新次数已用完");
    // The price depends on the refreshes made before this one: 0 for the first, 1 for the second.
    // The counter goes up only after paying.
    request.ledger.pay(shop.money, tables::risingPrice(shop.priceRow, made));
    request.role.add(shop.counter, 1);
}

Json::Value listGoods(Request& request) {
    const Shop& shop = shopOf(request);
    const bool paid = request.number("flag") == 2;
    // Paying comes before the goods are renewed, so a refused payment leaves the shelf as it is.
    if (paid) payForRefresh(request, shop);

    Json::Value data = shelves::list(request.role, shop.kind, paid), changes = request.ledger.changes();
    // These three move out of the changes to the top level of the reply under the same names; what
    // is left goes into "changeInfo".
    for (const char* key : {"itemList", "pkgsize", "pkgUsesize"})
        changes.removeMember(key, &data[key]);
    data["changeInfo"] = changes;
    return success(data);
}

Json::Value buy(Request& request) {
    const Shop& shop = shopOf(request);
    return success(shelves::buy(request, shop.kind, shop.money));
}

const Module kMarket([](Module& module) {
    module.command(10019, openBox);
    module.command(10024, boxState);
    module.command(12019, listGoods);
    module.command(12020, buy);
});

}  // namespace
