/*
 * Plays the affection screens as a player would: gifts, the guessing game, the treasure hunt, its
 * limits and the bonuses. Each tour begins with `start`, which may set the role's state, then
 * mixes taps with expected texts or widgets and pictures, and ends in the city. Steps build on
 * each other, since later expectations count on the levels, wins and moves left by earlier taps.
 */
#include "player/AffectionSteps.h"

namespace {

/// Those whom he has yet to meet, by what the list says.
void expectStrangers(Tour& tour, int count) {
    // The label shows those met and all: "已解锁5/8" leaves 8 - 5 = 3. When the text doesn't match,
    // `met` stays 0 and the check fails, so an unfilled label can't pass.
    tour.expectThat("he has yet to meet " + std::to_string(count) + " heroes", [&] {
        int met = 0, all = 0;
        std::sscanf(tour.textOf("Lab_unlock").c_str(), "已解锁%d/%d", &met, &all);
        return met > 0 && all - met == count;
    });
}

}  // namespace

TOUR(affection, gifts) {
    // The large negative amount takes away his stock of gift 14005, so that he has to buy one
    // before he can give it.
    start({"affection?hero=41002&level=3&goodWill=100", "give?id=14005&amount=-9999"});
    enterBuilding(BUILDING_AFFECTION);
    expectStrangers(*this, 3);
    picture("heroes", 1.5f);
    tap("Btn_help");
    expect("赠送礼物");
    picture("rules");
    tap("Btn_Close");
    // This hero is still a stranger, so a gift is refused with the request to meet him first.
    tap("Hero_41020");
    tap("Btn_gift");
    expect("请先结识英雄...");
    picture("stranger");
    affection::goBack(*this);

    tap("Hero_41002");
    expect("卸了甲反倒不自在");
    picture("hero");
    tap("Btn_gift");
    tap("Gift_14005/Btn_buy");
    picture("buying");
    tap("btn_queren");
    expect("成功购买1个碧玉短剑");
    pass(2);
    tap("Gift_14005/Btn_give");
    expectText("Lab_value", "+40");
    picture("gift", 0.3f);
    expect("好锋利");
    // The second gift carries the hero from level 3, set at the start, to level 4.
    tap("Gift_14001/Btn_give");
    expectText("Pnl_information/Lab_level", "LV4");
    picture("level-up", 1.5f);
    tapEmptySpace();
    expectText("AtlasLabel_24", "10");
    backToCity();
}

TOUR(affection, guessing) {
    // Without VIP he can buy one more turn, and asking for a second brings up the VIP offer.
    start({"set?vipLevel=0"});
    affection::visit(*this);
    tap("Btn_drink");
    expect("军中猜拳");
    picture("guessing");
    tap("Btn_win2");
    expect("武夷岩茶");
    picture("box");
    tapEmptySpace();

    // The hand is fixed before each round, so its outcome is certain. Against the same 3,
    // `Btn_jiandao` wins, `Btn_quantou` loses and `Btn_bu` draws.
    control("hand?next=3");
    tap("Btn_jiandao");
    expectText("Lab_tips", "当前胜利1次");
    picture("won");
    tap("Btn_win1");
    affection::takeRewards(*this);

    control("hand?next=3");
    tap("Btn_quantou");
    expect("changeMing");
    picture("lost");
    // Here the lost round is turned into a win: the count goes from 1 to 2.
    tap("Btn_win");
    expectText("Lab_tips", "当前胜利2次");

    control("hand?next=3");
    tap("Btn_bu");
    tap("Btn_again");
    expectText("Lab_value", "+10");
    expectText("Lab_Times", "(剩余次数：2)");

    tap("addGuessBtn");
    picture("one-more");
    // One bought turn raises those left from 2 to 3.
    tap("Btn_Tips_Buy_OK");
    expectText("Lab_Times", "(剩余次数：3)");
    tap("addGuessBtn");
    expect("增加购买至2次");
    picture("vip-offer");
    tap("Btn_Vip_Cancel");

    control("hand?next=3");
    tap("Btn_jiandao");
    affection::takeRewards(*this);
    expectText("Lab_tips", "当前胜利3次");
    backToCity();
}

