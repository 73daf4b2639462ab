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
    int firstSeed = 1, lastSeed = 36;  ///< of the restless player
    int minutes = 60;
    int rounds = 0;
};

inline std::string fullName(const ListedTour::Entry& tour) {
    return tour.module + "." + tour.name;
}

/// As a test, and for their pictures when there is a folder for them.
int playTours(const Options& options);
int playFaults(const Options& options);
/// One of the faults: each box that the tour answers, after the account has changed and the page below was made anew. A
/// question goes with the page that asks; what stays does what it says.
bool answerBoxes(const ListedTour::Entry& tour, std::string& report);
int playTimings(const Options& options);
/// With the longest names and texts that a server may send: tells which ones leave their place.
int playLongWords(const Options& options);
/// Tells what costs something and lies, a moment after a tap, where the finger was.
int playUnderFinger(const Options& options);
int playRounds(const Options& options);
/// Follows no tour, but plays on their stage.
int playRestless(const Options& options);
