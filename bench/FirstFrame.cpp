/*
 * Starts the game in a process of its own and ends it at its first frame. runFirstFrame() launches
 * this same program with a special argument; the child recognises it by isFirstFrame() and then
 * runs playFirstFrame().
 */
#include "FirstFrame.h"

#include <spawn.h>
#include <sys/wait.h>

#include <cstring>

#include "core/login/platform/AppDelegate.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "player/Phone.h"
#include "support/DemoFiles.h"

namespace {

constexpr const char* kArgument = "--first-frame";

class Game : public AppDelegate {
public:
    bool applicationDidFinishLaunching() override {
        // Comes before the base class's launch so that the wish is known by then.
        engine::View::setWish({1280, 720}, true);
        // Posted functions run just before the first scene enters and is drawn.
        engine::Director::getInstance().getScheduler().post([this] { quit(); });
        return AppDelegate::applicationDidFinishLaunching();
    }
};

}  // namespace

bool runFirstFrame() {
    const char* arguments[] = {"bench", kArgument, nullptr};
    pid_t child;
    if (posix_spawn(&child, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(arguments), environ) != 0)
        return false;
    int status = 0;
    // A status of 0 means a normal exit with code 0; a crash counts as failure.
    return waitpid(child, &status, 0) == child && status == 0;
}

bool isFirstFrame(int argc, char** argv) {
    return argc == 2 && std::strcmp(argv[1], kArgument) == 0;
}

int playFirstFrame() {
    DemoFiles files;
    Phone phone;
    return Game().run();
}
