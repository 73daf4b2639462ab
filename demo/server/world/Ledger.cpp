/*
 * Books what a role pays and gains, and finds out at the end what has changed. The constructor
 * copies his heroes and items; pay and gain then work on the live role and tell each booking as a
 * Deed, and changes compares the live lists with the copies. Whatever is to be reported must
 * therefore happen after the ledger was opened and before changes is called.
 */
#include "world/Ledger.h"

#include <climits>

#include "world/Module.h"

namespace {

std::string nameOf(int good) {
    if (good == kStamina) return "体力";
    if (good == kEnergy) return "精力";
    return tables::row("ALLITEM", good).getStringData("itemName");
}

int neededExperience(int level) {
    return tables::row("HERO_EXP", level).getIntData("heroExp");
}

// Later entries move up by one, which is why references into the list don't survive it.
void removeById(Json::Value& list, int id) {
    for (Json::ArrayIndex i = 0; i < list.size(); ++i)
        if (list[i]["id"] == id) return void(list.removeIndex(i, nullptr));
}

/// The entries that were inserted, updated or deleted; for stacks also by how much.
std::vector<Json::Value> difference(const Json::Value& before, const Json::Value& after) {
    std::map<int, const Json::Value*> gone;
    for (const Json::Value& entry : before)
        gone[entry["id"].asInt()] = &entry;
    std::vector<Json::Value> changes;
    auto note = [&changes](Json::Value entry, const char* stat, int oldStack) {
        entry["stat"] = stat;
        if (entry.isMember("stack")) entry["amount"] = entry["stack"].asInt() - oldStack;
        changes.push_back(std::move(entry));
    };
    for (const Json::Value& entry : after) {
        // Taking each match out of the map leaves in it just the entries that have disappeared.
        // Ids must be unique within a list.
        auto old = gone.extract(entry["id"].asInt());
        if (!old)
            note(entry, "I", 0);
        else if (*old.mapped() != entry)
            note(entry, "U", (*old.mapped())["stack"].asInt());
    }
    for (auto [id, old] : gone) {
        Json::Value entry = *old;
        // A deleted stack is sent as 0, so its amount is negative: a stack of 5 that is gone gives
        // -5, one that grew from 5 to 8 gives 3.
        if (entry.isMember("stack")) entry["stack"] = 0;
        note(entry, "D", (*old)["stack"].asInt());
    }
    return changes;
}

}  // namespace

Ledger::Ledger(Role& role) : mRole(role), mOldHeroes(role.heroes), mOldItems(role.items) {}

bool Ledger::canPay(int good, int amount) const {
    return amount >= 0 && mRole.count(good) >= amount;
}

void Ledger::pay(int good, int amount) {
    if (amount == 0) return;
    if (!canPay(good, amount)) refuse(amount < 0 ? "数量错误" : nameOf(good) + "不足");
    if (const char* key = currencyKey(good)) {
        mRole.add(key, -amount);
    } else {
        // The ids are gathered first because takeItem removes emptied entries from the list.
        Goods stacks;
        for (const Json::Value& item : mRole.items)
            if (item["templateId"] == good && item["warePetId"].asInt() < 1)
                stacks.push_back({item["id"].asInt(), item["stack"].asInt()});
        // Relies on canPay having found enough. Paying 7 from stacks of 5 and 4 takes 5, then 2.
        for (int i = 0, left = amount; left > 0; left -= stacks[i++].amount)
            takeItem(stacks[i].id, std::min(left, stacks[i].amount));
    }
    mRole.did(Deed::Spent, good, amount);
}

void Ledger::pay(const Goods& goods) {
    for (auto [id, amount] : goods)
        pay(id, amount);
}

void Ledger::gain(int good, int amount) {
    if (amount <= 0) return;
    if (const char* key = currencyKey(good)) {
        // Stops at INT_MAX instead of overflowing.
        mRole.add(key, std::min(amount, INT_MAX - mRole.number(key)));
        if (good == kVipExperience) raiseVipLevel();
    } else if (good == kExperience) {
        gainExperience(mRole.protagonist(), amount);
    } else if (!tables::find("PET_BASE", good)) {
        gainItem(good, amount);
    } else if (mRole.findHeroOf(good)) {
        // Returns without booking the hero: the inner call books the fragments, so gains and deeds
        // show what he really received.
        int fragment = tables::row("ALLITEM", good).getIntData("transNeed");
        return gain(fragment, tables::row("ALLITEM", fragment).getIntData("amount") * amount);
    } else if (amount > 1) {
        // The first joins, and the rest then find him there and become fragments.
        return gain({{good, 1}, {good, amount - 1}});
    } else {
        mRole.addHero(good);
    }
    // Stamina and energy have negative ids and so stay out of the sums, though their deeds are
    // told.
    if (auto known = std::ranges::find(mGains, good, &Good::id); known != mGains.end())
        known->amount += amount;
    else if (good > 0)
        mGains.push_back({good, amount});
    mRole.did(Deed::Gained, good, amount);
}

