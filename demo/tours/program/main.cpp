// Plays the tours: as tests, for their pictures, with failing requests, against the clock, or in rounds.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "Uses.h"
#include "support/SanitizerOptions.h"

namespace {

constexpr char kUsage[] =
    "tours [--only MODULE[.TOUR],…] [--size 1280x720] [--hand SEED] [--jobs N] [--pictures DIR]\n"
    "      [--list | --faults | --timings | --long-words | --rounds N | --restless]\n"
    "  plays the tours as tests\n"
    "  --hand       with fingers that land and slip otherwise\n"
    "  --pictures   and saves their pictures, a folder a module; with --faults, where unsound runs ended\n"
    "  --list       only names them\n"
    "  --faults     with each command failing in each way; or only with --command N, or only --way refused,\n"
    "               barred (refused every time), retried, cancelled (after a time-out), twice, empty, "
    "types,\n"
    "               ids, dropped, cut (just before the tap) or kicked (logged in elsewhere)\n"
    "  --timings    tells what each pictured screen costs, with a crowded role\n"
    "  --long-words tells which texts leave their place when the server sends the longest ones\n"
    "  --rounds N   so many times in one process; objects, textures and memory mustn't grow after the "
    "second\n"
    "  --restless   in their place a player who taps at random, for --minutes 60 of the game from each of "
    "the\n"
    "               --seeds 1-36; with --pictures, where he found no way back to the city\n";

/// "7" or "1-36".
void readSeeds(const char* range, Options& options) {
    int first = 1, last = 0;
    std::sscanf(range, "%d-%d", &first, &last);
    options.firstSeed = first;
    options.lastSeed = std::max(first, last);
}

bool read(int count, char** arguments, Options& options, std::string& use, std::string& only) {
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        if (name == "--list" || name == "--faults" || name == "--timings" || name == "--long-words" ||
            name == "--restless") {
            use = name;
            continue;
        }
        if (i + 1 == count) return false;
        const char* value = arguments[++i];
        if (name == "--only")
            only = value;
        else if (name == "--pictures")
            options.pictures = value;
        else if (name == "--command")
            options.command = std::atoi(value);
        else if (name == "--hand")
            Tour::setHand(static_cast<unsigned>(std::atoi(value)));
        else if (name == "--way")
            options.way = value;
        else if (name == "--rounds")
            options.rounds = std::max(1, std::atoi(value));
        else if (name == "--minutes")
            options.minutes = std::max(1, std::atoi(value));
        else if (name == "--seeds")
            readSeeds(value, options);
        else if (name == "--jobs")
            options.jobs = std::max(1, std::atoi(value));
        else if (name != "--size" ||
                 std::sscanf(value, "%fx%f", &options.size.width, &options.size.height) != 2 ||
                 options.size.width < 1 || options.size.height < 1)
            return false;
    }
    return true;
}

}  // namespace

int main(int count, char** arguments) {
    setenv("SDL_AUDIODRIVER", "none", 0);
    Options options;
    options.program = arguments[0];
    options.jobs = static_cast<int>(std::max(1u, std::thread::hardware_concurrency() / 2));
    std::string use, only;
    if (!read(count, arguments, options, use, only)) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    auto isNamed = [list = "," + only + ","](const std::string& name) {
        return list.find("," + name + ",") != list.npos;
    };
    for (const ListedTour::Entry& tour : ListedTour::all())
        if (only.empty() || isNamed(tour.module) || isNamed(fullName(tour))) options.tours.push_back(tour);
    if (!use.empty() && use != "--list") std::erase_if(options.tours, [](auto& tour) { return tour.isLong; });
    std::ranges::stable_sort(options.tours, {}, &ListedTour::Entry::module);
    if (options.tours.empty()) {
        std::fprintf(stderr, "There is no tour \"%s\"; --list names them.\n", only.c_str());
        return 2;
    }
    if (options.rounds > 0) return playRounds(options);
    if (use == "--restless") return playRestless(options);
    if (use.empty()) return playTours(options);
    if (use == "--faults") return playFaults(options);
    if (use == "--timings") return playTimings(options);
    if (use == "--long-words") return playLongWords(options);
    for (const ListedTour::Entry& tour : options.tours)
        std::puts(fullName(tour).c_str());
}
