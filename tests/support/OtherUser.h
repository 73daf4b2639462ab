/// Another player on the server of a test: a bare connection, logged in with a fresh role of his own.
///
///     OtherUser rival(server(), 10002, "level=30");
///     rival.ask(30003, {{"id", guildId}});
///     hearServer();  // what that pushed to the game
#pragma once

#include "core/net/Requests.h"
#include "support/Caller.h"
#include "support/DemoServer.h"

class OtherUser : public Caller {
public:
    /// `state` is the query of the control "set". Controls that name no "user" are about whoever spoke last: with
    /// two on a server, name him.
    OtherUser(DemoServer& server, int userId, const std::string& state = "") : Caller(server.gamePort()) {
        constexpr int kLogin = 11000;
        const std::string user = std::to_string(userId);
        const Json::Value brief = server.ask("role?kind=fresh&user=" + user);
        mRoleId = brief["id"].asInt();
        mName = brief["name"].asString();
        if (!state.empty()) server.control("set?user=" + user + "&" + state);
        EXPECT_EQ(ask(kLogin, {{"userId", userId}, {"token", "token-" + user}})["result"], 1);
    }

    int roleId() const { return mRoleId; }
    const std::string& name() const { return mName; }

    using Caller::ask;
    /// Gives the whole reply.
    Json::Value ask(int command, JsonMembers body) { return ask(command, json::write(jsonObject(body))); }

private:
    int mRoleId = 0;
    std::string mName;
};
