// The verbs of tours: they reach what a person would reach, and fail where he would.
#include "core/MainModel.h"
#include "engine/base/Clock.h"
#include "engine/draw/PictureLoading.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Actions.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextBox.h"
#include "support/InCity.h"

using namespace engine;

namespace {

// Puts widgets of its own on top of the city, so that a tour's verbs meet known names and places.
// Buttons write to `log`, which shows which of them were pressed, in what order and how often.
class TourTest : public InCity {
protected:
    TourTest() {
        startFresh();
        // Several tests wait for a failure, and a short patience keeps them quick. It must stay
        // longer than the 0.5 seconds for which a panel covers a button below.
        setPatience(2);
    }

    Button* button(const std::string& name, Vec2 place, Node* parent, const std::function<void()>& pressed) {
        Button* button = Button::create();
        button->setContentSize({100, 60});
        button->setPosition(place);
        // The listener keeps its own copy of `pressed`, so it may outlive this call. It acts on
        // Ended, when the finger is lifted inside, and not on the first touch.
        button->addTouchEventListener([pressed](Widget*, TouchEventType type) {
            if (type == TouchEventType::Ended) pressed();
        });
        parent->addChild(button, 0, name);
        return button;
    }

    /// Takes every finger.
    Panel* cover(const std::string& name) {
        Panel* panel = Panel::create();
        panel->setName(name);
        panel->setContentSize({1280, 720});
        panel->setTouchEnabled(true);
        show(panel);
        return panel;
    }

    // Gives the text of the Failure, or an empty string when the steps ran through. Other
    // exceptions pass on and fail the test.
    std::string failureOf(const std::function<void()>& steps) {
        try {
            steps();
        } catch (const Failure& failure) {
            return failure.what();
        }
        return "";
    }

