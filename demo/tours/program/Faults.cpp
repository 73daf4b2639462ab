// A tour with each of its commands failing in turn, in each way; and whole, with something that it shouldn't notice: before
// each step that sends the line is cut, or the account loaded anew; each tap is a double click; the page below a box is
// made anew. Back in the city, what the player reads there must be true, and so must the page on which he has waited in
// vain.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <optional>
#include <set>
#include <sstream>
#include <thread>

#include "Runs.h"
#include "Uses.h"
#include "core/login/screens/SceneLogin.h"
#include "core/net/LoginCommand.h"
#include "core/net/Requests.h"
#include "core/net/SocketCommunicator.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"
#include "maincity/MainCityLoadingScene.h"
#include "player/AccountCheck.h"
#include "player/DoubtCheck.h"
#include "player/PageCheck.h"
#include "player/Sight.h"

namespace {

constexpr int kHeartbeat = 1;
constexpr size_t kRunsPerReport = 100;
constexpr int kAskedAtEveryReturn[] = {10024, 11015, 11011};
constexpr float kReplyPatience = 0.5f;  // after most faults some replies never come
constexpr float kFullPatience = 10;
constexpr char kTimeOutBox[] = "消息超时";
/// Without these nobody comes into the city: a server that bars them relents after a while.
constexpr int kNeededForTheCity[] = {11000, 98001, 10005, 12001, 14001};

struct Way {
    const char* name;
    const char* ofServer;
    /// So many steps of the tour are still tried: what a bad reply has left behind may only hurt when it's used.
    int stepsAfter;
    const char* timeOutButton = nullptr;
    bool isReadable = true;  ///< else the game can't know what the player owns
};
constexpr Way kWays[] = {
    {"refused", "refused", 0},
    {"barred", "barred", 0},
    {"retried", "silent", 0, "Btn_OK"},
    {"cancelled", "silent", 0, "Btn_Cancel"},
    {"pressed", "silent", 0, "Btn_Cancel"},
    {"twice", "twice", 4},
    {"empty", "empty", 4, nullptr, false},
    {"types", "types", 4, nullptr, false},
    {"ids", "ids", 4, nullptr, false},
    {"dropped", "dropped", 2},
    {"kicked", "kicked", 0},
};
// Of the whole tour.
constexpr Way kDisturbances[] = {
    {"cut", nullptr, 0}, {"renewed", nullptr, 0}, {"changed", nullptr, 0}, {"doubled", nullptr, 0}};

struct Run {
    const ListedTour::Entry* tour;
    const Way* way;
    int command = 0;
    std::set<int> steps{};  ///< before which it's disturbed
};

/// Tells what each step of the tour sends. The way in is the login's to try.
class Clerk : public Tour::Use {
public:
    void onBegun(Tour& tour) override { onStep(tour); }
    void onStep(Tour& tour) override { mSentBefore.push_back(tour.server().receivedCommands().size()); }

    std::string report(Tour& tour) const {
        std::ostringstream text;
        const std::vector<int> sent = tour.server().receivedCommands();
        for (size_t i = mSentBefore.empty() ? 0 : mSentBefore.front(); i < sent.size(); ++i)
            if (sent[i] != kHeartbeat)
                text << sent[i] << ' ' << std::ranges::upper_bound(mSentBefore, i) - mSentBefore.begin() - 1
                     << ' ';
        return text.str();
    }

private:
    std::vector<size_t> mSentBefore;  // for each step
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
    report = clerk.report(*tour);
    return true;
}

/// Lets the game hear of it, without taking its time.
void letHear(Tour& tour, const std::function<bool()>& hasHeard) {
    for (int i = 0; i < 2000 && !hasHeard(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        tour.player().frameWithoutTime();
    }
}

/// Whether what the last finger has set off gets its answers, a login on a new line among them. A request that is
/// lost with its line waits for the player's word.
bool comesToRest(Tour& tour) {
    constexpr int kFramesToAsk = 5;
    const auto rests = [&tour] {
        return !SocketCommunicator::getInstance()->isWaiting() && !tour.sees("LayerWaiting");
    };
    int frames = 0;
    letHear(tour, [&] { return ++frames > kFramesToAsk && rests(); });
    return rests();
}

/// Cuts the line or has the account loaded anew before steps that send something. The tour shouldn't notice.
class Disturber : public Tour::Use {
public:
    explicit Disturber(const Run& run) : mSteps(run.steps), mWay(run.way->name) {}

    void onBegun(Tour& tour) override {
        tour.setDoubleClicking(mWay == "doubled");
        onStep(tour);
    }
    void onStep(Tour& tour) override {
        auto* connection = SocketCommunicator::getInstance();
        if (mWay == "doubled" || !mSteps.contains(mStep++) || !comesToRest(tour)) return;
        if (mWay == "cut") {
            tour.server().control("drop");
            letHear(tour, [=] { return !connection->isOpen(); });
        } else {
            connection->renewAccount(false);
            tour.player().frameWithoutTime();
            letHear(tour, [=] { return !connection->isRenewalDue() && !connection->isWaiting(); });
        }
    }

private:
    const std::set<int>& mSteps;
    const std::string_view mWay;
    int mStep = 0;
};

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
        const auto holders = engine::Director::getInstance().getTouches().getHolders();
        if (!mMet && !holders.empty()) mLastPressed = DoubtCheck::idOf(*holders.front().node);
        if (++mFrames % 25 == 0) look(tour);
        if (mMet && !mOver && mRun.way->stepsAfter == 0) throw Enough();
        if (mMet && dynamic_cast<SceneLogin*>(engine::Director::getInstance().getRunningScene()))
            mSawLogin = true;
    }

