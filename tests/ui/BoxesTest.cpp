// What becomes of a box when the page below it goes, and of what the player writes on one.
#include "engine/scene/Node.h"
#include "player/AffectionSteps.h"
#include "player/StarSteps.h"
#include "support/InCity.h"

namespace {

class BoxesTest : public InCity {
protected:
    /// Another account than the game has shown, as after a lost answer: its pages are made anew.
    void changeAccount() {
        control("give?id=10015&amount=1");
        SocketCommunicator::getInstance()->renewAccount(false);
        pass(0.2f);
        hearServer();
    }
};

TEST_F(BoxesTest, AQuestionGoesWithThePageThatAsksAndCanBeAskedAgain) {
    const struct {
        std::function<void()> open;
        std::string button, question;
    } cases[] = {
        {[this] { openStarSign(*this); }, "Button_Onekey", "直接点亮当前星宿"},
        {[this] { tap("btn_beibao"), tap("Cb_equ"), tap("Tool_12013"); }, "Btn_sell", "是否出售该道具？"},
        {[this] { enterBuilding(BUILDING_GUILD), tap("Btn_Create"); }, "Btn_Modify", "Btn_Emblem3"},
    };
    start({"guildless", "give?id=12013&amount=-199"});
    for (const auto& [open, button, question] : cases) {
        open();
        tap(button);
        expect(question);
        changeAccount();
        expectNo(question);
        tap(button);
        expect(question);
        backToCity();
    }
}

TEST_F(BoxesTest, AfterEveryThirdWonGuessTheRewardStaysAndThePageIsAnother) {
    start();
    affection::visit(*this);
    tap("Btn_drink");
    for (const char* wins : {"当前胜利1次", "当前胜利2次", "当前胜利3次"}) {
        control("hand?next=3");
        tap("Btn_jiandao");
        expectText("Lab_tips", wins);
    }
    expect("PopRewardContinue");
    changeAccount();
    affection::takeRewards(*this);
    tap("Btn_jiandao");
    expectText("Lab_Times", "(剩余次数：1)");
}

TEST_F(BoxesTest, NoPageIsMadeAnewWhileThePlayerIsWriting) {
    start({"guildless"});
    enterBuilding(BUILDING_GUILD);
    tap("Btn_Create");
    tap("TextField_Name");
    player().type("天下第一");
    changeAccount();
    player().type("帮");
    tap("Btn_Modify");
    tap("Btn_Emblem3");
    tap("Img_Create/Btn_Create");
    expectText("Lab_GangName", "天下第一帮");

    backToCity();
    tap("btn_playerInfo");
    tap("Btn_Change");
    type("TF_Name_Edit", "独孤求败");
    changeAccount();
    expectText("TF_Name_Edit", "独孤求败");
    const engine::Own<engine::Node> card(&need("Img_Player"));
    tap("Btn_modifyClose");
    expectThat("the page is made anew", [&] { return !card->isOnStage(); });
}

}  // namespace
