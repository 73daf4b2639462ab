// The game as a desktop program: a window, or pictures of every screen where there is none.

#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <vector>

#include "core/login/platform/Entry.h"
#include "engine/draw/Gpu.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/system/Files.h"
#include "player/Phone.h"

namespace fs = std::filesystem;

namespace {

constexpr char USAGE[] =
    "lorvel_game [--settings FOLDER] [--assets FOLDER] [--size 1280x720] [--user N]\n"
    "  --settings   where the settings.json is that names the servers (the demo's)\n"
    "  --assets     the game's pictures, sounds and tables (beside the program)\n"
    "  --user       who plays, as the demo phone's store knows him\n"
    "  --size       of the window or the pictures\n";

// The defaults hold for whatever the command line leaves out; user 0 means that none was named.
struct Options {
    std::string settings;
    // Goes by the program's own path rather than the working directory: /opt/game/bin/lorvel_game
    // gives /opt/game/assets.
    std::string assets = (fs::read_symlink("/proc/self/exe").parent_path() / "../assets").lexically_normal();
    int user = 0;
    engine::Size size{1280, 720};
};

// Reads pairs of a name and a value; a name without a value fails, whichever it is.
bool read(int count, char** arguments, Options& options) {
    for (int i = 1; i < count; i += 2) {
        std::string name = arguments[i];
        if (i + 1 == count) return false;
        const char* value = arguments[i + 1];
        // The last condition also catches what the others turn down: an unknown name, or a --user
        // that isn't a positive number, is not "--size" and so ends in false.
        if (name == "--settings")
            options.settings = value;
        else if (name == "--assets")
            options.assets = value;
        else if (name == "--user" && std::atoi(value) > 0)
            options.user = std::atoi(value);
        else if (name != "--size" ||
                 std::sscanf(value, "%fx%f", &options.size.width, &options.size.height) != 2 ||
                 options.size.width < 1 || options.size.height < 1)
            return false;
    }
    return true;
}

/// Where the game keeps what it writes.
std::string homeFolder() {
    // A variable that is set but empty counts as unset. With HOME=/home/a alone the result is
    // /home/a/.local/share/lorvel/.
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    fs::path base = data && *data ? fs::path(data) : fs::path(home && *home ? home : ".") / ".local/share";
    return (base / "lorvel/").string();
}

/// Hands over to the tours, which bring servers and players of their own.
int showByItself(const Options& options) {
    const std::string tours = fs::read_symlink("/proc/self/exe").parent_path() / "../demo/tours";
    // The sizes are floats, so this reads like 1280.000000x720.000000, which the %f pattern of
    // read() takes as well.
    const std::string size = std::to_string(options.size.width) + "x" + std::to_string(options.size.height);
    std::puts("There is no display: the game plays by itself and saves a picture of every screen.");
    // execl replaces the process without flushing stdio, so buffered text would be lost.
    std::fflush(stdout);
    // Returns only if the tours could not be started; the lines below are for that case.
    execl(tours.c_str(), "tours", "--pictures", "pictures", "--size", size.c_str(), nullptr);
    std::perror(tours.c_str());
    return 1;
}

}  // namespace

// Sets up folders, phone and view before the game's own entry point runs. Wrong options end with
// 2.
int main(int count, char** arguments) {
    Options options;
    if (!read(count, arguments, options)) {
        std::fputs(USAGE, stderr);
        return 2;
    }
    std::vector<std::string> folders{options.assets};
    // The settings folder goes in front of the assets in the search list.
    if (!options.settings.empty()) folders.insert(folders.begin(), options.settings);
    engine::Files::setSearchPaths(folders);
    engine::Files::setWritablePath(homeFolder());
    Phone phone;
    // Without --user the phone keeps the user it came with.
    if (options.user) phone.userId = options.user;
    engine::View::setWish(options.size, false);
    engine::Own<engine::View> view = engine::View::create("山河点将");
    // Can be asked only after the view has been created; no window means no display.
    if (!engine::Gpu::getWindow()) return showByItself(options);
    engine::Director::getInstance().setView(view);
    // Gives up this function's own hold on the view, which would otherwise last until the game
    // returns.
    view.reset();
    // The count of 1 passes on the program's name alone; the options have been used up here.
    return lorvel_main(1, arguments);
}