    std::string log;
};

TEST_F(TourTest, ReachesRowsByNumberAndByTheirWords) {
    ScrollView* list = ScrollView::create();
    list->setContentSize({400, 300});
    list->setInnerContainerSize({400, 3000});
    for (int i = 1; i <= 30; ++i) {
        Panel* row = Panel::create();
        row->setContentSize({400, 100});
        // Places count from the bottom: row 1 lies at 2900, at the top of the content, and row 30
        // at 0.
        row->setPosition(0, 3000.0f - 100 * i);
        list->addChild(row, 0, "row");
        Text* words = Text::create();
        // The words hold a slash on purpose, since a slash also parts parent from child in names
        // such as "row#17/buy".
        words->setString("第" + std::to_string(i) + "/30行");
        words->setPosition(80, 50);
        row->addChild(words);
        button("buy", {300, 50}, row, [this, i] { log += std::to_string(i) + " "; });
    }
    list->setName("list");
    show(list, {400, 200});

    // The window is 300 high and a row 100, so rows 1 to 3 fill it and row 4 begins just below.
    EXPECT_FALSE(sees("第4/30行")) << "it's on the screen, but the list cuts it off";
    // `#` picks by number, `@` by words in the same row, and `/` goes from a parent to its child.
    // The targets jump about, so the list has to be scrolled both ways.
    for (const char* thing : {"buy#2", "buy@第30/30行", "row#17/buy", "list/buy#1"})
        tap(thing);
    EXPECT_EQ(log, "2 30 17 1 ");
    scrollTo("list", "第12/30行");
    expectText("row#12", "第12/30行");
    // There are 30 buttons, so 31 is the first number that finds none.
    EXPECT_NE(failureOf([&] { tap("buy#31"); }), "");

    TextBox* box = TextBox::create();
    box->setContentSize({200, 50});
    box->setString("旧名");
    box->setName("box");
    show(box, {200, 400});
    type("box", "新名字");
    EXPECT_EQ(textOf("box"), "新名字");
}

TEST_F(TourTest, WaitsForACoveredButtonAndNamesWhatStaysInTheWay) {
    button("go", {300, 300}, cover("screen"), [this] { log += "go"; });
    // Covers the button for half a second and then removes itself, so the tap succeeds only if it
    // waits.
    cover("passing")->runAction(sequence({delay(0.5f), removeSelf()}));
    tap("go");
    EXPECT_EQ(log, "go");

    cover("curtain");
    const std::string failure = failureOf([&] { tap("go"); });
    // The message has to begin with the test's own source file, so that a reader finds the step
    // that failed.
    EXPECT_TRUE(failure.starts_with("TourTest.cpp:")) << failure;
    EXPECT_NE(failure.find("curtain takes the finger"), failure.npos) << failure;
    // Still a single "go": the failed tap didn't reach the button beneath the curtain.
    EXPECT_EQ(log, "go");
}

TEST_F(TourTest, FindsTheWayBackOnlyWhereThereIsOne) {
    Panel* screen = cover("screen");
    Button* back = button("back", {100, 650}, screen, [screen] { screen->removeFromParent(); });
    Panel* popup = cover("popup");
    button("Btn_Close", {900, 500}, popup, [popup] { popup->removeFromParent(); });
    back->setVisible(false);
    // The popup can be closed but the screen under it can't, as its button is hidden. The call
    // fails halfway, and what it closed before that stays closed.
    EXPECT_NE(failureOf([&] { backToCity(); }), "");
    EXPECT_FALSE(sees("popup"));

    back->setVisible(true);
    backToCity();
    EXPECT_FALSE(sees("screen"));
}

TEST_F(TourTest, ShowsWhatNobodyKeepsAlsoAfterALongStep) {
    struct Sluggard : Use {
        void onStep(Tour& tour) override { tour.pass(0.1f); }
    } sluggard;
    // The tour gets a pointer to a local object, so it is set back to null before that object goes
    // out of scope.
    setUse(&sluggard);
    cover("screen");
    setUse(nullptr);
    EXPECT_TRUE(sees("screen"));
}

TEST_F(TourTest, ComplainsOfWhatIsMissing) {
    // Starting from 0 makes sure that the 3 below come from this test: a picture, a child and a
    // character that don't exist.
    ASSERT_EQ(getComplaints().size(), 0u);
    Sprite::create("Image/nowhere.png");
    cover("screen")->need<Button>("Btn_Nowhere");
    Text::create()->setString("\U0001F600");
    EXPECT_EQ(getComplaints().size(), 3u);
    for (const char* words : {"nowhere.png", "Btn_Nowhere", "U+1F600"})
        missingOnPurpose(words);
}

using TourStartTest = InCity;

TEST_F(TourStartTest, SetsTheStateAndKeepsBothClocksTogether) {
    start({"set?gold=77", "set?coin=88"});
    EXPECT_EQ(MainModel::getInstance()->getMainParam().gold, 77);
    EXPECT_EQ(MainModel::getInstance()->getMainParam().coin, 88);
    const int64_t before = server().ask("time").asInt64();
    skipTime(3600);
    pass(5);
    EXPECT_EQ(server().ask("time").asInt64(), Clock::wallSeconds());
    // 3600 seconds are skipped and 5 passed, which makes 3605. The check accepts 3605 to 3607,
    // leaving room for the seconds used on the way.
    EXPECT_NEAR(Clock::wallSeconds() - before, 3606, 1);
}

TEST(TourEndTest, LeavesNoPictureBehindThatIsStillDecoded) {
    {
        // The block ends the tour while pictures are still loading; its destructor has to deal
        // with them.
        Tour tour;
        tour.startAtLogo();
        for (const char* layer : {"b1", "b2", "f1", "f2", "f3"})
            TextureCache::loadAsync(std::string("Image/Fight/FightBg1/") + layer + ".png", {});
        // Were the pictures ready by now, the check after the block would prove nothing.
        EXPECT_TRUE(isLoadingPictures());
    }
    EXPECT_FALSE(isLoadingPictures());
}

}  // namespace
