// Posing: where bones, pictures and meshes come to lie.
#include "engine/anim/Skeleton.h"

#include <gtest/gtest.h>

#include "support/TestFigure.h"

using namespace engine;

namespace {

// Checks the geometry of a posed skeleton against corners and tips worked out by hand. Most tests
// change the raw figure, read it into a fresh skeleton, let updatePlaces() work out where the
// bones lie, and then look at the places or at the mesh that addTo() fills. Others pose the
// skeleton directly or through an animation, change its skin, or place pictures from an atlas.
// Pose changes have to come before updatePlaces(), since the mesh is built on its results.
class SkeletonTest : public testing::Test {
protected:
    std::vector<int> drawnSlots(Skeleton& skeleton) { return skeleton.getPose().drawOrder; }

    /// The corners of the slot that is drawn as the n-th of its page and blending.
    static void expectCorners(const SkeletonMesh& mesh, size_t run, std::vector<Vec2> corners) {
        // A failed ASSERT leaves only this helper, which is enough to keep the loop from reading
        // past the runs or comparing lists of different lengths.
        ASSERT_GT(mesh.runs.size(), run);
        ASSERT_EQ(mesh.runs[run].vertexCount, static_cast<int>(corners.size()));
        for (size_t i = 0; i < corners.size(); ++i) {
            const Vertex& vertex = mesh.vertices[mesh.runs[run].firstVertex + i];
            EXPECT_NEAR(vertex.x, corners[i].x, 1e-3) << "corner " << i;
            EXPECT_NEAR(vertex.y, corners[i].y, 1e-3) << "corner " << i;
        }
    }

    TestFigure figure;
};

TEST_F(SkeletonTest, AChildBoneFollowsATurnedStretchedAndFlippedParent) {
    struct Case {
        const char* what;
        float rotation, scaleX, scaleY;
        bool flipX, flipY, inheritScale, inheritRotation;
        Vec2 child, tip;
    } cases[] = {
        {"at rest", 0, 1, 1, false, false, true, true, {10, 0}, {20, 0}},
        {"turned", 90, 1, 1, false, false, true, true, {0, 10}, {0, 20}},
        {"stretched", 90, 2, 1, false, false, true, true, {0, 20}, {0, 40}},
        {"keeps its length", 90, 2, 1, false, false, false, true, {0, 20}, {0, 30}},
        {"keeps its direction", 90, 1, 1, false, false, true, false, {0, 10}, {10, 10}},
        {"mirrored", 30, 1, 1, true, false, true, true, {-8.660f, 5}, {-17.320f, 10}},
        {"all of it", 30, 2, 1, true, true, true, true, {-17.320f, -10}, {-34.641f, -20}},
    };
    // Each case sets every field that the table varies, so nothing is left over from the one
    // before.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        BoneData& upper = figure.data.bones[1];
        upper.rotation = c.rotation;
        upper.scaleX = c.scaleX;
        upper.scaleY = c.scaleY;
        upper.flipX = c.flipX;
        upper.flipY = c.flipY;
        figure.data.bones[2].inheritScale = c.inheritScale;
        figure.data.bones[2].inheritRotation = c.inheritRotation;
        Skeleton skeleton(figure.read());
        skeleton.updatePlaces();
        const auto& lower = skeleton.getPlace(2);
        EXPECT_NEAR(lower.x, c.child.x, 1e-3);
        EXPECT_NEAR(lower.y, c.child.y, 1e-3);
        // The lower bone is 10 long, and xx and yx are its x axis as it lies in the figure.
        // Stretched by 2 and turned by 90 degrees it starts at 0, 20 and reaches 0, 40; without
        // the inherited scale it only reaches 0, 30.
        EXPECT_NEAR(lower.x + lower.xx * 10, c.tip.x, 1e-3);
        EXPECT_NEAR(lower.y + lower.yx * 10, c.tip.y, 1e-3);
    }
}

