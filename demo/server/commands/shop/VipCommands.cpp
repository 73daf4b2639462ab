// VIP gift boxes and real money. `state("vip")` holds "boxes" (levels), "products" (ids ever bought),
// "monthcard" (when it ends), "extremeCard" (true for ever) and the "orders" that aren't paid yet.
//
//     paid?roleId=…&orderID=…&price=6    the store has taken the money; the web service tells it so

#include "world/Module.h"

namespace {

constexpr int kPayResult = 99003;
constexpr int kFirstRechargeRow = 10107;
constexpr int kMonthCardDaysRow = 10125;
constexpr int kRenewalDays = 3;

enum Mark { kPlain, kMonthCard, kExtremeCard, kDoubleAtFirst };
// Kept in the role's record as "payReward", and it only moves forward: book() makes it claimable,
// claimFirstRecharge() claimed.
enum FirstRecharge { kNothingPaid, kClaimable, kClaimed };

bool holds(const Json::Value& list, int number) {
    return std::any_of(list.begin(), list.end(),
                       [&](const Json::Value& entry) { return entry.asInt() == number; });
}

/// Where cards are switched off, their products are plain gold.
int markOf(const Role& role, const RowData& product) {
    // With "showMonthCard" at 0 a card's mark turns into kPlain, so order() skips its card checks
    // and book() grants the gold but no card.
    const int mark = product.getIntData("mark");
    return mark == kDoubleAtFirst || role.number("showMonthCard") ? mark : kPlain;
}

Json::Value vipState(Request& request) {
    // The state is only read here: through a const value, missing members read as null instead of
    // being added, and a missing month card ends at 0.
    const Json::Value& vip = std::as_const(request.role).state("vip");
    Json::Value data;
    data["vipExp"] = request.role.number("vipexp");
    data["vipLevel"] = request.role.number("vipLevel");
    data["vipbuy"] = 1;
    data["boxList"] = vip.get("boxes", Json::arrayValue);
    data["buyItemList"] = vip.get("products", Json::arrayValue);
    data["monthcard"] = vip["monthcard"].asInt64();
    return success(data);
}

// Each level up to the role's own has a box that he can buy once. Before the first purchase the
// list is null; holds() finds nothing in it, and append() turns it into an array.
Json::Value buyBox(Request& request) {
    const int level = request.number("vipId");
    const RowData& row = tables::row("VIP", level);
    Json::Value& boxes = request.role.state("vip")["boxes"];
    require(level <= request.role.number("vipLevel"), "VIP等级不足");
    require(!holds(boxes, level), "礼包已购买");
    boxes.append(level);
    request.ledger.pay(kGold, row.getIntData("price"));
    request.ledger.gain(tables::goods(row, "box"));
    return success(request.ledger.changes());
}

Json::Value order(Request& request) {
    const int productId = request.number("productId");
    const int mark = markOf(request.role, tables::row("RECHARGE", productId));
    Json::Value& vip = request.role.state("vip");
    // Whole days only: 3 days and 20 hours give 3, so he may renew already. Without a card, or
    // days after its end, the result is negative and passes too.
    const int64_t daysLeft = (vip["monthcard"].asInt64() - calendar::now()) / calendar::kDay;
    require(mark != kMonthCard || daysLeft <= kRenewalDays, "月卡尚未到期");
    require(mark != kExtremeCard || !vip["extremeCard"].asBool(), "您已购买至尊卡");

    // The counter only goes up, so a number isn't used twice: the third order of role 7 is "7-3".
    // The product is kept under that number until book() takes it out.
    vip["lastOrder"] = vip["lastOrder"].asInt() + 1;
    const std::string number = std::to_string(request.role.id()) + "-" + vip["lastOrder"].asString();
    vip["orders"][number] = productId;
    Json::Value data;
    data["orderNo"] = number;
    data["extension"] = "";
    return success(data);
}

/// Each order is booked once, and only at its product's price.
Json::Value book(Visit& visit) {
    Role& role = visit.world.role(visit.number("roleId"));
    Json::Value& vip = role.state("vip");
    Json::Value ordered;
    // Taking the order out is also the test that it exists, so a second notice of the same payment
    // finds nothing to book.
    require(vip["orders"].removeMember(visit.text("orderID"), &ordered), "订单不存在");
    const int productId = ordered.asInt();
    const RowData& product = tables::row("RECHARGE", productId);
    require(visit.number("price") == product.getIntData("money"), "金额不符");

    const int mark = markOf(role, product), gold = product.getIntData("payGold");
    // This must be read before the id is added below. A product marked kDoubleAtFirst with a
    // "payGold" of 60 gives 120 gold the first time and 60 later, but 60 experience each time.
    const bool first = !holds(vip["products"], productId);
    const int present = mark == kDoubleAtFirst && first ? gold : 0;
    if (first) vip["products"].append(productId);
    if (mark == kExtremeCard) vip["extremeCard"] = true;
    // The new days count from the later of now and the card's present end, so early renewal loses
    // nothing: with 2 days left, a card of 30 days then runs for 32.
    if (mark == kMonthCard)
        vip["monthcard"] = Json::Int64{std::max<int64_t>(vip["monthcard"].asInt64(), calendar::now()) +
                                       tables::constant(kMonthCardDaysRow) * calendar::kDay};
    Ledger(role).gain({{kGold, gold + present}, {kVipExperience, gold}});
    role.add("totalPay", product.getIntData("money"));
    // Only the first payment opens the reward; later ones leave a claimed reward claimed.
    if (role.number("payReward") == kNothingPaid) role.record["payReward"] = kClaimable;
    role.did(Deed::Recharged, productId, gold);

    Json::Value data;
    for (const char* key : {"gold", "vipLevel", "vipexp", "payReward", "totalPay"})
        data[key] = role.record[key];
    data["presentGold"] = present;
    data["buyItemId"] = productId;
    data["monthcard"] = vip["monthcard"].asInt64();
    // The caller is the web service, which gets a bare success; the player learns the result
    // through this push.
    role.push(kPayResult, data);
    return success();
}

Json::Value claimFirstRecharge(Request& request) {
    require(request.role.number("payReward") != kNothingPaid, "尚未充值");
    require(request.role.number("payReward") != kClaimed, "奖励已领取");
    request.role.record["payReward"] = kClaimed;
    request.ledger.gain(tables::goods(tables::row("SYSTEM", kFirstRechargeRow), "value"));
    Json::Value data;
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

const Module kVip([](Module& module) {
    module.command(11014, claimFirstRecharge);
    module.command(12026, vipState);
    module.command(12027, buyBox);
    module.command(12031, order);
    module.control("paid", book);
});

}  // namespace
