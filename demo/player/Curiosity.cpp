#include "player/Curiosity.h"

#include <algorithm>

namespace {

constexpr double kPerStep = 0.75;  // what is left of an appeal one control further away
constexpr double kHabit = 0.04;    // ends the pull of what was seen once and never comes again

}  // namespace

void Curiosity::see(const std::vector<std::string>& controls) {
    std::set<const Control*> inReach;
    for (const std::string& name : controls) {
        const Control* control = &mControls[name];
        inReach.insert(control);
        if (mLast && !mInReach.contains(control)) mLast->leadsTo.insert(control);
    }
    mInReach = std::move(inReach);
}

void Curiosity::use(const std::string& control) {
    mLast = &mControls[control];
    ++mLast->uses;
    weighAll();
}

double Curiosity::getAppeal(const std::string& control) const {
    const auto known = mControls.find(control);
    return known == mControls.end() ? 1 : known->second.appeal;
}

void Curiosity::weighAll() {
    for (auto& [name, control] : mControls) {
        double beyond = 0;
        for (const Control* next : control.leadsTo)
            beyond = std::max(beyond, next->appeal);
        control.appeal = std::max(1.0 / (1 + control.uses), beyond * kPerStep / (1 + kHabit * control.uses));
    }
}
