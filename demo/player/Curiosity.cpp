/*
 * Rates controls by how little they have been used and by what they have led to. `use` counts a
 * use and remembers the control, and the following `see` credits it with whatever has newly come
 * into reach, so the two are called in turn.
 */
#include "player/Curiosity.h"

#include <algorithm>

namespace {

constexpr double kPerStep = 0.8;  // what is left of an appeal one control further away
constexpr double kDoubt = 0.15;   // for each use since a control last led there
constexpr int kUsesPerWeighing = 8;

}  // namespace

void Curiosity::see(const std::vector<std::string>& controls) {
    std::set<const Control*> inReach;
    for (const std::string& name : controls) {
        // A `std::map` leaves its entries where they are when it grows, so the pointers kept in
        // `mInReach`, `mLast` and `leadsTo` stay valid.
        const Control* control = &mControls[name];
        inReach.insert(control);
        if (mLast && !mInReach.contains(control)) mLast->leadsTo[control] = mLast->uses;
    }
    mInReach = std::move(inReach);
    if (mLast) weigh(*mLast);
}

void Curiosity::use(const std::string& control) {
    mLast = &mControls[control];
    ++mLast->uses;
    weigh(*mLast);
    // Appeal moves back one control per weighing, so now and then the whole map is weighed, not
    // just the last control.
    if (++mUses % kUsesPerWeighing != 0) return;
    for (auto& [name, each] : mControls)
        weigh(each);
}

double Curiosity::getAppeal(const std::string& control) const {
    const auto known = mControls.find(control);
    return known == mControls.end() ? 1 : known->second.appeal;
}

void Curiosity::weigh(Control& control) {
    control.appeal = 1.0 / (1 + control.uses);
    // The best prospect counts. After 3 uses a control has 0.25 by itself; if it led to an untried
    // one at its first use, it gets 1 * 0.8 / (1 + 0.15 * 2), about 0.62.
    for (const auto& [next, atUse] : control.leadsTo)
        control.appeal =
            std::max(control.appeal, next->appeal * kPerStep / (1 + kDoubt * (control.uses - atUse)));
}
