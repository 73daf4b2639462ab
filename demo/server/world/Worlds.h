/// The worlds of all servers: hands each request to its command, and keeps the outcome between starts.
#pragma once

#include <json/value.h>

#include <map>
#include <optional>
#include <string>

#include "world/Servers.h"
#include "world/World.h"

class Worlds {
public:
    explicit Worlds(World::Presence presence) : mPresence(std::move(presence)) {}

    /// It begins when somebody first asks for it.
    World& world(int server);
    std::map<int, World>& all() { return mWorlds; }
    void clear();

    /// Nothing when no module knows the command.
    std::optional<Json::Value> answer(int server, int& userId, int command, const Json::Value& body);
    /// The same for a control. It is about the "server" and "user" that the arguments name, or else those of
    /// the last request, or else the demo phone's user on the newest server.
    std::optional<Json::Value> control(const std::string& name, const Json::Value& arguments);
    void passTime();

    /// Goes on from that file, if there is one; a damaged one is set aside. False, with a message, when the file
    /// is there but nothing can be done with it: it must not be replaced.
    bool keepIn(const std::string& file);
    /// Writes the file, if anybody has asked for anything since it was last written.
    void save();

private:
    static constexpr int kPhonesUser = 10001;

    World::Presence mPresence;
    std::map<int, World> mWorlds;
    int mLastServer = kNewestServer;
    int mLastUser = kPhonesUser;
    std::string mFile;
    bool mChanged = false;
    bool mWritable = true;  // as far as is known: a full disk is told of once
};
