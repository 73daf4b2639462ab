// The heroes and the backpack as the city asks for them, and using and selling what lies in it.

#include <climits>

#include "core/tables/ItemIds.h"
#include "world/Module.h"

namespace {

// Answers queries for the heroes and the backpack straight from the role's data, and turns items
// into other goods. Using and selling share one path: the named items are taken through the
// ledger, their row of "ALLITEM" decides what is gained for them, and the ledger's changes make up
// the reply. Opening a single chest joins that path after a check of the item's type.
constexpr int kStaminaPowder = 10020;
constexpr int kRations = 10021;

Json::Value heroList(Request& request) {
    return success(request.role.heroes);
}

Json::Value backpack(Request& request) {
    Json::Value data;
    data["pkgUsesize"] = request.role.items.size();
    data["pkgsize"] = Role::kBagSize;
    data["itemList"] = request.role.items;
    return success(data);
}

/// Silver or gold, and one of a few materials; the finer the chest, the finer these.
Goods openChest(const RowData& chest) {
    // The limit itself counts as fine: a chest of quality 3 gives 2000 silver, one of quality 4
    // gives 30 gold.
    constexpr int kFine = 4;
    if (chest.getIntData("itemQua") < kFine)
        return {{kCoin, 2000}, dice::pick(parseGoods("12011,3|12012,1|12001,3|12031,2|12034,2"))};
    return {{kGold, 30}, dice::pick(parseGoods("12013,3|12004,2|12021,5|12022,1|12032,2|12035,2"))};
}

/// Takes the items that the request names, and gives their row.
const RowData& takeNamedItems(Request& request, int amount) {
    int id = request.number("itemId");
    const RowData& row = tables::row("ALLITEM", request.ledger.item(id)["templateId"].asInt());
    // The row is found first, because the backpack's entry can't be relied on once its items are
    // taken. What is returned belongs to the tables, so callers may go on reading it.
    request.ledger.takeItem(id, amount);
    return row;
}

Json::Value useItems(Request& request, int amount) {
    const RowData& row = takeNamedItems(request, amount);
    int templateId = row.getIntData("id");
    require(row.getIntData("useTyp") == 0, "该道具不能直接使用");
    require(request.role.level() >= row.getIntData("usaLvl"), "等级不足");
    if (row.getIntData("itemTyp") == kItemChest) {
        // Each chest draws for itself, so ten chests can bring different materials.
        for (int i = 0; i < amount; ++i)
            request.ledger.gain(openChest(row));
    } else {
        // Apart from chests, these two are all that can be used: rations give energy, the powder
        // stamina. With a "value" of 50, three of them give 150.
        require(templateId == kStaminaPowder || templateId == kRations, "该道具不能直接使用");
        request.ledger.gain(templateId == kRations ? kEnergy : kStamina, row.getIntData("value") * amount);
    }
    request.role.did(Deed::UsedItem, templateId, amount);

    Json::Value data = request.ledger.changes();
    data["amount"] = amount;
    data["itemTyp"] = row.getIntData("itemTyp");
    data["showItem"] = toJson(request.ledger.gains());
    return success(data);
}

Json::Value use(Request& request) {
    return useItems(request, request.number("amount"));
}

// Checks the type before anything is taken. The amount is fixed at 1, whatever the request says
// about it.
Json::Value openOneChest(Request& request) {
    const int templateId = request.ledger.item(request.number("itemId"))["templateId"].asInt();
    require(tables::row("ALLITEM", templateId).getIntData("itemTyp") == kItemChest, "该道具不是宝箱");
    return useItems(request, 1);
}

Json::Value sell(Request& request) {
    const int amount = request.number("amount");
    const RowData& row = takeNamedItems(request, amount);
    int price = row.getIntData("recPri");
    require(row.getIntData("recTyp") == 1 && price > 0, "该道具不能出售");
    // Multiplied in 64 bits and then capped: 100000 items at 30000 each would make 3000000000,
    // which an int can't hold, so INT_MAX is paid.
    request.ledger.gain(kCoin, static_cast<int>(std::min<int64_t>(int64_t{price} * amount, INT_MAX)));
    Json::Value data = request.ledger.changes();
    data["amount"] = amount;
    return success(data);
}

const Module kPossessions([](Module& module) {
    module.command(10005, heroList);
    module.command(12001, backpack);
    module.command(12008, use);
    module.command(12016, sell);
    module.command(12018, openOneChest);
});

}  // namespace
