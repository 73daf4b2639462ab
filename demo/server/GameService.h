/// The game server: frames in, replies out, by command number. What it answers is in commands/; how it
/// misbehaves is up to the tests.
#pragma once

#include <json/value.h>

#include <map>
#include <set>
#include <string>

#include "Fault.h"
#include "Network.h"
#include "core/net/TEACrypt.h"
#include "world/Worlds.h"

class GameService {
public:
    explicit GameService(Network& network);

    void onData(Link& link);
    /// Sends everybody a frame that he didn't ask for; without a text, the proper one of that command.
    void push(int command, const std::string& json);
    /// Forgets all players and all misbehaviour.
    void reset();
    /// Runs the worlds' timers, sends their pushes and saves them.
    void passTime();

    Worlds worlds;
    /// The numbers of the commands that came and that no module knows.
    Json::Value unknown{Json::arrayValue};
    /// What was received since the last reset, in order: {"command", "body"}.
    Json::Value received{Json::arrayValue};

    // Misbehaviour, until the next reset.
    /// Commands that get no answer.
    std::set<int> silent;
    /// Texts that the next answer to a command consists of, in place of the right one.
    std::map<int, std::string> replies;
    /// Answers are held back until so many are together, and then go out in one write.
    size_t joined = 1;
    bool longWords = false;
    Fault fault;

private:
    void onFrame(Link& link, int command, const std::string& body);
    void answerWrongly(Link& link, int command, const std::string& body);
    std::string answer(Link& link, int command, const std::string& body);
    void sendPushes();
    void kickOthers(const Link& link);
    std::string properPush(int command, const Link& link);
    std::string frame(int command, const std::string& json);

    Network& mNetwork;
    TEACrypt mCrypt;
    std::string mHeld;
    size_t mHeldCount = 0;
};
