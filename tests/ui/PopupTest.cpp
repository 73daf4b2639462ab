// The popups that every screen uses, over a game that goes on below them.
#include <gtest/gtest.h>

#include "core/login/platform/AppDelegate.h"
#include "core/net/SocketCommunicator.h"
#include "engine/scene/Director.h"
#include "engine/sound/Audio.h"
#include "engine/ui/Button.h"
#include "player/Player.h"
#include "player/Sight.h"
#include "shop/vip/VipScene.h"
#include "support/DemoFiles.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomPop.h"
#include "ui/boxes/CustomTips.h"
#include "ui/boxes/LayerWaiting.h"

using engine::Director;
using Phase = engine::TouchDispatcher::Phase;

namespace {

// Runs the game with a simulated player and opens the shared popups over a button that fills the
// screen. Two things tell whether a popup held or let through a touch: pressedBelow counts the
// lifts that reached that button, and answers collects what the message box reported. Sounds go
// into this global list through the audio witness, which the fixture sets at the start of a test
// and removes before it empties the list.
std::vector<std::string> gHeard;

class PopupTest : public testing::Test {
protected:
    PopupTest() {
        engine::Audio::setWitness([](const std::string& path) { gHeard.push_back(path); });
        Director::getInstance().replaceScene(engine::Scene::create());
        // The new scene has to be running before scene() can hand it out for the button below.
        player.pass(0.1f);
        auto* below = engine::Button::create();
        below->setContentSize({1280, 720});
        below->setPosition(640, 360);
        below->addTouchEventListener([this](engine::Widget*, engine::TouchEventType type) {
            if (type == engine::TouchEventType::Ended) ++pressedBelow;
        });
        scene()->addChild(below);
    }
    ~PopupTest() override {
        SocketCommunicator::getInstance()->clear();
        LayerWaiting::hideWaiting();
        engine::Audio::setWitness(nullptr);
        gHeard.clear();
    }

    engine::Scene* scene() { return Director::getInstance().getRunningScene(); }

    void show(CustomPopType type) {
        CustomPop::show(
            "真的要离开吗？", [this](CustomPop*, CustomRetType ret) { answers.push_back(ret); }, type);
        player.pass(0.2f);
    }

    void tapCorner() {
        // Waits before tapping, since a popup that has just come up may not take a tap yet. The
        // corner lies outside a popup's buttons but on the big button below.
        player.pass(Player::kReading);
        player.tap(engine::Vec2{20, 20});
    }

    /// Two fingers on two buttons, lifted in the same frame.
    void pressTogether(const std::string& one, const std::string& other) {
        player.pass(Player::kReading);
        auto& touches = Director::getInstance().getTouches();
        auto place = [this](const std::string& name) {
            auto* node = player.find(name);
            return node->convertToWorldSpace(node->getContentSize().middle());
        };
        // The presses share one frame and the lifts the next. The places are looked up for each
        // phase, so both buttons must still be there when the fingers lift.
        for (Phase phase : {Phase::Began, Phase::Ended}) {
            touches.add(phase, 1, place(one));
            touches.add(phase, 2, place(other));
            player.pass(0.01f);
        }
    }

