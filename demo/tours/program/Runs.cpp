/*
 * Keeps up to `jobs` child processes busy, one for each index. The child leaves its report and its
 * error stream in two temporary files that it shares with the parent, and its verdict in the exit
 * code. When a child ends, the parent reads both files, hands them to `done` and has room for the
 * next one. So results come in the order in which the runs end, not by index.
 */
#include "Runs.h"

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <map>

namespace {

constexpr unsigned kLongestRun = 600;  // real seconds: a run that hangs is ended

struct Running {
    size_t index;
    std::FILE* report;
    std::FILE* log;
};

std::string readAndClose(std::FILE* file) {
    std::string text;
    // The position in the file is shared with the child, which left it behind what it wrote.
    std::rewind(file);
    for (int c; (c = std::fgetc(file)) != EOF;)
        text += static_cast<char>(c);
    std::fclose(file);
    return text;
}

}  // namespace

void showSignOfLife() {
    // Each call replaces the pending alarm and so grants another 600 seconds; when they run out,
    // SIGALRM ends the process.
    alarm(kLongestRun);
}

void playRuns(size_t count, int jobs, const std::function<bool(size_t, std::string&)>& play,
              const std::function<void(size_t, const RunResult&)>& done) {
    std::map<pid_t, Running> running;
    for (size_t next = 0; next < count || !running.empty();) {
        if (next < count && std::ssize(running) < jobs) {
            const Running run{next++, std::tmpfile(), std::tmpfile()};
            // What is still buffered would be copied into the child and written a second time when
            // it exits.
            std::fflush(nullptr);
            const pid_t child = run.report && run.log ? fork() : -1;
            if (child < 0) {
                std::perror("tours");
                std::exit(1);
            }
            if (child == 0) {
                // Otherwise the runs would play on after the parent was killed.
                prctl(PR_SET_PDEATHSIG, SIGKILL);
                showSignOfLife();
                dup2(fileno(run.log), STDERR_FILENO);
                std::string report;
                const bool passed = play(run.index, report);
                std::fputs(report.c_str(), run.report);
                std::fflush(run.report);
                std::exit(passed ? 0 : 1);  // and the leak check has its say
            }
            running.emplace(child, run);
            continue;
        }
        int status = 0;
        auto ended = running.extract(wait(&status));
        if (!ended) continue;
        RunResult result{status == 0, readAndClose(ended.mapped().report), readAndClose(ended.mapped().log)};
        if (WIFSIGNALED(status)) result.log += std::string("SUMMARY: ") + strsignal(WTERMSIG(status)) + "\n";
        done(ended.mapped().index, result);
    }
}
