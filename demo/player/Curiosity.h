/// What makes a random player get everywhere: he prefers the controls that he has hardly tried, and those that
/// have led him to such.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

class Curiosity {
public:
    /// These are in reach now; the one that he used last has led to those that weren't before.
    void see(const std::vector<std::string>& controls);
    void use(const std::string& control);
    /// What he sees next is no control's doing.
    void loseThread() { mLast = nullptr; }
    /// Above 0, and at most 1 for one that he has never tried.
    double getAppeal(const std::string& control) const;

private:
    struct Control {
        int uses = 0;
        double appeal = 1;
        std::map<const Control*, int> leadsTo;  ///< and at which of its uses it did last
    };

    static void weigh(Control& control);

    std::map<std::string, Control> mControls;
    std::set<const Control*> mInReach;
    Control* mLast = nullptr;
    int mUses = 0;
};
