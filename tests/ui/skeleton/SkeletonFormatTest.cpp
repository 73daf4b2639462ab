// The layout of binary skeleton files, put together here byte by byte: what the demo's own writer gets wrong
// as well would pass any test that only reads its files back.
#include <gtest/gtest.h>

#include <bit>
#include <climits>

#include "engine/anim/Atlas.h"
#include "engine/anim/SkeletonData.h"
#include "ui/skeleton/SkeletonBinary.h"

using namespace engine;

namespace {

using Floats = std::vector<float>;
using Ints = std::vector<int>;

/// Strings its arguments together: ints as single bytes, floats as four, texts as they are, without a length.
struct Bytes {
    std::string all;

    // The cast keeps the low eight bits, so numbers of several bytes have to be spelled out by the
    // caller.
    Bytes& add(int byte) {
        all += static_cast<char>(byte);
        return *this;
    }
    // The highest byte goes first: 1.5f has the bits 0x3FC00000 and becomes 3F C0 00 00. Float
    // arguments need their f, since a double would fit this overload and the one for ints equally
    // well.
    Bytes& add(float value) {
        auto bits = std::bit_cast<uint32_t>(value);
        return add(int(bits >> 24)).add(int(bits >> 16 & 255)).add(int(bits >> 8 & 255)).add(int(bits & 255));
    }
    Bytes& add(const std::string& text) {
        all += text;
        return *this;
    }
    // The comma fold adds the items from left to right, so a call reads in the order of the file.
    template <class... Items>
    Bytes& operator()(const Items&... items) {
        (add(items), ...);
        return *this;
    }
};

constexpr int kCorners = 257;  // so that a triangle needs both bytes of its index
// One more than its length is 128, which no longer fits into seven bits and is written as 0x80
// 0x01.
const std::string kLongName(127, 'b');

/// With the parts that only the figure's maker needs, or without.
std::string makeFile(bool forMaker) {
    Bytes file;
    // Texts are preceded by their number of characters plus one: 1 is an empty hash, 7 announces
    // the six characters of the version.
    file(1, 7, "2.1.27");                              // no hash; the version
    // The width is spelled out in bytes, so that the order of a float's bytes does not rest on add
    // alone.
    file(0x3F, 0xC0, 0, 0, -0.25f);                    // 1.5 wide, -0.25 high
    forMaker ? file(0x80, 10, "./images/") : file(0);  // any bit is a yes
    // Four bytes that follow a bone only in the maker's file. If the reader missed them, the next
    // bone would begin in the wrong place.
    auto makersColor = [&] {
        if (forMaker) file(1, 2, 3, 4);
    };

    file(4);  // bones: parent; x, y, scales, rotation, length; flips, inherits scale, rotation
    // The parent is stored plus one: 0 stands for none and is read as -1, while the 1 of the next
    // bone means bone 0.
    file(5, "root", 0, 0.0f, 0.0f, 1.0f, 1.0f, 0.0f, 0.0f, 0, 0, 1, 1), makersColor();
    file(0x80, 0x01, kLongName, 1, 10.5f, -3.25f, -1.0f, 0.5f, 725.5f, 12.0f, 1, 0, 0, 2), makersColor();
    // Three announces two characters, though they take five bytes. The 0xFF among the flips counts
    // as a plain yes.
    file(3, "\xE8\x88\x9E\xC3\xA9", 2, 1e-3f, 1e6f, 0.0f, 3.0f, -90.0f, 0.0f, 0, 0xFF, 1, 0), makersColor();
    file(4, "aim", 1, 30.0f, 0.0f, 1.0f, 1.0f, 0.0f, 0.0f, 0, 0, 1, 1), makersColor();

    file(2);  // constraints: bones, target, mix, bend
    // Unlike a parent, these bone numbers are not shifted: bones 1 and 2 reach for bone 3. The
    // bend is a signed byte, 0xFF being -1.
    file(6, "reach", 2, 1, 2, 3, 0.25f, 0xFF);
    file(5, "look", 1, 3, 0, 1.0f, 1);

    file(5);  // slots: bone, colour, attachment, additive
    file(5, "body", 1, 0, 51, 102, 255, 6, "badge", 0);
    // No attachment, written as 0. The additive mark is a number and not a single byte: 0x80 0x01
    // is 128, and anything but 0 is a yes.
    file(6, "light", 2, 255, 255, 255, 0, 0, 0x80, 0x01);
    // A text of no characters, written as 1, has to end up the same as the missing one above.
    file(5, "cape", 0, 255, 255, 255, 255, 1, 1);
    file(7, "sleeve", 3, 255, 255, 255, 255, 6, "cloth", 0);
    file(4, "box", 0, 255, 255, 255, 255, 0, 0);

    file(5);  // the default skin, by slots; attachments: key, name, type
    file(0, 2);
    // The three zeros are no name, type 0 for a region, and no path. The name then comes from the
    // key and the path from the name.
    file(6, "badge", 0, 0, 0);  // named and looked up by its key
    // Position, scales, rotation, width, height, then the colour's four bytes.
    file(1.0f, 2.0f, 0.5f, -1.0f, 45.0f, 20.0f, 10.0f, 255, 0, 51, 204);
    file(5, "coat", 4, "red", 0, 7, "badge2");
    file(0.0f, 0.0f, 1.0f, 1.0f, 0.0f, 4.0f, 4.0f, 255, 255, 255, 255);
    file(1, 3);
    file(4, "odd", 0, 9);  // of an unknown type, with nothing behind it
    file(5, "lost", 0, 0, 1, 0.0f, 0.0f, 1.0f, 1.0f, 0.0f, 4.0f, 4.0f, 255, 255, 255, 255);
    // A mesh whose picture the atlas lacks. It is left out of the skin, but its lists still have
    // to be read to their end.
    file(9, "lostmesh", 0, 2, 0, 2, 0.0f, 0.0f, 0, 2, 7.0f, 7.0f, 255, 255, 255, 255, 0);
    if (forMaker) file(0, 1.0f, 1.0f);
    file(2, 1, 5, "cape", 0, 2, 6, "cloth");
    // 2 + 4 * 128 = 514, two values for each of the 257 corners.
    file(0x82, 0x04);  // texture coordinates
    for (int i = 0; i < kCorners; ++i)
        file(i / 256.0f, 0.5f);
    // Three indices of two bytes each, the high one first: 1, 0 is 256, the last corner.
    file(3, 0, 0, 0, 1, 1, 0);  // the triangle 0, 1, 256
    file(0x82, 0x04);
    for (int i = 0; i < kCorners; ++i)
        file(float(i), -1.0f);
    // The colour, then a hull of 5, which a plain mesh keeps as it is.
    file(255, 255, 255, 128, 5);
    // Two edges, 4 and 150, then width and height. In the player's file the next slot follows at
    // once.
    if (forMaker) file(2, 4, 0x96, 0x01, 7.0f, 9.0f);
    file(3, 1, 6, "cloth", 0, 3, 0);
    file(6, 0.0f, 0.0f, 1.0f, 0.0f, 1.0f, 1.0f, 3, 0, 0, 0, 1, 0, 2);
    // Three corners; what stands behind the point of a count or an index is cut off.
    file(19, 1.0f, 1.0f, 3.0f, 4.0f, 1.0f);
    // A corner gives its number of bones, then bone, x, y and weight for each. This one hangs on
    // bone 0 by a quarter and on bone 2 by three quarters.
    file(2.0f, 0.0f, 5.0f, 6.0f, 0.25f, 2.0f, 7.0f, 8.0f, 0.75f);
    file(1.9f, 3.9f, 9.0f, 10.0f, 1.0f);
    // The same raw hull of 5 as the cape's, but a skinned mesh doubles it to 10.
    file(255, 255, 255, 255, 5);
    if (forMaker) file(0, 7.0f, 9.0f);
    file(4, 1, 4, "box", 0, 1, 4, 0.5f, 1.0f, 1.5f, 2.0f);

    file(2);  // more skins
    // Has a name but no path, so the picture is looked up by the name "badge2" and not by the key
    // "badge".
    file(6, "skin1", 1, 0, 1, 6, "badge", 7, "badge2", 0, 0);
    file(0.0f, 0.0f, 1.0f, 1.0f, 0.0f, 4.0f, 4.0f, 255, 255, 255, 255);
    file(6, "skin2", 0);

    file(3);  // events: int, float, string
    // The event's int carries its sign in the lowest bit: 3 is -2.
    file(7, "cb_atk", 0x03, 0.5f, 5, "hard");
    // With all 32 bits set the same unfolding gives INT_MIN. The next event has just the lowest
    // bit clear and gives INT_MAX.
    file(5, "cb_\xE8\x88\x9E", 0xFF, 0xFF, 0xFF, 0xFF, 0x0F, -1.0f, 1);
    file(2, "x", 0xFE, 0xFF, 0xFF, 0xFF, 0x0F, 0.0f, 0);

    file(2);  // animations
    file(4, "all");
    file(2);  // of slots
    file(0, 3);
    file(3, 2, 0.25f, 5, "coat", 0.5f, 1);
    // Only the kind and a count are there; a reader that tried to skip three frames would run into
    // the colours.
    file(9, 3);  // of an unknown kind: no frames
    // Each frame but the last ends in its curve: 1 is stepped, 2 is a Bezier curve with four
    // floats behind it. The last has nowhere to lead and ends with its colour.
    file(4, 3, 0.0f, 255, 255, 255, 255, 1, 0.5f, 51, 0, 0, 255, 2, 0.1f, 0.2f, 0.3f, 0.4f, 1.0f, 0, 0, 0, 0);
    file(1, 1, 3, 0);  // no frames either
    file(1);           // of bones
    file(1, 6);
    file(0, 2, 0.0f, 1.0f, 2.0f, 3, 0.5f, 3.0f, 4.0f);  // an unknown curve is a straight line
    file(1, 2, 0.0f, -360.0f, 0, 0.5f, 360.0f);
    file(2, 2, 0.0f, 5.0f, 6.0f, 1, 0.5f, 7.0f, 8.0f);
    // Kind 3 changes pictures among slots, but among bones it is unknown, so again no frames
    // follow its count.
    file(3, 1);
    // Flips have no curves, so each frame is just a time and a boolean.
    file(5, 2, 0.0f, 1, 0.5f, 0);
    file(6, 1, 0.125f, 4);
    file(1, 1, 2, 0.0f, 0.5f, 0xFF, 0, 0.5f, 1.0f, 1);  // of constraints
    file(2);                                            // of shapes, by skins, slots and attachments
    file(0, 3);
    file(1, 1, 9, "lostmesh", 1, 0.75f, 2, 0, 1.0f, 1.0f);
    // A frame gives a count, a start and the offsets. The first has a count of 0 and therefore no
    // start, only its curve. The second starts at 0x80 0x04 = 512 and fills the last two of the
    // cape's 514 values.
    file(2, 1, 5, "cape", 3, 0.0f, 0, 0, 0.25f, 2, 0x80, 0x04, 1.0f, 2.0f, 0, 0.5f, 1, 0, 3.0f);
    file(3, 1, 6, "cloth", 1, 0.0f, 3, 5, 1.0f, 2.0f, 3.0f);
    file(1, 0);
    file(3);  // of the drawing order; the time comes last
    file(0, 0.0f);
    // These shifts are plain numbers without a folded sign: 2 stays 2, and the five bytes are -3.
    // Slot 1 moves to place 3 and slot 4 to place 1.
    file(2, 1, 2, 4, 0xFD, 0xFF, 0xFF, 0xFF, 0x0F, 0.5f);
    file(1, 4, 0xFC, 0xFF, 0xFF, 0xFF, 0x0F, 0.75f);
    file(4);  // events
    // Time, event, int with folded sign, float, and whether a text of its own follows. Without one
    // the event's text "hard" holds; the next frame has one that is missing, which empties it.
    file(0.0f, 0, 4, 1.0f, 0);
    file(0.5f, 0, 0, 2.0f, 1, 0);
    file(0.5f, 2, 0x80, 0x01, 3.0f, 1, 5, "soft");
    file(1.25f, 1, 1, 4.0f, 0);
    // Six empty lists: slots, bones, constraints, shapes, drawing order and events.
    file(6, "empty", 0, 0, 0, 0, 0, 0);
    return file.all;
}

class SkeletonFormatTest : public testing::TestWithParam<bool> {
protected:
    // Reads the file anew before each test, in the player's or the maker's form as the parameter
    // says.
    void SetUp() override {
        // Holds badge, badge2 and cloth, but nothing for "lost" and "lostmesh".
        Atlas atlas = *Atlas::parse(
            "one.png\nsize: 100,100\nbadge\n  xy: 0, 0\n  size: 20, 10\nbadge2\n  xy: 0, 10\n  size: 4, 4\n"
            "cloth\n  xy: 50, 0\n  size: 50, 50\n");
        SkeletonReader reader{atlas, 2, ""};
        std::string file = makeFile(GetParam());
        BufferedStream stream(reinterpret_cast<const unsigned char*>(file.data()), file.size());
        data = SkeletonBinary::Read(reader, stream);
        ASSERT_TRUE(data) << reader.error;
        // The lists have no end marks, so a part read at the wrong size would most likely show
        // here.
        EXPECT_EQ(stream.getBytesLeft(), 0);
    }

