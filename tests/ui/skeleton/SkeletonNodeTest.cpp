// Figures on the stage: what a screen sees of them, also when a file is missing.
#include "engine/draw/Texture.h"
#include "engine/system/Files.h"
#include "support/TempFolder.h"
#include "support/TestFigure.h"
#include "support/WidgetFixture.h"
#include "ui/skeleton/SpineAnimation.h"

using namespace engine;

namespace {

/// Keeps what it is told to draw.
class Notebook : public Renderer {
public:
    struct Drawn {
        Paint paint;
        std::vector<Vertex> vertices;
    };
    std::vector<Drawn> drawn;

    // Copies the vertices, so the record does not depend on the caller's array. The indices are
    // dropped, as no test here looks at them.
    void drawTriangles(const Paint& paint, const Vertex* vertices, int count, const uint16_t*, int) override {
        drawn.push_back({paint, {vertices, vertices + count}});
    }
    void drawPicture(const Paint&, Rect, const Transform&, Tint, Rect) override {}
    void beginClip(bool, float) override {}
    void endClipShape() override {}
    void endClip() override {}
    void beginClipRect(Rect, const Transform&) override {}
    void endClipRect() override {}
};

class SkeletonNodeTest : public WidgetFixture {
protected:
    // One test speeds the scheduler up; set back here, that does not outlast it.
    ~SkeletonNodeTest() override { director.getScheduler().setTimeScale(1); }

    // Gives the fixture's frame a default of a tenth of a second. The call has to name the base
    // class, or it would call itself.
    void frame(double seconds = 0.1) { WidgetFixture::frame(seconds); }

    // The scene holds the node, so the pointer is good only while the node stays there. The
    // textures are single pixels made from four bytes, which spares the tests any picture files.
    SkeletonNode* addFigure() {
        auto* node = SkeletonNode::create();
        node->setSkeleton(figure.read(),
                          {TextureCache::create(1, 1, "1234"), TextureCache::create(1, 1, "1234")});
        scene->addChild(node);
        return node;
    }

    /// How far the arm of the figure's "half" movement is turned.
    float angle(SkeletonNode* node) {
        Notebook notebook;
        node->draw(notebook, {}, {});
        // The second mesh drawn is the arm's. The direction of its edge from corner 0 to corner 1
        // is turned into degrees by 180 / pi.
        const auto& mesh = notebook.drawn.at(1).vertices;
        return std::atan2(mesh[1].y - mesh[0].y, mesh[1].x - mesh[0].x) * 57.29578f;
    }

