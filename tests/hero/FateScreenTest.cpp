// The fate screen, played against the demo server. The seasoned role has 3% in each of his first two slots.
#include "core/JsonRead.h"
#include "engine/scene/Node.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "player/DoubtCheck.h"
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

constexpr int kBind = 13003, kRoll = 13005, kAccept = 13006;

class FateScreenTest : public InCity {
protected:
    void open() {
        Screens::pushHeroFate();
        expect("Image_shuoming1");
    }
    /// No roll is better.
    void startBeyondImprovement() {
        start();
        Json::Value state = server().ask("state?module=fate");
        state["role"][0]["propVal"] = 0.5;
        control("state?module=fate", json::write(state));
        open();
    }
    int shownBonus() { return std::stoi(textOf("Image_shuoming1/Label_shuxing")); }
    int rollBetter() {
        for (int rolls = 1; rolls < 30; ++rolls) {
            tap("Button_shuaxin");
            pass(0.1f);
            if (shownBonus() > 3) break;
        }
        return shownBonus();
    }
    bool hasThread(int slot) { return need("Panel_jieyuan").getChildByTag(10000 + slot - 1); }
};

TEST_F(FateScreenTest, APlacedHeroGivesWayUntilHeIsBound) {
    start({"set?level=10&vipLevel=0", "give?id=10015&amount=-199"});
    open();
    tap("Slot_4");
    expect("提升等级或VIP获得更多空位");
    expectNo("提升等级或VIP获得更多空位");

    tap("Hero_41005");
    expect("Hero_41005/ICON_TIED_FATE");
    tap("Hero_41006");
    expectNo("Hero_41005/ICON_TIED_FATE");
    tap("Slot_3");
    expectNo("Hero_41006/ICON_TIED_FATE");
    expect("Panel_yuefen1/Button_jiechuyuanfen");

    tap("Hero_41005");
    tap("Button_jieyuan");
    expect("Image_shuoming3");
    tap("Slot_2");  // while the heart still beats
    pass(1.5f);
    EXPECT_TRUE(hasThread(3));

    tap("Hero_41006");
    expect("提升等级或VIP获得更多空位");
    tap("Button_shuaxin");
    expect("道具不足");
    EXPECT_EQ(timesSent(13005), 0);
}

TEST_F(FateScreenTest, ThePillsAreCountedAnewOnTheWayBack) {
    start({"give?id=10015&amount=-199"});
    open();
    const std::string before = textOf("Label_energy_2");
    Screens::pushVip(VipPanel::Privileges);
    pass(0.5f);
    Json::Value changes;
    json::parse(control("give?id=10015&amount=45"), changes);
    ToolModel::getInstance()->updateToolJsonData(changes["itemList"], nullptr, nullptr);
    tap("back");
    expectText("Label_energy_2", std::to_string(std::stoi(before) + 45));
}

TEST_F(FateScreenTest, ABetterRollIsKeptOrDroppedOnlyByHisAnswer) {
    start();
    open();
    const int attack = HeroModel::getInstance()->getMainHero()->atk;
    ASSERT_GT(rollBetter(), 3);
    const int rolls = timesSent(13005);
    tapOver("Button_shuaxin");
    tap("back");
    expect("有更高属性可替换，是否替换?");
    tap("Btn_Cancel");
    expectText("Image_shuoming1/Label_shuxing", "+3%");
    EXPECT_EQ(timesSent(13005), rolls);

    const int better = rollBetter();
    tap("Slot_2");
    tap("Btn_OK");
    expectNo("Button_tihuan");
    EXPECT_EQ(shownBonus(), better);
    EXPECT_GT(HeroModel::getInstance()->getMainHero()->atk, attack);

    restart();
    open();
    EXPECT_EQ(shownBonus(), better);
    tap("Button_jiechuyuanfen");
    tap("Btn_OK");
    expect("Button_jieyuan");
    EXPECT_FALSE(hasThread(1));
    EXPECT_LT(HeroModel::getInstance()->getMainHero()->atk, attack);
}

