// The demo's tutorial, played on screens of all shapes, and broken off on the way.
#include <set>

#include "player/Pupil.h"
#include "support/InCity.h"

namespace {

constexpr int kDraw = 10011;

class TutorialTest : public InCity {
protected:
    /// Ends the game at every step that it stands at for the first time and that `kills` picks.
    void playWithRestarts(const std::function<bool(const std::string&)>& kills) {
        pupil.createRole();
        std::set<std::string> met;
        for (;;) {
            const std::string step = pupil.awaitStep();
            if (met.insert(step).second && kills(step)) {
                startAtLogo();
                tap("Button_guanbi");
                tap("Btn_Enter");
                continue;
            }
            pupil.obey();
            if (step == "tasks") return;  // the last key point
        }
    }

    void expectAllWasDoneOnce() {
        const Json::Value role = server().ask("read");
        int lined = 0, risen = 0;
        for (const Json::Value& hero : role["heroes"]) {
            lined += hero["battleflag"] != 0;
            risen += hero["battleflag"] == 0 && hero["level"].asInt() > 1;
        }
        EXPECT_EQ(timesSent(kDraw), 1);
        EXPECT_GE(role["record"]["gold"].asInt(), 1000) << "the draw was free";
        EXPECT_EQ(lined, 3);
        EXPECT_EQ(risen, 1) << "one on the bench has had a pill";
        restart();
        pass(1);
        EXPECT_FALSE(sees("ChatLayer") || sees("Panel_yindaoqu"));
    }

    Pupil pupil{*this};
};

struct Screen {
    const char* name;
    engine::Size pixels;
    bool female;
};

class TutorialOnScreenTest : public TutorialTest, public testing::WithParamInterface<Screen> {};

// The tours play it at 16:9.
TEST_P(TutorialOnScreenTest, EveryHoleLiesOnItsButton) {
    setScreen(GetParam().pixels);
    pupil.createRole(GetParam().female);
    std::set<std::string> met;
    pupil.followUntil(Pupil::kLastLine, [&](const std::string& step) { met.insert(step); });
    EXPECT_EQ(met.contains("draw_once_narrow"), GetParam().pixels.width / GetParam().pixels.height == 1.5f);
    expectAllWasDoneOnce();

    control("set?level=10");
    for (const char* lastLine : {"取而代之", "行动力", "一层比一层", "开宗立派"}) {
        restart();
        pupil.followUntil(lastLine);
    }
}

INSTANTIATE_TEST_SUITE_P(Shapes, TutorialOnScreenTest,
                         testing::Values(Screen{"4_3", {1024, 768}, false}, Screen{"3_2", {1080, 720}, true},
                                         Screen{"20_9", {1600, 720}, false}),
                         [](const auto& test) { return test.param.name; });

TEST_F(TutorialTest, GoesOnFromItsLastKeyPoint) {
    // Just before or just after a key point.
    playWithRestarts([](const std::string& step) {
        return step == "new_hero" || step == "save_lineup" || step == "challenge" || step == "risen" ||
               step.starts_with("英雄的等级");
    });
    expectAllWasDoneOnce();
}

// Takes minutes: run it with --gtest_also_run_disabled_tests after a change to the tutorial's table.
TEST_F(TutorialTest, DISABLED_GoesOnFromEveryStep) {
    playWithRestarts([](const std::string&) { return true; });
    expectAllWasDoneOnce();
}

}  // namespace
