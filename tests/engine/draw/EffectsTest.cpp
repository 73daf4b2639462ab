/*
 * Checks streaks, rings, shaders, sheets and actions by what they leave on a drawn stage, in a
 * node's state or in the counts of living objects. Time is handed over in exact steps, through
 * `update` and `step` or with actions of no length, so results don't hang on the real clock. Drawn
 * cases add nodes to the scene and read pixels back, while the last two step an action on a node
 * that is in no scene. Cases with files make them in a temporary folder or borrow them from the
 * demo.
 */
#include <filesystem>

#include "engine/draw/MotionStreak.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/RadialProgress.h"
#include "engine/draw/SpriteFrames.h"
#include "engine/scene/Actions.h"
#include "engine/system/Files.h"
#include "engine/ui/Picture.h"
#include "support/DemoFiles.h"
#include "support/DrawnStage.h"

namespace engine {
namespace {

class Effects : public DrawnStage {
protected:
    /// Red on the left, blue on the right, 32 pixels square.
    static Pixels halves() {
        // Bytes are appended row by row, four to a pixel, so the vector ends at 32 * 32 * 4 = 4096
        // and matches the size given.
        Pixels pixels{32, 32, {}};
        for (int i = 0; i < 32 * 32; ++i) {
            Rgb color = i % 32 < 16 ? kRed : kBlue;
            pixels.bytes.insert(pixels.bytes.end(), {color.r, color.g, color.b, 255});
        }
        return pixels;
    }
};

TEST_F(Effects, aRingIsUncoveredAboutItsMidpointEitherWayRound) {
    auto* ring = RadialProgress::create(plain(kRed, 255, 200));
    ring->setPosition(100, 100);
    // The ring covers 0 to 200 on both axes, which puts its midpoint at (50, 150), counted from
    // the lower left. The samples lie on the four sides of that point, so each quarter of the
    // sweep lights one more of them.
    ring->setMidpoint({0.25f, 0.75f});
    scene->addChild(ring);
    struct Case {
        float percent;
        bool reverse;
        Rgb upperRight, lowerRight, lowerLeft, upperLeft;
    };
    for (Case c : {Case{-5, false, kBlack, kBlack, kBlack, kBlack},
                   {25, false, kRed, kBlack, kBlack, kBlack},
                   {75, false, kRed, kRed, kRed, kBlack},
                   {25, true, kBlack, kBlack, kBlack, kRed},
                   {50, true, kBlack, kBlack, kRed, kRed},
                   {130, true, kRed, kRed, kRed, kRed}}) {
        SCOPED_TRACE(c.percent);
        ring->setReverse(c.reverse);
        // An action of zero length is done within the one frame that follows. The same ring serves
        // all cases, so each must also undo the one before; -5 and 130 are held to nothing and to
        // the whole.
        ring->runAction(ring->progressTo(0, c.percent));
        director.frame(false);
        expectPixels({{{195, 155}, c.upperRight},
                      {{55, 145}, c.lowerRight},
                      {{5, 5}, c.lowerLeft},
                      {{5, 195}, c.upperLeft},
                      {{205, 155}, kBlack}});
    }
}

TEST_F(Effects, aStreakLiesAlongTheWayAndFadesAway) {
    auto* streak = MotionStreak::create(0.5f, 3, 40, kGreen, "");
    streak->setTexture(plain(kWhite));
    scene->addChild(streak);
    // The path runs along y = 100 and is 40 wide, so it spans y 80 to 120 and ends at the head, x
    // = 300.
    for (float x : {100, 200, 300})
        streak->moveHead({x, 100});
    expectPixels({{{150, 115}, kGreen}, {{290, 85}, kGreen}, {{150, 125}, kBlack}, {{310, 100}, kBlack}});
    // Half of the 0.5 seconds is over, so half the light is left: 127. The next quarter uses up
    // the rest, and then nothing may be sent to be drawn at all.
    streak->update(0.25f);
    expectPixels({{{150, 100}, {0, 127, 0}}});
    streak->update(0.25f);
    EXPECT_EQ(drawCalls(), 0);
}

TEST_F(Effects, aPictureAndItsCloneBlend) {
    add(plain({255, 255, 0}), {0, 0, 100, 100});
    auto* picture = Picture::create();
    picture->setTexture(plain({0, 255, 255}, 255, 40));
    picture->setBlend(Blend::multiply());
    picture->setPosition(50, 50);
    // Only the clone is on stage, so texture, blend and position must all have been copied.
    // Multiplying yellow by cyan leaves green, the one channel both have.
    scene->addChild(picture->clone());
    expectPixels({{{50, 50}, kGreen}});
}

TEST_F(Effects, aShaderTakesItsUniformsAndLeavesItsNeighboursAlone) {
    DemoFiles files;
    Shader* blur = Shader::load("Shader/example_Blur.fsh");
    ASSERT_TRUE(blur);
    blur->setUniform("resolution", Vec2{32, 32});
    blur->setUniform("blurRadius", 13);
    blur->setUniform("sampleNum", 7);
    Texture* texture = TextureCache::create(32, 32, halves().bytes.data());
    // One texel is 10 units wide here and red ends at x = 160. A radius of 13 texels carries blue
    // to x = 140, two texels away, but not to x = 5, where all within reach is red.
    add(texture, {0, 0, 320, 50})->setShader(blur);
    add(texture, {0, 100, 320, 50});
    // Text that doesn't compile leaves the picture with its usual look.
    add(texture, {0, 200, 320, 50})->setShader(Shader::create("no shader at all"));
    expectPixels({{{5, 25}, kRed}, {{140, 125}, kRed}, {{140, 225}, kRed}});
    EXPECT_GT(director.getView()->getPixel({140, 25}).b, 50);
}

TEST_F(Effects, framesAreCutFromTheirSheet) {
    std::string folder = testing::TempDir() + "sheetXXXXXX";
    // mkdtemp needs the six X at the end and writes the real name over them, in the string itself.
    ASSERT_TRUE(mkdtemp(folder.data()));
    halves().save(folder + "/both.png");
    // A line is a name, a file and a rectangle. `short` has two of four numbers, so the sheet
    // reports failure, yet the lines around it still count; `all` has no rectangle and takes the
    // whole picture.
    Files::write(folder + "/sheet.plist",
                 "# two frames\nblue both.png 16 0 16 32\nshort both.png 1 2\nall both.png\n");
    EXPECT_FALSE(SpriteFrames::addSheet(folder + "/sheet.plist"));

    auto* blue = Sprite::createWithFrame("blue");
    blue->setPosition(50, 50);
    scene->addChild(blue);
    EXPECT_EQ(blue->getContentSize(), (Size{16, 32}));
    EXPECT_EQ(Sprite::createWithFrame("all")->getContentSize(), (Size{32, 32}));
    EXPECT_FALSE(Sprite::createWithFrame("short")->getTexture());
    // The sprite must go on showing its frame once the names are forgotten. It is 16 wide about x
    // = 50; uncut, the picture would be red at x = 46.
    SpriteFrames::removeAll();
    expectPixels({{{46, 50}, kBlue}});
    std::filesystem::remove_all(folder);
}

TEST_F(Effects, livingObjectsAndTextureMemoryAreCounted) {
    int objects = Ref::getLivingCount();
    size_t bytes = TextureCache::getLivingBytes();
    Sprite::create(plain(kRed, 255, 10));
    // Two objects: the sprite and its texture, which takes 10 * 10 * 4 = 400 bytes. Nothing owns
    // them, so releasing the leftovers frees both.
    EXPECT_EQ(Ref::getLivingCount(), objects + 2);
    EXPECT_EQ(TextureCache::getLivingBytes(), bytes + 400);
    releaseLeftovers();
    EXPECT_EQ(Ref::getLivingCount(), objects);
    EXPECT_EQ(TextureCache::getLivingBytes(), bytes);
}

TEST_F(Effects, aReversedActionTakesTheSameWayBack) {
    Node* node = Node::create();
    Action* there =
        sequence({easeSineIn(moveBy(1, {100, 0})), repeat(together({moveBy(1, {0, 10}), scaleBy(1, 2)}), 2)});
    there->start(*node);
    there->step(0.25f);
    float early = node->getPositionX();
    // The whole lasts 3 seconds, so this step runs past the end and must stop there.
    there->step(3);
    Action* back = there->reverse();
    back->start(*node);
    // At 2.75 of 3 seconds the way back has 0.25 left, the moment noted as `early`. Since the move
    // is eased, this holds only if the easing is turned round too.
    back->step(2.75f);
    EXPECT_NEAR(node->getPositionX(), early, 0.01);
    back->step(1);
    EXPECT_NEAR(node->getPosition().length(), 0, 0.001);
    EXPECT_EQ(node->getScale(), 1);
    // A `moveTo` doesn't know where it will start, so a sequence that contains one has no reverse.
    EXPECT_FALSE(sequence({delay(1), moveTo(1, {})})->reverse());
}

TEST_F(Effects, aBlinkEndsAsItBegan) {
    Node* node = Node::create();
    Action* action = blink(1, 2);
    action->start(*node);
    std::string seen;
    // Each blink takes 0.5 seconds, hidden for the first half. The samples at 0.2 and 0.6 are
    // hidden and those at 0.4 and 0.8 seen; at 1.0 the node must be seen again rather than begin a
    // third blink.
    for (int i = 0; i < 5; ++i) {
        action->step(0.2f);
        seen += node->isVisible() ? 'x' : '.';
    }
    EXPECT_EQ(seen, ".x.xx");
}

}  // namespace
}  // namespace engine