    DemoFiles files;
    AppDelegate game;
    Player player{game};
    std::vector<int> answers;
    int pressedBelow = 0;
};

TEST_F(PopupTest, MessageBoxAnswersWithTheButtonPressed) {
    struct Case {
        CustomPopType type;
        std::vector<const char*> shown, hidden;
        const char* pressed;
        int answer;
    } cases[] = {
        {CUSTOM_POP_OK, {"Btn_OK"}, {"Btn_Cancel", "Btn_Close"}, "Btn_OK", 0},
        {CUSTOM_POP_OK_CANCEL, {"Btn_OK", "Btn_Cancel"}, {"Btn_Close"}, "Btn_Cancel", 1},
        {CUSTOM_POP_OK_CANCEL_CLOSE, {"Btn_OK", "Btn_Cancel", "Btn_Close"}, {}, "Btn_Close", 2},
        {CUSTOM_POP_RECHARGE, {"Btn_Cancel", "Btn_Recharge"}, {"Btn_OK", "Btn_Close"}, "Btn_Recharge", 3},
    };
    for (auto& c : cases) {
        answers.clear();
        show(c.type);
        EXPECT_TRUE(player.reads("真的要离开吗？"));
        for (auto* name : c.shown)
            EXPECT_TRUE(player.sees(name)) << c.type << " " << name;
        for (auto* name : c.hidden)
            EXPECT_FALSE(player.sees(name)) << c.type << " " << name;
        ASSERT_TRUE(player.tap(c.pressed));
        // Compares the whole list, so a second answer from one press would fail as well.
        EXPECT_EQ(answers, std::vector<int>{c.answer});
        player.pass(0.05f);
        EXPECT_FALSE(player.reads("真的要离开吗？"));
    }
    EXPECT_EQ(pressedBelow, 0);
    EXPECT_EQ(gHeard.front(), "Sound/effect/dianji.ogg");
    player.tap(engine::Vec2{100, 100});
    EXPECT_EQ(pressedBelow, 1) << "the screen below is there again";
}

TEST_F(PopupTest, AQuestionGoesWithWhoeverAsks) {
    engine::Own<engine::Node> window(engine::Node::create());
    scene()->addChild(window);
    CustomPop::confirm(window, "真的要离开吗？", [] { FAIL() << "nobody asks any more"; });
    player.pass(0.6f);
    // Taken while the button exists, because nothing can be found by that name once the window is
    // gone.
    const engine::Vec2 ok = sight::middleOf(*player.find("Btn_OK"));
    // The fixture's hold moves into a temporary that ends with this statement, so the window loses
    // this hold and its parent at once. The tap that follows must fall through to the button below
    // and not call the lambda.
    std::exchange(window, nullptr)->removeFromParent();
    player.tap(ok);
    EXPECT_FALSE(player.sees("Btn_OK"));
    EXPECT_EQ(pressedBelow, 1);
}

TEST_F(PopupTest, ALoneButtonStandsInTheMiddle) {
    show(CUSTOM_POP_OK_CANCEL);
    float middle = (player.find("Btn_OK")->getPositionX() + player.find("Btn_Cancel")->getPositionX()) / 2;
    // The first box has to close before the next one is shown, or find() could return its button
    // instead.
    player.tap("Btn_OK");
    show(CUSTOM_POP_OK);
    EXPECT_FLOAT_EQ(player.find("Btn_OK")->getPositionX(), middle);
}

TEST_F(PopupTest, TwoFingersInOneFrameAnswerOnce) {
    show(CUSTOM_POP_OK_CANCEL);
    pressTogether("Btn_OK", "Btn_Cancel");
    // Only the first finger counts: 0 is the answer of Btn_OK, and Cancel's 1 must not follow.
    EXPECT_EQ(answers, std::vector<int>{0});

    auto* gold = CustomGoldTips::create();
    scene()->addChild(gold);
    // The first finger closes the popup, and the second is on the button that would open the
    // recharge screen.
    pressTogether("btn_kaolv", "btn_chongzhi");
    player.pass(0.1f);
    EXPECT_FALSE(player.sees("btn_chongzhi"));
    EXPECT_EQ(dynamic_cast<VipScene*>(scene()), nullptr)
        << "the second finger pressed a popup that was closing";
}

TEST_F(PopupTest, ToastsLieOverEachOtherForTwoSeconds) {
    CustomTips::show("等级不足");
    CustomTips::show("金币不足");
    player.pass(0.5f);
    EXPECT_TRUE(player.reads("等级不足"));
    EXPECT_TRUE(player.reads("金币不足"));
    player.tap(engine::Vec2{640, 360});
    EXPECT_EQ(pressedBelow, 1) << "touches pass through a toast";
    // Adds up to 1.9 seconds, just short of the toasts' two; the 0.2 after it makes 2.1 and both
    // must be gone.
    player.pass(1.4f);
    EXPECT_TRUE(player.reads("金币不足"));
    player.pass(0.2f);
    EXPECT_FALSE(player.reads("等级不足"));
    EXPECT_FALSE(player.reads("金币不足"));
}

TEST_F(PopupTest, ModalLayerTakesTouchesWhileItCanBeSeen) {
    auto* layer = engine::create<ModalLayer>();
    layer->show(scene(), 5);
    tapCorner();
    EXPECT_EQ(pressedBelow, 0);
    // A hidden layer stays in the scene but must not hold touches, so this tap reaches the button
    // below.
    layer->setVisible(false);
    tapCorner();
    EXPECT_EQ(pressedBelow, 1);
    layer->setVisible(true);
    layer->setClickEmptyDispose(true);
    // Emptied here so that the list holds just the sound of the tap that closes the layer.
    gHeard.clear();
    tapCorner();
    player.pass(0.05f);
    EXPECT_EQ(gHeard, std::vector<std::string>{"Sound/effect/dianji.ogg"});
    tapCorner();
    EXPECT_EQ(pressedBelow, 2) << "it has closed";
}

TEST_F(PopupTest, BusyLayerIsOneAndEndsByItself) {
    LayerWaiting::hideWaiting();
    LayerWaiting::showWaiting();
    LayerWaiting::showWaiting();
    tapCorner();
    EXPECT_EQ(pressedBelow, 0);
    // Shown twice but hidden once: calls are not counted, and a single hide must free the screen.
    LayerWaiting::hideWaiting();
    tapCorner();
    EXPECT_EQ(pressedBelow, 1);

    LayerWaiting::showWaiting();
    Director::getInstance().getScheduler().setTimeScale(3);
    // At three times the pace, a limit in game time would be used up after 15 seconds. Together
    // with the pause in tapCorner() this stays under 45, and the second that follows goes past it.
    player.pass(43.9f);
    tapCorner();
    EXPECT_EQ(pressedBelow, 1) << "45 real seconds, whatever the battle's pace";
    player.pass(1);
    tapCorner();
    EXPECT_EQ(pressedBelow, 2);
}

TEST_F(PopupTest, TheOfferOfGoldLeadsToTheRechargeScreen) {
    engine::Own<engine::Node> gold(CustomGoldTips::create());
    scene()->addChild(gold);
    player.pass(0.3f);
    const engine::Vec2 place = sight::middleOf(*player.find("btn_chongzhi"));
    // This first popup serves only to learn where its button stands.
    gold->removeFromParent();
    player.tap(place);
    scene()->addChild(CustomGoldTips::create());
    // The taps come 0.3 seconds apart and run on for 1.5 seconds, so a fixed wait of 0.6 seconds
    // would let the later ones through. The popup has to wait until the finger has rested, which
    // the pause after the loop allows.
    for (int taps = 0; taps < 5; ++taps) {
        player.pass(0.3f);
        player.tap(place);
    }
    player.pass(0.6f);
    ASSERT_EQ(dynamic_cast<VipScene*>(scene()), nullptr) << "it has come under a finger that taps on";
    ASSERT_TRUE(player.tap("btn_chongzhi"));
    player.pass(0.3f);
    EXPECT_NE(dynamic_cast<VipScene*>(scene()), nullptr);
    SocketCommunicator::getInstance()->clear();  // or it tells later tests that there is no server
}

}  // namespace
