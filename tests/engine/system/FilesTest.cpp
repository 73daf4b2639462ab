// Files and settings, also from several threads at once.
#include "engine/system/Files.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Log.h"
#include "engine/system/Settings.h"
#include "support/TempFolder.h"

using namespace engine;

namespace {

class FilesTest : public testing::Test {
protected:
    // Settings are shared by the whole process; reloading drops what an earlier test left and
    // reads from the new, empty folder.
    FilesTest() {
        Files::setWritablePath(folder.path());
        Settings::reload();
    }
    // The body runs before folder is destroyed, so the paths stop pointing into it while it still
    // exists.
    ~FilesTest() override {
        Files::setSearchPaths({});
        Files::setWritablePath("./");
        Settings::reload();
    }

    TempFolder folder;
};

TEST_F(FilesTest, FindsTheFirstOfTheSearchPaths) {
    folder.write("new/a.txt", "new");
    folder.write("old/a.txt", "old");
    folder.write("old/b.txt", "b");
    // One path ends in a slash and one does not; both have to work.
    Files::setSearchPaths({folder.path() + "new", folder.path() + "old/"});
    EXPECT_EQ(Files::read("a.txt"), "new");
    EXPECT_EQ(Files::read("b.txt"), "b");
    EXPECT_EQ(Files::read(folder.path() + "old/a.txt"), "old") << "a whole path is taken as it is";
    // Some of these do lead to something: from new/, "../old" is a folder that exists. A folder is
    // not a file, so it can neither be found nor read.
    for (const char* none : {"c.txt", "", "/", "../old", "."}) {
        EXPECT_FALSE(Files::exists(none)) << none;
        EXPECT_FALSE(Files::read(none)) << none;
    }
}

TEST_F(FilesTest, AFailedWriteLeavesTheOldFileAndNothingElse) {
    std::string path = folder.path() + "a";
    // The length is given because the text holds a zero byte, where a plain literal would stop.
    EXPECT_TRUE(Files::write(path, std::string("x\0y", 3)));
    EXPECT_EQ(Files::read(path)->size(), 3u);
    // Writing does not create the missing folder "none", and further down it cannot replace the
    // folder "deep" either.
    EXPECT_FALSE(Files::write(folder.path() + "none/a", "z"));
    EXPECT_TRUE(Files::makeFolder(folder.path() + "deep/er"));
    EXPECT_FALSE(Files::write(folder.path() + "deep", "z"));
    folder.write("a.draft", "left by a process that was killed");
    EXPECT_TRUE(Files::write(path, "y"));
    EXPECT_EQ(Files::read(path), "y");
    EXPECT_TRUE(Files::remove(path));
    auto left = std::filesystem::directory_iterator(folder.path());
    // Once a is removed, "deep" is the one entry left. The iterator does not go into it, so
    // deep/er is not counted.
    EXPECT_EQ(std::distance(begin(left), end(left)), 1) << "no draft stays behind";
}

TEST_F(FilesTest, SettingsSurviveARestartAndABrokenFile) {
    EXPECT_TRUE(Settings::getBool("isMusicOn", true));
    Settings::setBool("isMusicOn", false);
    // Quotes, a line break and Chinese have to survive being written to the file and read back.
    Settings::setString("name", "\"你好\"\n");
    Settings::setInt("level", -7);
    // Without this the values would come from memory, and the file would not be tested.
    Settings::reload();
    EXPECT_FALSE(Settings::getBool("isMusicOn", true));
    EXPECT_EQ(Settings::getString("name"), "\"你好\"\n");
    EXPECT_EQ(Settings::getInt("level"), -7);
    Settings::remove("level");
    EXPECT_EQ(Settings::getInt("level", 3), 3);

    std::string log;
    setLogSink([&](const std::string& line) { log += line; });
    // The first is sound JSON with a value of the wrong kind; the others cannot serve as settings
    // at all. In every case reading falls back to the default, and new values can be stored and
    // survive a reload.
    for (const char* broken : {"{\"name\": {\"a\": 1}}", "", "{\"name\": ", "[1]"}) {
        folder.write("settings.json", broken);
        Settings::reload();
        EXPECT_EQ(Settings::getString("name", "none"), "none") << broken;
        Settings::setString("other", "x");
        Settings::reload();
        EXPECT_EQ(Settings::getString("other"), "x") << broken;
    }
    setLogSink({});
    // What was of no use at all is kept, and told of.
    for (auto [aside, broken] :
         {std::pair{".damaged", ""}, {".damaged-2", "{\"name\": "}, {".damaged-3", "[1]"}}) {
        EXPECT_EQ(Files::read(folder.path() + "settings.json" + aside), broken);
        EXPECT_NE(log.find(std::string("settings.json") + aside), std::string::npos) << log;
    }
}

TEST_F(FilesTest, ServesSeveralThreads) {
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&, i] {
            std::string own = "own" + std::to_string(i), file = folder.path() + "shared";
            for (int k = 0; k < 50; ++k) {
                Settings::setInt(own, k);
                Settings::setInt("shared", k);
                EXPECT_EQ(Settings::getInt(own), k);
                // All four threads write the same file, each with a letter of its own. Mixed
                // letters or a short text would show that a reader saw an unfinished write.
                EXPECT_TRUE(Files::write(file, std::string(1000, static_cast<char>('a' + i))));
                std::string read = Files::read(file).value_or("");
                // If the file could not be read, read is empty and read[0] is a zero character, so
                // the comparison fails without reading out of bounds.
                EXPECT_EQ(read, std::string(1000, read[0])) << "one thread's bytes, whole";
                Files::setSearchPaths({folder.path()});
                EXPECT_TRUE(Files::exists("shared"));
            }
        });
    for (auto& thread : threads)
        thread.join();
    // Read back from the file after all threads are done: a thread that saved an old state over
    // another's would leave a number below 49.
    Settings::reload();
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(Settings::getInt("own" + std::to_string(i)), 49);
}

}  // namespace
