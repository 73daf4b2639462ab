/// The demo's real server program, started for a test on free ports and gone with it. While it stands, the
/// game's settings name it and the game's files are the demo's.
#pragma once

#include <json/value.h>

#include <string>
#include <vector>

#include "support/DemoFiles.h"

class DemoServer {
public:
    DemoServer();
    ~DemoServer();
    DemoServer(const DemoServer&) = delete;
    DemoServer& operator=(const DemoServer&) = delete;

    int gamePort() const { return mGamePort; }
    int webPort() const { return mWebPort; }

    /// Directs the server: `control("silence?command=12001")`. demo/server/WebService.h lists what it obeys.
    std::string control(const std::string& action, const std::string& body = "");
    /// The commands that the game server received since its start or the last reset, heartbeats among them.
    std::vector<int> receivedCommands();
    /// The same with their texts: [{"command", "body"}, …].
    Json::Value received();
    /// The text of the last one with this command; "" when there was none.
    std::string lastBody(int command);
    /// What the web service received: [{"path", "body"}, …].
    Json::Value requests();

private:
    DemoFiles mFiles;
    int mProcess = 0;
    int mInput = -1;
    int mGamePort = 0;
    int mWebPort = 0;
};
