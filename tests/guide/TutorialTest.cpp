// The demo's tutorial, played on screens of all shapes, and broken off on the way.
#include <set>

#include "guide/GuideController.h"
#include "player/Sight.h"
#include "player/TutorialPlayer.h"
#include "support/InCity.h"

namespace {

constexpr int kHeroList = 10005, kDraw = 10011, kReport = 10100, kItemList = 12001;

class TutorialTest : public InCity {
protected:
    /// Ends the game at every step that it stands at for the first time.
    void playWithRestarts() {
        tutorial.createRole();
        std::set<std::string> met;
        for (;;) {
            const std::string step = tutorial.awaitStep();
            if (met.insert(step).second) {
                startAtLogo();
                tap("Button_guanbi");
                tap("Btn_Enter");
                continue;
            }
            tutorial.obey();
            if (step == "tasks") return;  // the last key point
        }
    }

    /// With the prologue behind him.
    void startInTheCity() {
        server().control("tutorial");
        startFresh({R"(set {"guideMap": [{"chainId": 1, "groupId": 1}]})"});
    }

    /// Taps the draw that the tutorial points at, while a command fails in this way.
    void comeToTheDraw(const std::string& way, int command = kDraw) {
        startInTheCity();
        tutorial.followUntil("分文不取");
        control("fault?way=" + way + "&command=" + std::to_string(command));
        setReplyPatience(0.5f);
        tutorial.followUntil("draw_once");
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

    TutorialPlayer tutorial{*this};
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
    tutorial.createRole(GetParam().female);
    std::set<std::string> met;
    tutorial.followUntil(TutorialPlayer::kLastLine, [&](const std::string& step) { met.insert(step); });
    EXPECT_EQ(met.contains("draw_once_narrow"), GetParam().pixels.width / GetParam().pixels.height == 1.5f);
    expectAllWasDoneOnce();

    control("set?level=10");
    for (const char* lastLine : {"取而代之", "行动力", "一层比一层", "开宗立派"}) {
        restart();
        tutorial.followUntil(lastLine);
    }
}

INSTANTIATE_TEST_SUITE_P(Shapes, TutorialOnScreenTest,
                         testing::Values(Screen{"4_3", {1024, 768}, false}, Screen{"3_2", {1080, 720}, true},
                                         Screen{"20_9", {1600, 720}, false}),
                         [](const auto& test) { return test.param.name; });

TEST_F(TutorialTest, WhoDoubleClicksEverythingDoesAllOnce) {
    setDoubleClicking(true);
    tutorial.createRole();
    tutorial.followUntil(TutorialPlayer::kLastLine);
    backToCity();
    setDoubleClicking(false);
    expectAllWasDoneOnce();
}

TEST_F(TutorialTest, GoesOnFromEveryStep) {
    playWithRestarts();
    expectAllWasDoneOnce();
}

TEST_F(TutorialTest, ARefusedDrawCanBeTriedAgain) {
    comeToTheDraw("refused");
    tap("Btn_OK@服务器繁忙");
    tap("img_tiangang/btn_kaiyici");
    EXPECT_EQ(tutorial.awaitStep(), "new_hero");
}

TEST_F(TutorialTest, ALessonOfYesterdayWaitsForTodaysAccount) {
    startInTheCity();
    tutorial.followUntil("分文不取");
    const std::string step = tutorial.awaitStep();
    skipTime(24 * 3600);
    tapOver("Panel_yindaoqu");
    pass(1);
    EXPECT_EQ(tutorial.awaitStep(), step);
    EXPECT_EQ(timesSent(kDraw), 0);
    tutorial.obey();
    EXPECT_EQ(tutorial.awaitStep(), "new_hero");
}

TEST_F(TutorialTest, GoesOnAfterAReportThatIsGivenUp) {
    comeToTheDraw("silent", kReport);
    pass(19);
    expect("消息超时");
    expectNo("new_hero");
    giveUpOnReply();
    tutorial.followUntil("lineup");
    expect("Lab_Hero_Count");
}

TEST_F(TutorialTest, RefusalsAreToldOnceOverADialogueAndAKickToo) {
    startInTheCity();
    tutorial.awaitStep();
    for (int command : {kHeroList, kItemList})
        control("push?command=" + std::to_string(command), R"({"result":0,"msg":"服务器繁忙"})");
    EXPECT_EQ(sight::findAll("服务器繁忙").size(), 1u);
    tap("Btn_OK@服务器繁忙");

    setReplyPatience(0.3f);
    control("fault?way=kicked&command=" + std::to_string(kReport));
    GuideController::sendGuideProcess(1, 1);
    tap("Btn_OK@其他终端登录");
    expect("Btn_Enter");
}

}  // namespace
