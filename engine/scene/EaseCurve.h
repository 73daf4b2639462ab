/// The courses that eases give to an action, or to the way between two keys of an armature.
#pragma once

#include <string>

namespace engine {

class EaseCurve {
public:
    /// A straight line.
    EaseCurve() = default;

    static EaseCurve sineIn();
    static EaseCurve sineOut();
    static EaseCurve sineInOut();
    static EaseCurve backIn();  ///< these swing out beyond their ends
    static EaseCurve backOut();
    static EaseCurve backInOut();
    static EaseCurve in(float rate);
    static EaseCurve out(float rate);
    static EaseCurve inOut(float rate);
    /// Stays at the start until the end.
    static EaseCurve step();
    /// By what files call it: "line", "step", "sine in", "back out", "in", "in-out" and so on, the last ones
    /// with a rate of 2. False when there is no such curve.
    static bool find(const std::string& name, EaseCurve& curve);

    /// Where the course is when this part of the time is over. Beyond 0 and 1 it is straight.
    float at(float part) const { return mBend && part > 0 && part < 1 ? mBend(part, mRate) : part; }

private:
    using Bend = float (*)(float part, float rate);
    EaseCurve(Bend bend, float rate) : mBend(bend), mRate(rate) {}

    Bend mBend = nullptr;
    float mRate = 0;
};

}  // namespace engine
