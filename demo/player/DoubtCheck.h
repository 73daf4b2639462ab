/// Whether anything is taken from a player while the game doesn't know what he owns.
///
///     DoubtCheck check(*this);  // he has given up on an answer, and the server hangs
///     check.press("Btn_Buy");
///     control("resume");
///     check.compare();
#pragma once

#include <json/value.h>

#include <set>
#include <string>

#include "player/Tour.h"

class DoubtCheck {
public:
    explicit DoubtCheck(Tour& tour) : mTour(tour) {}

    /// Whatever covers it gets the finger. What isn't there, such as a question that hasn't come, is left out.
    void press(const std::string& thing);
    /// Something in sight that costs, and then whatever asks whether he means it. Each has its turn once; false when all
    /// have had it.
    bool pressNext();
    /// Once all is answered. Throws `Tour::Failure` when the server has him own anything else than before he pressed.
    void compare();

private:
    void tap(const engine::Node& thing);
    const engine::Node* findNext();

    Tour& mTour;
    Json::Value mBefore;
    std::set<std::string> mTried;
    std::string mPressed;
};
