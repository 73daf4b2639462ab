// A child with the phone in his hands: taps and drags whatever is on the screen, wherever that leads. The game
// must go on, and the sanitizers see to the rest.
#include <random>
#include <set>

#include "engine/base/Log.h"
#include "maincity/MainCityLoadingScene.h"
#include "road/Road.h"

namespace {

class RestlessPlayerTest : public Road {
protected:
    RestlessPlayerTest() {
        engine::setLogSink([this](const std::string& line) {
            // A screen that asks for what its layout doesn't have, or for a picture that nobody made.
            for (const char* part : {"layout: ", "picture: ", "armature: "})
                if (line.rfind(part, 0) == 0) mistakes.insert(line);
        });
    }
    ~RestlessPlayerTest() override { engine::setLogSink({}); }

    int any(int count) { return static_cast<int>(mRandom() % static_cast<unsigned>(count)); }

    static void collect(engine::Node& node, std::vector<engine::Vec2>& places) {
        if (!node.isVisible()) return;
        auto* widget = dynamic_cast<engine::Widget*>(&node);
        bool listens = widget ? widget->isTouchEnabled() : !node.getTouchListeners().empty();
        engine::Vec2 middle = node.convertToWorldSpace(node.getContentSize().middle());
        if (listens && engine::Rect{0, 0, 1280, 720}.contains(middle)) places.push_back(middle);
        for (auto& child : node.getChildren())
            collect(*child, places);
    }

    void play(int touches) {
        for (int i = 0; i < touches; ++i) {
            std::vector<engine::Vec2> places{{640, 360}};
            collect(*engine::Director::getInstance().getRunningScene(), places);
            engine::Vec2 place = places[any(static_cast<int>(places.size()))];
            if (any(6) == 0)
                player.drag(place, {static_cast<float>(any(1280)), static_cast<float>(any(720))});
            else
                player.tap(place);
            player.pass(static_cast<float>(any(10)) / 20);
            // Pictures are loaded in real time, of which little passes while the game's is stepped by hand.
            player.waitUntil([] { return !isAt<MainCityLoadingScene>(); });
        }
    }

    std::set<std::string> mistakes;

private:
    std::mt19937 mRandom{7};
};

TEST_F(RestlessPlayerTest, BreaksNothing) {
    createRole();
    for (int round = 0; round < 6; ++round) {
        play(50);
        if (round % 3 == 2) server.control("drop");
    }
    for (auto& mistake : mistakes)
        ADD_FAILURE() << mistake;
    EXPECT_NE(engine::Director::getInstance().getRunningScene(), nullptr);
}

}  // namespace
