/*
 * Pauses every target of the engine's scheduler, keeps the list of them in mPaused and sets a
 * timer of its own that resumes them.
 */
#include "Utils/SchedulerController.h"

#include <utility>

#include "engine/scene/Director.h"

namespace {

const std::string kResume = "SchedulerController::resumeAllTargets";

engine::Scheduler& scheduler() {
    return engine::Director::getInstance().getScheduler();
}

}  // namespace

SchedulerController* SchedulerController::getInstance() {
    static auto* controller = new SchedulerController;
    return controller;
}

void SchedulerController::pauseAllTargets(float seconds, const std::vector<engine::Ref*>& running) {
    auto stopped = scheduler().pauseAllTargets();
    // Added to the list, not put in its place: targets from an earlier pause would otherwise never
    // resume.
    mPaused.insert(mPaused.end(), stopped.begin(), stopped.end());
    // Its own timer, still waiting from an earlier pause, was stopped with the rest.
    scheduler().resumeTarget(this);
    scheduler().scheduleOnce(
        this, kResume, [this](float late) { resumeAllTargets(late); }, seconds);
    // These were stopped with the rest a moment ago, and are let go again at once.
    for (engine::Ref* target : running)
        if (target) scheduler().resumeTarget(target);
}

void SchedulerController::resumeAllTargets(float) {
    // The list is emptied before anything resumes, so a later pause starts with a fresh one.
    scheduler().resumeTargets(std::exchange(mPaused, {}));
}