TEST_F(FateScreenTest, AFingerThatTapsOnRollsOnlyAndAcceptsNothing) {
    for (float pace : {0.2f, 0.4f}) {
        start({"set?level=14&vipLevel=0", "give?id=10015&amount=900"});
        open();
        tap("Hero_41005");
        pass(0.6f);
        const int bound = timesSent(kBind), rolled = timesSent(kRoll), accepted = timesSent(kAccept);
        tapFast("Button_jieyuan", 5, pace);
        EXPECT_EQ(timesSent(kBind), bound + 1);
        EXPECT_EQ(timesSent(kRoll), rolled);

        tap("Slot_1");
        pass(0.6f);
        // "刷新缘分" is here before and after the first roll.
        const engine::Vec2 place = sight::middleOf(need("Panel_button1"));
        int rolls = rolled;
        while (shownBonus() <= 3 && rolls < rolled + 50) {
            tapFast(place, 2, pace);
            ASSERT_EQ(timesSent(kRoll), ++rolls) << "a double click pays once";
        }
        tapFast("Button_tihuan", 2, pace);
        EXPECT_EQ(timesSent(kAccept), accepted + 1);
        EXPECT_EQ(timesSent(kRoll), rolls);
    }
}

TEST_F(FateScreenTest, AfterALostAnswerThePageShowsWhatTheServerHolds) {
    startBeyondImprovement();
    const auto loseAnswer = [this](int command, const std::string& button) {
        control("fault?way=silent&command=" + std::to_string(command));
        tapInVain(button);
    };
    tap("Hero_41005");
    loseAnswer(kBind, "Button_jieyuan");
    expect("Image_shuoming3");
    expect("Panel_yuefen3/Button_jiechuyuanfen");

    tap("Slot_1");
    tap("Button_shuaxin");
    expect("Button_tihuan");
    // It gives way to a roll that nobody has seen.
    loseAnswer(kRoll, "Button_shuaxin");
    expectNo("Button_tihuan");
    expectText("Image_shuoming1/Label_shuxing", "+50%");

    tap("Button_shuaxin");
    expect("Button_tihuan");
    const int rolled = shownBonus();
    loseAnswer(kAccept, "Button_tihuan");
    expectNo("Button_tihuan");
    EXPECT_EQ(shownBonus(), rolled);
}

TEST_F(FateScreenTest, NobodyAcceptsARollThatHeHasNotSeen) {
    startBeyondImprovement();
    tap("Button_shuaxin");
    expect("Button_tihuan");
    control("fault?way=silent&command=" + std::to_string(kRoll));
    setReplyPatience(0);
    tap("Button_shuaxin");
    expectThat("he is asked whether to try again", [this] { return pass(1), sees("消息超时"); });
    control("stall");
    tap("Btn_Cancel@消息超时");
    DoubtCheck check(*this);
    check.press("Button_tihuan");
    control("resume");
    check.compare();
    EXPECT_EQ(timesSent(kAccept), 0);
}

TEST_F(FateScreenTest, ARollIsStillThereWhenTheAccountHasBeenLoadedAnew) {
    start();
    open();
    const int better = rollBetter();
    const engine::Own<engine::Node> page(&need("UINewfate_main"));
    control("give?id=10015&amount=1");  // makes it another
    SocketCommunicator::getInstance()->renewAccount(false);
    expectThat("the page is made anew", [&] { return !page->isOnStage(); });
    expect("Button_tihuan");
    EXPECT_EQ(shownBonus(), better);
    tap("Button_tihuan");
    expectNo("Button_tihuan");
    EXPECT_EQ(shownBonus(), better);
}

TEST_F(FateScreenTest, TheArrowsMoveTheStripByOneHero) {
    start();
    open();
    expectNo("Hero_41008");
    tap("Button_xiangyou");
    expect("Hero_41008");
    expectNo("Hero_41009");
    tap("Button_xiangzuo");
    expectNo("Hero_41008");
}

}  // namespace