    TestFigure figure;
};

TEST_F(SkeletonNodeTest, ANodeWithoutFilesOnlyReportsTheEndOfItsAnimations) {
    auto* node = SpineAnimation::createFighterWithResId(987654);
    ASSERT_TRUE(node);
    scene->addChild(node);
    std::string log;
    // The handler starts another animation while it is itself being called for the first one.
    node->setAnimation(0, "atk", false).onComplete = [&] {
        log += "atk ";
        node->setAnimation(0, "wait", true).onComplete = [&] { log += "wait "; };
    };
    node->setSkin("skin1");
    node->setTimeScale(10);
    node->setColor({1, 2, 3});
    // Nothing is reported from within setAnimation; the end comes with the next frame.
    EXPECT_EQ(log, "");
    frame();
    EXPECT_EQ(log, "atk ");
    // Two frames pass, but the looping animation is reported only once.
    frame();
    frame();
    EXPECT_EQ(log, "atk wait ");
    Notebook notebook;
    node->draw(notebook, {}, {});
    EXPECT_TRUE(notebook.drawn.empty());
}

TEST_F(SkeletonNodeTest, FilesOfAResourceMakeAFigure) {
    TempFolder folder;
    const std::string file = "Image/HeroAction/1203/1203";
    folder.write(file + ".skel", figure.write());
    folder.write(file + ".atlas", TestFigure::kAtlas);
    // The search paths are shared by the whole program, so they are kept and put back at the end.
    auto before = Files::getSearchPaths();
    Files::setSearchPaths({folder.path()});
    EXPECT_TRUE(SpineAnimation::createFighterWithResId(1203)->hasSkeleton());
    // A skill with the same number is looked for elsewhere, so the fighter's files do not serve
    // it.
    EXPECT_FALSE(SpineAnimation::createSkillWithResId(1203)->hasSkeleton());
    // Cut off at 200 bytes, the file gives no skeleton. This also shows that it is read anew and
    // the earlier figure is not reused.
    folder.write(file + ".skel", figure.write().substr(0, 200));
    EXPECT_FALSE(SpineAnimation::createFighterWithResId(1203)->hasSkeleton());
    Files::setSearchPaths(before);
}

TEST_F(SkeletonNodeTest, AHandlerMayEndEverything) {
    // A weak pointer, so that only the scene keeps the node alive and the removal below really
    // ends it.
    Weak<SkeletonNode> node = addFigure();
    int ends = 0;
    auto& entry = node->setAnimation(0, "half", false);
    // Replaces the entry whose event is being reported, then removes the node in the middle of its
    // own update. The old entry must not report its end after that.
    entry.onEvent = [&](const SkeletonEvent&) {
        node->setAnimation(0, "half", true);
        node->removeFromParent();
    };
    entry.onComplete = [&] { ++ends; };
    frame(0.6);
    EXPECT_EQ(ends, 0);
    EXPECT_FALSE(node);
}

TEST_F(SkeletonNodeTest, AFigureThatIsTakenAwayAndAddedAgainPlaysOn) {
    // Holds the node while it is out of the scene; without this the removal would end it.
    Own<SkeletonNode> node = addFigure();
    bool ended = false;
    node->setAnimation(0, "half", false).onComplete = [&] { ended = true; };
    frame();
    node->removeFromParent();
    frame();
    scene->addChild(node);
    frame(0);
    frame();
    // The arm turns 18 degrees in a tenth of a second. Only the frames before and after the
    // absence count, 0.2 seconds in all; had the one in between counted, this would be 54.
    EXPECT_NEAR(angle(node), 36, 0.1);
    // Brings the time to 0.5 seconds, the end of the movement.
    frame(0.3);
    EXPECT_TRUE(ended);
}

TEST_F(SkeletonNodeTest, BothTimeScalesReachIt) {
    auto* node = addFigure();
    node->setAnimation(0, "half", false);
    director.getScheduler().setTimeScale(2);
    node->setTimeScale(0.5f);
    // 0.1 * 2 * 0.5 leaves 0.1 seconds, or 18 degrees. The second frame counts 0.1 * 2 * 1 and
    // adds 36.
    frame();
    EXPECT_NEAR(angle(node), 18, 0.1);
    node->setTimeScale(1);
    frame();
    EXPECT_NEAR(angle(node), 54, 0.1);
}

TEST_F(SkeletonNodeTest, StoppingFreezesOneFrameLater) {
    TempFolder folder;
    folder.write("figure.skel", figure.write());
    folder.write("figure.atlas", TestFigure::kAtlas);
    const std::string file = folder.path() + "figure";
    auto* node = SpineAnimation::createWithBinaryFile(file + ".skel", file + ".atlas", 1);
    // Replaces what was loaded by the same figure with textures made here, since the folder holds
    // no pictures.
    node->setSkeleton(figure.read(),
                      {TextureCache::create(1, 1, "1234"), TextureCache::create(1, 1, "1234")});
    scene->addChild(node);
    node->setAnimation(0, "half", true);
    frame();
    node->stopAnimation();
    // This frame still moves the arm from 18 to 36 degrees; the one after it no longer does.
    frame();
    EXPECT_NEAR(angle(node), 36, 0.1);
    frame();
    EXPECT_NEAR(angle(node), 36, 0.1);
    node->resumeAnimation();
    // Both frames count in full after resuming: 36 + 2 * 18 = 72.
    frame();
    frame();
    EXPECT_NEAR(angle(node), 72, 0.1);
}

TEST_F(SkeletonNodeTest, LookAndPlaceReachTheWholeFigure) {
    auto* node = addFigure();
    node->setPosition(100, 50);
    node->setScale(-2, 2);
    node->setGrey(true);
    Notebook notebook;
    // The test calls visit and not draw, because the node's own position and scale have to take
    // part.
    node->visit(notebook, {}, Tint{255, 128, 255, 128});
    ASSERT_EQ(notebook.drawn.size(), 3u);
    for (const auto& drawn : notebook.drawn) {
        EXPECT_TRUE(drawn.paint.grey);
        for (const Vertex& vertex : drawn.vertices) {
            EXPECT_EQ(vertex.tint.g, 128);
            EXPECT_EQ(vertex.tint.a, 128);
        }
    }
    EXPECT_EQ(notebook.drawn[0].paint.blend, Blend{});
    EXPECT_EQ(notebook.drawn[1].paint.blend, Blend::add());
    const Vertex& corner = notebook.drawn[1].vertices[2];  // (10, 10) of the figure
    // 100 - 2 * 10 = 80 across, where the negative scale mirrors the figure, and 50 + 2 * 10 = 70
    // up.
    EXPECT_NEAR(corner.x, 80, 1e-3);
    EXPECT_NEAR(corner.y, 70, 1e-3);
}

}  // namespace