    /// Throws when anything went wrong.
    void leadBack(Tour& tour) {
        look(tour);
        mOver = true;
        if (!mMet) throw Tour::Failure("the command wasn't sent this time");
        tour.setPatience(20);
        tour.liftFinger();
        if (isCalled("pressed"))
            pressOn(tour);
        else if (mRun.way->timeOutButton && answerTimeOut(tour))
            mPages.emplace(tour);
        if (isCalled("kicked")) expectSilence(tour);
        if (isCalled("barred") && std::ranges::count(kNeededForTheCity, mRun.command)) {
            tour.pass(30);
            tour.server().control("fault?command=0&way=refused");
        }
        // What was sent after the answer, or in its place, is still to be heard.
        tour.hearServer();
        tour.backToCity();
        if (isCalled("kicked") && !mSawLogin)
            throw Tour::Failure("kicked, but in the city without a new login; seen in " + sight::describe());
        tour.player().rehearseDrawing();
    }

    /// The pages on which the player has answered the time-out's box.
    std::optional<PageCheck>& getPages() { return mPages; }

private:
    bool isCalled(std::string_view way) const { return mRun.way->name == way; }

    void look(Tour& tour) {
        if (mMet || tour.server().control("fault-met") != "true") return;
        mMet = true;
        tour.setPatience(3);
        tour.setReplyPatience(mRun.way->timeOutButton ? 0 : kReplyPatience);
    }

    static bool isAsked(Tour& tour) {
        // The box goes with its scene, and never comes for a request that was sent again meanwhile.
        for (int seconds = 0; seconds < 25 && !tour.sees(kTimeOutBox); ++seconds)
            tour.pass(1);
        return tour.sees(kTimeOutBox);
    }

    /// Whether he was asked at all.
    bool answerTimeOut(Tour& tour) {
        const bool asked = isAsked(tour);
        if (asked) tour.press(mRun.way->timeOutButton + std::string("@") + kTimeOutBox);
        tour.setReplyPatience(kFullPatience);
        if (asked) tour.release();
        return asked;
    }

    /// He gives up, and presses while the server hangs what he had pressed before, and then what costs something there:
    /// one thing, and when all is well again and another answer is lost, the next.
    void pressOn(Tour& tour) {
        constexpr int kMostThings = 6;
        DoubtCheck check(tour, mLastPressed);
        for (int things = 0; things < kMostThings && isAsked(tour); ++things) {
            tour.server().control("stall");
            tour.tap(mRun.way->timeOutButton + std::string("@") + kTimeOutBox);
            // Who has no role yet owns nothing.
            const bool pressed = MainCityLoadingScene::hasData() && check.pressNext();
            tour.server().control("resume");
            tour.setReplyPatience(kFullPatience);
            if (!pressed) return;
            check.compare();
            tour.control("stall");
            sendRequest(kItemList);
        }
        tour.control("resume");
    }

    /// For a minute on the screen that he was thrown out of.
    void expectSilence(Tour& tour) {
        letHear(tour, [] { return SocketCommunicator::getInstance()->isLockedOut(); });
        const size_t before = tour.server().receivedCommands().size();
        for (int i = 0; i < 120; ++i) {
            engine::Clock::step(0.5);
            tour.player().frameWithoutTime();
        }
        tour.hearServer();
        const std::vector<int> sent = tour.server().receivedCommands();
        if (sent.size() > before)
            throw Tour::Failure("logged in elsewhere, but it sent " + std::to_string(sent[before]));
    }

