// The inn's two card draws. Every tenth draw of a kind is a hero, and the very first gold draw is a hero whom
// the player lacks.

#include "commands/shop/Draws.h"

namespace {

// The rules of one kind of draw. Both kinds run through the same functions, which tell them apart
// by money.
struct Kind {
    // Also the key of the role's stored state and of the reply to drawState(), so changing it
    // would lose the stored counts.
    const char* name;
    int money;
    // Rows of constants: the first holds the id of the item that pays for a draw, the others the
    // price of one draw and of ten.
    int ticketRow, onePriceRow, tenPriceRow;
    int secondsBetweenFree;
    int sureQuality;  ///< the tenth draw's hero has this one, or the next
};
constexpr Kind kSilverDraw{"coindraw", kCoin, 10063, 10118, 10119, 600, 2};
constexpr Kind kGoldDraw{"golddraw", kGold, 10062, 10116, 10117, calendar::kDay, 4};
// The daily cap holds for silver alone; free gold draws are limited only by their waiting time.
constexpr int kFreeSilverDraws = 5;
constexpr int kRound = 10;

// In place of an item's id.
constexpr int kHero = -1, kFragments = -2;
// A good with a negative id is a marker that anyPrize() turns into a real hero or fragment. The
// percents of each list below add up to 100.
struct Prize {
    Good good;
    int percent;
};
const std::vector<Prize> kSilverPrizes = {{{kHero, 1}, 4},  {{kFragments, 1}, 22}, {{10011, 3}, 22},
                                          {{10012, 1}, 12}, {{12001, 2}, 16},      {{12011, 2}, 14},
                                          {{14001, 1}, 6},  {{10010, 2}, 4}};
const std::vector<Prize> kGoldPrizes = {{{kHero, 1}, 8},  {{kFragments, 4}, 34}, {{10013, 2}, 16},
                                        {{12002, 4}, 12}, {{12003, 2}, 10},      {{10051, 2}, 10},
                                        {{12004, 1}, 6},  {{13002, 1}, 4}};

// Goes through the heroes' table but reads quality and fragment from the item table, where a hero
// has the same id. Both bounds are included.
std::vector<int> heroesOf(int lowestQuality, int highestQuality) {
    std::vector<int> heroes;
    for (const RowData* hero : tables::rows("PET_BASE")) {
        const RowData& item = tables::row("ALLITEM", hero->getIntData("id"));
        const int quality = item.getIntData("itemQua");
        // The protagonists have no fragments.
        if (item.getIntData("transNeed") > 0 && quality >= lowestQuality && quality <= highestQuality)
            heroes.push_back(hero->getIntData("id"));
    }
    return heroes;
}

// The item row's "transNeed" is the id of the hero's fragment.
int fragmentOf(int hero) {
    return tables::row("ALLITEM", hero).getIntData("transNeed");
}

// Gives a reference into the role's record, so what callers write to it is kept. It holds "drawn",
// the count of all draws of this kind, and "freeAt", when the next free one is due.
Json::Value& stateOf(Role& role, const Kind& kind) {
    return role.state("draws")[kind.name];
}

int freeSilverDraws(Role& role) {
    return kFreeSilverDraws - role.today("draws")["free"].asInt();
}

Json::Value describe(Role& role, const Kind& kind) {
    Json::Value& state = stateOf(role, kind);
    Json::Value data;
    // A role who has never drawn has no "freeAt"; it reads as 0, so the wait is 0 and the draw is
    // free at once.
    data["seconds"] = static_cast<int>(std::max<int64_t>(state["freeAt"].asInt64() - calendar::now(), 0));
    data["onecost"] = tables::constant(kind.onePriceRow);
    data["tencost"] = tables::constant(kind.tenPriceRow);
    // Draws up to and including the next sure hero: after 23 draws this is 7, as the 30th is the
    // hero; after 30 it is 10 again.
    data["times"] = kRound - state["drawn"].asInt() % kRound;
    data["tenflag"] = state["drawn"].asInt() > 0;
    if (kind.money == kCoin) {
        data["freecount"] = freeSilverDraws(role);
        data["firstflag"] = state["drawn"].asInt() > 0 ? 1 : 0;
    }
    return data;
}

Json::Value drawState(Request& request) {
    Json::Value data;
    for (const Kind& kind : {kSilverDraw, kGoldDraw})
        data[kind.name] = describe(request.role, kind);
    return success(data);
}

// Tries a free draw first, then tickets, then money. Ten draws at once are never free, and tickets
// must cover the whole number asked for, since they are not mixed with money.
void payFor(Request& request, const Kind& kind, int times) {
    Role& role = request.role;
    Json::Value& freeAt = stateOf(role, kind)["freeAt"];
    const bool silver = kind.money == kCoin;
    const int ticket = tables::constant(kind.ticketRow);
    if (times == 1 && freeAt.asInt64() <= calendar::now() && (!silver || freeSilverDraws(role) > 0)) {
        // The wait starts from this draw, not from when the last one ended, so unused free draws
        // do not pile up.
        freeAt = Json::Int64{calendar::now() + kind.secondsBetweenFree};
        if (silver) role.today("draws")["free"] = role.today("draws")["free"].asInt() + 1;
    } else if (request.ledger.canPay(ticket, times)) {
        request.ledger.pay(ticket, times);
    } else {
        request.ledger.pay(kind.money, tables::constant(times == 1 ? kind.onePriceRow : kind.tenPriceRow));
    }
}

// Counts the draw before choosing, so "drawn" is the number of this very draw. Ten at once
// therefore always include exactly one multiple of ten, wherever the count stood.
Good drawOne(Role& role, const Kind& kind) {
    Json::Value& drawn = stateOf(role, kind)["drawn"];
    drawn = drawn.asInt() + 1;
    // Takes the first missing hero in table order, without dice. A role who has them all falls
    // through to an ordinary draw.
    if (kind.money == kGold && drawn == 1)
        for (int hero : heroesOf(kind.sureQuality, kind.sureQuality + 1))
            if (!role.findHeroOf(hero)) return {hero, 1};
    if (drawn.asInt() % kRound == 0) return draws::anyHero(kind.sureQuality, kind.sureQuality + 1);
    return draws::anyPrize(kind.money);
}

Json::Value draw(Request& request) {
    const int buyType = request.number("buyType"), times = request.number("times");
    require(buyType == 1 || buyType == 2, "招募类型错误");
    require(times == 1 || times == 10, "招募次数错误");
    const Kind& kind = buyType == 1 ? kSilverDraw : kGoldDraw;
    // The payment comes before any prize is chosen or the count moves.
    payFor(request, kind, times);
    Goods prizes;
    for (int i = 0; i < times; ++i)
        prizes.push_back(drawOne(request.role, kind));
    request.role.did(Deed::DrewCard, kind.money, times);

    Json::Value data = draws::award(request, prizes);
    // Read after the draws, so that the waiting times and the draws left are already the new ones.
    const Json::Value silver = describe(request.role, kSilverDraw), gold = describe(request.role, kGoldDraw);
    data["coinSeconds"] = silver["seconds"];
    data["coinleftTimes"] = silver["times"];
    data["freecount"] = silver["freecount"];
    data["firstflag"] = silver["firstflag"];
    data["goldSeconds"] = gold["seconds"];
    data["goldleftTimes"] = gold["times"];
    data["goldtenflag"] = gold["tenflag"];
    return success(data);
}

const Module kDraws([](Module& module) {
    module.command(10010, drawState);
    module.command(10011, draw);
});

}  // namespace

