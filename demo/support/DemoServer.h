/// The demo's real server program, started for a test on free ports and gone with it. While it stands, the
/// game's settings name it and the game's files are the demo's.
#pragma once

#include <json/value.h>

#include <string>
#include <vector>

#include "support/DemoFiles.h"

class DemoServer {
public:
    /// Its clock stands at 10:00 on Wednesday, 2027-03-10 until it is shifted, and its dice are seeded. With a
    /// file, it keeps its world there. Without controls it is closed to all but players, as for a real game.
    explicit DemoServer(const std::string& keptIn = "", bool controls = true);
    ~DemoServer();
    DemoServer(const DemoServer&) = delete;
    DemoServer& operator=(const DemoServer&) = delete;

    int gamePort() const { return mGamePort; }
    int webPort() const { return mWebPort; }
    int process() const { return mProcess; }

    /// Directs the server: `control("silence?command=12001")`. demo/server/WebService.h lists what it obeys.
    std::string control(const std::string& action, const std::string& body = "");
    /// The same with its answer read: `ask("read")["record"]["gold"]`. demo/server/commands/Controls.cpp lists
    /// how a role's state is set and read.
    Json::Value ask(const std::string& action, const std::string& body = "");
    /// The commands that no module knew, since this was last asked.
    std::vector<int> takeUnknownCommands();
    /// Hears of those that nobody has taken when a server ends.
    static inline void (*onUnknownCommand)(int command) = nullptr;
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
