// The demo's armatures: every file can be read and has its pictures; one shows what screens do with them.
#include <filesystem>

#include "engine/anim/Armature.h"
#include "engine/input/TouchListener.h"
#include "engine/system/Files.h"
#include "support/DemoFiles.h"
#include "support/WidgetFixture.h"

using namespace engine;

namespace {

// Walks through the demo's Image folder and loads what it finds through the same cache as the
// game, with the assets as the one search path.
class ArmaturesTest : public WidgetFixture {
protected:
    const std::string assets = DemoFiles::assets();
    ArmaturesTest() { Files::setSearchPaths({assets}); }
};

TEST_F(ArmaturesTest, AllCanBeReadAndHaveTheirPictures) {
    namespace fs = std::filesystem;
    int count = 0;
    for (const auto& file : fs::recursive_directory_iterator(assets + "Image")) {
        std::string path = fs::relative(file.path(), assets);
        // Layouts have the same ending, so the first bytes of the content decide what is an
        // armature. Paths are relative to the assets, as the search path expects them.
        if (!path.ends_with(".ExportJson") || !Files::read(path)->starts_with("{\"armature\"")) continue;
        ++count;
        ArmatureData* data = ArmatureCache::load(path);
        ASSERT_NE(data, nullptr) << path;
        EXPECT_EQ(data->name, file.path().stem()) << path;
        for (auto& bone : data->bones)
            for (auto& picture : bone.pictures)
                EXPECT_TRUE(Files::exists(picture)) << path << ": " << picture;
    }
    // Without this the test would pass if the walk found nothing.
    EXPECT_GT(count, 50);
}

}  // namespace