TEST_F(SkeletonTest, ALimbReachesForItsTarget) {
    struct Case {
        const char* what;
        Vec2 target;
        float mix;
        int bend;
        bool flip;
        Vec2 joint, tip;
        float upper = 10, lower = 10;
    } cases[] = {
        {"within reach", {10, 10}, 1, 1, false, {10, 0}, {10, 10}},
        {"bent the other way", {10, 10}, 1, -1, false, {0, 10}, {10, 10}},
        {"out of reach", {0, 50}, 1, 1, false, {0, 10}, {0, 20}},
        {"in a mirrored figure", {10, 10}, 1, 1, true, {-10, 0}, {-10, 10}},
        {"switched off", {0, 50}, 0, 1, false, {10, 0}, {20, 0}},
        {"half way", {0, 50}, 0.5f, 1, false, {7.071f, 7.071f}, {14.142f, 14.142f}},
        {"too near for the upper bone", {2, 0}, 1, 1, false, {10, 0}, {5, 0}, 10, 5},
        {"too near for the lower bone", {2, 0}, 1, 1, false, {-5, 0}, {5, 0}, 5, 10},
    };
    // Two bones reach from the difference of their lengths to the sum. With 10 and 10 a target at
    // 50 is too far, so the limb lies straight and ends at 20. With 10 and 5 a target at 2 is too
    // near: the lower bone folds back and ends at 5. With 5 and 10 the upper bone turns away from
    // the target instead, to -5, and the tip again ends at 5.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        figure.data.bones[0].flipX = c.flip;
        figure.data.bones[2].x = c.upper;
        figure.data.bones[2].length = c.lower;
        figure.data.bones[3].x = c.target.x;
        figure.data.bones[3].y = c.target.y;
        // The mix is a share of the turn: at 0.5 a limb lying along x with its target straight up
        // stops at 45 degrees.
        figure.data.ikConstraints[0].mix = c.mix;
        figure.data.ikConstraints[0].bendDirection = c.bend;
        Skeleton skeleton(figure.read());
        skeleton.updatePlaces();
        const auto& lower = skeleton.getPlace(2);
        EXPECT_NEAR(lower.x, c.joint.x, 1e-2);
        EXPECT_NEAR(lower.y, c.joint.y, 1e-2);
        EXPECT_NEAR(lower.x + lower.xx * c.lower, c.tip.x, 1e-2);
        EXPECT_NEAR(lower.y + lower.yx * c.lower, c.tip.y, 1e-2);
    }
}

TEST_F(SkeletonTest, ABoneAloneTurnsToItsTarget) {
    figure.data.bones[1].rotation = 90;
    figure.data.bones[3].y = 10;
    for (auto [mix, tip] : {std::pair{1.0f, Vec2{10, 10}}, {0.5f, Vec2{7.071f, 17.071f}}}) {
        // Only bone 2 is listed, so its parent stays at 90 degrees and the bone turns about 0, 10.
        // Fully mixed it points along x; half mixed it stops at 45 degrees, between that and
        // straight up.
        figure.data.ikConstraints = {{"look", {2}, 3, mix, 1}};
        Skeleton skeleton(figure.read());
        skeleton.updatePlaces();
        const auto& lower = skeleton.getPlace(2);
        EXPECT_NEAR(lower.x + lower.xx * 10, tip.x, 1e-3);
        EXPECT_NEAR(lower.y + lower.yx * 10, tip.y, 1e-3);
    }
}

