#include "modes/plunder/RobController.h"

#include "engine/scene/Director.h"
#include "modes/plunder/RobModel.h"

namespace {

constexpr const char* kTimer = "RobController::refreshCountDown";

engine::Scheduler& scheduler() {
    return engine::Director::getInstance().getScheduler();
}

}  // namespace

RobController::~RobController() {
    scheduler().unscheduleAll(this);
}

void RobController::startRestTimer(int seconds) {
    if (seconds < 0) return;
    mRestSeconds = seconds;
    scheduler().schedule(this, kTimer, [this](float) { refreshCountDown(); },
                         {.interval = 1, .delay = 0.1f, .realTime = true});
}

void RobController::refreshCountDown() {
    const int seconds = mRestSeconds;
    if (seconds < 1) {
        scheduler().unschedule(this, kTimer);
    } else {
        --mRestSeconds;
    }
    // Last: whoever hears it may start another countdown.
    RobModel::getInstance()->onCountDown(seconds);
}
