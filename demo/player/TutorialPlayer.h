/// A newcomer who taps only where the tutorial points, if not with the steadiest hand, and makes sure that it points
/// at the right thing.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "player/Tour.h"

class TutorialPlayer {
public:
    explicit TutorialPlayer(Tour& tour) : mTour(tour) {}

    /// From the logo to the prologue, as a new role.
    void createRole(bool female = false);
    /// Waits for the next thing that the tutorial shows, and names it: an overlay by its layout, a story by its
    /// armature, a line by its words. A battle's result is tapped away meanwhile.
    std::string awaitStep();
    /// Does what the step on the screen asks: an overlay is first swiped across, and then tapped somewhere in its
    /// light. Fails when its middle doesn't lie on its widget, or the swipe moves that.
    void obey();
    /// Obeys up to the step that has these words in its name, and that one too. `onStep` sees each step first.
    void followUntil(const std::string& last,
                     const std::function<void(const std::string&)>& onStep = nullptr);

    static constexpr char kLastLine[] = "后会有期";

private:
    void swipeAcross(const std::string& overlay, const engine::Node& area);

    Tour& mTour;
    int mTaps = 0;
};
