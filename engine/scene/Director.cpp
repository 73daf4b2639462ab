/*
 * Keeps a stack of scenes and makes the top one the running scene, at most once per frame. The
 * stack calls only edit mStack and mFade; changeScene() later compares the top with mRunning,
 * darkens the stage for the first half of a fade, lets switchStage() swap the scenes and brightens
 * the stage in the second half. mFading and mFadeTime carry the fade from frame to frame, and
 * draw() turns them into a coloured sheet over the scene.
 */
#include "engine/scene/Director.h"

#include "engine/base/Clock.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/View.h"

namespace engine {

Director& Director::getInstance() {
    // Never destroyed: singletons of the game unschedule their timers while the program ends.
    static Director* director = new Director;
    return *director;
}

// --- scenes

void Director::replaceScene(Scene* scene, Fade fade) {
    if (!scene) return;
    // Only the top gives way, so scenes below it stay; on an empty stack this is a plain push.
    if (!mStack.empty()) mStack.pop_back();
    mStack.push_back(scene);
    mFade = fade;
}

void Director::pushScene(Scene* scene) {
    if (!scene) return;
    mStack.push_back(scene);
    mFade = {};
}

void Director::popScene() {
    if (mStack.size() < 2) return;
    mStack.pop_back();
    mFade = {};
}

void Director::popToRootScene() {
    if (mStack.size() < 2) return;
    mStack.resize(1);
    mFade = {};
}

void Director::changeScene(float seconds) {
    if (mFading == Fading::In) {
        mFadeTime += seconds;
        if (mFadeTime >= mFade.seconds / 2) {
            mFading = Fading::None;
            if (mRunning) mRunning->finishTransition();
        }
    }
    if (mStack.empty() || mStack.back() == mRunning) {
        // The change was taken back before the stage had gone dark.
        if (mFading == Fading::Out) mFading = Fading::None;
        return;
    }
    // With a fade of 1 second the old scene darkens for 0.5 seconds, then the stage switches and
    // the new scene brightens for 0.5. Without a running scene there is nothing to darken, so the
    // switch is immediate.
    if (mRunning && mFade.seconds > 0) {
        if (mFading != Fading::Out) {
            mFading = Fading::Out;
            mFadeTime = 0;
            return;
        }
        mFadeTime += seconds;
        if (mFadeTime < mFade.seconds / 2) return;
    }
    switchStage();
}

void Director::switchStage() {
    bool fades = mRunning && mFade.seconds > 0;
    Own<Scene> old = mRunning;
    if (old) {
        old->leaveStage();
        // A scene that is still lower in the stack keeps its timers and actions for its return.
        if (std::find(mStack.begin(), mStack.end(), old) == mStack.end()) old->endTimersAndActions();
    }
    mRunning = mStack.back();
    old.reset();  // only now: there is a running scene for whatever its end sets off
    mFading = fades ? Fading::In : Fading::None;
    mFadeTime = 0;
    // Held by a local owner, so the scene outlives its own enterStage() whatever its handlers do
    // to the stack.
    Own<Scene> entering = mRunning;
    entering->enterStage();
    if (!fades) entering->finishTransition();
}

// --- the view

void Director::setView(View* view) {
    mView = view;
}

Size Director::getWinSize() const {
    return mView ? mView->getDesignSize() : Size{1280, 720};
}

Size Director::getVisibleSize() const {
    if (!mView) return getWinSize();
    Rect area = mView->getVisibleArea();
    return {area.width, area.height};
}

Vec2 Director::getVisibleOrigin() const {
    if (!mView) return {};
    Rect area = mView->getVisibleArea();
    return {area.x, area.y};
}

Vec2 Director::project(Vec2 point, float z) const {
    if (z == 0) return point;
    Vec2 middle = getWinSize().middle();
    float eye = getEyeHeight();
    // Distances from the middle grow as the plane nears the eye: at half the eye height they
    // double. The lower bound of 1 keeps the divisor positive for points level with the eye or
    // behind it.
    return middle + (point - middle) * (eye / std::max(1.0f, eye - z));
}

// --- the frame

void Director::resume() {
    if (!mPaused) return;
    mPaused = false;
    // A negative time makes frame() count 0 seconds for its next step.
    mLastTime = -1;
}

void Director::startAnimation() {
    mStopped = false;
    mLastTime = -1;
}

void Director::frame(bool drawing) {
    if (mStopped) return;
    double now = Clock::seconds();
    auto seconds = static_cast<float>(mLastTime < 0 ? 0 : now - mLastTime);
    mLastTime = now;

    mScheduler.beginFrame();
    // A scene that a finger has just left takes no more taps: a second one would leave it once more.
    mTouches.dispatch(mRunning, [this] {
        return mFading != Fading::None || (!mStack.empty() && mStack.back() != mRunning);
    });
    // A pause holds back only the two ticks; changeScene() still gets the seconds, so a fade runs
    // on.
    if (!mPaused) {
        mScheduler.tick(seconds, true);
        mScheduler.tick(seconds, false);
    }
    mScheduler.runPosted();
    changeScene(seconds);
    if (drawing) draw();
    releaseLeftovers();
}

void Director::draw() {
    if (!mView || !mRunning) return;
    float dark = 0;
    if (mFading != Fading::None) {
        float part = std::min(1.0f, mFadeTime / (mFade.seconds / 2));
        dark = mFading == Fading::Out ? part : 1 - part;
    }
    Renderer& renderer = mView->beginDrawing();
    mRunning->visit(renderer, {}, {});
    if (dark > 0) {
        Size size = getWinSize();
        auto opacity = static_cast<uint8_t>(dark * 255);
        renderer.drawPicture({}, {0, 0, size.width, size.height}, {},
                             {mFade.color.r, mFade.color.g, mFade.color.b, opacity});
    }
    mView->endDrawing();
}

void Director::end() {
    if (mRunning) mRunning->leaveStage();
    mRunning.reset();
    for (auto& scene : mStack)
        scene->endTimersAndActions();
    mStack.clear();
    mTouches = {};
    mFading = Fading::None;
    mPaused = mStopped = false;
    mLastTime = -1;
    mScheduler.setTimeScale(1);
    releaseLeftovers();
    // The view goes last, so that handlers of the ending scenes can still ask for the design size.
    mView.reset();
}

}  // namespace engine
