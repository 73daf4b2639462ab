// A tour with each of its commands failing in turn, in each way.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <set>
#include <sstream>

#include "Runs.h"
#include "Uses.h"
#include "core/login/screens/SceneLogin.h"
#include "engine/scene/Director.h"
#include "player/Sight.h"

namespace {

constexpr int kHeartbeat = 1;
constexpr size_t kRunsPerReport = 100;
constexpr int kAskedAtEveryReturn[] = {11015, 11011};
constexpr float kReplyPatience = 0.5f;  // after a fault some replies never come
constexpr char kTimeOutBox[] = "消息超时";

struct Way {
    const char* name;
    const char* ofServer;
    /// So many steps of the tour are still tried: what a bad reply has left behind may only hurt when it's used.
    int stepsAfter;
    const char* timeOutButton = nullptr;
};
constexpr Way kWays[] = {
    {"refused", "refused", 0},
    {"retried", "silent", 0, "Btn_OK"},
    {"cancelled", "silent", 0, "Btn_Cancel"},
    {"twice", "twice", 4},
    {"empty", "empty", 4},
    {"types", "types", 4},
    {"ids", "ids", 4},
    {"dropped", "dropped", 2},
    {"kicked", "kicked", 0},
};

struct Run {
    const ListedTour::Entry* tour;
    int command;
    const Way* way;
};

/// Counts what was sent before the tour's own steps: the way in is the login's to try.
class Clerk : public Tour::Use {
public:
    void onBegun(Tour& tour) override { sentBefore = tour.server().receivedCommands().size(); }
    size_t sentBefore = 0;
};

bool noteCommands(const ListedTour::Entry& entry, std::string& report) {
    Clerk clerk;
    const auto tour = entry.create();
    tour->setUse(&clerk);
    try {
        tour->play();
    } catch (const std::exception& failure) {
        report = failure.what();
        return false;
    }
    const std::vector<int> sent = tour->server().receivedCommands();
    for (size_t i = clerk.sentBefore; i < sent.size(); ++i)
        if (sent[i] != kHeartbeat) report += std::to_string(sent[i]) + " ";
    return true;
}

/// Has the command fail, and ends the tour soon after.
class Saboteur : public Tour::Use {
public:
    struct Enough {};

    explicit Saboteur(const Run& run) : mRun(run) {}

    void onBegun(Tour& tour) override {
        tour.server().control("fault?command=" + std::to_string(mRun.command) + "&way=" + mRun.way->ofServer);
    }
    void onWaiting(Tour& tour) override { look(tour); }
    void onStep(Tour& tour) override {
        look(tour);
        if (mMet && !mOver && ++mSteps > mRun.way->stepsAfter) throw Enough();
    }
    void onFrame(Tour& tour) override {
        if (++mFrames % 25 == 0) look(tour);
        if (mMet && !mOver && mRun.way->stepsAfter == 0) throw Enough();
        if (mMet && dynamic_cast<SceneLogin*>(engine::Director::getInstance().getRunningScene()))
            mSawLogin = true;
    }

    /// Throws what was unsound.
    void leadBack(Tour& tour) {
        look(tour);
        mOver = true;
        if (!mMet) throw Tour::Failure("the command wasn't sent this time");
        tour.setPatience(20);
        tour.liftFinger();
        if (mRun.way->timeOutButton) answerTimeOut(tour);
        // What was sent after the answer, or in its place, is still to be heard.
        tour.hearServer();
        tour.backToCity();
        if (mRun.way->name == std::string("kicked") && !mSawLogin)
            throw Tour::Failure("kicked, but in the city without a new login; seen in " + sight::describe());
        tour.player().rehearseDrawing();
    }

private:
    void look(Tour& tour) {
        if (mMet || tour.server().control("fault-met") != "true") return;
        mMet = true;
        tour.setPatience(3);
        tour.setReplyPatience(mRun.way->timeOutButton ? 0 : kReplyPatience);
    }

