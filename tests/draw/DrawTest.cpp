// Pictures as they come out: drawn in memory and read back.
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/View.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace {

constexpr Rgb kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kBlack{0, 0, 0}, kWhite{255, 255, 255};

// Sets up a hand-driven clock, a view in memory and an empty running scene for each test. Tests
// add sprites, draw a frame and then read pixels back from the view.
class DrawTest : public testing::Test {
protected:
    explicit DrawTest(Size pixels = {1280, 720}, FitPolicy policy = FitPolicy::ShowAll) {
        Clock::takeByHand(1000000000);
        View* view = View::createInMemory(pixels);
        view->setDesignResolution({1280, 720}, policy);
        // The view has to be in place before a scene runs and the first frame is made.
        director.setView(view);
        scene = Scene::create();
        director.runScene(scene);
        director.frame(false);
    }
    ~DrawTest() override { director.end(); }

    /// A picture of one colour.
    static Texture* plain(Rgb color, uint8_t alpha = 255, int size = 8) {
        std::vector<Tint> pixels(size * size, Tint{color.r, color.g, color.b, alpha});
        return TextureCache::create(size, size, pixels.data());
    }

    Sprite* add(Texture* texture, Rect place) {
        auto* sprite = Sprite::create(texture);
        sprite->setAnchorPoint({0, 0});
        sprite->setPosition(place.x, place.y);
        // Stretches the texture to the wanted size: 8 pixels shown 100 wide give a scale of 12.5.
        // The anchor at 0, 0 makes `place` start at the lower left corner.
        sprite->setScale(place.width / texture->getSize().width, place.height / texture->getSize().height);
        scene->addChild(sprite);
        return sprite;
    }

    struct Seen {
        Vec2 place;
        Rgb color;
    };
    void expectPixels(std::vector<Seen> pixels) {
        for (auto& [place, color] : pixels) {
            Rgb is = director.getView()->getPixel(place);
            // Each channel may be off by up to 2, which leaves room for rounding when
            // half-transparent colours are mixed.
            bool near =
                std::abs(is.r - color.r) < 3 && std::abs(is.g - color.g) < 3 && std::abs(is.b - color.b) < 3;
            EXPECT_TRUE(near) << "at " << place.x << ", " << place.y << " is " << name(is) << ", not "
                              << name(color);
        }
    }
    static std::string name(Rgb c) {
        return std::to_string(c.r) + " " + std::to_string(c.g) + " " + std::to_string(c.b);
    }

    Director& director = Director::getInstance();
    Scene* scene;
};

TEST_F(DrawTest, PlacesTheRightWayUp) {
    // The pixels run row by row from the top: red and green above, blue and white below. Scaled by
    // 100 around 200, 100 they cover 100 to 300 across and 0 to 200 up, so 310 lies just outside
    // and stays black.
    Tint colours[] = {{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}, {255, 255, 255, 255}};
    auto* sprite = Sprite::create(TextureCache::create(2, 2, colours));
    sprite->setScale(100);
    sprite->setPosition(200, 100);
    scene->addChild(sprite);
    director.frame();
    expectPixels({{{110, 190}, kRed},
                  {{290, 190}, kGreen},
                  {{110, 10}, kBlue},
                  {{290, 10}, kWhite},
                  {{310, 10}, kBlack}});

    sprite->setFlippedX(true);
    director.frame();
    expectPixels({{{110, 190}, kGreen}});
    // The changes add up. With both flips, white is at the upper left and green at the lower left;
    // the clockwise quarter turn below then brings green to the upper left.
    sprite->setFlippedY(true);
    director.frame();
    expectPixels({{{110, 190}, kWhite}});
    sprite->setRotation(90);
    director.frame();
    expectPixels({{{110, 190}, kGreen}});
}

TEST_F(DrawTest, Blends) {
    // A blue ground under the first four squares. Sprites added later are drawn over it, so the
    // order of these lines matters.
    add(plain(kBlue), {0, 0, 400, 100});
    add(plain(kRed, 128), {0, 0, 100, 100});
    // An opaque picture at opacity 128 must look the same as one whose own pixels have alpha 128.
    add(plain(kRed), {100, 0, 100, 100})->setOpacity(128);
    // 200 * 128 / 255 is about 100, which is added to the blue ground: red becomes 100, and blue
    // stays at its limit of 255.
    add(plain({200, 0, 200}, 128), {200, 0, 100, 100})->setBlend(Blend::add());
    add(plain({255, 255, 255}), {300, 0, 100, 100})->setGrey(true);
    // Grey weighs the channels by brightness: red counts 0.299, and 255 * 0.299 is about 76.
    add(plain(kRed), {400, 0, 100, 100})->setGrey(true);
    // Takes the sprite just added. The grey expected below shows that setting the opacity
    // afterwards doesn't undo it.
    scene->getChildren().back()->setOpacity(255);
    // The colour multiplies the picture's own, so white takes on exactly 10, 20, 30.
    add(plain(kWhite), {500, 0, 100, 100})->setColor({10, 20, 30});
    director.frame();
    expectPixels({{{50, 50}, {128, 0, 127}},
                  {{150, 50}, {128, 0, 127}},
                  {{250, 50}, {100, 0, 255}},
                  {{350, 50}, {255, 255, 255}},
                  {{450, 50}, {76, 76, 76}},
                  {{550, 50}, {10, 20, 30}}});
}

}  // namespace
