/// Runs the show: the stack of scenes, the frame with its fixed order, the way to clock, timers and touches.
///
/// A frame is: input; actions; timers; functions posted to the main thread; the scene change, if one was
/// asked for; drawing; release of what nobody kept.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scheduler.h"

namespace engine {

class View;

/// How one scene gives way to the next: at once, or through a colour.
struct Fade {
    float seconds = 0;
    Rgb color{0, 0, 0};
};

class Director {
public:
    static Director& getInstance();

    // The stack of scenes. Calls apply to it in their order; the stage changes once, at its place in the
    // frame: only the scene on top at the end enters, and a scene that lost its place is destroyed.
    void runScene(Scene* scene) { replaceScene(scene); }
    void replaceScene(Scene* scene, Fade fade = {});
    void pushScene(Scene* scene);
    void popScene();  ///< the last scene stays
    void popToRootScene();
    /// The scene on the stage; the new one from the old one's end on. Null before the first.
    Scene* getRunningScene() const { return mRunning; }

    // The view: a window of the desktop, the screen of a phone, or memory.
    void setView(View* view);
    View* getView() const { return mView; }
    Size getWinSize() const;      ///< the design area, whatever the screen
    Size getVisibleSize() const;  ///< the part of it that the screen shows
    Vec2 getVisibleOrigin() const;

    Scheduler& getScheduler() { return mScheduler; }
    TouchDispatcher& getTouches() { return mTouches; }

    /// The whole game stands still, but it draws, takes touches and changes scenes.
    void pause() { mPaused = true; }
    void resume();
    bool isPaused() const { return mPaused; }

    /// No frames at all, as in the background. The first frame afterwards has a time step of 0.
    void stopAnimation() { mStopped = true; }
    void startAnimation();
    bool isStopped() const { return mStopped; }
    void setAnimationInterval(double seconds) { mInterval = seconds; }
    double getAnimationInterval() const { return mInterval; }

    /// One frame, as long as the clock says.
    void frame(bool draw = true);
    /// Draws the stage as it stands: the last part of a frame, or once more for a picture of it.
    void draw();
    /// Ends all scenes and lets go of the view: the end of the program, or of a test.
    void end();

    // Seen from above the middle of the design area; the plane z = 0 maps one to one.
    float getEyeHeight() const { return getWinSize().height * 0.8660254f; }
    Vec2 project(Vec2 point, float z) const;

private:
    enum class Fading { None, Out, In };

    Director() = default;
    void changeScene(float seconds);
    void switchStage();

    Scheduler mScheduler;
    TouchDispatcher mTouches;
    Own<View> mView;
    std::vector<Own<Scene>> mStack;
    Own<Scene> mRunning;
    Fade mFade;
    Fading mFading = Fading::None;
    float mFadeTime = 0;
    double mLastTime = -1;
    double mInterval = 1.0 / 50;
    bool mPaused = false;
    bool mStopped = false;
};

}  // namespace engine
