/// Everything that one player or resident owns, kept in the very form in which the replies send it.
#pragma once

#include <json/value.h>

#include <string>
#include <vector>

#include "world/Deed.h"
#include "world/Goods.h"

class World;

class Role {
public:
    static constexpr int kMale = 41099;
    static constexpr int kFemale = 41098;
    /// What the backpack says of itself; nothing is ever lost for want of room.
    static constexpr int kBagSize = 999;

    /// A protagonist of level 1 and his purse. `World::create` makes a whole role of it.
    Role(World& world, int id, int userId, const std::string& name, int protagonist);
    /// From what `save` gave.
    Role(World& world, const Json::Value& saved);
    Json::Value save() const;

    World& world() const { return *mWorld; }
    int id() const { return number("id"); }
    /// 0 for a resident.
    int userId() const { return mUserId; }
    bool isResident() const { return mUserId == 0; }
    std::string name() const { return record["name"].asString(); }
    int level() const { return protagonist()["level"].asInt(); }
    /// A number of the record, such as "vipLevel" or the day's "powerNum".
    int number(const char* key) const { return record[key].asInt(); }
    void add(const char* key, int amount) { record[key] = number(key) + amount; }
    /// A column of "VIP" at his VIP level.
    int vipLimit(const char* column) const;
    /// Of the heroes in his line-up together.
    int battlePower() const;
    /// What others see of him: "id", "name", "level", "viplevel", "sex", "battlePower", "resId" (his
    /// portrait), "bangpaiId" and "bangpaiName".
    Json::Value brief() const;
    /// Gold, silver and the like, as replies carry them.
    Json::Value resources() const;

    /// A module's own part of him, kept between starts; null until the module writes to it.
    Json::Value& state(const char* module) { return mState[module]; }
    const Json::Value& state(const char* module) const { return mState[module]; }
    /// The same, but null again every midnight.
    Json::Value& today(const char* module) { return mToday[module]; }

    Json::Value& protagonist() { return heroes[0]; }
    const Json::Value& protagonist() const { return heroes[0]; }
    Json::Value* findHero(int id);
    const Json::Value* findHeroOf(int templateId) const;
    Json::Value* findItem(int id);
    const Json::Value* findItem(int id) const;
    /// How much he has of a good; worn equipment doesn't count.
    int count(int good) const;
    /// The heroes in the line-up.
    std::vector<const Json::Value*> lineUp() const;
    /// Nine cells of hero ids, -1 for an empty one. Refuses cells that can't be.
    void setLineUp(const Json::Value& cells);

    // For furnishing a role. What he earns goes through a Ledger.
    Json::Value& addHero(int templateId);
    /// Always a new entry of the backpack.
    Json::Value& addItem(int templateId, int stack = 1);

    /// Tells all who listen.
    void did(Deed::Kind kind, int subject = 0, int amount = 1);
    /// Sends him a success with this data, after the reply in hand, if he is there.
    void push(int command, const Json::Value& data = Json::objectValue) const;
    /// Adds {"id", "time", "title", "text", "goods": [{"id", "amount"}, …]} to the list `state("inbox")`.
    /// Residents get no mail.
    void post(const std::string& title, const std::string& text, const Goods& attached = {});

    /// What time brings: stamina, energy, and at midnight a new day.
    void passTime();
    /// The record as the login sends it.
    Json::Value login();

    Json::Value record;
    Json::Value heroes{Json::arrayValue};  ///< the protagonist first
    Json::Value items{Json::arrayValue};

private:
    void regenerate(const char* points, const char* maximum, int interval, int64_t& since);

    World* mWorld;
    int mUserId;
    int mLastId = 0;
    int mDay;
    int64_t mPowerSince;
    int64_t mEnergySince;
    Json::Value mState{Json::objectValue};
    Json::Value mToday{Json::objectValue};
};
