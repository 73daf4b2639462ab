// What the server answers only when the player has left the screen is his all the same.
#include "battle/FightController.h"
#include "battle/rules/FightModel.h"
#include "campaign/ChapterModel.h"
#include "events/timed/MarvellousActiveModel.h"
#include "player/AccountCheck.h"
#include "shop/limited/LimitTimeHeroController.h"
#include "support/InCity.h"
#include "ui/Screens.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

// The loop below fills in the stages from the first up to, but not including, the last: 101001 to
// 101007.
constexpr int kStage = 101001, kLastStage = 101008;

// Puts the player's departure between a request and its answer. A test brings him to the point of
// a deed, calls stall(), does the deed, calls leaveBeforeTheAnswer(), and then compares what the
// game knows with what the server has booked.
class LateAnswerTest : public InCity {
protected:
    /// The server hears nothing until the player has left.
    void stall() {
        // While the server is stalled no reply can come, so the helpers must not wait for one;
        // leaveBeforeTheAnswer() sets the patience back to 10.
        setReplyPatience(0);
        control("stall");
    }
    void leaveBeforeTheAnswer() {
        LayerWaiting::hideWaiting();  // he has given up on it
        // He has to be in the city before the server resumes, or the answer would still find the
        // screen that asked. The second half second lets the answer arrive.
        Screens::enterCity();
        pass(0.5f);
        setReplyPatience(10);
        control("resume");
        pass(0.5f);
    }

    Json::Value readAccount() { return server().ask("read"); }
};

TEST_F(LateAnswerTest, IsBookedWhereverThePlayerIsByThen) {
    Json::Value campaign;
    for (int stage = kStage; stage < kLastStage; ++stage) {
        Json::Value& entry = campaign["role"]["chapters"]["10001"]["gkrecord"].append({});
        entry["id"] = stage;
        entry["star"] = 3;
        // The first stage has its ten runs behind it, so its sweep button leads to the offer of a
        // reset; the second has none and can be swept.
        entry["daycount"] = stage == kStage ? 10 : 0;
        entry["buycount"] = 0;
    }
    campaign["role"]["chapters"]["10001"]["rewards"] = Json::arrayValue;
    start({"set?gold=5000", "give?id=14005&amount=-9999", "give?id=10005&amount=-999", "maze?event=401",
           "state?module=campaign " + json::write(campaign)});
    const auto openGifts = [this] {
        Screens::enterLove();
        tap("Hero_41002");
        tap("Btn_gift");
        tap("Gift_14005/Btn_buy");
    };
    const auto meetOffer = [this] {
        Screens::enterMaze();
        expect("这里便是幻境么？");
        tap("Img_talkBg");
        tap("Pnl_go");
    };
    const auto openInspiration = [this] {
        Screens::enterBoss();
        tap("Btn_Inspire");
    };
    const auto openStage = [] { Screens::pushBarrier(10001, kStage + 1); };
    const auto askForReset = [this] {
        Screens::pushBarrier(10001, kStage);
        tap("Btn_Sweep1");
    };
    const auto openPillShop = [this] {
        enterBuilding(BUILDING_REFINERY);
        tap("Button_Shop_1");
    };
    // The rows are played in this order on one account: prepare() leads to the screen, and a tap
    // on the button sends the request.
    const struct {
        const char* deed;
        std::function<void()> prepare;
        const char* button;
    } kDeeds[] = {
        {"a gift for a friend", openGifts, "btn_queren"},
        {"the maze's offer", meetOffer, "Btn_buy"},
        {"courage against the world boss", openInspiration, "Btn_OK"},
        {"a sweep", openStage, "Btn_Sweep1"},
        {"a star box", openStage, "Btn_Box_1"},
        {"a stage's reset", askForReset, "Btn_Tips_Buy_OK"},
        {"fresh goods for pills", openPillShop, "Btn_Refresh"},
    };
    for (const auto& deed : kDeeds) {
        SCOPED_TRACE(deed.deed);
        deed.prepare();
        expect(deed.button);  // the server must answer until then
        // Read after the button has appeared, so that what the preparation changed is already in
        // it.
        const Json::Value before = readAccount();
        stall();
        tap(deed.button);
        leaveBeforeTheAnswer();
        // Without this, a deed that never reached the server would pass the account check too.
        EXPECT_NE(readAccount(), before);
        checkAccount(*this);
    }

    stall();
    Screens::enterMarvellousActive();
    pass(0.5f);
    leaveBeforeTheAnswer();
    EXPECT_FALSE(MarvellousActiveModel::getInstance()->getList().empty());
}

TEST_F(LateAnswerTest, ADrawCountsWhenItsEventHasEnded) {
    start({"set?gold=5000"});
    // Empties the event's data before the draw is sent, so that its answer finds no event.
    LimitTimeHeroModel::getInstance()->initActInfoFromSvr({});
    LimitTimeHeroController::sendTakeCardMsg(CHOU_KA_TEN);
    pass(0.5f);
    // Shows that the draw was really paid for, so that the account check has something to compare.
    EXPECT_LT(role().gold, 5000);
    checkAccount(*this);
}

TEST_F(LateAnswerTest, AVictoryCountsWithoutItsBattle) {
    startFresh();
    Screens::enterFight(FIGHT_BARRIER, kStage);
    FightController::getInstance()->sendPVEFightMsg(kStage);
    fightUntil("btn_taopao");
    // The server must be silent before the last blow, because the blow leads to the report.
    stall();
    FightModel::getInstance()->getMonsterList().front()->onHarm(-1000000);
    // Leaving earlier would abandon an undecided fight instead of a reported victory.
    expectThat("the victory is reported", [] { return isRequestPending(14003); });
    leaveBeforeTheAnswer();
    EXPECT_TRUE(ChapterModel::getInstance()->isBarrierPassed(kStage));
    EXPECT_TRUE(ChapterModel::getInstance()->findRecord(kStage + 1)) << "the next one is open";
    checkAccount(*this);
}

}  // namespace
