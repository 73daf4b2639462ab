/// The web side of the demo: accounts, server list, payments, reports and pages, and the controls by which
/// tests direct the whole server. That one is there only with the option --controls.
///
///     GET  /control/reset                       all players, records and misbehaviour are forgotten
///     GET  /control/received                    what the game server received: [{"command", "body"}, …]
///     GET  /control/requests                    what the web service received: [{"path", "body"}, …]
///     GET  /control/split?size=3                frames go out in pieces of so many bytes; 0 = whole again
///     GET  /control/join?count=2                answers wait until so many are together
///     GET  /control/stall, /control/resume      the game server hangs, and goes on
///     GET  /control/long-words                  names and texts in replies are as long as they may be
///     GET  /control/silence?command=12001       the command gets no answer (until a reset)
///     GET  /control/fault?command=1&way=twice   the command fails once, in one of the ways of Fault.h
///     GET  /control/fault-met                   whether it has by now
///     GET  /control/time                        the server's clock, in Unix seconds
///     GET  /control/drop                        all game connections are cut
///     GET  /control/refuse, /control/accept     new game connections are refused, and taken again
///     GET  /control/fail?count=2                so many web requests end in an error
///     GET  /control/clock?shift=3600            the server's clock jumps by so many seconds
///     GET  /control/timers                      those that are due run now, not at the next real second
///     POST /control/reply?command=11000         the body is the command's next reply
///     POST /control/push?command=905            the body is pushed to everybody; empty = a proper one
///     POST /control/bytes                       the body goes to every game connection as it is
///     GET  /control/unknown                     the unknown commands that came since this was last asked
///     GET  /control/commands                    all that the modules have registered
///
/// A role's state is set and read by those of commands/Controls.cpp; modules add their own.
///
/// Those for updates stand in UpdateService.h.
#pragma once

#include <json/value.h>

#include <map>
#include <string>

#include "GameService.h"
#include "Network.h"
#include "UpdateService.h"

class WebService {
public:
    /// The ports of the game server, by the id of the server entry; and whether tests direct it.
    WebService(Network& network, GameService& game, std::map<int, int> gamePorts, bool controls);

    void onData(Link& link);

private:
    struct Answer {
        Answer(int status = 200, std::string body = "", std::string type = "application/json; charset=utf-8")
            : status(status), body(std::move(body)), type(std::move(type)) {}

        int status;
        std::string body;
        std::string type;
    };
    using Query = std::map<std::string, std::string>;

    Answer serve(const std::string& path, const std::string& body);
    Answer control(const std::string& action, const Query& query, const std::string& body);
    Answer controlWorld(const std::string& action, const Query& query, const std::string& body);
    Json::Value account(const std::string& action, const Json::Value& request);
    /// A store tells of money that it has taken: the body is the request that the game gave it.
    Json::Value bookPayment(const std::string& body);
    Json::Value serverList() const;

    Network& mNetwork;
    GameService& mGame;
    std::map<int, int> mGamePorts;
    bool mControls;
    std::map<std::string, std::pair<std::string, int>> mAccounts;  // name to password and user id
    UpdateService mUpdates;
    int mLastUser = 50000;
    int mFailures = 0;
    Json::Value mRequests{Json::arrayValue};
};
