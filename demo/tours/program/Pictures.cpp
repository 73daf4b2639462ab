// A tour as a test, and for its pictures.
#include <cstdio>
#include <filesystem>

#include "Runs.h"
#include "Uses.h"
#include "player/AccountCheck.h"

namespace fs = std::filesystem;

namespace {

/// Saves "module/tour-01-name.png".
class Photographer : public Tour::Use {
public:
    Photographer(const fs::path& folder, const ListedTour::Entry& entry, std::string& report)
        : mFolder(folder / entry.module), mPrefix(entry.name + "-"), mReport(report) {
        std::error_code ignored;
        fs::create_directories(mFolder, ignored);
        // Those of an earlier run may have other numbers.
        for (auto& old : fs::directory_iterator(mFolder, ignored))
            if (old.path().filename().string().starts_with(mPrefix) && old.path().extension() == ".png")
                fs::remove(old, ignored);
    }

    void onPicture(Tour& tour, const std::string& name) override {
        if (!save(tour, name)) throw Tour::Failure("the picture \"" + name + "\" can't be saved");
    }

    bool save(Tour& tour, const std::string& name) {
        ++mCount;
        const std::string number = (mCount < 10 ? "0" : "") + std::to_string(mCount);
        const std::string file = mFolder / (mPrefix + number + "-" + name + ".png");
        if (!tour.hasStarted() || !tour.player().savePicture(file)) return false;
        mReport += file + "\n";
        return true;
    }

private:
    fs::path mFolder;
    std::string mPrefix;
    std::string& mReport;
    int mCount = 0;
};

bool play(const ListedTour::Entry& entry, const Options& options, std::string& report) {
    std::optional<Photographer> photographer;
    const auto tour = entry.create();
    tour->setScreen(options.size);
    if (!options.pictures.empty()) tour->setUse(&photographer.emplace(options.pictures, entry, report));
    std::vector<std::string> complaints;
    try {
        tour->play();
        if (tour->isInCity()) checkAccount(*tour);
    } catch (const std::exception& failure) {
        complaints.push_back(failure.what());
        if (photographer) photographer->save(*tour, "instead");
    }
    for (const std::string& complaint : tour->getComplaints())
        complaints.push_back(complaint);
    for (const std::string& complaint : complaints)
        report += "  " + complaint + "\n";
    return complaints.empty();
}

}  // namespace

int playTours(const Options& options) {
    size_t passed = 0;
    playRuns(
        options.tours.size(), options.jobs,
        [&](size_t index, std::string& report) { return play(options.tours[index], options, report); },
        [&](size_t index, const RunResult& result) {
            passed += result.passed;
            std::printf("%s %s\n%s%s", fullName(options.tours[index]).c_str(),
                        result.passed ? "passed" : "FAILED", result.report.c_str(),
                        result.passed ? "" : result.log.c_str());
        });
    std::printf("%zu of %zu tours passed\n", passed, options.tours.size());
    return passed == options.tours.size() ? 0 : 1;
}
