// The launch, and the way to the background and back.
#include <gtest/gtest.h>

#include "core/login/platform/AppDelegate.h"
#include "core/login/platform/Entry.h"
#include "core/login/screens/SceneLogo.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/sound/Audio.h"
#include "support/DemoFiles.h"

namespace {

// The director is one instance for the whole process, so a test that left it running would hand
// its scenes and view to the next. The destructor's body runs before the members go, so the
// director ends while game and files still exist.
class LaunchTest : public testing::Test {
protected:
    ~LaunchTest() override { director.end(); }

    DemoFiles files;
    engine::Director& director = engine::Director::getInstance();
    AppDelegate game;
};

TEST_F(LaunchTest, FitsTheStageToEveryScreen) {
    // The stage is 1280x720, and the expected sizes follow from the screen's proportions.
    // 2400x1080 is wider than the stage, so the full width stays and the height becomes 1280 *
    // 1080 / 2400 = 576. 1440x960 is narrower, so the full height stays and the width becomes 720
    // * 1.5 = 1080. Beyond these limits nothing more is cut off: 3840x1080 still shows 576, and
    // 1024x768 shows the whole stage.
    struct Case {
        engine::Size screen, visible;
    } cases[] = {
        {{1920, 1080}, {1280, 720}}, {{2400, 1080}, {1280, 576}},
        {{3840, 1080}, {1280, 576}},  // with bars at its sides
        {{1440, 960}, {1080, 720}},   // exactly 3:2 still fills the screen
        {{1024, 768}, {1280, 720}},
    };
    for (auto& [screen, visible] : cases) {
        auto* view = engine::View::createInMemory(screen);
        director.setView(view);
        ASSERT_TRUE(game.applicationDidFinishLaunching());
        EXPECT_EQ(director.getView(), view) << "it keeps the view that is there";
        EXPECT_EQ(director.getWinSize(), (engine::Size{1280, 720}));
        EXPECT_NEAR(director.getVisibleSize().width, visible.width, 0.01) << screen.width;
        EXPECT_NEAR(director.getVisibleSize().height, visible.height, 0.01) << screen.width;
    }
    // The scene is looked at only after a frame, because the launch alone does not make it the
    // running one.
    director.frame(false);
    EXPECT_NE(dynamic_cast<SceneLogo*>(director.getRunningScene()), nullptr);
}

TEST_F(LaunchTest, NothingMovesInTheBackground) {
    director.setView(engine::View::createInMemory({1280, 720}));
    ASSERT_TRUE(game.applicationDidFinishLaunching());
    engine::Audio::playMusic("Sound/music/login.mp3");
    ASSERT_TRUE(engine::Audio::isMusicPlaying());
    // No frame has run since the launch, so its scene is still waiting. The frame in the
    // background must not start it, and the first one after the return must.
    game.applicationDidEnterBackground();
    director.frame(false);
    EXPECT_EQ(director.getRunningScene(), nullptr);
    EXPECT_FALSE(engine::Audio::isMusicPlaying());
    game.applicationWillEnterForeground();
    director.frame(false);
    EXPECT_NE(director.getRunningScene(), nullptr);
    EXPECT_TRUE(engine::Audio::isMusicPlaying());
    engine::Audio::stopMusic();
}

TEST_F(LaunchTest, AResizedWindowShowsWhatItShowedBefore) {
    auto* view = engine::View::createInMemory({1280, 720});
    director.setView(view);
    ASSERT_TRUE(game.applicationDidFinishLaunching());
    // Unlike a launch on such a screen, a resize cuts nothing off. The stage keeps its scale of 1,
    // which leaves bars of (1600 - 1280) / 2 = 160 on both sides, so the window's point (160, 0)
    // is the stage's upper left corner, (0, 720).
    view->setFrameSize({1600, 720});
    EXPECT_NEAR(director.getVisibleSize().height, 720, 0.01);
    EXPECT_NEAR(view->toStage({160, 0}).x, 0, 0.01);
    EXPECT_NEAR(view->toStage({160, 0}).y, 720, 0.01);
}

TEST(EntryTest, TheLibraryBringsItsOwnApplication) {
    DemoFiles files;
    auto& director = engine::Director::getInstance();
    director.setView(engine::View::createInMemory({64, 36}));
    bool showedLogo = false;
    // lorvel_main returns only after quit, so the look at the scene has to come from inside its
    // loop. The flag's address serves as the key for unscheduleAll, which must run before the
    // captured locals go out of scope.
    director.getScheduler().schedule(&showedLogo, "look", [&](float) {
        showedLogo = dynamic_cast<SceneLogo*>(director.getRunningScene()) != nullptr;
        if (showedLogo) engine::Application::getInstance()->quit();
    });
    EXPECT_EQ(lorvel_main(0, nullptr), 0);
    director.getScheduler().unscheduleAll(&showedLogo);
    EXPECT_TRUE(showedLogo);
}

}  // namespace