TEST_F(SkeletonTest, PicturesAndMeshesLieOnTheirBones) {
    Skeleton skeleton(figure.read());
    // This changes the pose and not the figure's data, and takes effect with updatePlaces().
    skeleton.getPose().bones[1].rotation = 90;
    skeleton.updatePlaces();
    SkeletonMesh mesh;
    skeleton.addTo(mesh);

    ASSERT_EQ(mesh.runs.size(), 3u);  // one a page and blending
    expectCorners(mesh, 0, {{5, 0}, {-5, 0}, {-5, 20}, {5, 20}});
    EXPECT_EQ(mesh.runs[1].page, 1);
    EXPECT_TRUE(mesh.runs[1].additive);
    expectCorners(mesh, 1, {{0, 0}, {0, 10}, {-10, 10}});
    // The last corner of the skinned mesh hangs on two bones.
    expectCorners(mesh, 2, {{0, 0}, {0, 15}, {-2 * 0.25f - 4 * 0.75f, 4 * 0.25f + 10 * 0.75f}});
}

TEST_F(SkeletonTest, ABentSkinnedMeshMovesWithEachOfItsBones) {
    Skeleton skeleton(figure.read());
    skeleton.getPose().bones[1].rotation = 90;
    // Offsets are added in each bone's own space before it turns them. At 90 degrees the second
    // pair, 1, 0, lifts its corner from 15 to 16. The last two pairs belong to one corner: 0, 4
    // moves the first bone's share from -2 to -6 in x, and 4, 0 moves the second's from 10 to 14
    // in y. Weighted by 0.25 and 0.75 that gives -4.5, 11.5.
    skeleton.getPose().slots[2].deform = {0, 0, 1, 0, 0, 4, 4, 0};  // x and y for each bone of each corner
    skeleton.updatePlaces();
    SkeletonMesh mesh;
    skeleton.addTo(mesh);
    expectCorners(mesh, 2, {{0, 0}, {0, 16}, {-6 * 0.25f - 4 * 0.75f, 4 * 0.25f + 14 * 0.75f}});
}

TEST_F(SkeletonTest, ColoursOfSlotAndPictureMultiply) {
    figure.data.slots[0].color = {1, 0.6f, 0, 0.4f};
    figure.data.skins[0].entries[0].attachment->color = {0.2f, 1, 1, 0.5f};
    Skeleton skeleton(figure.read());
    SkeletonMesh mesh;
    skeleton.addTo(mesh);
    const Tint& tint = mesh.vertices.at(0).tint;
    // Red is 1 * 0.2 * 255 = 51 and alpha 0.4 * 0.5 * 255 = 51. Red would be about 10 if alpha
    // were multiplied into it, so the tint keeps them apart.
    EXPECT_EQ((std::vector<int>{tint.r, tint.g, tint.b, tint.a}), (std::vector<int>{51, 153, 0, 51}));
}

TEST_F(SkeletonTest, ASkinChangesWhatItHasAndLeavesTheRest) {
    Skeleton skeleton(figure.read());
    skeleton.setSkin("skin1");
    EXPECT_EQ(skeleton.getAttachment(0)->path, "badge2");
    EXPECT_EQ(skeleton.getAttachment(1)->path, "cloth");
    // An unknown name leaves the present skin on and doesn't fall back to the default.
    skeleton.setSkin("no such skin");
    EXPECT_EQ(skeleton.getAttachment(0)->path, "badge2");
    skeleton.setSkin("default");
    EXPECT_EQ(skeleton.getAttachment(0)->path, "badge");
}

TEST_F(SkeletonTest, TheAtlasPlacesTurnedAndTrimmedPictures) {
    Skeleton skeleton(figure.read());
    skeleton.setSkin("skin1");
    // Showing 40 as 20 halves the width, and showing 40 as 10 quarters the height. Of the 40 rows
    // 20 are left after trimming, so the corners lie 2.5 above and below the middle.
    const Attachment& badge = *skeleton.getAttachment(0);
    // 40 x 40 with 10 trimmed below and above, shown 20 x 10.
    EXPECT_EQ(badge.vertices, (std::vector<float>{-10, -2.5f, -10, 2.5f, 10, 2.5f, 10, -2.5f}));
    // Upright its upper left corner comes first to the right; on the page it lies at the lower left.
    EXPECT_EQ(badge.uvs, (std::vector<float>{0.7f, 0.4f, 0.5f, 0.4f, 0.5f, 0, 0.7f, 0}));
}

