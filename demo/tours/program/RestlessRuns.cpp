// The restless player in the seasoned role's game, from one seed after another. Every third one has a network that
// neither lags nor breaks. In the end, what he reads in the city must be true.
#include <cstdio>
#include <filesystem>
#include <set>
#include <sstream>

#include "Runs.h"
#include "Uses.h"
#include "player/AccountCheck.h"
#include "player/Restless.h"
#include "ui/Screens.h"

namespace {

constexpr size_t kDeedsTold = 25;
constexpr char kDeedMark[] = "> ";

void startAsOneOf(Tour& tour, int seed) {
    // Some screens are only for those who lack something.
    if (seed % 4 == 2)
        tour.start({"guildless"});
    else if (seed % 4 == 3)
        tour.start({"set?gold=300&coin=20000&power=20&energy=4&vipLevel=1", "limited?round=2"});
    else
        tour.start();
}

/// The report has a line for each screen seen, each command that the server knows, and each one sent.
bool play(int seed, const Options& options, std::string& report) {
    Tour tour;
    tour.setScreen(options.size);
    std::vector<std::string> complaints;
    try {
        startAsOneOf(tour, seed);
        Restless restless(tour, seed, [](const std::string& deed) {
            std::fprintf(stderr, "%s%s\n", kDeedMark, deed.c_str());
            showSignOfLife();
        });
        if (seed % 3 == 0) restless.steadyNetwork();
        restless.play(static_cast<float>(options.minutes) * 60);
        for (const std::string& screen : restless.getScreens())
            report += "screen " + screen + "\n";
        // The game notices another day when the player comes into the city, not while he stands there.
        Screens::enterCity();
        tour.pass(1);
        tour.backToCity();
        checkAccount(tour);
    } catch (const Tour::Failure& failure) {
        complaints.push_back(failure.what());
        if (!options.pictures.empty()) {
            std::filesystem::create_directories(options.pictures);
            tour.player().savePicture(options.pictures + "/restless-" + std::to_string(seed) + ".png");
        }
    }
    const Json::Value known = tour.server().ask("commands");
    for (const Json::Value& command : known)
        report += "known " + command.asString() + "\n";
    for (int command : tour.server().receivedCommands())
        report += "sent " + std::to_string(command) + "\n";
    for (const std::string& complaint : tour.getComplaints())
        complaints.push_back(complaint);
    for (const std::string& complaint : std::set(complaints.begin(), complaints.end()))
        std::fprintf(stderr, "%s\n", complaint.c_str());
    return complaints.empty();
}

/// From the last few deeds on.
std::string endOf(const std::string& log) {
    size_t start = log.size();
    for (size_t deeds = 0; deeds < kDeedsTold && start != log.npos && start > 0; ++deeds)
        start = log.rfind(std::string("\n") + kDeedMark, start - 1);
    return start == log.npos ? log : log.substr(start + (start < log.size()));
}

std::string join(const std::set<std::string>& words) {
    std::string all;
    for (const std::string& word : words)
        all += " " + word;
    return all;
}

}  // namespace

int playRestless(const Options& options) {
    const size_t count = options.lastSeed - options.firstSeed + 1;
    auto seedOf = [&](size_t index) { return options.firstSeed + static_cast<int>(index); };
    std::map<std::string, std::set<std::string>> reached;
    size_t passed = 0;
    playRuns(
        count, options.jobs,
        [&](size_t index, std::string& report) { return play(seedOf(index), options, report); },
        [&](size_t index, const RunResult& result) {
            std::istringstream lines(result.report);
            for (std::string kind, name; lines >> kind >> std::ws && std::getline(lines, name);)
                reached[kind].insert(name);
            passed += result.passed;
            std::printf("seed %d %s\n", seedOf(index), result.passed ? "passed" : "FAILED");
            if (result.passed) return;
            std::printf("%s    again: %s --restless --seeds %d --minutes %d\n", endOf(result.log).c_str(),
                        options.program.c_str(), seedOf(index), options.minutes);
        });

    std::set<std::string> unsent = reached["known"];
    std::erase_if(unsent, [&](auto& command) { return reached["sent"].contains(command); });
    std::printf("%zu screens seen:%s\n", reached["screen"].size(), join(reached["screen"]).c_str());
    std::printf("%zu of the server's %zu commands sent; not:%s\n", reached["known"].size() - unsent.size(),
                reached["known"].size(), join(unsent).c_str());
    std::printf("%zu of %zu seeds passed, %d minutes each\n", passed, count, options.minutes);
    return passed == count ? 0 : 1;
}
