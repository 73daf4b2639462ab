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
    /// `asker` is the `idOf` of what has set off the request that was lost.
    explicit DoubtCheck(Tour& tour, std::string asker = "") : mTour(tour), mAsker(std::move(asker)) {}
    /// By name and place: the page may be made anew.
    static std::string idOf(const engine::Node& thing);

    /// Whatever covers it gets the finger. What isn't there, such as a question that hasn't come, is left out.
    void press(const std::string& thing);
    /// The asker first, whatever it is, as anybody presses that again; then something in sight that costs. And then
    /// whatever asks whether he means it. Each has its turn once; false when all have had it.
    bool pressNext();
    /// Once all is answered. Throws `Tour::Failure` when the server has him own anything else than before he pressed.
    void compare();

private:
    void tap(const engine::Node& thing);
    const engine::Node* findNext();

    Tour& mTour;
    std::string mAsker;
    Json::Value mBefore;
    std::set<std::string> mTried;
    std::string mPressed;
};
