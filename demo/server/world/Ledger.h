/// Takes from a role and gives to him, and tells afterwards what is different from when it was opened: also
/// what was written straight into his heroes and items.
#pragma once

#include <json/value.h>

#include <vector>

#include "world/Goods.h"

class Role;

class Ledger {
public:
    explicit Ledger(Role& role);

    bool canPay(int good, int amount) const;
    /// Refuses ("金币不足") when he hasn't enough, and an amount below 0. Worn equipment is never taken.
    void pay(int good, int amount);
    void pay(const Goods& goods);
    /// Equipment comes as single pieces; a hero whom he has already, as that hero's fragments.
    void gain(int good, int amount);
    void gain(const Goods& goods);
    /// Nobody rises above the protagonist.
    void gainExperience(Json::Value& hero, int amount);
    /// For everybody in the line-up.
    void gainLineUpExperience(int amount);

    /// One of his heroes or items, to be changed in place; refuses when it isn't his. Items come in "itemList"
    /// in the order in which they were first asked for.
    Json::Value& hero(int id);
    Json::Value& item(int id);
    /// Takes from this very entry of the backpack. References to his items don't outlive this, nor `pay`.
    void takeItem(int id, int amount);

    /// His resources, "itemList" and "petList" with their "stat", "pkgsize" and "pkgUsesize": a reply's "data"
    /// or its "changeInfo".
    Json::Value changes();
    /// What `gain` gave, summed by id; stamina and energy are left out.
    const Goods& gains() const { return mGains; }

private:
    void gainItem(int templateId, int amount);
    void raiseVipLevel();

    Role& mRole;
    Json::Value mOldHeroes;
    Json::Value mOldItems;
    std::vector<int> mItemOrder;
    Goods mGains;
};
