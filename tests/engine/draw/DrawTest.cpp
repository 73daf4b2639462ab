// Pictures as they come out: drawn in memory and read back.
#include "engine/draw/Canvas.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/ColorLayer.h"
#include "support/DrawnStage.h"

using namespace engine;

namespace {

// Pixel tests on a stage whose y axis points up: nodes are added to the scene, and colours are
// then compared at stage points.
class DrawTest : public DrawnStage {
protected:
    /// Clips what is below it to a rectangle, as panels do.
    class Panel : public Node {
    public:
        // The clip is opened before and closed after the base visit, so this node's children are
        // all drawn inside it. The rectangle lies in the panel's own space and so needs the local
        // transform, while the base visit is handed the plain parent transform as it came.
        void visit(Renderer& renderer, const Transform& parent, Tint tint) override {
            renderer.beginClipRect({0, 0, 100, 100}, parent * getLocalTransform());
            Node::visit(renderer, parent, tint);
            renderer.endClipRect();
        }
    };
};

TEST_F(DrawTest, PlacesTheRightWayUp) {
    // Texels run row by row from the upper left: red, green, then blue, white. At scale 100 the 2
    // by 2 picture is 200 wide and, centred on (200, 100), covers x 100 to 300 and y 0 to 200; x =
    // 310 is therefore just outside.
    Tint colours[] = {{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}, {255, 255, 255, 255}};
    auto* sprite = Sprite::create(TextureCache::create(2, 2, colours));
    sprite->setScale(100);
    sprite->setPosition(200, 100);
    scene->addChild(sprite);
    expectPixels({{{110, 190}, kRed},
                  {{290, 190}, kGreen},
                  {{110, 10}, kBlue},
                  {{290, 10}, kWhite},
                  {{310, 10}, kBlack}});
    sprite->setFlippedX(true);
    expectPixels({{{110, 190}, kGreen}});
    sprite->setFlippedY(true);
    expectPixels({{{110, 190}, kWhite}});
    // Both flips are still on, so the rows now read white, blue over green, red. A clockwise
    // quarter turn brings the lower left corner, green, to the upper left; the other direction
    // would bring blue.
    sprite->setRotation(90);
    expectPixels({{{110, 190}, kGreen}});
    sprite->setRotation(0);
    sprite->setFlippedX(false);
    sprite->setFlippedY(false);
    // Only the upper right texel is left, so the picture shrinks to 100 by 100 about the same
    // centre: x 150 to 250, y 50 to 150.
    sprite->setTextureRect({1, 0, 1, 1});
    expectPixels({{{200, 100}, kGreen}, {{240, 140}, kGreen}, {{260, 100}, kBlack}});
}

TEST_F(DrawTest, BlendsAndTints) {
    // Blue lies under the first four samples only; the last two are drawn on black. Red at 128 of
    // 255 leaves 128 red and 127 blue, whether the alpha comes from the texture or from the node's
    // opacity.
    add(plain(kBlue), {0, 0, 400, 100});
    add(plain(kRed, 128), {0, 0, 100, 100});
    add(plain(kRed), {100, 0, 100, 100})->setOpacity(128);
    // Adding gives 200 * 128 / 255 = 100 red, while blue stops at 255. The next picture is
    // multiplied by what is beneath it: 128 * 255 / 255 leaves 128 blue and nothing else.
    add(plain({200, 0, 200}, 128), {200, 0, 100, 100})->setBlend(Blend::add());
    add(plain({128, 128, 128}), {300, 0, 100, 100})->setBlend({BlendFactor::TargetColor, BlendFactor::Zero});
    add(plain(kRed), {400, 0, 100, 100})->setGrey(true);
    add(plain(kWhite), {500, 0, 100, 100})->setColor({10, 20, 30});
    expectPixels({{{50, 50}, {128, 0, 127}},
                  {{150, 50}, {128, 0, 127}},
                  {{250, 50}, {100, 0, 255}},
                  {{350, 50}, {0, 0, 128}},
                  {{450, 50}, {76, 76, 76}},
                  {{550, 50}, {10, 20, 30}}});
}

TEST_F(DrawTest, TransparentPixelsLeaveNoDarkSeam) {
    // Between the white half and the transparent one, whose hidden colour is black, the picture fades out.
    add(plain(kWhite), {0, 0, 100, 100});
    // Stretched to 100 wide, the two texels mix around x = 50. There the colour has to be weighted
    // by its alpha: half white plus half of the white below gives 255. Mixing in the hidden black
    // unweighted would give about 191, a grey seam.
    Tint halves[] = {{255, 255, 255, 255}, {0, 0, 0, 0}};
    add(TextureCache::create(2, 1, halves), {0, 0, 100, 100});
    expectPixels({{{30, 50}, kWhite}, {{50, 50}, kWhite}, {{70, 50}, kWhite}});
}

TEST_F(DrawTest, LayersOfAGridGoOutTogetherAndWhatOverlapsKeepsItsOrder) {
    Own<Texture> back = plain(kRed), front = plain(kGreen);
    // Reds and greens are added in turn, yet each green overlaps only its own red. All reds can
    // therefore go out first and all greens after them, in two calls, without changing the
    // picture.
    for (int i = 0; i < 20; ++i) {
        add(back, {i * 50.0f, 0, 40, 40});
        add(front, {i * 50.0f + 10, 10, 20, 20});
    }
    EXPECT_EQ(drawCalls(), 2);
    // This red lies on the green that spans 110 to 130, so it can't join the first reds and must
    // come after that green. The green at 1100 touches nothing and is free to join others.
    add(back, {115, 15, 10, 10});
    add(front, {1100, 0, 40, 40});
    EXPECT_LE(drawCalls(), 4);
    expectPixels({{{105, 5}, kRed},
                  {{112, 12}, kGreen},
                  {{120, 20}, kRed},
                  {{970, 20}, kGreen},
                  {{1120, 20}, kGreen}});
}

TEST_F(DrawTest, NeighboursWithTheSameLookGoOutTogether) {
    Own<Texture> one = plain(kRed), other = plain(kGreen);
    // With four corners each, 20,000 pictures need 80,000, more than the 65,536 a 16-bit index can
    // reach, so one batch has to be split in two.
    for (int i = 0; i < 20000; ++i)
        add(one, {float(i % 1000), float(i / 1000), 4, 4});
    EXPECT_EQ(drawCalls(), 2) << "20,000 pictures take more corners than 16 bits can count";
    scene->removeAllChildren();
    for (int i = 0; i < 10; ++i)
        add(i < 5 ? one : other, {float(i * 10), 0, 10, 10});
    EXPECT_EQ(drawCalls(), 2);
    // The row falls into the runs 0-1, 2, 3-4 and 5-9. Greying number 3 as well only moves a
    // border, giving 0-1, 2-3, 4 and 5-9, still four.
    scene->getChildren()[2]->setGrey(true);
    EXPECT_EQ(drawCalls(), 4);
    scene->getChildren()[3]->setGrey(true);
    EXPECT_EQ(drawCalls(), 4);
    for (int i = 0; i < 10; ++i)
        scene->getChildren()[i]->setPosition(2000, 0);
    EXPECT_EQ(drawCalls(), 0) << "what can't be seen isn't drawn";
}

TEST_F(DrawTest, ClipRectanglesNestAndTurn) {
    for (float degrees : {0.0f, 45.0f}) {
        auto* outer = engine::create<Panel>();
        outer->setPosition(300, 300);
        outer->setRotation(degrees);
        scene->addChild(outer);
        // The pictures reach far beyond both panels, so the edges that show are those of the clips
        // alone.
        add(plain(kRed), {-200, -200, 1000, 1000}, outer);
        auto* inner = engine::create<Panel>();
        inner->setPosition(50, 0);
        outer->addChild(inner);
        add(plain(kBlue), {-200, -200, 1000, 1000}, inner);
        // Points are given in the outer panel's space, so the same five checks hold when it is
        // turned. The panels cover x 0 to 100 and 50 to 150 there: x = 75 is in both, while x =
        // 125 is in the inner one only and must stay black.
        auto at = [&](float x, float y) { return outer->convertToWorldSpace({x, y}); };
        expectPixels({{at(25, 50), kRed},
                      {at(75, 50), kBlue},
                      {at(125, 50), kBlack},
                      {at(75, 110), kBlack},
                      {at(-10, 50), kBlack}});
        // With the panels gone, green in a far corner shows that no clip outlives the frame that
        // set it.
        outer->removeFromParent();
        add(plain(kGreen), {0, 0, 1280, 720});
        expectPixels({{{10, 10}, kGreen}});
        scene->removeAllChildren();
    }
}

TEST_F(DrawTest, StencilsClipInvertAndNest) {
    // Its left half is transparent.
    Tint halves[] = {{0, 0, 0, 0}, {255, 255, 255, 255}};
    // Each call makes a new sprite of 200 by 200 with its lower left corner at (100, 100). Its
    // transparent half covers x 100 to 200.
    auto stencil = [&] {
        auto* sprite = Sprite::create(TextureCache::create(2, 1, halves));
        sprite->setAnchorPoint({0, 0});
        sprite->setScale(100, 200);
        sprite->setPosition(100, 100);
        return sprite;
    };
    auto* node = ClippingNode::create(stencil());
    scene->addChild(node);
    add(plain(kRed), {0, 0, 1280, 720}, node);
    // Until a threshold is set, transparent pixels of the stencil count too, so (110, 110) is red.
    // A threshold of 0.5 then drops the left half, and inverting shows all but the right half.
    expectPixels({{{110, 110}, kRed}, {{290, 290}, kRed}, {{90, 200}, kBlack}, {{310, 200}, kBlack}});
    node->setAlphaThreshold(0.5f);
    expectPixels({{{110, 110}, kBlack}, {{290, 290}, kRed}});
    node->setInverted(true);
    expectPixels({{{110, 110}, kRed}, {{290, 290}, kBlack}, {{600, 600}, kRed}});

    // Shifted by -100, the inner stencil covers x 0 to 200 and has no threshold. The outer one,
    // still inverted, bars x 200 to 300. Blue needs the leave of both, so (290, 200) stays black
    // even after the inner one is inverted.
    auto* inner = ClippingNode::create(stencil());
    inner->setPosition(-100, 0);
    node->addChild(inner);
    add(plain(kBlue), {0, 0, 1280, 720}, inner);
    expectPixels({{{50, 200}, kBlue}, {{190, 200}, kBlue}, {{290, 200}, kBlack}, {{310, 200}, kRed}});
    inner->setInverted(true);
    expectPixels({{{50, 200}, kRed}, {{190, 200}, kRed}, {{290, 200}, kBlack}, {{600, 200}, kBlue}});

    // Added after the clipping node as its sibling, this strip must be drawn with no stencil test
    // left on.
    add(plain(kGreen), {0, 0, 1280, 10});
    expectPixels({{{290, 5}, kGreen}, {{50, 5}, kGreen}});
}

TEST_F(DrawTest, StencilRunsItsActionsOnStageOnly) {
    // Owned here, the stencil outlives its removal from the node. The ticks must thus stop because
    // it has left the stage, not because it has died.
    Own<Node> stencil = Node::create();
    int ticks = 0;
    stencil->schedule("tick", [&](float) { ++ticks; });
    auto* node = ClippingNode::create(stencil);
    scene->addChild(node);
    director.frame(false);
    director.frame(false);
    EXPECT_GT(ticks, 0);
    node->setStencil(nullptr);
    int before = ticks;
    director.frame(false);
    EXPECT_EQ(ticks, before);
}

TEST_F(DrawTest, TiltedPicturesAreSeenInPerspective) {
    auto* sprite = add(plain(kRed), {0, 0, 400, 400});
    sprite->setAnchorPoint({0.5f, 0.5f});
    sprite->setPosition(640, 360);
    sprite->setTilt({0, 60});
    director.frame();
    // Corners are in the picture's own units, 8 a side before it is scaled to 400. A twentieth of
    // the way to the middle is about 10 units on each axis for an untilted corner.
    for (Vec2 corner : {Vec2{0, 0}, {8, 0}, {0, 8}, {8, 8}}) {
        // A little within each corner it is red, a little outside black, where fingers look for it too.
        Vec2 place = sprite->convertToWorldSpace(corner), inwards = (Vec2{640, 360} - place) * 0.05f;
        expectPixels({{place + inwards, kRed}, {place - inwards, kBlack}});
    }
    // Without perspective both upper corners would stay at the same height.
    float left = sprite->convertToWorldSpace({0, 8}).y, right = sprite->convertToWorldSpace({8, 8}).y;
    EXPECT_GT(std::abs(left - right), 50) << "one side is nearer than the other";
}

TEST_F(DrawTest, CanvasTakesAPictureOfNodes) {
    Own<Canvas> canvas = Canvas::create(100, 50);
    ASSERT_TRUE(canvas);
    auto* part = Node::create();
    add(plain(kRed, 128), {0, 25, 50, 25}, part);
    canvas->draw(*part);
    // The red covers y 25 to 50 counted from below, which is rows 0 to 25 counted from above.
    EXPECT_EQ(canvas->getTexture()->getAlphaAt(10, 10), 128) << "counted from the upper left";
    EXPECT_EQ(canvas->getTexture()->getAlphaAt(10, 40), 0);
    add(plain(kBlue), {0, 0, 100, 50});
    // The canvas holds half-transparent red, and its alpha may count only once when it is drawn
    // again: 128 red over 127 blue. Applied twice, it would leave about 64 red.
    add(canvas->getTexture(), {0, 0, 100, 50});
    expectPixels({{{10, 40}, {128, 0, 127}}, {{10, 10}, kBlue}, {{90, 40}, kBlue}});
}

class CroppedView : public DrawnStage {
protected:
    // Filling 1440 by 960 takes the larger scale, 960 / 720 = 1.33. The width then shows 1440 /
    // 1.33 = 1080 of 1280 units, with 100 cut off on either side.
    CroppedView() : DrawnStage({1440, 960}, FitPolicy::NoBorder) {}
};

TEST_F(CroppedView, ShowsTheMiddleOfTheStage) {
    EXPECT_EQ(director.getVisibleOrigin(), (Vec2{100, 0}));
    EXPECT_EQ(director.getVisibleSize(), (Size{1080, 720}));
    add(plain(kRed), {0, 0, 101, 720});
    add(plain(kGreen), {101, 0, 2, 2});
    View& view = *director.getView();
    // View points count downwards, so y = 960 is the lower edge.
    EXPECT_EQ(view.toStage({0, 960}), (Vec2{100, 0}));
    expectPixels({{{100.2f, 300}, kRed}, {{102, 1}, kGreen}, {{102, 300}, kBlack}});
}

class BorderedView : public DrawnStage {
protected:
    // Showing all takes the smaller scale, 640 / 1280 = 0.5. The stage is then 360 pixels high and
    // leaves borders of 60 pixels, or 120 units, above and below.
    BorderedView() : DrawnStage({640, 480}, FitPolicy::ShowAll) {}
};

TEST_F(BorderedView, BordersStayBlack) {
    EXPECT_EQ(director.getVisibleSize(), (Size{1280, 720}));
    // The red reaches past both borders, so they stay black only if drawing is kept to the stage.
    add(plain(kRed), {-100, -500, 2000, 2000});
    expectPixels({{{2, 2}, kRed}, {{1270, 710}, kRed}, {{640, -20}, kBlack}, {{640, 740}, kBlack}});
}

}  // namespace
