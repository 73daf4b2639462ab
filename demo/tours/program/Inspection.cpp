#include "Inspection.h"

#include <cstdio>

#include "Runs.h"

int inspectTours(const Options& options,
                 const std::function<std::unique_ptr<Inspector>(Tour&, const std::string&)>& appoint) {
    bool allPassed = true;
    playRuns(
        options.tours.size(), options.jobs,
        [&](size_t index, std::string& report) {
            const auto tour = options.tours[index].create();
            const auto inspector = appoint(*tour, fullName(options.tours[index]));
            tour->setScreen(options.size);
            tour->setUse(inspector.get());
            try {
                tour->play();
            } catch (const Tour::Failure& failure) {
                report += "  ends early: " + std::string(failure.what()).substr(0, 300) + "\n";
            }
            tour->setUse(nullptr);
            for (const std::string& fault : inspector->faults)
                report += "  " + fault + "\n";
            return inspector->faults.empty();
        },
        [&](size_t index, const RunResult& result) {
            allPassed = allPassed && result.passed;
            std::printf("%s\n%s", fullName(options.tours[index]).c_str(), result.report.c_str());
            if (!result.passed && result.report.empty()) std::fputs(result.log.c_str(), stdout);
        });
    return allPassed ? 0 : 1;
}
