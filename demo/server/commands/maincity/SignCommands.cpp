// The daily sign-in. "Sign" has a row for each day of a month; `state("sign")` is {"month", "madeUp", "shares":
// by day, how many times its reward was given}.

#include <chrono>

#include "world/Module.h"

namespace {

// Shows each day's reward and state, and gives a day's reward when asked. Both handlers go through
// monthOf, which clears the record when the month changes, and statOf, which derives a day's state
// from the shares already given and today's date. Missed days are made up for gold, and a day
// signed without enough VIP can be claimed again later for the rest.
constexpr int kMakeUpPriceRow = 10711;  // of "SYSTEM"
constexpr int kShowHero = 41019, kShowHeroChip = 42019;
enum Stat { kSignable = 1, kSigned, kMissed, kBonusLeft, kToCome };

Json::Value& monthOf(Role& role) {
    const std::tm date = calendar::local();
    // Counts months across years, so no two share a number: tm_year 124 gives 1499 for December,
    // and 125 gives 1500 for January.
    const int number = date.tm_year * 12 + date.tm_mon;
    Json::Value& month = role.state("sign");
    if (month["month"] != number) {
        month = Json::objectValue;
        month["month"] = number;
    }
    return month;
}

int daysInMonth() {
    using namespace std::chrono;
    const std::tm date = calendar::local();
    return static_cast<int>(unsigned{(year(1900 + date.tm_year) / (date.tm_mon + 1) / last).day()});
}

/// What a day can give in all, with its VIP bonus.
int fullShares(int day) {
    return std::max(1, tables::row("Sign", day).getIntData("rewardBet"));
}

Stat statOf(const Json::Value& month, int day) {
    // A day with shares is judged by them alone, whatever the date, so a bonus can still be
    // fetched days later. The const lookup adds no member, which matters because describe counts
    // them as "step".
    if (const int shares = month["shares"][std::to_string(day)].asInt())
        return shares < fullShares(day) ? kBonusLeft : kSigned;
    const int today = calendar::local().tm_mday;
    return day < today ? kMissed : day == today ? kSignable : kToCome;
}

Json::Value describe(const Json::Value& month) {
    Json::Value data;
    data["price"] = tables::risingPrice(kMakeUpPriceRow, month["madeUp"].asInt());
    data["rewardList"]["step"] = month["shares"].size();
    data["rewardList"]["moon"] = calendar::local().tm_mon + 1;
    return data;
}

Json::Value signList(Request& request) {
    const Json::Value& month = monthOf(request.role);
    Json::Value data = describe(month);
    int chips = 0;
    for (int day = 1; day <= daysInMonth(); ++day) {
        const RowData& row = tables::row("Sign", day);
        Json::Value& entry = data["rewardItem"].append({});
        for (const char* column : {"templateId", "amount", "vipLevel", "rewardBet"})
            entry[column] = row.getIntData(column);
        entry["vipDouble"] = fullShares(day) > 1 ? 1 : 0;
        entry["stat"] = statOf(month, day);
        if (row.getIntData("templateId") == kShowHeroChip) chips += row.getIntData("amount");
    }
    data["showHeroId"] = kShowHero;
    data["showHeroAmount"] = chips;
    return success(data);
}

Json::Value sign(Request& request) {
    const int position = request.number("num");
    require(position >= 0 && position < daysInMonth(), "没有这一天");
    const int day = position + 1;
    const RowData& row = tables::row("Sign", day);
    Json::Value& month = monthOf(request.role);
    const Stat stat = statOf(month, day);
    require(stat != kSigned, "这一天已经签到");
    require(stat != kToCome, "还没到这一天");
    if (stat == kMissed) {
        // The price is read before madeUp rises, so the first make-up pays the price for a count
        // of 0.
        request.ledger.pay(kGold, describe(month)["price"].asInt());
        month["madeUp"] = month["madeUp"].asInt() + 1;
    }

    Json::Value& shares = month["shares"][std::to_string(day)];
    // With rewardBet 2 and amount 5, a role below the row's VIP level is due 1 share and gets 5;
    // once it reaches that level, 2 are due and it gets 5 * (2 - 1) = 5 more.
    const int due = request.role.number("vipLevel") >= row.getIntData("vipLevel") ? fullShares(day) : 1;
    // Fails only for a day with its bonus left, since a day without shares is due at least 1.
    require(due > shares.asInt(), "VIP等级不足");
    const Good reward{row.getIntData("templateId"), row.getIntData("amount") * (due - shares.asInt())};
    shares = due;
    request.ledger.gain(reward.id, reward.amount);
    // Fetching the bonus later isn't a second sign-in, so the deed is raised once a day.
    if (stat != kBonusLeft) request.role.did(Deed::SignedIn);

    Json::Value data = describe(month);
    data["num"] = position;
    data["signInfo"]["stat"] = statOf(month, day);
    data["num2"] = data["petId"] = -1;
    data["addgold"] = reward.id == kGold ? reward.amount : 0;
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

/// He has come every day of this month but yesterday and today.
void signEarlierDays(Role& role) {
    // On the 10th this fills days 1 to 8; on the 1st or 2nd it fills nothing.
    for (int day = 1; day < calendar::local().tm_mday - 1; ++day)
        monthOf(role)["shares"][std::to_string(day)] = fullShares(day);
}

const Module kSign([](Module& module) {
    module.command(11003, signList);
    module.command(11004, sign);
    module.onSeasoned += signEarlierDays;
});

}  // namespace