    const Run& mRun;
    bool mMet = false, mOver = false, mSawLogin = false;
    int mSteps = 0, mFrames = 0;
    std::string mLastPressed;  // before it was met
    std::optional<PageCheck> mPages;
};

bool play(const Run& run, const Options& options, std::string& report) {
    if (run.way->name == std::string_view("changed")) return answerBoxes(*run.tour, report);
    Saboteur saboteur(run);
    Disturber disturber(run);
    const bool disturbs = run.command == 0;
    const auto tour = run.tour->create();
    tour->setUse(disturbs ? static_cast<Tour::Use*>(&disturber) : &saboteur);
    try {
        try {
            tour->play();
        } catch (const Saboteur::Enough&) {
        } catch (const Tour::Failure&) {
            // After another fault the tour may well not find what it expects.
            if (disturbs) throw;
        }
        if (disturbs)
            tour->backToCity();
        else
            saboteur.leadBack(*tour);
        if (run.way->isReadable) checkAccount(*tour);
        if (saboteur.getPages()) saboteur.getPages()->compare();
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

/// Within a module, a command fails in the first tour that sends it. What the city asks at every return fails in
/// the first module alone.
std::vector<Run> planRuns(const Options& options, const std::vector<std::string>& reports) {
    std::vector<Run> runs;
    std::set<std::pair<std::string, int>> taken;
    for (size_t i = 0; i < reports.size(); ++i) {
        const ListedTour::Entry& tour = options.tours[i];
        std::set<int> steps;
        std::istringstream sent(reports[i]);
        for (int command, step; sent >> command >> step;) {
            if (options.command && command != options.command) continue;
            steps.insert(step);
            const bool isTheCitys = std::ranges::count(kAskedAtEveryReturn, command) > 0;
            if (!taken.emplace(isTheCitys ? "" : tour.module, command).second) continue;
            for (const Way& way : kWays)
                if (options.way.empty() || options.way == way.name) runs.push_back({&tour, &way, command});
        }
        for (const Way& way : kDisturbances)
            if (!steps.empty() && (options.way.empty() || options.way == way.name))
                runs.push_back({&tour, &way, 0, steps});
    }
    return runs;
}

/// In words, and how to play it again.
std::string describe(const Run& run, const Options& options) {
    const std::string tour = fullName(*run.tour);
    const std::string command = run.command ? std::to_string(run.command) + " " : "";
    return tour + ", " + command + run.way->name + "\n    again: " + options.program + " --faults --only " +
           tour + (run.command ? " --command " + command : " ") + "--way " + run.way->name;
}

}  // namespace

int playFaults(const Options& options) {
    const auto start = std::chrono::steady_clock::now();
    const auto isChosen = [&](const Way& way) { return options.way == way.name; };
    if (!options.way.empty() && std::ranges::none_of(kWays, isChosen) &&
        std::ranges::none_of(kDisturbances, isChosen)) {
        std::fprintf(stderr, "There is no way \"%s\".\n", options.way.c_str());
        return 2;
    }
    std::vector<std::string> reports(options.tours.size());
    bool toursPass = true;
    playRuns(
        reports.size(), options.jobs,
        [&](size_t index, std::string& report) { return noteCommands(options.tours[index], report); },
        [&](size_t index, const RunResult& result) {
            if (result.passed) return void(reports[index] = result.report);
            toursPass = false;
            std::printf("%s fails without any fault: %s\n", fullName(options.tours[index]).c_str(),
                        reasonOf(result).c_str());
        });

    const std::vector<Run> runs = planRuns(options, reports);
    size_t passed = 0, ended = 0;
    playRuns(
        runs.size(), options.jobs,
        [&](size_t index, std::string& report) { return play(runs[index], options, report); },
        [&](size_t index, const RunResult& result) {
            if (++ended % kRunsPerReport == 0) std::printf("%zu of %zu runs are over\n", ended, runs.size());
            if (result.passed) return void(++passed);
            if (runs.size() == 1) std::printf("%s%s\n", result.log.c_str(), result.report.c_str());
            std::printf("%s\n    %s\n", describe(runs[index], options).c_str(), reasonOf(result).c_str());
        });
    const auto minutes =
        std::chrono::duration<double, std::ratio<60>>(std::chrono::steady_clock::now() - start);
    std::printf("%zu of %zu runs passed, in %.0f minutes\n", passed, runs.size(), minutes.count());
    return toursPass && passed == runs.size() ? 0 : 1;
}
