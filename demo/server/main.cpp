// The world that the demo plays in: the game server on TCP and the web service on HTTP, on loopback alone.

#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <map>

#include "GameService.h"
#include "Network.h"
#include "WebService.h"
#include "core/JsonRead.h"
#include "engine/base/Clock.h"
#include "engine/system/Files.h"
#include "world/Calendar.h"
#include "world/Dice.h"
#include "world/Population.h"

namespace {

constexpr const char* kUsage =
    "demo_server [--game PORT] [--web PORT] [--assets FOLDER] [--settings FILE] [--with-parent]\n"
    "            [--keep FILE] [--still] [--controls]\n"
    "  --game, --web   the ports; 0 takes any free one (9100 and 9180)\n"
    "  --assets        where settings.json and the tables are (beside the program)\n"
    "  --settings      writes there the settings of a game that is to play on this server\n"
    "  --with-parent   ends when its standard input is closed\n"
    "  --keep          goes on from that file and keeps the world in it\n"
    "  --still         for tests: the clock stands at 10:00 on 2027-03-10 until it is shifted, random "
    "numbers\n"
    "                  repeat, and newcomers have done the tutorial, unless the control \"tutorial\" came "
    "first\n"
    "  --controls      for tests: /control/ directs the server; anybody on this machine can use it\n"
    "Prints \"ready game=PORT web=PORT\" as soon as it can be reached.\n";

struct Options {
    int game = 9100;
    int web = 9180;
    // Found from the program's own place, not from the folder in which it is started.
    std::string assets =
        (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../assets").string();
    std::string settings;
    std::string keep;
    bool withParent = false;
    bool still = false;
    bool controls = false;
};

// A signal handler may do little more than set such a flag. The network's loop reads it on each
// round through its second callback.
volatile std::sig_atomic_t gToldToEnd = 0;

// False for an unknown name or a missing value, upon which main prints the usage and ends with 2.
bool read(int count, char** arguments, Options& options) {
    for (int i = 1; i < count; ++i) {
        std::string name = arguments[i];
        // These three stand alone; every other option takes the argument after it as its value.
        bool* flag = name == "--with-parent" ? &options.withParent
                     : name == "--still"     ? &options.still
                     : name == "--controls"  ? &options.controls
                                             : nullptr;
        if (flag) {
            *flag = true;
            continue;
        }
        if (i + 1 == count) return false;
        const char* value = arguments[++i];
        if (name == "--game")
            options.game = std::atoi(value);
        else if (name == "--web")
            options.web = std::atoi(value);
        else if (name == "--assets")
            options.assets = value;
        else if (name == "--settings")
            options.settings = value;
        else if (name == "--keep")
            options.keep = value;
        else
            return false;
    }
    return true;
}

/// The demo's settings, with this server's real port in place of the usual one.
bool writeSettings(const std::string& file, int webPort) {
    Json::Value settings;
    // The file is looked for in the search paths, so main must set those first. Everything but the
    // four hosts is passed on unchanged.
    json::parse(engine::Files::read("settings.json").value_or(""), settings);
    std::string host = "http://127.0.0.1:" + std::to_string(webPort);
    // One web service answers for all four, so they get the same address.
    for (const char* name : {"accountHost", "reportHost", "customerServiceHost", "updateHost"})
        settings[name] = host;
    return engine::Files::write(file, json::write(settings));
}

void stopTheClock() {
    std::tm time{};
    strptime("2027-03-10 10:00:00", "%F %T", &time);
    // Lets mktime find out whether summer time applies, so that it is 10:00 by local time in any
    // zone.
    time.tm_isdst = -1;
    engine::Clock::takeByHand(std::mktime(&time));
}

}  // namespace

int main(int count, char** arguments) {
    Options options;
    if (!read(count, arguments, options)) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    // It ends in its own time, with its last save, and doesn't miss a terminal that is gone.
    for (int signal : {SIGHUP, SIGINT, SIGTERM})
        std::signal(signal, [](int) { gToldToEnd = 1; });
    // Writing to a connection that the other side has closed then fails with an error instead of
    // ending the server.
    std::signal(SIGPIPE, SIG_IGN);
    engine::Files::setSearchPaths({options.assets});
    if (options.still) stopTheClock();
    setTutorialSkipped(options.still);
    // Comes after the clock is stopped: with --still the second is the same at each start, and so
    // are the random numbers.
    dice::seed(static_cast<unsigned>(calendar::localSecond()));

    Network network;
    std::map<int, int> gamePorts;
    int game = 0;
    // The newest server gets the port asked for, the other open ones any free port. One under
    // maintenance isn't listened for and stands in the map with port 0.
    for (const ServerEntry& server : kServers) {
        bool newest = server.status == ServerEntry::New;
        bool open = server.status != ServerEntry::Maintenance;
        int port = open ? network.listen(newest ? options.game : 0, server.id) : 0;
        gamePorts[server.id] = port;
        if (newest) game = port;
    }
    int web = network.listen(options.web, Link::kWeb);
    // A port of 0 means that listening failed. The message names the web port only when the game's
    // port was obtained.
    if (!game || !web) {
        std::fprintf(stderr, "demo_server: port %d is taken\n", game ? options.web : options.game);
        return 1;
    }
    // Written only now, since with --web 0 the real port is known only after listening.
    if (!options.settings.empty() && !writeSettings(options.settings, web)) {
        std::fprintf(stderr, "demo_server: can't write %s\n", options.settings.c_str());
        return 1;
    }
    GameService gameService(network);
    // The kept world is taken up before the server reports that it is ready; if that fails, the
    // program ends with 1.
    if (!options.keep.empty() && !gameService.worlds.keepIn(options.keep)) return 1;
    WebService webService(network, gameService, gamePorts, options.controls);
    std::printf("ready game=%d web=%d\n", game, web);
    // Into a pipe the output would be held back in a buffer, and a program waiting for this line
    // wouldn't see it.
    std::fflush(stdout);

    network.run(
        [&](Link& link) {
            // All connections share one loop; the server noted on the link when it was opened
            // decides which service gets its data.
            if (link.server() == Link::kWeb)
                webService.onData(link);
            else
                gameService.onData(link);
        },
        [&] {
            // Time passes once more even in the round that sees the signal; returning false then
            // ends the loop.
            gameService.passTime();
            return !gToldToEnd;
        },
        options.withParent ? STDIN_FILENO : -1);
    // Reached because the signals only set a flag and let the loop return, so what happened since
    // the last save is saved too.
    gameService.worlds.save();
}
