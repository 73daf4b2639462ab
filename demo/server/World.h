/// The players of the demo server's worlds. They keep their state while the server runs.
#pragma once

#include <json/value.h>

#include <cstdint>
#include <map>
#include <string>

/// Everything that one role owns, kept in the very form in which the replies send it.
class Player {
public:
    static constexpr int kBagSize = 200;

    /// A role at the start of its career. The template id is that of the chosen protagonist.
    Player(int id, const std::string& name, int protagonist);

    int number(const char* name) const { return role[name].asInt(); }
    void add(const char* name, int amount) { role[name] = number(name) + amount; }

    /// What time brings: stamina, energy, and at midnight a new day's counts.
    void passTime();
    /// The role as the login sends it.
    Json::Value login();
    /// Gold, silver and the like, as replies carry them so that nothing the client knows is overwritten.
    Json::Value resources();

    /// Backpack, heroes and resources that a deed has changed, as most replies carry them.
    Json::Value changes(const Json::Value& items, const Json::Value& heroes);

    Json::Value* findHero(int heroId);
    /// Nine cells of hero ids, -1 for an empty one. Gives the heroes that moved; false for cells that can't
    /// be.
    bool setLineUp(const Json::Value& cells, Json::Value& moved);
    /// Raises his level when he has enough, though never above the protagonist's. True when he has changed.
    bool addExperience(Json::Value& hero, int amount);
    /// Adds a new hero of level 1 and gives his record.
    Json::Value& addHero(int templateId);
    /// Adds to a stack of the backpack, or takes from it, and gives the change as an entry of "itemList".
    Json::Value addItem(int templateId, int amount);
    int countItem(int templateId) const;

    Json::Value role;
    Json::Value heroes{Json::arrayValue};
    Json::Value items{Json::arrayValue};
    /// The stages by chapter, as 14001 sends them.
    Json::Value fightRecord{Json::objectValue};
    int fightingStage = 0;
    /// Those under way, as 11007 sends them.
    Json::Value tasks{Json::arrayValue};

private:
    int nextId();
    void regenerate(const char* points, const char* maximum, int interval, int64_t& since);

    int mLastId = 0;
    int64_t mPowerSince;
    int64_t mEnergySince;
    int64_t mDay;
};

class World {
public:
    /// The role that the user has on that server, or null.
    Player* find(int server, int userId);
    Player* create(int server, int userId, const std::string& name, int protagonist);
    bool isNameTaken(const std::string& name) const;
    void clear() { mPlayers.clear(); }

private:
    std::map<std::pair<int, int>, Player> mPlayers;
    int mLastRole = 100000;
};
