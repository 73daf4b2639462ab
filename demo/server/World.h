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

    int id() const { return role["id"].asInt(); }
    int number(const char* name) const { return role[name].asInt(); }
    void add(const char* name, int amount) { role[name] = number(name) + amount; }

    /// Gives the stamina and energy that came back since the last call.
    void regenerate();
    /// The role as the login sends it.
    Json::Value login();
    /// Gold, silver and the like, as replies carry them so that nothing the client knows is overwritten.
    Json::Value resources();

    Json::Value* findHero(int heroId);
    /// Adds a new hero of level 1 and gives his record.
    Json::Value& addHero(int templateId);
    /// Adds to a stack of the backpack, or takes from it, and gives the change as "itemList" entries carry
    /// it.
    Json::Value addItem(int templateId, int amount);

    Json::Value role;
    Json::Value heroes{Json::arrayValue};
    Json::Value items{Json::arrayValue};
    Json::Value fightRecord{Json::objectValue};
    Json::Value tasks{Json::arrayValue};

private:
    int nextId();
    void regenerate(const char* points, const char* maximum, int interval, int64_t& since);

    int mLastId = 0;
    int64_t mPowerSince;
    int64_t mEnergySince;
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
