// What each pictured screen of a tour costs the main thread, with a crowded role.
#include <algorithm>
#include <cstdio>
#include <utility>

#include "Runs.h"
#include "Uses.h"

namespace {

// The aims, in milliseconds.
constexpr double kFirstAim = 100, kAgainAim = 20, kSteadyAim = 1;
constexpr int kSteadyFrames = 21;

struct Screen {
    std::string name;
    double opening, steady;
    int drawCalls;
};

/// Every frame is drawn, but for the driver's part. A screen's opening is what the frames since the last finger
/// took beyond as many steady ones.
class Stopwatch : public Tour::Use {
public:
    std::vector<Screen> screens;

    bool wantsCrowd() const override { return true; }
    void onFinger(Tour& tour) override {
        mFrames.clear();
        mBusyBefore = tour.player().getBusyTime();
    }
    void onFrame(Tour& tour) override {
        mDrawCalls = tour.player().rehearseDrawing();
        const double busy = tour.player().getBusyTime();
        if (busy >= mBusyBefore) mFrames.push_back((busy - mBusyBefore) * 1000);  // a restart counts anew
        mBusyBefore = busy;
    }
    void onBegun(Tour& tour) override { onFinger(tour); }

    void onPicture(Tour& tour, const std::string& name) override {
        const std::vector<double> opening = std::exchange(mFrames, {});
        tour.pass(kSteadyFrames * Player::kFrame);
        std::ranges::sort(mFrames);
        Screen screen{name, 0, mFrames[mFrames.size() / 2], mDrawCalls};
        for (double frame : opening)
            if (frame > 2 * screen.steady) screen.opening += frame - screen.steady;
        screens.push_back(screen);
        mFrames.clear();
    }

private:
    std::vector<double> mFrames;
    double mBusyBefore = 0;
    int mDrawCalls = 0;
};

/// "Again" is the tour's second play in one process, on a new server. A tour that the crowded role can't
/// play to its end is told of, but is no failure.
bool measure(const ListedTour::Entry& entry, const Options& options, std::string& report) {
    Stopwatch first, again;
    std::string failed;
    bool sound = true;
    for (Stopwatch* watch : {&first, &again}) {
        const auto tour = entry.create();
        tour->setScreen(options.size);
        tour->setUse(watch);
        try {
            tour->play();
        } catch (const Tour::Failure& failure) {
            const std::string what = failure.what();
            failed = fullName(entry) + " ends early: " + what.substr(0, what.find("; seen in")) + "\n";
        } catch (const std::exception& failure) {
            failed = fullName(entry) + " ends early: " + failure.what() + "\n";
            sound = false;
        }
    }
    for (size_t i = 0; i < std::min(first.screens.size(), again.screens.size()); ++i) {
        const Screen &a = first.screens[i], &b = again.screens[i];
        const bool slow = a.opening > kFirstAim || b.opening > kAgainAim || b.steady > kSteadyAim;
        char line[200];
        std::snprintf(line, sizeof line, "%-44s %9.1f %9.1f %9.2f %10d%s\n",
                      (fullName(entry) + " " + a.name).c_str(), a.opening, b.opening, b.steady, b.drawCalls,
                      slow ? "  over the aim" : "");
        report += line;
    }
    report += failed;
    return sound;
}

}  // namespace

int playTimings(const Options& options) {
#ifndef NDEBUG
    std::puts("This build isn't optimised: only the draw calls and the proportions count.");
#endif
    std::printf("%-44s %9s %9s %9s %10s\n", "screen", "first ms", "again ms", "steady ms", "draw calls");
    bool allSound = true;
    playRuns(
        options.tours.size(), options.jobs,
        [&](size_t index, std::string& report) { return measure(options.tours[index], options, report); },
        [&](size_t index, const RunResult& result) {
            allSound = allSound && result.sound;
            std::printf("%s%s", result.report.c_str(), result.sound ? "" : result.log.c_str());
            if (result.log.find("passed over: ") != std::string::npos)
                std::printf("%s saw other things than it expects, and went on\n",
                            fullName(options.tours[index]).c_str());
        });
    return allSound ? 0 : 1;
}