Good draws::anyHero(int lowestQuality, int highestQuality) {
    return {dice::pick(heroesOf(lowestQuality, highestQuality)), 1};
}

// Picks an entry by weight, then settles the markers: a hero of quality 3 to 5 for gold, 2 to 3
// for silver. These ranges are wider than or different from those of the sure tenth draw.
Good draws::anyPrize(int money) {
    const bool gold = money == kGold;
    const std::vector<Prize>& prizes = gold ? kGoldPrizes : kSilverPrizes;
    std::vector<int> weights;
    for (const Prize& prize : prizes)
        weights.push_back(prize.percent);
    const Good good = prizes[dice::weighted(weights)].good;
    if (good.id > 0) return good;
    const Good hero = gold ? anyHero(3, 5) : anyHero(2, 3);
    // For fragments the hero only decides whose they are; the amount comes from the list, so
    // {kFragments, 4} gives 4 fragments of one hero.
    return good.id == kHero ? hero : Good{fragmentOf(hero.id), good.amount};
}

Json::Value draws::award(Request& request, const Goods& prizes) {
    Json::Value data;
    for (auto [id, amount] : prizes) {
        Json::Value entry;
        entry["id"] = id;
        entry["amount"] = amount;
        // Looked up before the gain below, so it tells whether the role had the hero before this
        // prize. It is the "amount" in the fragment's row for a hero already held, and 0 for a new
        // hero or a plain item.
        entry["count2"] =
            request.role.findHeroOf(id) ? tables::row("ALLITEM", fragmentOf(id)).getIntData("amount") : 0;
        data["newItemList"].append(entry);
        request.ledger.gain(id, amount);
    }
    data["changeInfo"] = request.ledger.changes();
    return data;
}