TEST_F(SkeletonTest, AnimationsMoveEverythingThatTheyHaveKeysFor) {
    auto data = figure.read();
    ASSERT_TRUE(data) << figure.error;
    const SkeletonAnimation& move = *data->findAnimation("move");
    EXPECT_FLOAT_EQ(move.duration, 1);
    Skeleton skeleton(data);
    // The reference is taken once and read after each pose() call, so posing has to change this
    // object in place.
    SkeletonPose& pose = skeleton.getPose();

    skeleton.pose(move, 0.25f);
    // The movement ends at -170, the same direction as 190. Going up from 175 passes 180, where a
    // plain blend of the numbers would swing back through 0.
    EXPECT_FLOAT_EQ(pose.bones[1].rotation, 175);  // the short way, over 180
    EXPECT_FLOAT_EQ(pose.bones[1].y, 0);           // stepped
    EXPECT_FLOAT_EQ(pose.bones[2].scaleX, 1.5f);
    EXPECT_FLOAT_EQ(pose.slots[0].color[0], 0.75f);
    EXPECT_FLOAT_EQ(pose.slots[0].color[3], 0.75f);
    EXPECT_EQ(skeleton.getAttachment(0)->name, "badge");
    EXPECT_EQ(drawnSlots(skeleton), (std::vector<int>{0, 1, 2, 3}));
    EXPECT_NEAR(pose.slots[1].deform[2], 6 * 0.106f, 0.01);  // eases in and out

    skeleton.pose(move, 0.5f);
    EXPECT_EQ(skeleton.getAttachment(0), nullptr);
    EXPECT_EQ(drawnSlots(skeleton), (std::vector<int>{2, 1, 0, 3}));
    EXPECT_NEAR(pose.slots[1].deform[3], 4, 1e-2);

    skeleton.pose(move, 1);
    // The order changed at 0.5 s is back to that of the slots here, so a draw order key replaces
    // the one before and doesn't add to it.
    EXPECT_EQ(drawnSlots(skeleton), (std::vector<int>{0, 1, 2, 3}));
    EXPECT_TRUE(pose.bones[0].flipX);
    EXPECT_TRUE(pose.bones[0].flipY);
    EXPECT_EQ(pose.ik[0].bendDirection, -1);
    EXPECT_FLOAT_EQ(pose.bones[1].y, 8);
}

TEST(AtlasTest, APictureOutsideItsPageCostsOnlyItself) {
    EXPECT_FALSE(Atlas::parse(""));
    const std::string sound = "good\n  xy: 0, 0\n  size: 10, 5\n";
    // The page is 10 by 10. In turn, the bad picture has no lines of its own, is 1 too wide,
    // starts left of the page, and ends at 4 + 10 = 14 because turning swaps its sides. Next its
    // position and size add up to more than an int can hold, so the bounds check mustn't rely on a
    // plain int sum. The last one lies on a second page that has no size. Each time parsing goes
    // on and "good" can still be placed.
    for (const char* broken : {
             "bad\n",
             "bad\n  xy: 0, 0\n  size: 11, 5\n",
             "bad\n  xy: -1, 0\n  size: 5, 5\n",
             "bad\n  rotate: true\n  xy: 0, 4\n  size: 10, 5\n",
             "bad\n  xy: 2147483647, 0\n  size: 2147483647, 5\n",
             "\nnosize.png\nbad\n  xy: 0, 0\n  size: 1, 1\n",
         }) {
        auto atlas = Atlas::parse("\np.png\nsize: 10,10\n" + sound + broken);
        ASSERT_TRUE(atlas) << broken;
        Attachment attachment;
        attachment.path = "good";
        EXPECT_TRUE(atlas->place(attachment)) << broken;
        attachment.path = "bad";
        EXPECT_FALSE(atlas->place(attachment)) << broken;
    }
}

}  // namespace
