// The binary skeleton file: its encodings, and what becomes of broken ones.
#include "ui/skeleton/SkeletonBinary.h"

#include <gtest/gtest.h>

#include "support/TestFigure.h"

using namespace engine;

namespace {

// The stream is built from the data and size of bytes, so bytes has to be declared first. A test
// fills in bytes alone and gets a stream standing at its start.
struct Bytes {
    std::vector<unsigned char> bytes;
    BufferedStream stream{bytes.data(), static_cast<int>(bytes.size())};
};

TEST(SkeletonBinaryTest, ReadsNumbers) {
    struct Case {
        Bytes input;
        // True reads seven bits from each byte, the lowest first: 0x96 0x01 is 22 + (1 << 7) =
        // 150. False also unfolds the sign from the lowest bit, so that 3 becomes -2 and 4 becomes
        // 2.
        bool positive;
        int value;
    } cases[] = {
        {{{0x96, 0x01}}, true, 150},
        {{{0x03}}, false, -2},
        {{{0x04}}, false, 2},
        {{{0xFF, 0xFF, 0xFF, 0xFF, 0x0F}}, true, -1},
        {{{0x80, 0x80, 0x80, 0x80, 0x17}}, true, 0x70000000},  // of the fifth byte what fits
        {{}, true, -1},
    };
    for (Case& c : cases)
        EXPECT_EQ(SkeletonBinary::ReadInt(c.input.stream, c.positive), c.value);

    // A float with its highest byte first, then a signed byte, then a boolean for which 2 is also
    // a yes.
    Bytes fixed{{0x40, 0x49, 0x0F, 0xDB, 0xFF, 0x02}};
    EXPECT_FLOAT_EQ(SkeletonBinary::ReadFloat(fixed.stream), 3.14159274f);
    EXPECT_EQ(SkeletonBinary::ReadSByte(fixed.stream), -1);
    EXPECT_TRUE(SkeletonBinary::ReadBoolean(fixed.stream));
    // Taking the last byte is not yet reading past the end. The next read is, and gives -1.
    EXPECT_FALSE(fixed.stream.isPastEnd());
    EXPECT_EQ(SkeletonBinary::ReadSByte(fixed.stream), -1);
    EXPECT_TRUE(fixed.stream.isPastEnd());
}

TEST(SkeletonBinaryTest, ReadsStringsByTheirCharacters) {
    struct Case {
        Bytes input;
        const char* text;
        // The leading number is the count of characters plus one, so 0 and 1 both give an empty
        // text. A 4 means three characters, here six bytes, and leaves only the question mark.
        // Where the bytes run out, the text is what there was.
        int left;
    } cases[] = {
        {{{0, 'x'}}, "", 1},
        {{{1, 'x'}}, "", 1},
        {{{3, 'a', 'b', 'c'}}, "ab", 1},
        {{{4, 0xE8, 0x88, 0x9E, 0xC3, 0xA9, '!', '?'}}, "舞é!", 1},
        {{{9, 'a', 'b'}}, "ab", 0},
        {{{2, 0xE8, 0x88}}, "\xE8\x88", 0},
    };
    for (Case& c : cases) {
        EXPECT_EQ(SkeletonBinary::ReadString(c.input.stream), c.text);
        EXPECT_EQ(c.input.stream.getBytesLeft(), c.left);
    }
}

TEST(SkeletonBinaryTest, ReadsBackWhatWasWritten) {
    TestFigure figure;
    std::string bytes = figure.write();
    auto data = figure.read(bytes);
    ASSERT_TRUE(data) << figure.error;
    // Comparing whole files covers each field the writer puts out, without naming them here.
    EXPECT_EQ(figures::writeSkeleton(*data), bytes);
    EXPECT_EQ(data->version, "2.1.27");
    EXPECT_EQ(data->skins[0].find(1, "cloth")->hullLength, 5);
    EXPECT_EQ(data->skins[0].find(2, "cloth")->hullLength, 10);
    EXPECT_EQ(data->events[1].name, "cb_舞");
    EXPECT_EQ(data->events[1].intValue, -3);
}

TEST(SkeletonBinaryTest, ReadsOverWhatOnlyTheMakerNeeds) {
    TestFigure figure;
    // 300 does not fit into seven bits, so this edge takes two bytes.
    figure.data.skins[0].entries[1].attachment->edges = {0, 1, 300};
    auto data = figure.read(figures::writeSkeleton(figure.data, true));
    ASSERT_TRUE(data) << figure.error;
    // Written without the maker's parts, the data gives the plain file again. Had the reader taken
    // a byte too many or too few for them, what follows would differ.
    EXPECT_EQ(figures::writeSkeleton(*data), figure.write());
    EXPECT_EQ(data->skins[0].find(1, "cloth")->edges, (std::vector<int>{0, 1, 300}));
    EXPECT_EQ(data->skins[0].find(1, "cloth")->width, 20);
}

TEST(SkeletonBinaryTest, TheScaleReachesLengthsAlone) {
    TestFigure figure;
    auto data = figure.read(figure.write(), 2);
    ASSERT_TRUE(data) << figure.error;
    EXPECT_EQ(data->bones[2].x, 20);
    EXPECT_EQ(data->bones[2].length, 20);
    EXPECT_EQ(data->bones[2].scaleX, 1);
    const Attachment& badge = *data->skins[0].find(0, "badge");
    EXPECT_EQ(badge.width, 40);
    const Attachment& skinned = *data->skins[0].find(2, "cloth");
    // The weights lie in threes of x, y and weight: [3] is a length and grows with the scale, [5]
    // is a share and stays.
    EXPECT_EQ(skinned.weights[3], 10);
    EXPECT_EQ(skinned.weights[5], 1);
    EXPECT_EQ(skinned.regionUVs[1], 1);
    const SkeletonAnimation& move = *data->findAnimation("move");
    // The timelines are variants of different kinds; asking each for its kind keeps this test free
    // of their order.
    for (const AnyTimeline& any : move.timelines) {
        if (auto* line = std::get_if<Timeline<MoveKey>>(&any)) {
            EXPECT_EQ(line->keys[1].value.y, 16);
        }
        if (auto* line = std::get_if<Timeline<ScaleKey>>(&any)) {
            EXPECT_EQ(line->keys[1].value.x, 3);
        }
        if (auto* line = std::get_if<DeformTimeline>(&any)) {
            EXPECT_EQ(line->keys[1].value.offsets[0], 12);
        }
    }
}

TEST(SkeletonBinaryTest, AMissingPictureCostsOnlyItself) {
    TestFigure figure;
    std::string bytes = figure.write();
    // The bytes still hold the cloth mesh, but this atlas knows only the badge. The reader has to
    // get past the mesh to reach what comes after it.
    figure.atlas = *Atlas::parse("one.png\nsize: 100,100\nbadge\n  xy: 0, 0\n  size: 20, 10\n");
    auto data = figure.read(bytes);  // with movements for the missing mesh
    ASSERT_TRUE(data) << figure.error;
    EXPECT_TRUE(data->skins[0].find(0, "badge"));
    EXPECT_FALSE(data->skins[0].find(1, "cloth"));
    EXPECT_FLOAT_EQ(data->findAnimation("move")->duration, 1);
}

TEST(SkeletonBinaryTest, ACutOffFileGivesNoData) {
    TestFigure figure;
    std::string bytes = figure.write();
    // Stops short of the full size, so each length is a real cut, beginning with the empty file.
    for (size_t length = 0; length < bytes.size(); ++length) {
        EXPECT_FALSE(figure.read(bytes.substr(0, length))) << length;
        EXPECT_FALSE(figure.error.empty());
    }
}

TEST(SkeletonBinaryTest, NoByteCanMakeItReadOrWriteOutsideItsLists) {
    TestFigure figure;
    const std::string bytes = figure.write();
    int refused = 0;
    // Every count and index lies somewhere in here; each becomes large, negative, and off by one.
    for (size_t place = 0; place < bytes.size(); ++place) {
        // The cast lets 0xFF wrap round to 0. That is why the string below is made from a count
        // and a char: a zero byte would end a C string.
        const char next = static_cast<char>(bytes[place] + 1);
        // As plain numbers these are 127, INT_MAX, -1 and the old byte plus one. The five-byte
        // ones also push the rest of the file back by four bytes.
        for (const std::string& hostile : {std::string("\x7F"), std::string("\xFF\xFF\xFF\xFF\x07"),
                                           std::string("\xFF\xFF\xFF\xFF\x0F"), std::string(1, next)}) {
            auto data = figure.read(bytes.substr(0, place) + hostile + bytes.substr(place + 1));
            if (!data) {
                EXPECT_FALSE(figure.error.empty());
                ++refused;
                continue;
            }
            // What is taken must also be sound to show.
            Skeleton skeleton(data);
            SkeletonMesh mesh;
            // An index that slipped past the reader would be used here, in posing, placing or
            // building the mesh.
            for (const SkeletonAnimation& animation : data->animations) {
                skeleton.pose(animation, 0.6f);
                skeleton.updatePlaces();
                skeleton.addTo(mesh);
            }
        }
    }
    // With four tries for each byte, more than a quarter have to be refused; a reader that took
    // nearly everything would fail here.
    EXPECT_GT(refused, static_cast<int>(bytes.size()));
}

TEST(SkeletonBinaryTest, AFileThatIsNotThereIsNamed) {
    TestFigure figure;
    SkeletonReader reader{figure.atlas, 1, ""};
    EXPECT_FALSE(SkeletonBinary::readSkeletonDataFile(reader, "no/such.skel"));
    EXPECT_EQ(reader.error, "Unable to read skeleton file: no/such.skel");
}

}  // namespace
