// The refinery: it melts materials and chips into pills by "SMELTER", and its two shops sell for them.

#include "commands/shop/Shelves.h"
#include "world/Module.h"

namespace {

// Turns items into two kinds of pills and sells goods for them. Melting matches an item with a row
// of "SMELTER" by type and quality, takes the item and gives the pills. Each shop takes one kind
// of pill; the request's "module" picks its entry in a small table, which settles the currency,
// the counter of refreshes and their prices. The shelves themselves are kept by the functions in
// shelves.
constexpr unsigned kSlots = 6;
constexpr int kRefreshToken = 10005;

/// Of one unit.
Good yieldOf(int itemId) {
    const RowData& item = tables::row("ALLITEM", itemId);
    // The first row that agrees in both type and quality decides; later ones aren't looked at.
    for (const RowData* row : tables::rows("SMELTER")) {
        if (row->getIntData("itemTyp") != item.getIntData("itemTyp") ||
            row->getIntData("itemQua") != item.getIntData("itemQua"))
            continue;
        // The pill also names the column that holds its amount, so a row is read only for the kind
        // that its "type" selects.
        const int pills = row->getIntData("type") == 1 ? kHunTiandan : kJiuZhuandan;
        return {pills, row->getIntData(currencyKey(pills))};
    }
    refuse("该物品不能炼化");
}

Json::Value melt(Request& request) {
    const Json::Value& slots = request.list("itemList");
    require(!slots.empty() && slots.size() <= kSlots, "炼化材料有误");
    for (const Json::Value& slot : slots) {
        // Here "itemId" is a row of "ALLITEM", unlike the backpack entry that using and selling
        // expect under the same key.
        const int id = json::getInt(slot, "itemId"), amount = json::getInt(slot, "amount");
        require(amount > 0, "炼化材料有误");
        // Found before paying, so that an item without a matching row is refused before it is
        // taken. With a yield of 3, a slot of 20 brings 60 pills.
        const Good yield = yieldOf(id);
        request.ledger.pay(id, amount);
        request.ledger.gain(yield.id, yield.amount * amount);
    }
    // Counts once for the whole request, however many slots were filled.
    request.role.did(Deed::Refined);
    return success(request.ledger.changes());
}

struct Shop {
    int kind;
    int money;  ///< its key names the column of "VIP" that limits the refreshes, too
    // The role's number that counts the paid refreshes.
    const char* counter;
    // The rows of "SYSTEM" with the price of a refresh.
    int tokenRow;
    int goldRow;
};
constexpr Shop kShops[] = {{7, kHunTiandan, "hunTiandanNum", 10100, 10101},
                           {8, kJiuZhuandan, "jiuZhuandanNum", 10102, 10103}};
enum RefreshFlag { kForGold = 2, kForToken = 3 };

const Shop& shopOf(Request& request) {
    const Shop* shop = std::ranges::find(kShops, request.number("module"), &Shop::kind);
    require(shop != std::end(kShops), "商店不存在");
    return *shop;
}

Json::Value listGoods(Request& request) {
    const Shop& shop = shopOf(request);
    const int flag = request.number("refreshflag");
    // Any other flag just lists the shelves, without a charge and without touching the counter.
    const bool paid = flag == kForGold || flag == kForToken;
    if (paid) {
        // With a limit of 5, a counter of 4 still passes and becomes 5; the next paid refresh is
        // refused.
        require(request.role.number(shop.counter) < request.role.vipLimit(currencyKey(shop.money)),
                "刷新次数已用完");
        request.role.add(shop.counter, 1);
        if (flag == kForToken) request.ledger.pay(kRefreshToken, tables::constant(shop.tokenRow));
        if (flag == kForGold) request.ledger.pay(kGold, tables::constant(shop.goldRow));
    }
    Json::Value data = shelves::list(request.role, shop.kind, paid);
    for (Json::Value& entry : data["storeItemList"])
        entry["costRank"] = entry["usertopFor"] = -1;
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

Json::Value buy(Request& request) {
    const Shop& shop = shopOf(request);
    return success(shelves::buy(request, shop.kind, shop.money));
}

const Module kRefinery([](Module& module) {
    module.command(12010, melt);
    module.command(12011, listGoods);
    module.command(12012, buy);
});

}  // namespace
