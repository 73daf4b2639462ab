#include "FirstFrame.h"

#include <spawn.h>
#include <sys/wait.h>

#include <cstring>

#include "engine/draw/Sprite.h"
#include "engine/draw/TextBlock.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/system/Application.h"

extern char** environ;

using namespace engine;

namespace {

constexpr const char* kArgument = "--first-frame";

class Logo : public Scene {
public:
    bool init() override {
        mText.set("健康游戏忠告：抵制不良游戏，拒绝盗版游戏。", {.size = 24});
        return true;
    }
    void onEnter() override { Application::getInstance()->quit(); }
    void draw(Renderer& renderer, const Transform& world, Tint tint) override {
        mText.draw(renderer, world, tint);
    }

private:
    TextBlock mText;
};

class Game : public Application {
public:
    bool applicationDidFinishLaunching() override {
        View::setWish({1280, 720}, true);
        View* view = View::create("");
        if (!view) return false;
        Director::getInstance().setView(view);
        Director::getInstance().runScene(engine::create<Logo>());
        return true;
    }
    void applicationDidEnterBackground() override {}
    void applicationWillEnterForeground() override {}
};

}  // namespace

bool runFirstFrame() {
    const char* arguments[] = {"bench", kArgument, nullptr};
    pid_t child;
    if (posix_spawn(&child, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(arguments), environ) != 0)
        return false;
    int status = 0;
    return waitpid(child, &status, 0) == child && status == 0;
}

bool isFirstFrame(int argc, char** argv) {
    return argc == 2 && std::strcmp(argv[1], kArgument) == 0;
}

int playFirstFrame() {
    return Game().run();
}
