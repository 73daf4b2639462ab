// The text export of skeletons.
#include "ui/skeleton/SkeletonText.h"

#include <gtest/gtest.h>

#include "support/TestFigure.h"

using namespace engine;

namespace {

// Bones, slots and events refer to each other by name here, not by number. The refusal test
// replaces pieces of this text by their exact spelling, so a changed space or order of keys has to
// be changed there too.
const std::string kFigure = R"({
    "skeleton": {"hash": "h", "width": 10, "height": 20},
    "bones": [{"name": "root"},
              {"name": "arm", "parent": "root", "length": 10, "x": 5, "rotation": 90, "inheritScale": false}],
    "ik": [{"name": "reach", "bones": ["arm"], "target": "root", "bendPositive": false, "mix": 0}],
    "slots": [{"name": "a", "bone": "arm", "color": "ff00ff80", "attachment": "badge", "additive": true},
              {"name": "b", "bone": "arm", "attachment": "cloth"},
              {"name": "c", "bone": "root", "attachment": "lost"}],
    "skins": {"default": {
                  "a": {"badge": {"width": 20, "height": 10}},
                  "b": {"cloth": {"type": "mesh", "vertices": [0, 0, 4, 0, 4, 4], "uvs": [0, 1, 1, 1, 1, 0], "triangles": [0, 1, 2]}},
                  "c": {"lost": {"width": 1, "height": 1},
                        "cloth": {"type": "skinnedmesh", "triangles": [0, 1, 2], "uvs": [0, 1, 1, 1, 1, 0],
                                  "vertices": [1, 0, 0, 0, 1, 1, 1, 3, 0, 1, 2, 0, 1, 1, 0.5, 1, 2, 2, 0.5]}}},
              "skin1": {"a": {"badge": {"path": "badge2", "width": 20, "height": 10}}}},
    "events": {"cb_atk": {"int": 3, "string": "hard"}},
    "animations": {"atk": {
        "slots": {"a": {"attachment": [{"time": 0.5}], "color": [{"time": 0, "color": "ffffffff"}]}},
        "bones": {"arm": {"rotate": [{"time": 0, "angle": 0, "curve": "stepped"}, {"time": 1, "angle": 45}],
                          "translate": [{"time": 0, "x": 1, "y": 2}], "flipX": [{"time": 0, "x": true}]}},
        "ffd": {"default": {"b": {"cloth": [{"time": 0, "offset": 2, "vertices": [1, 1]}]}}},
        "drawOrder": [{"time": 0, "offsets": [{"slot": "c", "offset": -2}]}],
        "events": [{"time": 0.25, "name": "cb_atk", "int": 4}]}}})";

class SkeletonTextTest : public testing::Test {
protected:
    std::shared_ptr<const SkeletonData> read(const std::string& text, float scale = 1) {
        // The reader lasts only for this call, so its message is copied out for the tests to look
        // at.
        SkeletonReader reader{figure.atlas, scale, ""};
        std::shared_ptr<const SkeletonData> data = readSkeletonText(reader, text);
        error = reader.error;
        return data;
    }

    TestFigure figure;
    std::string error;
};

TEST_F(SkeletonTextTest, ReadsAFigure) {
    auto data = read(kFigure, 2);
    ASSERT_TRUE(data) << error;
    // Read at twice the size, so the 5 of the file becomes 10.
    EXPECT_EQ(data->bones[1].x, 10);
    EXPECT_FALSE(data->bones[1].inheritScale);
    EXPECT_EQ(data->ikConstraints[0].bendDirection, -1);
    EXPECT_EQ(data->skins[0].find(2, "lost"), nullptr);
    // The skinned vertices start each corner with its number of bones: one (0), one (1), two (0
    // and 1). The positions and weights between them go elsewhere.
    EXPECT_EQ(data->skins[0].find(2, "cloth")->bones, (std::vector<int>{1, 0, 1, 1, 2, 0, 1}));
    EXPECT_EQ(data->skins[1].find(0, "badge")->path, "badge2");

    const SkeletonAnimation* animation = data->findAnimation("atk");
    ASSERT_TRUE(animation);
    // The last rotation key is at 1, later than the picture change at 0.5 and the event at 0.25.
    EXPECT_EQ(animation->duration, 1);
    Skeleton skeleton(data);
    skeleton.pose(*animation, 0.5f);
    SkeletonPose& pose = skeleton.getPose();
    // The key is stepped, so its 0 holds until time 1 and the bone keeps its own 90. A straight
    // line would have added 22.5 by now.
    EXPECT_EQ(pose.bones[1].rotation, 90);
    // The movement is added to the bone's own place, both doubled: 10 + 2.
    EXPECT_EQ(pose.bones[1].x, 12);
    EXPECT_TRUE(pose.bones[1].flipX);
    // The key at exactly 0.5 already applies; having no name, it takes the picture away.
    EXPECT_TRUE(pose.slots[0].attachment->empty());
    // The offset of 2 skips the first corner. The two shifts of 1 are lengths and doubled as well.
    EXPECT_EQ(pose.slots[1].deform, (std::vector<float>{0, 0, 2, 2, 0, 0}));
    // Slot 2 moves two places forward to the front, and the others keep their order behind it.
    EXPECT_EQ(pose.drawOrder, (std::vector<int>{2, 0, 1}));
    // Events come last among the timelines. The key's own int replaces the 3, while the text it
    // lacks comes from the event.
    auto& event = std::get<Timeline<EventKey>>(animation->timelines.back()).keys[0].value.values;
    EXPECT_EQ(event.intValue, 4);
    EXPECT_EQ(event.stringValue, "hard");
}

TEST_F(SkeletonTextTest, RefusesATreeThatContradictsItself) {
    // Each pair breaks one rule: a bone as its own parent, an unknown target, corners beyond the
    // three there are, a count of bones past the list, shifts past six values (5 + 2), a slot
    // moved before the first place (2 - 3), an unknown event, and text that is no JSON.
    const std::pair<const char*, const char*> changes[] = {
        {R"("parent": "root")", R"("parent": "arm")"},
        {R"("target": "root")", R"("target": "nobody")"},
        {R"("triangles": [0, 1, 2])", R"("triangles": [0, 1, 3])"},
        {R"("triangles": [0, 1, 2])", R"("triangles": [0, 1, -1])"},
        {R"("vertices": [1, 0, 0, 0, 1,)", R"("vertices": [1e9, 0, 0, 0, 1,)"},
        {R"("offset": 2,)", R"("offset": 5,)"},
        {R"("offset": -2)", R"("offset": -3)"},
        {R"("name": "cb_atk")", R"("name": "cb")"},
        {R"("skeleton")", R"(skeleton)"},
    };
    for (auto [sound, broken] : changes) {
        std::string text = kFigure;
        // Changes the first place found. If a piece is no longer in the figure, replace throws, so
        // a stale entry cannot pass unnoticed.
        text.replace(text.find(sound), std::string(sound).size(), broken);
        EXPECT_FALSE(read(text)) << broken;
        EXPECT_FALSE(error.empty());
    }
}

}  // namespace
