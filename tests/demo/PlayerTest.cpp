// The player that other tests play with: it must press what a person would press, and nothing else.
#include "player/Player.h"

#include <gtest/gtest.h>

#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/system/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"
#include "support/TempFolder.h"

using namespace engine;

namespace {

// Sets up a bare application whose buttons add their names to one string, so a test can read from
// it who was really pressed and in which order. The player works on this game through the same
// calls the other tests use: it looks for nodes by name, taps them, waits and takes pictures.
// Things are added to the scene after the launch, so the scene has to exist before add is called.
class Game : public Application {
public:
    bool applicationDidFinishLaunching() override {
        scene = Scene::create();
        Director::getInstance().runScene(scene);
        return true;
    }
    void applicationDidEnterBackground() override {}
    void applicationWillEnterForeground() override {}

    Widget* add(const std::string& name, Vec2 place, Node* parent = nullptr, int zOrder = 0) {
        Button* button = Button::create();
        button->setContentSize({100, 100});
        button->setPosition(place);
        button->addTouchEventListener([this, name](Widget*, TouchEventType type) {
            // A press counts when it is released, so one tap adds the name once.
            if (type == TouchEventType::Ended) pressed += name;
        });
        (parent ? parent : scene)->addChild(button, zOrder, name);
        return button;
    }

    Scene* scene = nullptr;
    std::string pressed;
};

class PlayerTest : public testing::Test {
protected:
    // The player holds on to the game, so the game is declared first and destroyed last.
    Game game;
    Player player{game};
};

TEST_F(PlayerTest, PressesWhatLiesOnTop) {
    game.add("A", {300, 300});
    EXPECT_TRUE(player.tap("A"));
    game.add("B", {310, 310}, nullptr, 5);
    // The tap aims at A, but B now covers that spot and receives it. The result is still true: it
    // tells that something was tapped, not that A was.
    EXPECT_TRUE(player.tap("A"));
    EXPECT_EQ(game.pressed, "AB") << "a covered button was pressed";
}

TEST_F(PlayerTest, FindsOnlyWhatCanBeSeen) {
    game.add("hidden", {300, 300})->setVisible(false);
    game.add("outside", {1400, 300});
    Node* panel = Panel::create();
    panel->setVisible(false);
    game.scene->addChild(panel, 0, "panel");
    // Visible in itself, but its panel is hidden, and that must be enough to keep it from being
    // found.
    game.add("below", {300, 300}, panel);
    for (const char* name : {"hidden", "outside", "below", "nowhere"})
        EXPECT_FALSE(player.tap(name)) << name;
    EXPECT_EQ(game.pressed, "");
}

TEST_F(PlayerTest, TellsThingsOfOneNameApart) {
    for (float x : {100.0f, 400.0f}) {
        Panel* item = Panel::create();
        item->setPosition(x, 100);
        game.scene->addChild(item, 0, x < 200 ? "first" : "second");
        game.add("buy", {50, 50}, item);
    }
    // The button's centre is at 50 in its panel and it is 100 wide, so its left edge falls on the
    // panel's: 100 for the first, 400 for the second.
    EXPECT_EQ(player.find("first/buy")->convertToWorldSpace({}).x, 100);
    EXPECT_EQ(player.find("second/buy")->convertToWorldSpace({}).x, 400);
}

TEST_F(PlayerTest, WaitsInTheTimeOfTheGame) {
    Text* text = Text::create();
    text->setPosition(200, 200);
    game.scene->addChild(text, 0, "text");
    game.scene->scheduleOnce(
        "late", [text](float) { text->setString("到了"); }, 5);
    // The text changes after 5 seconds of the game's time. The first wait ends at 4 and must fail;
    // the second would last until 6 and so meets the change.
    EXPECT_FALSE(player.waitForWords("到了", 4));
    EXPECT_TRUE(player.waitForWords("到了", 2));
    EXPECT_EQ(player.textOf("text"), "到了");
}

TEST_F(PlayerTest, SavesWhatCanBeSeen) {
    Panel* panel = Panel::create();
    panel->setContentSize({200, 200});
    panel->setBackgroundColor({255, 0, 0});
    game.scene->addChild(panel);
    TempFolder folder;
    ASSERT_TRUE(player.savePicture(folder.path() + "screen.png"));
    // This point is in the middle of the red panel of 200 by 200, well away from its edges.
    EXPECT_EQ(Director::getInstance().getView()->getPixel({100, 100}), (Rgb{255, 0, 0}));
    EXPECT_GT(std::filesystem::file_size(folder.path() + "screen.png"), 100u);
}

}  // namespace
