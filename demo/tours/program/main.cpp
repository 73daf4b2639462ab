// Plays the tours: as tests, for their pictures, with failing requests, against the clock, or in rounds.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "Uses.h"
#include "support/SanitizerOptions.h"

namespace {

// Printed whenever read() gives up, which is also how --help gets here: it fails like any unknown
// option. The size, minutes and seeds named in the text repeat the defaults in Options, so change
// both together.
constexpr char kUsage[] = R"(tours [OPTION]...
Plays the tours as tests.
  --only MODULE[.TOUR],…  only these
  --size 1280x720         the size of the screen
  --hand SEED             where taps land beside the middle of things (1)
  --jobs N                so many processes at once
  --pictures DIR          saves pictures of the screens, a folder for each module; with --faults and --restless,
                          pictures of the failures

One of these does something else with them:
  --list                  prints their names
  --faults                plays each tour again for each request that it sends and each way in which that can fail
    --command N           only this request
    --way WAY             only this way:
        refused, barred         the server refuses it once, or every time
        retried, cancelled      no answer; the player tries again, or doesn't
        pressed                 he gives up, and presses the same again, and what costs something, while the server
                                still hangs
        twice, empty, types,    the answer comes twice, without data, with data of the wrong types, or with
        ids                     unknown ids
        dropped, cut            the connection is lost before the answer, or before the tap that sends the request
        kicked                  somebody else logs in with the same account
        renewed                 the account is loaded anew before the tap that sends the request
        doubled                 the player double-clicks everything
        changed                 the account has changed, and the page is made anew, before a box over it is answered
  --timings               measures each screen, with a role that owns much
  --long-words            finds texts that don't fit when the server sends the longest ones
  --under-finger          finds what costs something and lies, a moment after a tap, where the finger was
  --rounds N              plays them N times in one process, and fails when its memory grows after the second time
  --restless              lets a player tap at random instead
    --minutes 60          so long, on the game's clock
    --seeds 1-36          once for each seed
)";

/// "7" or "1-36".
void readSeeds(const char* range, Options& options) {
    // A single number leaves last at 0, and the max below lifts it to first: "7" gives 7 to 7,
    // "1-36" gives 1 to 36. A reversed range such as "9-3" shrinks to its first seed, and text
    // without a number gives seed 1, so there is at least one seed to play.
    int first = 1, last = 0;
    std::sscanf(range, "%d-%d", &first, &last);
    options.firstSeed = first;
    options.lastSeed = std::max(first, last);
}

// Fills the options, and keeps the use and the --only list apart for main to act on. False for an
// unknown option, a missing value, or a size that can't be read or is below 1; what came before it
// has been stored by then.
bool read(int count, char** arguments, Options& options, std::string& use, std::string& only) {
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        if (name == "--list" || name == "--faults" || name == "--timings" || name == "--long-words" ||
            name == "--under-finger" || name == "--restless") {
            // Of several uses the last one counts.
            use = name;
            continue;
        }
        // From here on an option needs a value, so one at the very end fails, known or not.
        if (i + 1 == count) return false;
        // Steps over the value, so that the loop goes on with the next option. atoi gives 0 for
        // what is no number, which the lower bounds of rounds, minutes and jobs turn into 1.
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
    // The 0 keeps a driver that the environment already names.
    setenv("SDL_AUDIODRIVER", "none", 0);
    Options options;
    options.program = arguments[0];
    // hardware_concurrency() may give 0 when it can't tell; that and a single thread both end as
    // one job, 16 threads as eight.
    options.jobs = static_cast<int>(std::max(1u, std::thread::hardware_concurrency() / 2));
    std::string use, only;
    if (!read(count, arguments, options, use, only)) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    // The commas at both ends let only whole names match: --only shop,city.walk becomes
    // ",shop,city.walk,", where ",shop," is found but ",city," isn't.
    auto isNamed = [list = "," + only + ","](const std::string& name) {
        return list.find("," + name + ",") != list.npos;
    };
    for (const ListedTour::Entry& tour : ListedTour::all())
        if (only.empty() || isNamed(tour.module) || isNamed(fullName(tour))) options.tours.push_back(tour);
    // Rounds and the plain tests leave the use empty, so they keep the long tours too.
    if (!use.empty() && use != "--list" && use != "--under-finger")
        std::erase_if(options.tours, [](auto& tour) { return tour.isLong; });
    // Stable, so that the tours of one module stay in the order in which they were listed.
    std::ranges::stable_sort(options.tours, {}, &ListedTour::Entry::module);
    if (options.tours.empty()) {
        std::fprintf(stderr, "There is no tour \"%s\"; --list names them.\n", only.c_str());
        return 2;
    }
    // read() doesn't treat --rounds as a use, so it is asked for first and wins over a use given
    // beside it.
    if (options.rounds > 0) return playRounds(options);
    if (use == "--restless") return playRestless(options);
    if (use.empty()) return playTours(options);
    if (use == "--faults") return playFaults(options);
    if (use == "--timings") return playTimings(options);
    if (use == "--long-words") return playLongWords(options);
    if (use == "--under-finger") return playUnderFinger(options);
    // Just --list is left by now; main then ends without a return, which means 0.
    for (const ListedTour::Entry& tour : options.tours)
        std::puts(fullName(tour).c_str());
}
