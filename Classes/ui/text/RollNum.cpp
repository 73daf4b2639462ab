/*
 * Rolls a column of digits through a clipped window and brings it to rest on a number. Two copies
 * of one picture follow each other endlessly. setRun starts a timer that calls updateNumber, which
 * speeds up until setStop is called, then slows down, waits for the digit to come near and covers
 * the rest exactly. onArrived is called through a second timer.
 */
#include "ui/text/RollNum.h"

#include "engine/ui/Picture.h"

namespace {

const std::string kTurn = "RollNum::updateNumber";
const std::string kNotify = "RollNum::onArrived";

constexpr float kDigitHeight = 130;
constexpr float kTopSpeed = 40;
constexpr float kStopSpeed = 15;
constexpr float kSlowest = 7.5f;
constexpr float kSpeedStep = 0.25f;

}  // namespace

bool RollNum::init() {
    setContentSize({95, kDigitHeight});
    setClippingEnabled(true);
    for (auto& strip : mStrips) {
        strip = engine::Picture::create("Image/Icon/global/img_number2.png");
        strip->setAnchorPoint({0, 0});
        addChild(strip);
    }
    mStrips[1]->setPositionY(mStrips[0]->getContentSize().height);
    return true;
}

void RollNum::setRun(float delay) {
    mState = State::SpeedingUp;
    mSpeed = 0;
    // Drops a notice still pending from the last stop, which would otherwise arrive during the new
    // run.
    unschedule(kNotify);
    schedule(kTurn, [this](float) { updateNumber(); }, {.delay = delay});
}

void RollNum::setStop() {
    // One that has come to rest turns on to its new digit.
    if (mState == State::Arriving) schedule(kTurn, [this](float) { updateNumber(); });
    // Stopping right after the start would leave hardly any speed, and the strip would take very
    // long to reach its digit.
    mSpeed = std::max(mSpeed, kSlowest);
    mState = State::SlowingDown;
}

// Works out how far the strip still has to roll in its direction, and tells whether that is at
// most two digits. Rolling up with strips of 1300, number 3 lies at 390: from 500 there are 110
// left, which will do, while from 300 it is -90 + 1300 = 1210, so it rolls on.
bool RollNum::setArrive() {
    float height = mStrips[0]->getContentSize().height;
    float target = static_cast<float>(mNumber) * kDigitHeight;
    for (auto* strip : mStrips) {
        // The strip that fills the window's lower edge tells where it stands.
        float place = -strip->getPositionY();
        if (place < 0) continue;
        mRemaining = mMoveUp ? place - target : target - place;
        if (mRemaining < 0) mRemaining += height;
    }
    return mRemaining <= 2 * kDigitHeight;
}

void RollNum::updateNumber() {
    if (mState == State::SpeedingUp) {
        mSpeed = std::min(mSpeed + kSpeedStep, kTopSpeed);
    } else if (mState == State::SlowingDown) {
        if (mSpeed > kStopSpeed) {
            mSpeed -= kSpeedStep;
        } else if (setArrive() && mCanNotify) {
            mState = State::Arriving;
            scheduleOnce(
                kNotify,
                [this](float) {
                    // Calls a copy, so the callback may replace onArrived while it runs.
                    if (auto notify = onArrived) notify(this);
                },
                0.15f);
            return;
        }
    } else {
        // The last step is cut to what is left: at speed 10 with 25 to go the steps are 10, 10 and
        // 5. The timer is removed before that last step, but the move below still takes place.
        mSpeed = std::min(mSpeed, mRemaining);
        mRemaining -= mSpeed;
        if (mRemaining <= 0) unschedule(kTurn);
    }
    move(mMoveUp ? mSpeed : -mSpeed);
}

void RollNum::move(float way) {
    float height = mStrips[0]->getContentSize().height;
    for (auto* strip : mStrips)
        strip->setPositionY(strip->getPositionY() + way);
    // One that has left the window queues up behind the other.
    for (int i = 0; i < 2; ++i) {
        // Placed relative to the other strip, they stay exactly one height apart. Rolling up by 10
        // with a height of 1300, strips at 1295 and -5 reach 1305 and 5, and the first goes to
        // -1295.
        float other = mStrips[1 - i]->getPositionY();
        if (mMoveUp && mStrips[i]->getPositionY() >= height) mStrips[i]->setPositionY(other - height);
        if (!mMoveUp && mStrips[i]->getPositionY() <= -height) mStrips[i]->setPositionY(other + height);
    }
}
