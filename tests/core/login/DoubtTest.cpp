// In doubt nothing is taken: what the player presses before the game knows his account loads that, and no more.
#include "core/net/SocketCommunicator.h"
#include "player/ArenaSteps.h"
#include "player/CardDrawSteps.h"
#include "player/DoubtCheck.h"
#include "player/TowerSteps.h"
#include "support/InCity.h"
#include "ui/Screens.h"
#include "ui/popups/CommonBuyModel.h"

namespace {

constexpr int kLogin = 11000, kItems = 12001, kMails = 21001;
constexpr int kBuyStamina = 12023, kTemper = 12004, kGoods = 12019;
constexpr int kFeedRow = 10022, kMelt = 12010, kTrialLineUp = 14033;
constexpr int kDraw = 10011, kSweep = 14005, kChallenge = 14010;
constexpr char kLate[] = "消息超时", kNoNetwork[] = "网络连接失败";

class DoubtTest : public InCity {
protected:
    void fail(int command, const char* way) {
        server().control("fault?command=" + std::to_string(command) + "&way=" + way);
    }
    void awaitQuestion() {
        expectThat("he is asked whether to try again", [this] { return pass(1), sees(kLate); });
    }
    void loseLine() {
        control("drop");
        expectThat("the line is down", [] { return !SocketCommunicator::getInstance()->isOpen(); });
    }
    void openFirstBarrier() {
        enterBuilding(BUILDING_CAMPAIGN);
        tap("Btn_1");
        pass(1);
        tapOver("Chapter_10001");
        expectText("Lab_Barrier_Name", "1-1 村口");
    }
};

TEST_F(DoubtTest, NothingIsTakenAfterALostAnswer) {
    const struct {
        const char* what;
        std::function<void()> open;
        int lost;
        const char* button;
        std::vector<const char*> pressed;
    } kCases[] = {
        {"a step back costs more after the next temper",
         [this] {
             tap("btn_yingxiong");
             pass(1);
             tap("燕北归");
             tap("Image_wuqi/Button_kuang");
             tap("CheckBox_Page_CL");
             tap("Btn_CL");
             expect("已激活天命");
             pass(2);
         },
         kTemper,
         "Btn_CL",
         {"Btn_CL_Degrade", "Btn_Confirm"}},
        {"other goods lie on the shelf",
         [this] {
             enterBuilding(BUILDING_MARKET);
             tap("Btn_zahuo");
             expect("item_0");
         },
         kGoods,
         "Btn_Refresh",
         {"item_3/Btn_Item", "Btn_Buy"}},
        {"the next stamina is dearer",
         [] { Screens::buyMore(COMMON_BUY_POWER); },
         kBuyStamina,
         "Btn_OK",
         {"Btn_OK"}},
        {"the row was fed, and the materials still lie there",
         [this] {
             Screens::pushTactics();
             tap("Btn_Auto");
         },
         kFeedRow,
         "Btn_Str",
         {"Btn_Str"}},
        {"the furnace was lit, and is still full",
         [this] {
             enterBuilding(BUILDING_REFINERY);
             tap("BaGua0");
         },
         kMelt,
         "Button_Refining",
         {"Button_Refining"}},
        {"another floor of the trial may wait",
         [this] {
             tower::enterTrial(*this);
             tap("Target_1");
             tap("OpNode_3/Btn_Op_Challenge");
             expectText("Lab_Hero_Count", "5/5");
             pass(0.5f);
         },
         kTrialLineUp,
         "Btn_Challenge",
         {"Btn_Challenge"}},
    };
    for (const auto& [what, open, lost, button, pressed] : kCases)
        for (bool isRefused : {false, true}) {
            SCOPED_TRACE(std::string(what) + (isRefused ? ", and the account is refused once" : ""));
            start({"set?vipLevel=5&power=100&powerNum=1", "dice?seed=7"});
            open();
            fail(lost, "silent");
            setReplyPatience(0);
            tap(button);
            awaitQuestion();
            control("stall");
            if (isRefused) fail(kItems, "refused");
            tap(std::string("Btn_Cancel@") + kLate);
            DoubtCheck check(*this);
            for (const char* thing : pressed)
                check.press(thing);
            control("resume");
            check.compare();
            if (isRefused) {
                tap("Btn_OK@服务器繁忙");
                for (const char* thing : pressed)
                    check.press(thing);
                check.compare();
            }
        }
}

TEST_F(DoubtTest, NothingIsTakenForYesterdaysPage) {
    const struct {
        const char* what;
        std::function<void()> open;
        const char* button;
        const char* then;
        int command;
    } kCases[] = {
        {"ten more cards, and he leaves",
         [this] {
             enterBuilding(BUILDING_CARD_DRAW);
             tap("img_tiangang");
             tap("btn_kaiyici");
             watchCards(*this, "imgCard");
         },
         "btn_kaishici", "back", kDraw},
        {"a sweep, and he chooses another stage", [this] { openFirstBarrier(); }, "Btn_Sweep1",
         "Barrier_101002", kSweep},
    };
    for (const auto& [what, open, button, then, command] : kCases) {
        SCOPED_TRACE(what);
        start({"give?id=10062&amount=-999"});
        open();
        skipTime(24 * 3600);
        const int sent = timesSent(command);
        control("stall");
        tapFast(button, 1, 0.1f);
        control("resume");
        tap(then);
        pass(3);
        EXPECT_EQ(timesSent(command), sent);
        EXPECT_EQ(server().ask("read")["record"]["gold"], role().gold);
    }
}

TEST_F(DoubtTest, AChallengeWithoutAnAnswerIsNoSecondOne) {
    start();
    duels::enterArena(*this);
    expectText("Label_energy_1", "8/10");
    fail(kChallenge, "silent");
    setReplyPatience(0);
    tap("Button_fight@十步一剑");
    awaitQuestion();
    setReplyPatience(10);
    tap(std::string("Btn_OK@") + kLate);
    expectThat("he is led out of the battle that won't come", [this] { return isInCity(); });
    duels::enterArena(*this);
    expectText("Label_energy_1", "7/10");
    EXPECT_EQ(timesSent(kChallenge), 1);
}

TEST_F(DoubtTest, ARedDotKeepsNobodyWaiting) {
    start();
    enterBuilding(BUILDING_MARKET);
    loseLine();
    control("silence?command=" + std::to_string(kMails));
    tap("back");
    expectThat("the mail is asked for", [this] { return pass(0.1f), timesSent(kMails) > 1; });
    pass(1);
    tap("img_tili_tiao");
    pass(0.5f);
    EXPECT_TRUE(sees("Btn_OK"));
}

TEST_F(DoubtTest, AnAccountThatCannotBeReadEndsInAQuestion) {
    const struct {
        int command;
        const char* reply;
        const char* answer;
    } kCases[] = {{kLogin, "", "Btn_OK"}, {kLogin, "?", "Btn_Cancel"}, {kItems, "", "Btn_OK"}};
    for (auto [command, reply, answer] : kCases) {
        SCOPED_TRACE(std::to_string(command) + " \"" + reply + "\"");
        start();
        loseLine();
        server().control("reply?command=" + std::to_string(command), reply);
        setReplyPatience(0);
        tap("btn_playerInfo");
        tap("Btn_BackLogin");
        tap("Btn_OK");
        awaitQuestion();
        setReplyPatience(10);
        // Whoever wants to leave does, with the server's word or without.
        tap(std::string(answer) + "@" + kLate);
        expect("Button_guanbi");
    }
}

TEST_F(DoubtTest, WhoeverLooksAtHisBackpackNeedsNoNetwork) {
    start();
    control("refuse");
    loseLine();
    tap("btn_beibao");
    expect("Btn_sell");
    for (int seconds = 0; seconds < 30; ++seconds) {
        pass(1);
        ASSERT_FALSE(sees(kNoNetwork)) << seconds;
        ASSERT_FALSE(sees("LayerWaiting")) << seconds;
    }
    control("accept");
    backToCity();
    EXPECT_TRUE(isInCity());
}

}  // namespace
