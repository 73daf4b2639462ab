// All tours again and again in one process: what is left behind mustn't grow.
#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>

#include "Uses.h"
#include "engine/base/Log.h"
#include "engine/draw/Texture.h"

namespace {

// Each round up to this one replaces the baseline, so with one or two rounds the last figures
// equal it and no growth can be found.
constexpr int kSettledRound = 2;  // by then the caches are filled
/// What lives is the same, but not how it is spread over the pages.
constexpr double kMemoryLeeway = 1.03;

// The figures after one round; the heap's are printed but not judged.
struct Remains {
    int objects, textures;
    size_t textureBytes, heapBytes, residentBytes;
};

// Trimming comes first so that freed heap pages go back to the system and don't count as resident.
// The second figure in statm is the resident size in pages, hence the multiplication; hblkhd adds
// the big blocks that malloc maps on their own, which uordblks leaves out.
Remains measure() {
    malloc_trim(0);
    size_t pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    const auto heap = mallinfo2();
    return {engine::Ref::getLivingCount(), engine::TextureCache::getCount(),
            engine::TextureCache::getLivingBytes(), heap.uordblks + heap.hblkhd,
            residentPages * sysconf(_SC_PAGESIZE)};
}

// Each play gets a new tour. A failure is printed and added to the sum of the failures, and the
// other tours still play.
bool play(const ListedTour::Entry& entry, const Options& options) {
    const auto tour = entry.create();
    tour->setScreen(options.size);
    engine::setLogSink([](const std::string&) {});  // the log of so many plays would drown the figures
    try {
        tour->play();
        return true;
    } catch (const Tour::Failure& failure) {
        std::printf("%s FAILED: %s\n", fullName(entry).c_str(), failure.what());
        return false;
    }
}

}  // namespace

int playRounds(const Options& options) {
    std::printf("%5s %9s %9s %12s %12s %12s\n", "round", "objects", "textures", "textures KB", "heap KB",
                "resident KB");
    Remains settled{}, last{};
    int failures = 0;
    for (int round = 1; round <= options.rounds; ++round) {
        for (const ListedTour::Entry& entry : options.tours)
            failures += !play(entry, options);
        last = measure();
        if (round <= kSettledRound) settled = last;
        std::printf("%5d %9d %9d %12zu %12zu %12zu\n", round, last.objects, last.textures,
                    last.textureBytes >> 10, last.heapBytes >> 10, last.residentBytes >> 10);
        std::fflush(stdout);
    }
    // Objects and textures may not grow at all, resident memory by up to 3%: from 100 MB, 102
    // passes and 104 doesn't.
    const std::pair<const char*, bool> growths[] = {
        {"The living objects have", last.objects > settled.objects},
        {"The textures have", last.textures > settled.textures || last.textureBytes > settled.textureBytes},
        {"The resident memory has", last.residentBytes > settled.residentBytes * kMemoryLeeway},
    };
    for (auto [what, hasGrown] : growths) {
        if (hasGrown) std::printf("%s grown since round %d; --only narrows it down.\n", what, kSettledRound);
        failures += hasGrown;
    }
    return failures == 0 ? 0 : 1;
}
