/// A stage that is drawn in memory, and what can be seen on it.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TextBlock.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"

namespace engine {

constexpr Rgb kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kBlack{0, 0, 0}, kWhite{255, 255, 255};

// Each test gets a running scene, empty at first, on a view in memory. Places are given in the
// design resolution of 1280 by 720 whatever the pixel size, and the fit policy decides how the two
// are matched. expectPixels() and drawCalls() each draw a new frame, so changes made just before
// are seen.
class DrawnStage : public testing::Test {
protected:
    explicit DrawnStage(Size pixels = {1280, 720}, FitPolicy policy = FitPolicy::ShowAll) {
        Clock::takeByHand(1000000000);
        View* view = View::createInMemory(pixels);
        view->setDesignResolution({1280, 720}, policy);
        director.setView(view);
        scene = Scene::create();
        director.runScene(scene);
        director.frame(false);
    }
    ~DrawnStage() override { director.end(); }

    /// A text without the widget around it.
    class Label : public Node {
    public:
        void draw(Renderer& renderer, const Transform& world, Tint tint) override {
            block.draw(renderer, world, tint);
        }
        // Open to the test, which sets up the text here directly.
        TextBlock block;
    };

    /// A picture of one colour.
    static Texture* plain(Rgb color, uint8_t alpha = 255, int size = 8) {
        // The same colour fills size times size pixels, 64 by default, so stretching doesn't
        // change what is seen inside the picture.
        std::vector<Tint> pixels(size * size, Tint{color.r, color.g, color.b, alpha});
        return TextureCache::create(size, size, pixels.data());
    }

    /// Puts a picture on the stage, stretched to a place.
    Sprite* add(Texture* texture, Rect place, Node* parent = nullptr) {
        auto* sprite = Sprite::create(texture);
        // With the anchor in the corner, the place's x and y are the sprite's corner and not its
        // middle.
        sprite->setAnchorPoint({0, 0});
        sprite->setPosition(place.x, place.y);
        // The scale is relative to the texture: one 8 wide in a place 200 wide is scaled by 25.
        sprite->setScale(place.width / texture->getSize().width, place.height / texture->getSize().height);
        (parent ? parent : scene)->addChild(sprite);
        return sprite;
    }

    struct Seen {
        Vec2 place;
        Rgb color;
    };
    /// Draws the stage and looks at some places.
    void expectPixels(std::vector<Seen> pixels) {
        // One frame serves all the places, and a wrong one doesn't keep the rest from being
        // checked.
        director.frame();
        for (auto& [place, color] : pixels) {
            Rgb is = director.getView()->getPixel(place);
            // Allows each channel to be off by 2 for rounding: 253 passes for 255, 252 doesn't.
            bool near =
                std::abs(is.r - color.r) < 3 && std::abs(is.g - color.g) < 3 && std::abs(is.b - color.b) < 3;
            EXPECT_TRUE(near) << "at " << place.x << ", " << place.y << " is " << name(is) << ", not "
                              << name(color);
        }
    }
    int drawCalls() {
        director.frame();
        return director.getView()->getDrawCalls();
    }

    // Set before the constructor's body runs, which already uses it.
    Director& director = Director::getInstance();
    Scene* scene;

private:
    // Writes the channels as digits, such as "255 0 0" for kRed.
    static std::string name(Rgb c) {
        return std::to_string(c.r) + " " + std::to_string(c.g) + " " + std::to_string(c.b);
    }
};

}  // namespace engine
