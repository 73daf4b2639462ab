/*
 * Plays the arena through the client's own screens and checks both what the player sees and which
 * numbered commands reach the test server. Most tests start in the city, enter the arena and tap
 * their way on, and many first bend the server's state or its answers so that a refusal, a lost
 * reply or an empty purse comes up at a known moment. Others go past the screens: they call the
 * price and rank rules directly, feed replies into PvpModel, or let a second user talk to the
 * server.
 */
#include "core/MainModel.h"
#include "hero/HeroModel.h"
#include "modes/arena/PvpModel.h"
#include "modes/arena/PvpRules.h"
#include "player/ArenaSteps.h"
#include "support/InCity.h"
#include "support/OtherUser.h"

using namespace duels;

namespace {

using ArenaTest = InCity;

// Uses EXPECT because ASSERT needs a function that returns void; after a bad text the calling test
// therefore goes on with whatever the value holds.
Json::Value parsed(const char* text) {
    Json::Value value;
    EXPECT_TRUE(json::parse(text, value));
    return value;
}

TEST(PvpRulesTest, PricesRiseToTheLastOneAndTheTopRanksAreGuarded) {
    // With nothing bought yet, two challenges cost the first two prices, 10 + 20. After three
    // purchases the list is used up and its last price repeats, 40 + 40. A negative count is
    // priced like zero.
    EXPECT_EQ(getChallengesCost({10, 20, 40}, 0, 2), 30);
    EXPECT_EQ(getChallengesCost({10, 20, 40}, 3, 2), 80);
    EXPECT_EQ(getChallengesCost({10, 20, 40}, -5, 1), 10);
    EXPECT_FALSE(getChallengesCost({}, 0, 1));
    // Rank 3 is closed to rank 13 and open to rank 12, while rank 4 is open even to rank 900, so
    // the guard ends between ranks 3 and 4.
    EXPECT_FALSE(mayChallenge(13, 3));
    EXPECT_TRUE(mayChallenge(12, 3));
    EXPECT_TRUE(mayChallenge(900, 4));
}

TEST_F(ArenaTest, TheTopIsRefusedAndALossKeepsTheRank) {
    start();
    enterArena(*this);
    scrollTo("List_Opponents", "九天玄音");
    tap("Button_fight@九天玄音");
    expect("不自量力，达到排名前12再来挑战吧");
    tap("Btn_OK");
    // The client refuses by itself, before any challenge goes out.
    EXPECT_EQ(timesSent(14010), 0);

    weaken(*this);
    tap("Button_fight#4");
    fight(*this);
    expectText("Label_energy_1", "7/10");
    // Gives the window for a rise time to appear; without the wait the next check could pass
    // merely because it looked too early.
    pass(1);
    EXPECT_FALSE(sees("Panel_fight"));
    expectText("Panel_juese/Label_rank_1", "13");
    EXPECT_EQ(PvpModel::getInstance()->pvpdaycount, 2);

    // 86400 seconds are one full day, so the letter about yesterday's rank is due.
    skipTime(86400);
    const Json::Value inbox = server().ask("state?module=inbox")["role"];
    const auto letter = std::find_if(inbox.begin(), inbox.end(), [](const Json::Value& one) {
        return one["text"] == "您昨日在竞技场位列第13名，请收下这份奖励。";
    });
    // Must be an ASSERT, since the next line dereferences the iterator.
    ASSERT_NE(letter, inbox.end());
    EXPECT_EQ((*letter)["goods"][2]["amount"], 400) << "the honour that the screen has promised";
}

// The player starts at rank 13. He beats rank 10 but is pushed to 12 before he leaves the result,
// so the window must show a rise of 1 and not of 3.
TEST_F(ArenaTest, OnlyWhatIsLeftOfARiseIsShown) {
    start();
    enterArena(*this);
    // Others pass him while he looks at the battle's result.
    auto winAndFallTo = [&](const std::string& enemy, int rank) {
        tap("Button_fight@" + enemy);
        fightUntil("btn_tiaoguo");
        tap("btn_tiaoguo");
        fightUntil("img_dianjipingmu");
        // The ranks change on the server between the won battle and the tap that leaves its
        // result, so the arena has to show the rank of now and not the one just won.
        Json::Value world = server().ask("state?module=arena")["world"];
        Json::Value& ranks = world["ranks"];
        auto own = std::ranges::find(ranks, role().id, [](const Json::Value& id) { return id.asInt(); });
        // The list holds user ids, with rank 1 at index 0. A swap keeps each id in it exactly
        // once, which overwriting one place would not.
        own->swap(ranks[rank - 1]);
        control("state?module=arena", json::write(jsonObject({{"world", world}})));
        tapEmptySpace();
        expectText("Panel_juese/Label_rank_1", std::to_string(rank));
        pass(1);
    };
    const PVP_PLAYER_DATA best = PvpModel::getInstance()->pvpList.at(6);
    ASSERT_EQ(best.pvporder, 10);
    winAndFallTo(best.name, 12);
    expectText("Panel_fight/Label_rank_1", "12");
    expectText("Panel_fight/Label_up_1", "1");
    tap("Panel_fight");

    // From 12 he ends at 13: the battle was won, but nothing is left of the rise, so no window may
    // open.
    winAndFallTo(PvpModel::getInstance()->pvpList.at(8).name, 13);
    EXPECT_FALSE(sees("Panel_fight"));
}

TEST_F(ArenaTest, WithoutChallengesTheyAreOfferedForGold) {
    // Ten challenges a day plus 4 bought minus 14 used leaves none. One more costs 100 here, so
    // 150 gold pays for one but not for two.
    start({R"(state?module=arena {"today": {"used": 14, "bought": 4}})", "set?gold=150"});
    enterArena(*this);
    tap("Button_fight#2");
    expect("挑战次数不足,是否购买");
    tap("Btn_OK");
    // The amount begins at one, which is also the least that can be chosen.
    tap("Button_jianyi");
    expect("不能再少了！");
    tap("Button_jiayi");
    expectText("Label_jinbi", "200");
    // Two would cost 200, so the confirmation leads to another question instead of a purchase, and
    // 14055 stays unsent.
    tap("Button_queren");
    tap("btn_kaolv");
    EXPECT_EQ(timesSent(14055), 0);

    tap("Button_zengjia");
    tap("Button_queren");
    expectText("Label_energy_1", "1/10");
    EXPECT_EQ(MainModel::getInstance()->getMainParam().gold, 50);
}

TEST_F(ArenaTest, EachTapOfAQuickHandCountsButNoneThatIsBlind) {
    start({R"(state?module=arena {"today": {"used": 14, "bought": 4}})", "set?gold=5000"});
    enterArena(*this);
    const auto tapOnce = [this](const char* button) { tapFast(button, 1, 0.3f); };
    tapOnce("Button_fight#2");
    tapOnce("Btn_OK");
    // Four quick taps on top of the initial one make five, and each must count although they are
    // only 0.2 seconds apart.
    tapFast("Button_jiayi", 4, 0.2f);
    tapOnce("Button_queren");
    expectText("Label_energy_1", "5/10");

    // Again none are left, 10 + 89 - 99 = 0, but this time far along in the purchases. The restart
    // makes the client read the new state.
    control(R"(state?module=arena)", R"({"today": {"used": 99, "bought": 89}})");
    restart();
    enterArena(*this);
    tapOnce("Button_fight#2");
    tapOnce("Btn_OK");
    tapOnce("Button_queren");
    expectText("Label_energy_1", "1/10");

    control(R"(state?module=arena)", R"({"today": {"used": 99, "bought": 89}})");
    restart();
    enterArena(*this);
    tapOnce("Button_fight#2");
    // Purchases were already sent above, so only the difference from here on tells whether the
    // hasty taps bought something.
    const int bought = timesSent(14055);
    // The first tap opens the purchase window and the rest fall blindly on what appears there;
    // none of them may confirm it.
    tapFast("Btn_OK", 5, 0.2f);
    expect("Button_queren");
    EXPECT_EQ(timesSent(14055), bought);
}

TEST_F(ArenaTest, ARewardWhoseAnswerIsLostIsMarkedWhereItWasClaimed) {
    start();
    enterArena(*this);
    tap("Button_reward");
    // The claim reaches the server and only its answer is lost, so the list has to end up showing
    // the reward as claimed.
    control("fault?command=14054&way=silent");
    tapInVain("Button_get_1#1");
    scrollTo("ListView_RewardList", "Image_get_2");
}

TEST_F(ArenaTest, TheLineUpAndTheShopLeadBackAndHisOwnRowFollows) {
    start();
    enterArena(*this);
    const int before = HeroModel::getInstance()->getTotalFighting();
    tap("Button_formation");
    expect("Figure_41001");
    pass(0.5f);  // the line-up is deaf while it slides in
    tap("Figure_41001");
    tap("back");
    expect("Image_own");
    const int after = HeroModel::getInstance()->getTotalFighting();
    EXPECT_LT(after, before);
    // The own row in the list must follow the changed line-up, not keep the strength it had when
    // the arena was opened.
    expectText("Label_force_2", std::to_string(after));
    const PvpModel& model = *PvpModel::getInstance();
    EXPECT_EQ(std::ranges::count(model.pvpList.at(model.findOwnRow()).matrixIds, -1, &matrixData::id), 5);

    tap("Button_shop");
    expect("Btn_jifen");
    tap("back");
    expect("Image_own");
}

TEST_F(ArenaTest, RepliesThatLackSomethingDoNoHarm) {
    start();
    enterArena(*this);
    PvpModel& model = *PvpModel::getInstance();
    // Only three flags for five rewards, one of them unknown. The claimable third comes first,
    // then the second with its odd flag, then the fourth and fifth without any, and the claimed
    // first goes last.
    model.rewardflag = {PVP_CLAIMED, 7, PVP_CLAIMABLE};
    std::vector<int> order;
    for (auto& reward : model.getSortedVictoryRewards())
        order.push_back(reward.bot);
    EXPECT_EQ(order, (std::vector{3, 2, 4, 5, 1}));

    // The protagonist stands in the fifth cell.
    std::vector<matrixData>& cells = model.pvpList.at(model.findOwnRow()).matrixIds;
    // Two cells with stale content replace the full row, so the fifth cell does not exist. The
    // notification must refill the cells that are there without reaching past the end.
    cells.assign(2, {123, 1});
    HeroModel::getInstance()->notify(10002);
    EXPECT_GT(cells[0].id, 4100000);
    EXPECT_EQ(cells[1].id, -1);

    model.parsepvpSetMentAccountsData(parsed("{}"));
    model.markClaimed(0);
    tap("Button_reward");
    tapOver("Button_get_1#1");
    EXPECT_EQ(timesSent(14054), 0);
    // A change without any amounts still yields the entry for 11003, with a count of zero.
    model.parsePvpPrizeData(parsed(R"({"changeInfo": {}})"));
    EXPECT_EQ(model.prizeList, (ItemCounts{{11003, 0}}));
}

TEST_F(ArenaTest, TheRewardsForWinsComeAlsoAfterALostReply) {
    start();
    control("fault?command=14009&way=silent");
    // With no patience the wait for the swallowed answer runs out at once, and the rewards must
    // open without it.
    setReplyPatience(0);
    enterBuilding(BUILDING_ARENA);
    giveUpOnReply();
    tap("Button_reward");
    expectText("Label_Win_1", "胜场 2/10");
    tap("Button_get_1#1");
    expect("PopReward");
}

TEST_F(ArenaTest, TheServerChecksRanksAndClaims) {
    start();
    OtherUser newcomer(server(), 10002);
    const Json::Value info = newcomer.ask(14009, "")["data"];
    const int own = info["pvporder"].asInt();
    // Sends the ranks as the challenger believes them to be, so that a stale or false rank can be
    // tried as well.
    auto challenge = [&](const Json::Value& enemy, int rank) {
        return newcomer.ask(14010, {{"enemyId", enemy["id"]}, {"enemyOrderNum", rank}, {"myOrderNum", own}});
    };
    const Json::Value enemy = info["pvpList"][3];
    const int rank = enemy["pvporder"].asInt();
    // Three refusals come first: the guarded top, a rank that is not the enemy's, and a reward
    // before any win.
    EXPECT_EQ(challenge(info["pvpList"][0], 1)["result"], 0);
    EXPECT_EQ(challenge(enemy, rank + 1)["result"], 0);
    EXPECT_EQ(newcomer.ask(14054, {{"rewardType", 0}})["result"], 0);

    EXPECT_EQ(challenge(enemy, rank)["result"], 1);
    // The win is worth the distance between both ranks. The same report a second time is refused,
    // because the battle is already settled.
    EXPECT_EQ(newcomer.ask(14011, {{"flag", 3}})["data"]["curOrderInc"], own - rank);
    EXPECT_EQ(newcomer.ask(14011, {{"flag", 3}})["result"], 0);
    // Winner and loser have traded places: the enemy now stands at the newcomer's old rank, which
    // is index own - 1.
    EXPECT_EQ(newcomer.ask(14013, "")["data"][own - 1]["id"], enemy["id"]);
    EXPECT_EQ(newcomer.ask(14054, {{"rewardType", 0}})["result"], 1);
    EXPECT_EQ(newcomer.ask(14054, {{"rewardType", 0}})["result"], 0);
}

}  // namespace