TOUR(affection, treasure) {
    start({"affection?hero=41002&level=3&goodWill=120"});
    affection::visit(*this);
    tap("Btn_play");
    expect("map4");
    picture("maps", 1.5f);
    tap("map1");
    picture("map");
    tap("Btn_Go");
    expect("hero_img");
    picture("setting-out", 1.5f);
    tapEmptySpace();

    // Cells are numbered by rows of seven: the walk below goes 1, 2, 9, 16, 17, 24, where a step
    // of 7 changes the row. Cell 7 is next to the start but blocked, so he has to go round.
    affection::walk(*this, {7});
    expect("遇到障碍,请绕路...");
    affection::walk(*this, {1, 2});
    affection::takeRewards(*this);
    expectText("Box_Count", "x5");
    affection::walk(*this, {9});
    expectText("Step_Count", "x8");
    picture("board", 2.5f);
    // This cell starts a battle, which must be fought to its end before the walk goes on.
    affection::walk(*this, {16});
    fightUntil("img_dianjipingmu");
    tapEmptySpace();
    affection::walk(*this, {17, 24});
    expect("hero_img");
    picture("found", 1.5f);
    tapEmptySpace();
    tap("Panel_result");
    affection::takeRewards(*this);
    // The hunt's reward lifts the hero from level 3 to 4.
    expectText("Pnl_information/Lab_level", "LV4");
    expect("UIupgrade/Img_back");
    tapEmptySpace();
    picture("revealed");
    affection::goBack(*this);
    expect("map1/Img_Result");
    picture("stamped", 1.5f);
    affection::goBack(*this);
    affection::goBack(*this);
    expectStrangers(*this, 2);  // he met one in the battle
    backToCity();
}

TOUR(affection, limits) {
    // Level 12 is the top one, where a gift is refused.
    start({"affection?hero=41002&level=12&goodWill=0"});
    affection::visit(*this);
    tap("Btn_gift");
    tap("Gift_14001/Btn_give");
    expect("好感度达到上限！");
    expectText("Pnl_favour/Lab_level", "满级");
    picture("top-level", 3);
    affection::goBack(*this);

    affection::setOut(*this);
    tap("back");
    expect("返回后探宝任务将失败，确认要返回么？");
    picture("giving-up");
    // Cancelling keeps the hunt going, so the walk below still works.
    tap("Btn_Cancel");
    // Going to and fro between two free cells uses up the steps without finding the treasure. Nine
    // moves end on cell 1.
    affection::walk(*this, {1, 0, 1, 0, 1, 0, 1, 0, 1});
    expect("hero_img");
    tapEmptySpace();
    picture("out-of-steps");
    tap("Panel_result");
    // Cell 0 was free a moment ago, so the refusal comes from the ended game and not from an
    // obstacle.
    affection::walk(*this, {0});
    expect("游戏已结束,不能移动...");
    affection::goBack(*this);
    expect("map1/Img_Result");
    picture("failed", 1.5f);
    tap("map1");
    expect("该宝物探索失败！");
    backToCity();
}

TOUR(affection, bonuses) {
    start();
    affection::visit(*this);
    tap("Pnl_shuxing/Btn_Add");
    // With nothing added yet, the reset only says that the values are the initial ones. The two
    // additions below give the second reset something to undo, and that one has to be confirmed.
    tap("Btn_Reset");
    expect("已经初始值了");
    pass(2);
    tap("Pnl_Addition1/Btn_Add");
    expectText("Img_Addition/Lab_ATKAdd", "+15");
    tap("Pnl_Addition3/Btn_Add");
    expectText("Img_Addition/Lab_DEF1Add", "+1%");
    picture("bonuses", 2);
    tap("Btn_Reset");
    tap("Btn_OK");
    expect("属性重置成功");
    expectText("Pnl_shuxing/Lab_ATKAdd", "+0");
    backToCity();
}
