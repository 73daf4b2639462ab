/// One server of the list: its players, its residents, and what the modules keep for all of them together.
#pragma once

#include <json/value.h>

#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "world/Role.h"

class World {
public:
    struct Push {
        int userId;
        int command;
        Json::Value reply;
    };
    using Presence = std::function<bool(int server, int userId)>;

    /// A new world, with its residents, when nothing was saved.
    World(int server, Presence presence, const Json::Value& saved = {});
    World(const World&) = delete;
    World& operator=(const World&) = delete;
    Json::Value save() const;

    int server() const { return mServer; }
    /// The `calendar::today` on which it began: when its first player came.
    int firstDay() const { return mFirstDay; }

    /// By the role's id; null when there is none.
    Role* find(int id);
    /// Refuses when there is none.
    Role& role(int id);
    Role* findByName(const std::string& name);
    Role* findByUser(int userId);
    /// Residents, the weakest first, then players.
    std::vector<Role*> roles();
    /// The weakest first.
    std::vector<Role*> residents();
    /// The players who are connected now.
    std::vector<Role*> online();
    bool isOnline(const Role& role) const;
    /// A role at the start of its career; user 0 makes a resident.
    Role& create(int userId, const std::string& name, int protagonist);

    /// A module's own part of the world, kept between starts; null until the module writes to it.
    Json::Value& state(const char* module) { return mState[module]; }
    /// Those of all modules, by their names.
    Json::Value& states() { return mState; }

    /// Gives the command's reply. When that is a refusal, the world's state, the pushes and all roles that the
    /// command has looked up are as before.
    Json::Value attempt(const std::function<Json::Value()>& command);
    /// Midnight and the modules' timers.
    void passTime();

    /// Those not sent yet.
    std::vector<Push> pushes;
    /// The modules' timers do nothing: only players change anything.
    bool rests = false;

private:
    std::vector<Role*> select(const std::function<bool(const Role&)>& wanted);

    int mServer;
    Presence mPresence;
    int mFirstDay;
    int mDay;
    int64_t mLastTick;
    std::map<int, Role> mRoles;
    Json::Value mState{Json::objectValue};
    std::map<int, Role>* mUntouched = nullptr;  ///< during an attempt: the roles as they were handed out
};
