// The program's own loop, fed with the system's events.
#define SDL_MAIN_HANDLED
#include <SDL.h>

#include "engine/system/Application.h"
#include "support/DrawnStage.h"

using namespace engine;

namespace {

// Runs a list of steps inside the program's own loop, one for each tick of its scene, and writes
// down the touches and background changes that come back. Steps push SDL events, so a test
// describes what the system does from one frame to the next.
class Game : public Application {
public:
    explicit Game(std::vector<std::function<void()>> frames) : mFrames(std::move(frames)) {}

    bool applicationDidFinishLaunching() override {
        auto& director = Director::getInstance();
        director.setView(View::createInMemory({640, 360}));
        director.setAnimationInterval(0.001);
        Scene* scene = Scene::create();
        auto* listener = TouchListener::create();
        // Makes a handler for one phase. The name is kept as a pointer, which is fine for the
        // string literals passed here, and places are cut to whole numbers.
        auto write = [this](const char* phase) {
            return [this, phase](const Touch& t) {
                log += phase + std::to_string(int(t.position.x)) + "," + std::to_string(int(t.position.y)) +
                       "; ";
            };
        };
        // Handlers from write() return nothing, while this one has to answer true, so it calls one
        // and then answers.
        listener->onBegan = [=](const Touch& touch) {
            write("down ")(touch);
            return true;
        };
        listener->onMoved = write("move ");
        listener->onEnded = write("up ");
        listener->onCancelled = write("lost ");
        scene->addTouchListener(listener);
        scene->schedule("next", [this](float) {
            // Once the list is used up the timer does nothing, so the last step has to end the
            // loop.
            if (mNext < mFrames.size()) mFrames[mNext++]();
        });
        director.runScene(scene);
        // False makes run() return 1.
        return launches;
    }
    void applicationDidEnterBackground() override { log += "background; "; }
    void applicationWillEnterForeground() override { log += "foreground; "; }

    std::string log;
    bool launches = true;

private:
    std::vector<std::function<void()>> mFrames;
    size_t mNext = 0;
};

// SDL events share one union, so the finger fields are filled in for finger events alone.
// Everything else stays zero. SDL copies the event, so a local one will do.
void push(uint32_t type, SDL_FingerID finger = 0, float x = 0, float y = 0) {
    SDL_Event event{};
    event.type = type;
    if (type == SDL_FINGERDOWN || type == SDL_FINGERMOTION || type == SDL_FINGERUP) {
        event.tfinger.fingerId = finger;
        event.tfinger.x = x;
        event.tfinger.y = y;
    }
    SDL_PushEvent(&event);
}

TEST(ApplicationTest, BringsFingersAndTheBackgroundAndEnds) {
    // SDL gives places from 0 to 1, counted from the top, and the stage is 1280 by 720, counted
    // from the bottom. So (0.5, 0.25) becomes 640 and 720 - 180 = 540. The finger numbers do not
    // fit into 32 bits and differ by one, so shortening them on the way would alter them.
    Game game({
        [] { push(SDL_FINGERDOWN, 7000000000, 0.5f, 0.25f); },
        [] {
            push(SDL_FINGERMOTION, 7000000000, 0.5f, 0.5f);
            push(SDL_FINGERUP, 7000000000, 0.5f, 0.5f);
        },
        [] { push(SDL_FINGERDOWN, 7000000001, 1, 0); },
        [] { push(SDL_APP_WILLENTERBACKGROUND); },
        [] { push(SDL_APP_DIDENTERFOREGROUND); },
        [] { push(SDL_QUIT); },
    });
    EXPECT_EQ(game.run(), 0);
    // The second finger is still down when the program goes to the background, so its touch is
    // cancelled, after the application has been told.
    EXPECT_EQ(game.log,
              "down 640,540; move 640,360; up 640,360; down 1280,720; "
              "background; lost 1280,720; foreground; ");
    // The loop takes the stage down with it when it ends.
    EXPECT_EQ(Director::getInstance().getRunningScene(), nullptr);
}

TEST(ApplicationTest, AFailedLaunchEndsTheProgram) {
    Game game({});
    game.launches = false;
    EXPECT_EQ(game.run(), 1);
}

}  // namespace
