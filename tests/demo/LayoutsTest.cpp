// Every layout of the demo can be read without a complaint, and all its pictures are there.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/Log.h"
#include "engine/system/Files.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/Widget.h"
#include "support/DemoFiles.h"

namespace fs = std::filesystem;

// Loads the layouts one by one while a log sink gathers what the engine prints, so a mistake that
// doesn't make the load fail still fails the test at the end.
TEST(LayoutsTest, AreWithoutMistakes) {
    DemoFiles files;
    std::string complaints;
    engine::setLogSink([&](const std::string& line) { complaints += line + "\n"; });

    int count = 0;
    for (const auto& file : fs::recursive_directory_iterator(files.assets() + "Image")) {
        std::string path = fs::relative(file.path(), files.assets()).string();
        if (!path.ends_with(".ExportJson")) continue;
        // Armatures share the ending and are told by their first bytes.
        if (engine::Files::read(path)->starts_with("{\"armature\"")) continue;
        EXPECT_NE(engine::LayoutReader::load(path), nullptr) << path;
        ++count;
    }
    // The sink refers to a local string, so it has to be taken out before the test returns.
    engine::setLogSink({});
    engine::LayoutReader::destroyInstance();
    engine::releaseLeftovers();
    EXPECT_GT(count, 5);
    EXPECT_EQ(complaints, "");
}