void Ledger::gain(const Goods& goods) {
    for (auto [id, amount] : goods)
        gain(id, amount);
}

void Ledger::gainItem(int templateId, int amount) {
    tables::row("ALLITEM", templateId);  // refuses what doesn't exist
    if (tables::find("EQUIPMENT", templateId)) {
        for (int piece = 0; piece < amount; ++piece)
            mRole.addItem(templateId);
        return;
    }
    // An item that isn't equipment joins the first stack of its template.
    for (Json::Value& item : mRole.items) {
        if (item["templateId"] != templateId) continue;
        item["stack"] = item["stack"].asInt() + amount;
        return;
    }
    mRole.addItem(templateId, amount);
}

void Ledger::raiseVipLevel() {
    // "vipexp" is a running total and is never reduced here, so one large gain can pass several
    // levels. "maxVipexp" ends as the total that the next level needs.
    while (const RowData* next = tables::find("VIP", mRole.number("vipLevel") + 1)) {
        mRole.record["maxVipexp"] = next->getIntData("exp");
        if (mRole.number("vipexp") < next->getIntData("exp")) break;
        mRole.add("vipLevel", 1);
    }
}

void Ledger::gainExperience(Json::Value& hero, int amount) {
    bool lead = hero["type"] == 1;
    int oldLevel = hero["level"].asInt(), level = oldLevel;
    // Summed in 64 bits, since both parts may be large.
    int64_t exp = hero["exp"].asInt64() + std::max(amount, 0);
    auto mayRise = [&] {
        return lead ? tables::find("HERO_EXP", level + 1) != nullptr : level < mRole.level();
    };
    // If levels 5 and 6 need 100 and 120, a hero of level 5 with 90 who gets 150 reaches level 7
    // with 20 left. Under a protagonist of level 6 he stops at 6.
    for (; exp >= neededExperience(level) && mayRise(); ++level)
        exp -= neededExperience(level);
    hero["level"] = level;
    // At the limit the surplus is lost: the bar stays one point short of full.
    hero["exp"] = std::min<int64_t>(exp, neededExperience(level) - 1);
    computeHero(mRole, hero);
    if (lead && level > oldLevel) mRole.did(Deed::ReachedLevel, level, level - oldLevel);
}

void Ledger::gainLineUpExperience(int amount) {
    for (Json::Value& hero : mRole.heroes)
        if (hero["battleflag"].asInt() > 0) gainExperience(hero, amount);
}

Json::Value& Ledger::hero(int id) {
    Json::Value* hero = mRole.findHero(id);
    require(hero, "没有这个英雄");
    return *hero;
}

Json::Value& Ledger::item(int id) {
    Json::Value* item = mRole.findItem(id);
    require(item, "没有这个物品");
    // Noted at each request; changes looks for the first mention, so repeats don't matter.
    mItemOrder.push_back(id);
    return *item;
}

void Ledger::takeItem(int id, int amount) {
    Json::Value& entry = item(id);
    int stack = entry["stack"].asInt();
    require(amount > 0 && amount <= stack, "物品数量不足");
    require(entry["warePetId"].asInt() < 1, "装备正在使用中");
    entry["stack"] = stack - amount;
    // The entry is gone after this, and the reference to it with it.
    if (stack == amount) removeById(mRole.items, id);
}

Json::Value Ledger::changes() {
    // Must come before the comparison, so that heroes whose numbers moved through a bonus are
    // reported too.
    computeHeroes(mRole);
    std::vector<Json::Value> items = difference(mOldItems, mRole.items);
    // Sorts by the place in mItemOrder; items never asked for come last, in the order that
    // difference gave them.
    std::ranges::stable_sort(items, {}, [this](const Json::Value& item) {
        return std::ranges::find(mItemOrder, item["id"].asInt());
    });
    Json::Value data = mRole.resources();
    data["itemList"] = data["petList"] = Json::arrayValue;
    for (const Json::Value& item : items)
        data["itemList"].append(item);
    for (const Json::Value& hero : difference(mOldHeroes, mRole.heroes))
        data["petList"].append(hero);
    data["pkgUsesize"] = mRole.items.size();
    data["pkgsize"] = Role::kBagSize;
    return data;
}
