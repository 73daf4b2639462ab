// Patches written by hand, byte by byte as the format says, whole and broken.
#include "core/update/BinaryPatch.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/system/Files.h"
#include "support/PatchWriter.h"
#include "support/TempFolder.h"

using engine::Files;

namespace {

// Each test starts with an old file and with a new file that already holds something, so a refused
// patch can be told from one that wrote.
class BinaryPatchTest : public testing::Test {
protected:
    BinaryPatchTest() {
        engine::setLogSink([](const std::string&) {});
        Files::write(oldPath, "the old file");
        Files::write(newPath, "untouched");
    }
    ~BinaryPatchTest() override { engine::setLogSink(nullptr); }

    // The patcher takes its arguments like a program, with its own name first. It returns 0 when
    // the new file is written and 1 when the patch is broken.
    int apply(const std::string& patch) {
        Files::write(patchPath, patch);
        const char* arguments[] = {"bspatch", oldPath.c_str(), newPath.c_str(), patchPath.c_str()};
        return bspatch(arguments);
    }

    TempFolder folder;
    std::string oldPath = folder.path() + "old", newPath = folder.path() + "new",
                patchPath = folder.path() + "patch";
    /// "the " kept, "new" inserted, back to the blank, " file" kept, one byte from behind the old file's end.
    std::string good = patchOf(14, {{4, 3, 3}, {6, 1, 0}}, std::string(9, '\0') + "!", "new?");
};

TEST_F(BinaryPatchTest, BuildsTheNewFile) {
    EXPECT_EQ(apply(good), 0);
    EXPECT_EQ(Files::read(newPath), "the new file!?");
    EXPECT_EQ(Files::read(oldPath), "the old file");
    // A patch without any steps is valid and makes an empty file.
    EXPECT_EQ(apply(patchOf(0, {}, "", "")), 0);
    EXPECT_EQ(Files::read(newPath), "");
}

TEST_F(BinaryPatchTest, MovesBackInTheOldFileAndBeforeIt) {
    // After three bytes the place in the old file is 3, and the step of -5 leads to -2. Two bytes
    // from before the file count as zero and give "ab", and the third is the t at its start.
    EXPECT_EQ(apply(patchOf(6, {{3, 0, -5}, {3, 0, 0}}, std::string(3, '\0') + "ab" + '\0', "")), 0);
    EXPECT_EQ(Files::read(newPath), "theabt");
}

TEST_F(BinaryPatchTest, RefusesWhatIsBrokenAndWritesNothing) {
    // Only the mark at the beginning is changed.
    EXPECT_EQ(apply("BSDIFF41" + good.substr(8)), 1);
    for (size_t length = 0; length < good.size(); ++length) {
        int result = apply(good.substr(0, length));
        // The last bytes of a block are its check sum: the file may be whole without them.
        if (result == 0)
            EXPECT_EQ(Files::read(newPath), "the new file!?") << length;
        else
            EXPECT_EQ(result, 1) << length;
        // The file is put back after a success, or the check for an untouched file at the end
        // would fail.
        if (result == 0) Files::write(newPath, "untouched");
    }
    // Negative, at and beyond the limits of 32 and 64 bits, and 15, which is just one more than
    // the 14 bytes of the new file.
    for (int64_t hostile : {-1ll, 0x7fffffffll, -0x7fffffffll, 0x80000000ll, 0x7fffffffffffffffll, 15ll}) {
        EXPECT_EQ(apply(patchOf(14, {{hostile, 3, 3}, {6, 1, 0}}, "xxxxxxxxxx", "new?")), 1) << hostile;
        EXPECT_EQ(apply(patchOf(14, {{1, hostile, 3}, {6, 1, 0}}, "xxxxxxxxxx", "new?")), 1) << hostile;
        EXPECT_EQ(apply(patchOf(14, {{4, 3, 3}, {1, 0, hostile}, {5, 0, 0}}, "xx", "new?")), 1) << hostile;
        // The header has three numbers of eight bytes each behind its mark of eight bytes, and
        // each is spoilt in turn while the rest stays good.
        for (int field : {8, 16, 24}) {
            std::string patch = good;
            EXPECT_EQ(apply(patch.replace(field, 8, number(hostile))), 1) << hostile << " at " << field;
        }
    }
    EXPECT_EQ(Files::read(newPath), "untouched");
    EXPECT_EQ(Files::read(oldPath), "the old file");

    // A patch file that can't be opened gives -1, apart from the 1 of a broken one.
    const char* arguments[] = {"bspatch", oldPath.c_str(), newPath.c_str(), "/nowhere/patch"};
    EXPECT_EQ(bspatch(arguments), -1);
}

}  // namespace
