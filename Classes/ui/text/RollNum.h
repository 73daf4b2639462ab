/// One digit of a slot machine: a strip of digits that speeds up, slows down and stops on its number.
#pragma once

#include <functional>

#include "engine/ui/Panel.h"

namespace engine {
class Picture;
}

class RollNum : public engine::Panel {
public:
    static RollNum* create() { return engine::create<RollNum>(); }
    bool init() override;

    void setNumber(int number) { mNumber = number; }  ///< the digit to stop on, 0 to 9
    int getNumber() const { return mNumber; }
    void setRun(float delay);
    /// Slows down, and stops as soon as it may.
    void setStop();
    /// Measures the way to its digit; true when that is short enough to stop.
    bool setArrive();

    virtual bool getMoveUp() const { return mMoveUp; }
    virtual void setMoveUp(bool up) { mMoveUp = up; }
    /// Digits stop one after another: this one may only when it is its turn.
    virtual bool getCanNotify() const { return mCanNotify; }
    virtual void setCanNotify(bool can) { mCanNotify = can; }

    /// Called shortly after it has begun to stop: the next digit's turn.
    std::function<void(RollNum*)> onArrived;

private:
    enum class State { SpeedingUp, SlowingDown, Arriving };

    void updateNumber();
    void move(float way);

    engine::Picture* mStrips[2] = {};
    State mState = State::SpeedingUp;
    int mNumber = 0;
    float mSpeed = 0;  ///< points a frame
    float mRemaining = 0;
    bool mMoveUp = false;
    bool mCanNotify = false;
};
