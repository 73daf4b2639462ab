// Affection: the list of heroes, gifts and bonuses. Gifts are the rows of "SHOP" with the module 2.
//
//     affection?hero=41002&level=3&goodWill=90&friendShip=0    a test's control: members of that hero's record

#include "commands/affection/Affection.h"
#include "core/TextNumbers.h"

namespace affection {

namespace {

constexpr int kGiftShop = 2;
// The row that tables::constant reads, not the price itself.
constexpr int kResetPrice = 10112;
constexpr int kBonuses = 4;
constexpr int kFragmentsAfterHero = 1000;  ///< from a hero's id to that of his fragments

std::string bonusKey(int type) {
    return "type" + std::to_string(type);
}

// Bonus 3 begins at row 300 and a raise moves it to the next row, so at 304 it has been raised
// four times. raiseBonus and resetBonuses both rest on this.
int firstBonusRow(int type) {
    return type * 100;
}

// Stands in for the record of a hero he hasn't met, and is what meet() starts a new record from,
// there with level 1.
Json::Value stranger() {
    Json::Value hero;
    hero["level"] = hero["goodWill"] = hero["friendShip"] = 0;
    for (int type = 1; type <= kBonuses; ++type)
        hero[bonusKey(type)] = firstBonusRow(type);
    return hero;
}

// A result below 1 marks the last level: giveGift then refuses, and gainGoodwill adds nothing
// more.
int goodwillNeeded(const Json::Value& hero) {
    return tables::row("LOVE_LEVEL", hero["level"].asInt()).getIntData("exp");
}

Json::Value describe(Role& role, int petId) {
    // A copy, because the members added below belong to the reply and must not get into the role's
    // state.
    Json::Value hero = role.state("affection").get(std::to_string(petId), stranger());
    const Json::Value& day = dayWith(role, petId);
    hero["petId"] = petId;
    hero["playCount"] = day["hunted"].asBool() ? 0 : 1;
    hero["guessTyp"] = day["guesses"].asInt() > 0;
    hero["guessCount"] = guessesLeft(role, petId);
    hero["guessRcount"] = day["wins"].asInt();
    hero["guessReward"] = json::getArray(day, "boxes");
    return hero;
}

// --- gifts

struct Gift {
    int id, price, limit;
};

std::vector<Gift> allGifts() {
    std::vector<Gift> gifts;
    for (const RowData* row : tables::rows("SHOP")) {
        if (row->getIntData("module") != kGiftShop) continue;
        // The count in the middle is not read: "501,1,20" gives the id 501 and the price 20.
        const std::string offer = row->getStringData("itemList");  // item, count, price
        gifts.push_back(
            {leadingInt(offer), leadingInt(offer.substr(offer.rfind(',') + 1)), row->getIntData("buyLimit")});
    }
    return gifts;
}

// Ids that are not on the gift list are refused here, which keeps giveGift and buyGift from
// dealing in other items.
Gift findGift(int id) {
    for (const Gift& gift : allGifts())
        if (gift.id == id) return gift;
    refuse("没有这种礼物");
}

// Refers into the role's day, so buyGift can write through it. Before the first purchase it is
// null, which reads as 0.
Json::Value& timesBought(Role& role, const Gift& gift) {
    return role.today("affection")["gifts"][std::to_string(gift.id)];
}

Json::Value describe(Role& role, const Gift& gift) {
    Json::Value entry;
    entry["templateId"] = gift.id;
    entry["amount"] = role.count(gift.id);
    // A negative limit means no limit and goes out as -1. With a limit of 5 and 2 bought, 3 are
    // left.
    entry["resCount"] = gift.limit < 0 ? -1 : gift.limit - timesBought(role, gift).asInt();
    entry["price"] = gift.price;
    return entry;
}

// The first column that names the gift decides. A gift in none of them has no effect, yet giveGift
// still takes it.
int effectOf(int giftId, int petId) {
    for (const char* column : {"goodGift", "ordinaryGift", "badGift"})
        for (auto [id, effect] : tables::goods(tables::row("LOVE_HERO", petId), column))
            if (id == giftId) return effect;
    return 0;
}

/// He meets the heroes who have joined him since he was last here.
Json::Value listHeroes(Request& request) {
    Role& role = request.role;
    Json::Value data;
    data["newPet"] = Json::arrayValue;
    for (const RowData* row : tables::rows("LOVE_HERO")) {
        const int petId = row->getIntData("id");
        // Meeting comes before describing, so a new friend is listed with level 1 instead of 0.
        // meet() is tried only for heroes whom the role has.
        if (role.findHeroOf(petId) && meet(role, petId)) data["newPet"].append(petId);
        data["heroList"].append(describe(role, petId));
    }
    for (const Gift& gift : allGifts())
        data["giftList"].append(describe(role, gift));
    data["playNum"] = mapsLeft(role);
    data["drinkHero"] = partnersLeft(role);
    return success(data);
}

Json::Value giveGift(Request& request) {
    const int petId = request.number("petId"), count = request.number("count");
    const Gift gift = findGift(request.number("itemId"));
    // The count goes into both the payment and the goodwill, so zero and negative numbers have to
    // stop here.
    require(count >= 1, "数量有误");
    // Stands before the payment, so that no gift is used up on a hero who is at his last level.
    // friendOf also refuses a hero he hasn't met.
    require(goodwillNeeded(friendOf(request.role, petId)) >= 1, "好感度达到上限");
    request.ledger.pay(gift.id, count);
    Json::Value data;
    gainGoodwill(request, petId, effectOf(gift.id, petId) * count, data);
    request.role.did(Deed::GaveGift, petId, count);
    // Described after the payment, so that "amount" is what he has left.
    data["giftList"] = describe(request.role, gift);
    return answer(request, petId, data);
}

Json::Value buyGift(Request& request) {
    const Gift gift = findGift(request.number("itemId"));
    const int amount = request.number("amount"), bought = timesBought(request.role, gift).asInt();
    // The upper bound also limits the sum and the product that are formed from the amount below.
    require(amount >= 1 && amount <= Role::kBagSize, "数量有误");
    // With a limit of 5 and 3 bought, 2 more pass and 3 are refused.
    require(gift.limit < 0 || bought + amount <= gift.limit, "今日购买次数不足");
    request.ledger.pay(kGold, gift.price * amount);
    request.ledger.gain(gift.id, amount);
    timesBought(request.role, gift) = bought + amount;
    Json::Value data = describe(request.role, gift);
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

// --- bonuses

Json::Value answerWithHeroes(Request& request, int petId) {
    Json::Value data;
    const Json::Value changes = request.ledger.changes();
    data["petList"] = changes["petList"];
    data["gold"] = request.role.count(kGold);
    data["qingyuan"] = describe(request.role, petId);
    return success(data);
}

// Friendship points pay for this, not the ledger. The cost is that of the row the bonus leaves: at
// row 203 with a cost of 15, he loses 15 points and the bonus goes to 204. Both checks come before
// the first change.
Json::Value raiseBonus(Request& request) {
    const int petId = request.number("petId"), type = request.number("type");
    require(type >= 1 && type <= kBonuses, "没有这项属性");
    Json::Value& hero = friendOf(request.role, petId);
    const int rowId = hero[bonusKey(type)].asInt();
    const RowData& row = tables::row("LOVE_ATTRIBUTE", rowId);
    // The hero's own level sets how far his bonuses may go, so more goodwill opens further raises.
    const int limit = tables::row("LOVE_LEVEL", hero["level"].asInt()).getIntData("attrLimit");
    require(row.getIntData("strLevel") < limit, "已达最大等级");
    require(hero["friendShip"].asInt() >= row.getIntData("cost"), "友情点不足");
    hero["friendShip"] = hero["friendShip"].asInt() - row.getIntData("cost");
    hero[bonusKey(type)] = rowId + 1;
    return answerWithHeroes(request, petId);
}

/// All points that went into them come back.
Json::Value resetBonuses(Request& request) {
    const int petId = request.number("petId");
    Json::Value& hero = friendOf(request.role, petId);
    int spent = 0;
    for (int type = 1; type <= kBonuses; ++type) {
        // Adds up what raiseBonus took: a bonus at row 103 gives back the costs of 100, 101 and
        // 102, but not of 103, which hasn't been paid yet.
        for (int row = firstBonusRow(type); row < hero[bonusKey(type)].asInt(); ++row)
            spent += tables::row("LOVE_ATTRIBUTE", row).getIntData("cost");
        hero[bonusKey(type)] = firstBonusRow(type);
    }
    require(spent > 0, "已经初始值了");
    request.ledger.pay(kGold, tables::constant(kResetPrice));
    hero["friendShip"] = hero["friendShip"].asInt() + spent;
    return answerWithHeroes(request, petId);
}

// Adds the row where each of the hero's bonuses stands; the first row counts too, before any
// raise. A hero he hasn't met has no record, and the loop ends before it looks up a row.
void addBonuses(const Role& role, const Json::Value& hero, HeroNumbers& numbers) {
    const Json::Value& record = role.state("affection")[hero["templateId"].asString()];
    for (int type = 1; type <= kBonuses && !record.isNull(); ++type)
        numbers.add(tables::row("LOVE_ATTRIBUTE", record[bonusKey(type)].asInt()));
}

// --- beginnings

/// His first friends are far enough for both games, and have points to spend.
void befriend(Role& role) {
    // The first new friend gets level 8, the next 7, and so on down to 1, where it stays. Heroes
    // he had already met are passed over and don't lower it.
    int level = 8;
    for (const RowData* row : tables::rows("LOVE_HERO")) {
        const int petId = row->getIntData("id");
        if (!role.findHeroOf(petId) || !meet(role, petId)) continue;
        Json::Value& hero = friendOf(role, petId);
        hero["level"] = level;
        // The level has to be set before this, since goodwillNeeded reads it. A level that needs
        // 90 starts with 45.
        hero["goodWill"] = goodwillNeeded(hero) / 2;
        // Level 8 brings 210 points, level 7 brings 180, and level 1 none.
        hero["friendShip"] = (level - 1) * 30;
        level = std::max(level - 1, 1);
    }
}

Json::Value setFriend(Visit& visit) {
    // The result doesn't matter: whether new or known, the hero has a record afterwards, which
    // friendOf demands.
    meet(visit.role(), visit.number("hero"));
    Json::Value& hero = friendOf(visit.role(), visit.number("hero"));
    // Runs over the members that the record has, so other keys in the request are ignored and no
    // new ones get in.
    for (const std::string& key : hero.getMemberNames())
        if (json::has(visit.body, key.c_str())) hero[key] = visit.number(key.c_str());
    return success(hero);
}

const Module kAffection([](Module& module) {
    module.command(15001, listHeroes);
    module.command(15002, giveGift);
    module.command(15008, buyGift);
    module.command(15013, raiseBonus);
    module.command(15014, resetBonuses);
    module.control("affection", setFriend);
    module.onHeroNumbers += addBonuses;
    module.onSeasoned += befriend;
});

}  // namespace

// Returns the record inside the role's state, so changes to it last. With levelRow 0 the level
// isn't checked.
Json::Value& friendOf(Role& role, int petId, int levelRow) {
    // Has to come before the lookup, because operator[] would add an empty record for a stranger.
    require(role.state("affection").isMember(std::to_string(petId)), "请先结识英雄");
    Json::Value& hero = role.state("affection")[std::to_string(petId)];
    require(!levelRow || hero["level"].asInt() >= tables::constant(levelRow), "情缘等级不足");
    return hero;
}

bool meet(Role& role, int petId) {
    // The lookup adds a null member for a hero who is new, and null is what tells him from a
    // friend. It is filled at once, so no empty record is left.
    Json::Value& hero = role.state("affection")[std::to_string(petId)];
    if (!hero.isNull()) return false;
    hero = stranger();
    hero["level"] = 1;
    return true;
}

// Adds an empty entry when there is none. Missing members read as 0 or false, so a day needs no
// setting up.
Json::Value& dayWith(Role& role, int petId) {
    return role.today("affection")["heroes"][std::to_string(petId)];
}

// Carries the goodwill through as many levels as it reaches. With 80 points, a gain of 50 and a
// need of 100, he rises one level and keeps 30 towards the next.
void gainGoodwill(Request& request, int petId, int amount, Json::Value& data) {
    Json::Value& hero = friendOf(request.role, petId);
    // At the last level nothing is gained, and the reply's "groGoodwill" says so.
    if (goodwillNeeded(hero) < 1) amount = 0;
    int goodwill = hero["goodWill"].asInt() + amount, fragments = 0;
    while (goodwillNeeded(hero) >= 1 && goodwill >= goodwillNeeded(hero)) {
        // The thanks are those of the level that he leaves, so the row is fetched before the level
        // goes up.
        const RowData& left = tables::row("LOVE_LEVEL", hero["level"].asInt());
        goodwill -= left.getIntData("exp");
        fragments += left.getIntData("fragments");
        hero["friendShip"] = hero["friendShip"].asInt() + left.getIntData("friendShip");
        hero["level"] = hero["level"].asInt() + 1;
    }
    // What is left over on reaching the last level is dropped.
    hero["goodWill"] = goodwillNeeded(hero) >= 1 ? goodwill : 0;
    // The fragments of hero 41002 are item 42002. Without any, the list stays empty and so does
    // "loveItem".
    const Goods thanks = fragments > 0 ? Goods{{petId + kFragmentsAfterHero, fragments}} : Goods();
    request.ledger.gain(thanks);
    data["groGoodwill"] = amount;
    data["loveItem"] = listGoods(thanks, "patchItemId", "patchAmount");
}

// Collects the changes at the end, so whatever the command pays or gains must be done before this
// call.
Json::Value answer(Request& request, int petId, Json::Value data) {
    data["qingyuan"] = describe(request.role, petId);
    data["changeInfo"] = request.ledger.changes();
    return success(data);
}

Json::Value listGoods(const Goods& goods, const char* idKey, const char* amountKey) {
    // Begins as an array, so that no goods go out as an empty list and not as null.
    Json::Value list(Json::arrayValue);
    for (auto [id, amount] : goods) {
        Json::Value& entry = list.append({});
        entry[idKey] = id;
        entry[amountKey] = amount;
    }
    return list;
}

}  // namespace affection
