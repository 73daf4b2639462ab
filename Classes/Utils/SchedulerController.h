/// Freezes everything that runs for a moment, as the battle does when a blow strikes home.
#pragma once

#include <vector>

#include "engine/scene/Scheduler.h"

class SchedulerController : public engine::Ref {
public:
    static SchedulerController* getInstance();

    /// Stops what runs now, the targets in the list excepted; what is made later runs. A further pause within
    /// the first one's time stops what came since, and starts the time anew for all of it.
    void pauseAllTargets(float seconds, const std::vector<engine::Ref*>& running = {});
    void resumeAllTargets(float);

private:
    SchedulerController() = default;

    engine::Scheduler::PausedTargets mPaused;
};
