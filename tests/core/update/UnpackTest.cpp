// Archives, whole, hostile and broken.
#include "core/update/Unpack.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include "engine/system/Files.h"
#include "support/TempFolder.h"
#include "support/ZipWriter.h"

namespace fs = std::filesystem;
using engine::Files;

namespace {

class UnpackTest : public testing::Test {
protected:
    // The old file shows whether an archive that was refused has changed anything.
    UnpackTest() { root.write("update/first", "old"); }

    bool unpack(const std::string& archive) {
        // The archive lies beside the folder and not in it, so it can't be overwritten by what it
        // holds.
        root.write("pack", archive);
        return unpackArchive(root.path() + "pack", folder);
    }

    /// Nothing but the archive, the folder and its one old file.
    bool isUntouched() {
        // The three are pack, update and update/first. The count covers the whole root, so a file
        // that got out of the folder into the root is noticed as well.
        return std::distance(fs::recursive_directory_iterator(root.path()), {}) == 3 &&
               Files::read(folder + "first") == "old";
    }

    TempFolder root;
    // Made from root, which therefore has to be declared before it.
    const std::string folder = root.path() + "update/";
};

TEST_F(UnpackTest, MakesFoldersThatNobodyElseMayWriteIn) {
    // Both parts have 255 letters, the most that common file systems allow for one name, and the
    // path has 511 in all. The name "..c" only begins like the parent folder and is allowed.
    const std::string longest = std::string(255, 'a') + "/" + std::string(255, 'b'), large(20000, 'x');
    // With no mask the system takes away no rights, so the 0755 below must come from the unpacking
    // itself. The old mask is put back at once, as it holds for the whole process.
    mode_t usual = umask(0);
    EXPECT_TRUE(unpack(zipOf({{"first", "new"}, {"empty/", ""}, {"a/b/..c", large}, {longest, ""}})));
    umask(usual);
    EXPECT_EQ(Files::read(folder + "first"), "new");
    EXPECT_EQ(Files::read(folder + "a/b/..c"), large);
    EXPECT_EQ(Files::read(folder + longest), "");
    for (const char* name : {"empty", "a", "a/b"})
        EXPECT_EQ(fs::status(folder + name).permissions(), fs::perms(0755)) << name;
}

TEST_F(UnpackTest, OneHostileNameRefusesAll) {
    // Besides ways out of the folder there are an empty name, a zero byte within a name, and a
    // path of 254 + 3 + 255 = 512 letters, one more than the longest that is accepted above.
    const std::string names[] = {"",
                                 "../out",
                                 "a/../../out",
                                 "a/..",
                                 root.path() + "out",
                                 "..\\out",
                                 std::string("a\0b", 3),
                                 std::string(254, 'a') + "/b/" + std::string(255, 'c')};
    for (const std::string& name : names) {
        // The harmless entry comes first, so it may not be left behind when the second one is
        // refused.
        EXPECT_FALSE(unpack(zipOf({{"first", "new"}, {name, "evil"}}))) << name;
        EXPECT_TRUE(isUntouched()) << name;
    }
}

TEST_F(UnpackTest, FilesAndFoldersOfOneNameGiveWayOrAllStaysAsItWas) {
    root.write("update/a/deep/file", "old");
    // Here a file takes the place of a folder with contents, and a folder that of a file. The
    // entry that can't be written stands last, after the others have had their turn.
    const std::string pack =
        zipOf({{"a", "now a file"}, {"b", "new"}, {"first/of/all", "now in folders"}, {"z/last", "new"}});
    root.write("update/b", "old");
    // The link leads nowhere, so no folder z can be made and z/last has no place.
    fs::create_symlink("nowhere", folder + "z");  // there the last one can't be put
    EXPECT_FALSE(unpack(pack));
    EXPECT_EQ(Files::read(folder + "first"), "old");
    EXPECT_EQ(Files::read(folder + "a/deep/file"), "old");
    EXPECT_EQ(Files::read(folder + "b"), "old");
    // With the link gone the same archive goes in whole, so the link alone was the reason for the
    // refusal.
    fs::remove(folder + "z");
    EXPECT_TRUE(unpack(pack));
    EXPECT_EQ(Files::read(folder + "a"), "now a file");
    EXPECT_EQ(Files::read(folder + "b"), "new");
    EXPECT_EQ(Files::read(folder + "first/of/all"), "now in folders");
    EXPECT_EQ(Files::read(folder + "z/last"), "new");
}

TEST_F(UnpackTest, WhatGrowsBeyondMeasureIsRefused) {
    // 68 MiB of one letter shrink to a small archive, so the size of the archive says little about
    // what comes out of it.
    EXPECT_FALSE(unpack(zipOf({{"first", "new"}, {"bomb", std::string(68 << 20, 'x')}})));
    EXPECT_TRUE(isUntouched());
}

TEST_F(UnpackTest, ABrokenArchiveLeavesNothing) {
    // Without compression the contents stand in the archive as plain text, where they can be found
    // and changed.
    const std::string good = zipOf({{"first", "new"}, {"second", "content"}}, Z_NO_COMPRESSION);
    std::string changed = good, shorter = good;
    // The length stays right, so only the check sum can show the change.
    changed[good.find("content")] = 'C';
    // In a zip the full size stands 8 bytes before the name in the entry and 22 before it in the
    // directory. Both are raised from 7 to 8, so they agree with each other but not with the
    // content.
    for (size_t name : {good.find("second") - 8, good.rfind("second") - 22})
        ++shorter[name];  // the stated size, in the entry and in the directory
    std::vector<std::string> archives{changed, shorter};
    // The last two bytes only tell the length of a comment.
    for (size_t length = 0; length < good.size() - 2; length += 7)
        archives.push_back(good.substr(0, length));
    for (const std::string& archive : archives) {
        // The first entry is whole in many of these archives, and still nothing of it may stay in
        // the folder.
        EXPECT_FALSE(unpack(archive)) << archive.size();
        EXPECT_TRUE(isUntouched()) << archive.size();
    }
}

}  // namespace