    void answerTimeOut(Tour& tour) {
        // The box goes with its scene, and never comes for a request that was sent again meanwhile.
        for (int seconds = 0; seconds < 25 && !tour.sees(kTimeOutBox); ++seconds)
            tour.pass(1);
        const bool asked = tour.sees(kTimeOutBox);
        if (asked) tour.press(mRun.way->timeOutButton + std::string("@") + kTimeOutBox);
        tour.setReplyPatience(kReplyPatience);
        if (asked) tour.release();
    }

    Run mRun;
    bool mMet = false, mOver = false, mSawLogin = false;
    int mSteps = 0, mFrames = 0;
};

bool play(const Run& run, const Options& options, std::string& report) {
    Saboteur saboteur(run);
    const auto tour = run.tour->create();
    tour->setUse(&saboteur);
    try {
        try {
            tour->play();
        } catch (const Saboteur::Enough&) {
        } catch (const Tour::Failure&) {
            // After the fault the tour may well not find what it expects.
        }
        saboteur.leadBack(*tour);
        return true;
    } catch (const std::exception& failure) {
        report = failure.what();
    }
    if (!options.pictures.empty() && tour->hasStarted()) {
        std::filesystem::create_directories(options.pictures);
        tour->player().savePicture(options.pictures + "/" + fullName(*run.tour) + "-" +
                                   std::to_string(run.command) + "-" + run.way->name + ".png");
    }
    return false;
}

std::string reasonOf(const RunResult& result) {
    constexpr size_t kLongest = 400;
    const size_t summary = result.log.find("SUMMARY: ");
    std::string reason = summary != result.log.npos ? result.log.substr(summary + 9)
                         : result.report.empty()    ? result.log
                                                    : result.report;
    reason.resize(std::min(reason.find('\n'), reason.size()));
    return reason.size() > kLongest ? reason.substr(0, reason.rfind(' ', kLongest)) + " …" : reason;
}

}  // namespace

int playFaults(const Options& options) {
    if (!options.way.empty() &&
        std::ranges::none_of(kWays, [&](auto& way) { return options.way == way.name; })) {
        std::fprintf(stderr, "There is no way \"%s\".\n", options.way.c_str());
        return 2;
    }
    std::vector<std::string> sent(options.tours.size());
    bool toursPass = true;
    playRuns(
        sent.size(), options.jobs,
        [&](size_t index, std::string& report) { return noteCommands(options.tours[index], report); },
        [&](size_t index, const RunResult& result) {
            if (result.sound) return void(sent[index] = result.report);
            toursPass = false;
            std::printf("%s fails without any fault: %s\n", fullName(options.tours[index]).c_str(),
                        reasonOf(result).c_str());
        });

    // Within a module, a command fails in the first tour that sends it. What the city asks at every return
    // fails in the first module alone.
    std::vector<Run> runs;
    std::set<std::pair<std::string, int>> taken;
    for (size_t i = 0; i < sent.size(); ++i) {
        std::istringstream commands(sent[i]);
        for (int command; commands >> command;) {
            if (options.command && command != options.command) continue;
            const bool isTheCitys = std::ranges::count(kAskedAtEveryReturn, command) > 0;
            if (!taken.emplace(isTheCitys ? "" : options.tours[i].module, command).second) continue;
            for (const Way& way : kWays)
                if (options.way.empty() || options.way == way.name)
                    runs.push_back({&options.tours[i], command, &way});
        }
    }

    size_t sound = 0, ended = 0;
    playRuns(
        runs.size(), options.jobs,
        [&](size_t index, std::string& report) { return play(runs[index], options, report); },
        [&](size_t index, const RunResult& result) {
            if (++ended % kRunsPerReport == 0) std::printf("%zu of %zu runs are over\n", ended, runs.size());
            if (result.sound) return void(++sound);
            const Run& run = runs[index];
            if (runs.size() == 1) std::printf("%s%s\n", result.log.c_str(), result.report.c_str());
            std::printf("%s, %d %s: %s\n    again: %s --faults --only %s --command %d --way %s\n",
                        fullName(*run.tour).c_str(), run.command, run.way->name, reasonOf(result).c_str(),
                        options.program.c_str(), fullName(*run.tour).c_str(), run.command, run.way->name);
        });
    std::printf("%zu of %zu runs sound\n", sound, runs.size());
    return toursPass && sound == runs.size() ? 0 : 1;
}
