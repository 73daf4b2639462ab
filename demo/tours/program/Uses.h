/// The uses of the tours. Each gives the program's exit code.
#pragma once

#include <string>
#include <vector>

#include "player/Tour.h"

struct Options {
    std::vector<ListedTour::Entry> tours;
    std::string program;
    std::string pictures;
    engine::Size size{1280, 720};
    int jobs = 2;
    int command = 0;  ///< of the faults; 0 = each
    std::string way;
};

inline std::string fullName(const ListedTour::Entry& tour) {
    return tour.module + "." + tour.name;
}

/// As a test, and for their pictures when there is a folder for them.
int playTours(const Options& options);
int playFaults(const Options& options);
int playTimings(const Options& options);
