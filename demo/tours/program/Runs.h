/// Plays runs side by side, each in a process of its own: one that crashes takes no other along.
#pragma once

#include <functional>
#include <string>

struct RunResult {
    bool passed = false;
    std::string report;  ///< what the run had to say
    std::string log;     ///< its error stream, with what a sanitizer said
};

/// A run is ended when it hangs. One that is long by design says now and then that it doesn't.
void showSignOfLife();

/// `play` runs in the new process, adds to the report and tells whether all went well; `done` hears of it here.
void playRuns(size_t count, int jobs, const std::function<bool(size_t index, std::string& report)>& play,
              const std::function<void(size_t index, const RunResult& result)>& done);