    const Attachment& find(int slot, const char* key, int skin = 0) {
        const Attachment* found = data->skins[skin].find(slot, key);
        // A missing attachment is reported and replaced by an empty one, so the test can go on
        // without a null pointer.
        return found ? *found : (ADD_FAILURE() << "no " << key, none);
    }
    /// The next timeline of the first animation, which has to be of this kind.
    template <class Line>
    const Line& next(int target) {
        // Each call moves on by one, so the calls have to follow the file. A wrong kind or a
        // missing timeline throws and fails the test.
        const auto& line = std::get<Line>(data->animations[0].timelines.at(read++));
        EXPECT_EQ(line.target, target);
        return line;
    }
    template <class Line>
    static Floats times(const Line& line) {
        Floats all;
        for (const auto& key : line.keys)
            all.push_back(key.time);
        return all;
    }

    SkeletonBinary::Data data;
    const Attachment none;
    size_t read = 0;
};
// Everything is read at twice its size.
INSTANTIATE_TEST_SUITE_P(ForPlayersAndMakers, SkeletonFormatTest, testing::Bool());

TEST_P(SkeletonFormatTest, BonesConstraintsAndSlots) {
    EXPECT_EQ(data->hash, "");
    EXPECT_EQ(data->version, "2.1.27");
    // The figure's own size is not scaled, unlike the lengths of its bones.
    EXPECT_EQ(data->width, 1.5f);
    EXPECT_EQ(data->height, -0.25f);

    ASSERT_EQ(data->bones.size(), 4u);
    EXPECT_EQ(data->bones[0].parent, -1);
    const BoneData& bone = data->bones[1];
    EXPECT_EQ(bone.name, kLongName);
    EXPECT_EQ(bone.parent, 0);
    // x, y and length are doubled. The scales stay, and so does the rotation, which is not brought
    // below 360 either.
    EXPECT_EQ((Floats{bone.x, bone.y, bone.scaleX, bone.scaleY, bone.rotation, bone.length}),
              (Floats{21, -6.5f, -1, 0.5f, 725.5f, 24}));
    EXPECT_EQ((Ints{bone.flipX, bone.flipY, bone.inheritScale, bone.inheritRotation}), (Ints{1, 0, 0, 1}));
    const BoneData& third = data->bones[2];
    EXPECT_EQ(third.name, "舞é");
    EXPECT_EQ(third.parent, 1);
    EXPECT_EQ((Ints{third.flipX, third.flipY, third.inheritScale, third.inheritRotation}),
              (Ints{0, 1, 1, 0}));

    ASSERT_EQ(data->ikConstraints.size(), 2u);
    const IkData& ik = data->ikConstraints[0];
    EXPECT_EQ(ik.name, "reach");
    EXPECT_EQ(ik.bones, (Ints{1, 2}));
    EXPECT_EQ(ik.target, 3);
    EXPECT_EQ(ik.mix, 0.25f);
    EXPECT_EQ(ik.bendDirection, -1);
    EXPECT_EQ(data->ikConstraints[1].bones, (Ints{3}));
    EXPECT_EQ(data->ikConstraints[1].bendDirection, 1);

    ASSERT_EQ(data->slots.size(), 5u);
    const SlotData& slot = data->slots[0];
    EXPECT_EQ(slot.name, "body");
    EXPECT_EQ(slot.bone, 1);
    // Each colour byte is divided by 255: 51 becomes 0.2, 102 becomes 0.4.
    EXPECT_EQ(slot.color, (std::array<float, 4>{0, 0.2f, 0.4f, 1}));
    EXPECT_EQ(slot.attachment, "badge");
    EXPECT_FALSE(slot.additive);
    EXPECT_EQ(data->slots[1].attachment, "");
    EXPECT_TRUE(data->slots[1].additive);
    EXPECT_EQ(data->slots[2].attachment, "");
    EXPECT_TRUE(data->slots[2].additive);
}

TEST_P(SkeletonFormatTest, SkinsAndAttachments) {
    ASSERT_EQ(data->skins.size(), 3u);
    EXPECT_EQ(data->skins[0].name, "default");
    EXPECT_EQ(data->skins[1].name, "skin1");
    EXPECT_EQ(data->skins[2].name, "skin2");

    const Attachment& badge = find(0, "badge");
    EXPECT_EQ(badge.kind, Attachment::Kind::Region);
    EXPECT_EQ(badge.name, "badge");
    EXPECT_EQ(badge.path, "badge");
    EXPECT_EQ(
        (Floats{badge.x, badge.y, badge.scaleX, badge.scaleY, badge.rotation, badge.width, badge.height}),
        (Floats{2, 4, 0.5f, -1, 45, 40, 20}));
    EXPECT_EQ(badge.color, (std::array<float, 4>{1, 0, 0.2f, 0.8f}));
    EXPECT_EQ(find(0, "coat").name, "red");
    EXPECT_EQ(find(0, "coat").path, "badge2");
    EXPECT_EQ(find(0, "badge", 1).name, "badge2");
    EXPECT_EQ(find(0, "badge", 1).path, "badge2");
    // An unknown type and two missing pictures leave no entry, not even an empty one.
    for (const char* key : {"odd", "lost", "lostmesh"})
        EXPECT_EQ(data->skins[0].find(1, key), nullptr) << key;

    const Attachment& cape = find(2, "cape");
    EXPECT_EQ(cape.kind, Attachment::Kind::Mesh);
    EXPECT_EQ(cape.path, "cloth");
    ASSERT_EQ(cape.regionUVs.size(), 2u * kCorners);
    // Corner 256 has its pair at 512 and 513. Its u of 256 / 256 is not a length and stays 1.
    EXPECT_EQ(cape.regionUVs[512], 1);
    EXPECT_EQ(cape.regionUVs[513], 0.5f);
    EXPECT_EQ(cape.triangles, (Ints{0, 1, 256}));
    EXPECT_EQ(cape.vertices[512], 512);
    EXPECT_EQ(cape.vertices[513], -2);
    EXPECT_EQ(cape.color[3], 128 / 255.0f);
    EXPECT_EQ(cape.hullLength, 5);
    // The player's file has none of these, which leaves them empty or 0. The width of 7 and height
    // of 9 are lengths and doubled.
    EXPECT_EQ(cape.edges, GetParam() ? (Ints{4, 150}) : Ints());
    EXPECT_EQ(cape.width, GetParam() ? 14 : 0);
    EXPECT_EQ(cape.height, GetParam() ? 18 : 0);

    const Attachment& sleeve = find(3, "cloth");
    EXPECT_EQ(sleeve.kind, Attachment::Kind::SkinnedMesh);
    // For each corner the number of bones and then the bones: one (1), two (0 and 2), one (3). The
    // 1.9 and 3.9 of the file have become 1 and 3.
    EXPECT_EQ(sleeve.bones, (Ints{1, 1, 2, 0, 2, 1, 3}));
    EXPECT_EQ(sleeve.weights, (Floats{6, 8, 1, 10, 12, 0.25f, 14, 16, 0.75f, 18, 20, 1}));
    EXPECT_EQ(sleeve.hullLength, 10);

    EXPECT_EQ(find(4, "box").kind, Attachment::Kind::Box);
    EXPECT_EQ(find(4, "box").vertices, (Floats{1, 2, 3, 4}));
}

TEST_P(SkeletonFormatTest, Events) {
    ASSERT_EQ(data->events.size(), 3u);
    EXPECT_EQ(data->events[0].name, "cb_atk");
    EXPECT_EQ(data->events[0].intValue, -2);
    EXPECT_EQ(data->events[0].floatValue, 0.5f);
    EXPECT_EQ(data->events[0].stringValue, "hard");
    EXPECT_EQ(data->events[1].name, "cb_舞");
    EXPECT_EQ(data->events[1].intValue, INT_MIN);
    EXPECT_EQ(data->events[1].stringValue, "");
    EXPECT_EQ(data->events[2].intValue, INT_MAX);
}

TEST_P(SkeletonFormatTest, AnimationsInTheOrderOfTheFile) {
    ASSERT_EQ(data->animations.size(), 2u);
    EXPECT_EQ(data->animations[0].name, "all");
    // The last event, at 1.25, is later than any other key and sets the length.
    EXPECT_EQ(data->animations[0].duration, 1.25f);
    EXPECT_EQ(data->animations[1].name, "empty");
    EXPECT_EQ(data->animations[1].duration, 0);
    EXPECT_TRUE(data->animations[1].timelines.empty());

    const auto& pictures = next<Timeline<AttachmentKey>>(0);
    EXPECT_EQ(times(pictures), (Floats{0.25f, 0.5f}));
    EXPECT_EQ(pictures.keys[0].value.name, "coat");
    EXPECT_EQ(pictures.keys[1].value.name, "");

    const auto& colors = next<Timeline<ColorKey>>(0);
    EXPECT_EQ(times(colors), (Floats{0, 0.5f, 1}));
    EXPECT_EQ(colors.keys[0].curve.kind, Curve::Kind::Stepped);
    const Curve& curve = colors.keys[1].curve;
    EXPECT_EQ(curve.kind, Curve::Kind::Bezier);
    EXPECT_EQ((Floats{curve.cx1, curve.cy1, curve.cx2, curve.cy2}), (Floats{0.1f, 0.2f, 0.3f, 0.4f}));
    EXPECT_EQ(colors.keys[1].value.r, 0.2f);
    EXPECT_EQ(colors.keys[1].value.a, 1);

    // The slot timelines of unknown kind or without frames have left nothing behind, so the scales
    // follow directly.
    const auto& scales = next<Timeline<ScaleKey>>(1);
    EXPECT_EQ(scales.keys[0].curve.kind, Curve::Kind::Linear);
    EXPECT_EQ(scales.keys[1].value.x, 3);
    EXPECT_EQ(scales.keys[1].value.y, 4);
    const auto& turns = next<Timeline<TurnKey>>(1);
    EXPECT_EQ(turns.keys[0].value.angle, -360);
    EXPECT_EQ(turns.keys[1].value.angle, 360);
    const auto& moves = next<Timeline<MoveKey>>(1);
    EXPECT_EQ(moves.keys[0].curve.kind, Curve::Kind::Stepped);
    EXPECT_EQ(moves.keys[1].value.x, 14);
    EXPECT_EQ(moves.keys[1].value.y, 16);
    const auto& flips = next<Timeline<FlipXKey>>(1);
    EXPECT_TRUE(flips.keys[0].value.flipped);
    EXPECT_FALSE(flips.keys[1].value.flipped);
    EXPECT_EQ(times(next<Timeline<FlipYKey>>(1)), (Floats{0.125f}));

    const auto& reach = next<Timeline<IkKey>>(1);
    EXPECT_EQ(reach.keys[0].value.mix, 0.5f);
    EXPECT_EQ(reach.keys[0].value.bendDirection, -1);
    EXPECT_EQ(reach.keys[1].value.bendDirection, 1);

    // The timeline stays in the list, but points at nothing.
    EXPECT_EQ(next<DeformTimeline>(1).attachment, nullptr);  // its picture is missing
    const auto& cape = next<DeformTimeline>(2);
    EXPECT_EQ(cape.attachment, data->skins[0].find(2, "cape"));
    EXPECT_EQ(times(cape), (Floats{0, 0.25f, 0.5f}));
    EXPECT_TRUE(cape.keys[0].value.offsets.empty());
    EXPECT_EQ(cape.keys[1].value.start, 512);
    EXPECT_EQ(cape.keys[1].value.offsets, (Floats{2, 4}));
    EXPECT_EQ(cape.keys[2].value.start, 0);
    EXPECT_EQ(cape.keys[2].value.offsets, (Floats{6}));
    const auto& sleeve = next<DeformTimeline>(3);
    // Five and three more make eight, beyond the six coordinates of three corners: a skinned mesh
    // is shifted by the x and y of each bone's share, four pairs here.
    EXPECT_EQ(sleeve.keys[0].value.start, 5);
    EXPECT_EQ(sleeve.keys[0].value.offsets, (Floats{2, 4, 6}));

    const auto& orders = next<Timeline<DrawOrderKey>>(0);
    EXPECT_EQ(times(orders), (Floats{0, 0.5f, 0.75f}));
    // A frame without shifts keeps an empty list instead of spelling out 0 to 4.
    EXPECT_EQ(orders.keys[0].value.slots, Ints());
    // Slot 4 stands at place 1 and slot 1 at place 3; the unmoved 0, 2 and 3 fill the gaps in
    // their old order.
    EXPECT_EQ(orders.keys[1].value.slots, (Ints{0, 4, 2, 1, 3}));
    EXPECT_EQ(orders.keys[2].value.slots, (Ints{4, 0, 1, 2, 3}));

    const auto& events = next<Timeline<EventKey>>(0);
    // Two events share one time and must both stay, in the order of the file.
    EXPECT_EQ(times(events), (Floats{0, 0.5f, 0.5f, 1.25f}));
    struct Expected {
        const char* name;
        int intValue;
        const char* text;
    } expected[] = {{"cb_atk", 2, "hard"}, {"cb_atk", 0, ""}, {"x", 64, "soft"}, {"cb_舞", -1, ""}};
    for (int i = 0; i < 4; ++i) {
        const SkeletonEvent& event = events.keys[i].value.values;
        EXPECT_EQ(event.name, expected[i].name);
        EXPECT_EQ(event.intValue, expected[i].intValue);
        EXPECT_EQ(event.floatValue, i + 1);
        EXPECT_EQ(event.stringValue, expected[i].text);
    }
    // Nothing may be left over that the calls above did not ask for.
    EXPECT_EQ(read, data->animations[0].timelines.size());
}

}  // namespace
