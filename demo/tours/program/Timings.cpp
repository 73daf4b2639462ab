// What each pictured screen of a tour costs the main thread, with a crowded role.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <sstream>
#include <utility>

#include "Runs.h"
#include "Uses.h"
#include "engine/draw/Decoders.h"
#include "engine/ui/TableView.h"
#include "player/Sight.h"

namespace {

// The aims, in milliseconds.
constexpr double kFirstAim = 100, kAgainAim = 20, kSteadyAim = 1;
constexpr int kSteadyFrames = 21;
/// What comes more than half a second later, such as the rest of a battle, doesn't belong to the same opening.
constexpr size_t kOpeningFrames = 25;

struct Screen {
    std::string name;
    double opening, steady;
    int drawCalls, listed;
};

/// The places in the longest list with reused rows that is on the stage.
int longestList() {
    long most = 0;
    for (engine::Node* node : sight::everything()) {
        if (!dynamic_cast<engine::TableCell*>(node)) continue;
        const float rows = node->getParent()->getContentSize().height / node->getContentSize().height;
        most = std::max(most, std::lround(rows) * std::ssize(node->getChildren()));
    }
    return static_cast<int>(most);
}

/// How much longer than steady frames the slowest stretch of these takes, in ms.
double openingOf(const std::vector<double>& frames, double steady) {
    const auto beyond = [&](size_t i) { return frames[i] > 2 * steady ? frames[i] - steady : 0; };
    double most = 0, sum = 0;
    for (size_t i = 0; i < frames.size(); ++i) {
        sum += beyond(i) - (i >= kOpeningFrames ? beyond(i - kOpeningFrames) : 0);
        most = std::max(most, sum);
    }
    return most;
}

/// Measures every frame, drawing included but for the driver's part. A screen's opening time is that of the slowest
/// tap since the picture before.
class Stopwatch : public Tour::Use {
public:
    std::vector<Screen> screens;

    bool wantsCrowd() const override { return true; }
    void onFinger(Tour& tour) override {
        mSteps.emplace_back();
        mBusyBefore = tour.player().getBusyTime();
    }
    void onFrame(Tour& tour) override {
        mDrawCalls = tour.player().rehearseDrawing();
        const double busy = tour.player().getBusyTime();
        if (busy >= mBusyBefore)
            mSteps.back().push_back((busy - mBusyBefore) * 1000);  // a restart counts anew
        mBusyBefore = busy;
        // In real time the next frame wouldn't come at once.
        engine::Decoders::getInstance().waitUntilIdle(std::chrono::duration<double>(Player::kFrame));
    }
    void onBegun(Tour& tour) override {
        tour.player().rehearseDrawing();  // the way into the city wasn't drawn; the login's tour times it
        onFinger(tour);
    }

    void onPicture(Tour& tour, const std::string& name) override {
        const auto steps = std::exchange(mSteps, {{}});
        tour.pass(kSteadyFrames * Player::kFrame);
        std::vector<double> still = std::exchange(mSteps.back(), {});
        std::ranges::sort(still);
        Screen screen{name, 0, still[still.size() / 2], mDrawCalls, longestList()};
        for (const auto& frames : steps)
            screen.opening = std::max(screen.opening, openingOf(frames, screen.steady));
        screens.push_back(screen);
    }

private:
    std::vector<std::vector<double>> mSteps;  // the frames from each finger to the next
    double mBusyBefore = 0;
    int mDrawCalls = 0;
};

/// "Again" is the tour's second play in one process, on a new server. False for a tour that the crowded role
/// can't play to its end.
bool measure(const ListedTour::Entry& entry, const Options& options, std::string& report) {
    Stopwatch first, again;
    std::string failed;
    for (Stopwatch* watch : {&first, &again}) {
        const auto tour = entry.create();
        tour->setScreen(options.size);
        tour->setUse(watch);
        try {
            tour->play();
        } catch (const std::exception& failure) {
            failed = fullName(entry) + " ends early: " + failure.what() + "\n";
        }
    }
    for (size_t i = 0; i < std::min(first.screens.size(), again.screens.size()); ++i) {
        const Screen &a = first.screens[i], &b = again.screens[i];
        const bool slow = a.opening > kFirstAim || b.opening > kAgainAim || b.steady > kSteadyAim;
        char line[200];
        std::snprintf(line, sizeof line, "%-44s %9.1f %9.1f %9.2f %10d %7d%s\n",
                      (fullName(entry) + " " + a.name).c_str(), a.opening, b.opening, b.steady, b.drawCalls,
                      b.listed, slow ? "  over the aim" : "");
        report += line;
    }
    report += failed;
    return failed.empty();
}

/// A tour expects the numbers of the seasoned role; whoever reads the timings should know what else it saw.
void tellPassedOver(const std::string& log) {
    std::istringstream lines(log);
    std::vector<std::string> told;
    for (std::string line; std::getline(lines, line);) {
        line = line.substr(0, line.find("; seen in"));
        if (!line.starts_with("passed over: ") || std::ranges::count(told, line)) continue;
        std::printf("    %s\n", told.emplace_back(line).c_str());
    }
}

}  // namespace

int playTimings(const Options& options) {
#ifndef NDEBUG
    std::puts("This build isn't optimised: only the draw calls and the proportions count.");
#endif
    std::printf("%-44s %9s %9s %9s %10s %7s\n", "screen", "first ms", "again ms", "steady ms", "draw calls",
                "listed");
    bool allPassed = true;
    playRuns(
        options.tours.size(), options.jobs,
        [&](size_t index, std::string& report) { return measure(options.tours[index], options, report); },
        [&](size_t, const RunResult& result) {
            allPassed = allPassed && result.passed;
            std::fputs(result.report.c_str(), stdout);
            tellPassedOver(result.log);
            if (!result.passed && result.report.empty()) std::fputs(result.log.c_str(), stdout);
        });
    return allPassed ? 0 : 1;
}
