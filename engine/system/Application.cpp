/*
 * Runs the program's main loop on SDL: it hands waiting events on, lets the director do one frame,
 * then sleeps until the next is due. Mouse and fingers both end up as touches in stage
 * coordinates, given to the director's touch dispatcher. The loop also tells the application when
 * it goes to the background and comes back. `run` returns 0 after a normal end and 1 if the start
 * failed.
 */
#include "engine/system/Application.h"

#define SDL_MAIN_HANDLED
#include <SDL.h>

#include <vector>

#include "engine/base/Log.h"
#include "engine/draw/View.h"
#include "engine/input/TextInput.h"
#include "engine/scene/Director.h"

namespace engine {
namespace {

using Phase = TouchDispatcher::Phase;

// The newest application; each remembers the one before it, which takes over again when the newest
// is destroyed.
Application* gApplication = nullptr;

constexpr SDL_FingerID kMouse = -1;  // it is a finger too

void tell(Phase phase, SDL_FingerID finger, Vec2 pixel) {
    auto& director = Director::getInstance();
    // Without a view there is no stage to place the touch on, so it is dropped.
    if (const View* view = director.getView()) director.getTouches().add(phase, finger, view->toStage(pixel));
}

Size screenSize() {
    const View* view = Director::getInstance().getView();
    return view ? view->getFrameSize() : Size{};
}

/// The mouse counts in points of the desktop, which may hold several pixels.
Vec2 mousePixel(uint32_t windowId, int x, int y) {
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
    Size pixels = screenSize();
    // With no window to measure, the point is taken as pixels; this also keeps the division below
    // from a zero.
    if (width <= 0 || height <= 0) return {static_cast<float>(x), static_cast<float>(y)};
    // In a window 800 points wide whose frame has 1600 pixels, x = 100 becomes 200.
    return {x * pixels.width / width, y * pixels.height / height};
}

Vec2 fingerPixel(const SDL_TouchFingerEvent& finger) {
    Size pixels = screenSize();
    // SDL gives fingers as fractions of the window: 0.5 on a frame 1600 pixels wide is 800.
    return {finger.x * pixels.width, finger.y * pixels.height};
}

}  // namespace

struct Application::Loop {
    Application& application;
    bool inBackground = false;

    void setInBackground(bool background) {
        // Minimizing and the system's own events can both report the same change; the application
        // hears of it once.
        if (background == inBackground) return;
        inBackground = background;
        if (background) {
            // Touches are cancelled before the application is told, as the end of a finger that is
            // down now may never arrive.
            Director::getInstance().getTouches().cancel();
            application.applicationDidEnterBackground();
        } else {
            application.applicationWillEnterForeground();
        }
    }

    void handle(const SDL_Event& event) {
        // Text input has the first look; what it takes goes no further.
        if (TextInput::handle(event)) return;
        switch (event.type) {
            case SDL_QUIT:
            case SDL_APP_TERMINATING:
                application.quit();
                break;
            case SDL_APP_WILLENTERBACKGROUND:
                setInBackground(true);
                break;
            case SDL_APP_DIDENTERFOREGROUND:
                setInBackground(false);
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) setInBackground(true);
                if (event.window.event == SDL_WINDOWEVENT_RESTORED) setInBackground(false);
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.button == SDL_BUTTON_LEFT)
                    tell(event.type == SDL_MOUSEBUTTONDOWN ? Phase::Began : Phase::Ended, kMouse,
                         mousePixel(event.button.windowID, event.button.x, event.button.y));
                break;
            case SDL_MOUSEMOTION:
                // Motion counts while the left button is held, as a finger that isn't down has no
                // touch to move.
                if (event.motion.state & SDL_BUTTON_LMASK)
                    tell(Phase::Moved, kMouse,
                         mousePixel(event.motion.windowID, event.motion.x, event.motion.y));
                break;
            case SDL_FINGERDOWN:
                tell(Phase::Began, event.tfinger.fingerId, fingerPixel(event.tfinger));
                break;
            case SDL_FINGERMOTION:
                tell(Phase::Moved, event.tfinger.fingerId, fingerPixel(event.tfinger));
                break;
            case SDL_FINGERUP:
                tell(Phase::Ended, event.tfinger.fingerId, fingerPixel(event.tfinger));
                break;
            default:
                break;
        }
    }
};

Application::Application() : mOlder(gApplication) {
    gApplication = this;
}

Application::~Application() {
    // If a newer application exists, it stays the current one.
    if (gApplication == this) gApplication = mOlder;
}

Application* Application::getInstance() {
    return gApplication;
}

int Application::run() {
    SDL_SetMainReady();
    // Each finger and each click is told once, as what it is.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // Leaves signals such as an interrupt to their usual handling; SDL would otherwise turn them
    // into a quit event.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    if (SDL_InitSubSystem(SDL_INIT_EVENTS) != 0) {
        logError("application", "no events: %s", SDL_GetError());
        return 1;
    }
    auto& director = Director::getInstance();
    if (!applicationDidFinishLaunching()) {
        director.end();
        return 1;
    }
    Loop loop{*this};
    uint64_t next = SDL_GetPerformanceCounter();
    while (!mQuits) {
        SDL_Event event;
        // The queue is emptied before the frame, so the frame sees all input that has come so far.
        while (SDL_PollEvent(&event))
            loop.handle(event);
        director.frame();
        // Looked at again so that an end asked for during the frame doesn't wait out the pause
        // below.
        if (mQuits) break;
        if (director.isStopped()) {
            // Sleeps up to 100 ms but wakes for an event. With null the event stays in the queue,
            // and the loop above picks it up.
            SDL_WaitEventTimeout(nullptr, 100);
            continue;
        }
        // A late frame doesn't hurry the ones after it.
        auto second = static_cast<double>(SDL_GetPerformanceFrequency());
        uint64_t now = SDL_GetPerformanceCounter();
        // `next` is a point in time, so rounding in the sleep doesn't add up. At 60 frames a
        // second, with the last one due at 100 ms and the work done at 105, the next is due at
        // 116.7 and the sleep is 11 ms. Done at 130 instead, `next` becomes 130 and there is no
        // sleep.
        next = std::max(next + static_cast<uint64_t>(director.getAnimationInterval() * second), now);
        if (next > now) SDL_Delay(static_cast<uint32_t>((next - now) * 1000 / second));
    }
    director.end();
    return 0;
}

}  // namespace engine
