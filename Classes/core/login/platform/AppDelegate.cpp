#include "core/login/platform/AppDelegate.h"

#include "core/login/screens/SceneLogo.h"
#include "core/net/SocketCommunicator.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/sound/Audio.h"

namespace {

constexpr engine::Size kDesignSize{1280, 720};
/// Screens that are less wide than this see the whole design area with borders; wider ones are filled.
constexpr float kWideScreen = 1.5f;
/// On a wider one the cropping would reach the close buttons.
constexpr float kWidestScreen = 20.0f / 9;
constexpr double kFrameTime = 0.02;

void fitStage(engine::View& view) {
    const engine::Size screen = view.getFrameSize();
    const bool wide = screen.width / screen.height >= kWideScreen;
    view.setDesignResolution(kDesignSize, wide ? engine::FitPolicy::NoBorder : engine::FitPolicy::ShowAll,
                             kWidestScreen);
}

}  // namespace

bool AppDelegate::applicationDidFinishLaunching() {
    auto& director = engine::Director::getInstance();
    if (!director.getView()) director.setView(engine::View::create("My Game"));
    if (!director.getView()) return false;

    fitStage(*director.getView());
    director.setAnimationInterval(kFrameTime);
    director.runScene(SceneLogo::create());
    // It is there from the start, but connects only when the player has chosen a server.
    SocketCommunicator::getInstance();
    return true;
}

void AppDelegate::applicationDidEnterBackground() {
    engine::Director::getInstance().stopAnimation();
    engine::Audio::pauseMusic();
    engine::Audio::pauseEffects();
}

void AppDelegate::applicationWillEnterForeground() {
    engine::Director::getInstance().startAnimation();
    engine::Audio::resumeMusic();
    engine::Audio::resumeEffects();
}
