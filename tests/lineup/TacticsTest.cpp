// Tactics and their rows: the model on tables of the test's own, and the screen on the demo server.
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "lineup/tactics/ModelTactics.h"
#include "lineup/tactics/TacticsController.h"
#include "lineup/tactics/TacticsRules.h"
#include "support/InCity.h"
#include "support/Possessions.h"
#include "ui/Screens.h"

namespace {

// Runs the model without a server: the test hands the controller its replies as text and watches
// the events the model sends to its observers. In the table, 100 to 102, 201 and 301 are levels of
// the three rows, while 401 to 501 are tactics whose limit names the row levels they need.
class TacticsModelTest : public Possessions {
protected:
    TacticsModelTest() {
        // The values give wrong sums away: hp is 7 at level 1 but 99 at level 2, 0.059 is no whole
        // percent, 417 lies past the last level a tactics can reach, and 501 names two row levels
        // instead of three.
        load("MATRIX.d",
             "id,level,limit,hpCoe,pddCoe,hp,atk,exp\n"
             "100,0,-1,0,0,0,0,10\n101,1,-1,0,0,7,2,20\n102,2,-1,0,0,99,99,30\n201,1,-1,0,0,0,0,5\n"
             "301,1,-1,0,0,0,0,5\n401,1,101|201|301,0.35,0,0,0,-1\n402,2,102|201|301,0.059,0,0,0,-1\n"
             "416,16,-1,0.5,0,0,0,-1\n417,17,-1,0.9,0,0,0,-1\n501,1,101|201,0,0.1,0,0,-1\n");
        model = ModelTactics::getInstance();
        model->addObserver(this);
    }

    // Answers with the rows at levels 0, 1 and 1. The front row already holds 4 exp, on which the
    // numbers of the forecast depend.
    void list(const std::string& owned, int used = 0) {
        answer(controller, 10020,
               R"({"matrix":{"row1Id":100,"exp1":4,"row2Id":201,"row3Id":301,"matrixList":[)" + owned +
                   R"(],"matrixId":)" + std::to_string(used) + "}}");
    }

    ModelTactics* model = nullptr;
    TacticsController* controller = TacticsController::getInstance();
};

TEST_F(TacticsModelTest, TellsTheBonusOfTheOneInUse) {
    answer(controller, 10021, R"({"matrixId":401})");
    answer(controller, 10022, R"({"rowId":101})");
    EXPECT_FALSE(model->isUsedTactics()) << "nothing changes before the list has come";
    // 401 is named as the one in use but is not among the owned ones, so no bonus is told.
    list("", 401);
    EXPECT_EQ(model->getCurUsingTacticsAttribute(), "无");
    list("401", 401);
    EXPECT_EQ(model->getCurUsingTacticsAttribute(), "35%血量");
    // 0.059 is 5.9 percent, which the text cuts to 5 instead of rounding it to 6.
    answer(controller, 10023, R"({"matrixId":402,"matrixList":[402]})");
    EXPECT_EQ(model->getCurUsingTacticsAttribute(), "5%血量");
    // 417 has a row with 0.9, yet 416 counts as the last level and promises no further gain. 77777
    // has no row, and the list must survive it.
    answer(controller, 10023, R"({"matrixId":416,"matrixList":[416,77777]})");
    EXPECT_EQ(model->findTactics(0)->nextAttrAdd, 0);
}

TEST_F(TacticsModelTest, ARowActivatesOnlyTacticsThatNameThreeLevels) {
    list("");
    answer(controller, 10022, R"({"rowId":100,"exp":9})");
    EXPECT_FALSE(model->findTactics(0)->actived);
    // The other rows stand at 201 and 301 since the list came, so 101 is the last of the three
    // levels that 401 asks for. 501 asks for 101 and 201, which are both reached, and still stays
    // inactive.
    answer(controller, 10022, R"({"rowId":101,"exp":3})");
    EXPECT_TRUE(model->findTactics(0)->actived);
    EXPECT_FALSE(model->findTactics(1)->actived);
    EXPECT_FALSE(model->findTactics(2)->actived) << "it has no row in the table";

    answer(controller, 10022, R"({"rowId":177,"exp":3})");
    EXPECT_EQ(model->getCurRowData(ROW_FRONT)->hp, 7) << "a level without a row leaves the values";
    // The reply about 177 is announced like the others, though it brings no new values.
    EXPECT_EQ(takeEvents(), (std::vector{10020, 10022, 10022, 10022}));
}

// The front row has 4 exp and level 0 costs 10, so 5 more make 9 and gain nothing, while 6 more
// gain a level. The next level costs 20, and 4 + 26 = 30 just pays for both. Hp grows by the 7 of
// level 1 each time, so two levels give 14, not 7 + 99. Even 100000 stops at three levels, as the
// table has three costs for this row: 10, 20 and 30.
TEST_F(TacticsModelTest, ForecastsTheFirstLevelsGainTimesTheLevels) {
    list("");
    const struct {
        int exp, levels, hp;
    } cases[] = {{5, 0, 0}, {6, 1, 7}, {25, 1, 7}, {26, 2, 14}, {100000, 3, 21}};
    for (auto [exp, levels, hp] : cases) {
        const RowForecast forecast = forecastRow(*model->getCurRowData(ROW_FRONT), exp);
        EXPECT_EQ(forecast.levels, levels) << exp;
        EXPECT_EQ(forecast.gains[0], hp) << exp;
    }
}

class TacticsScreenTest : public InCity {
protected:
    // The state is set before the screen opens, so the list it asks for already reflects it. The
    // icon shows that the item slots are filled and ready for taps.
    void open(State state = {}) {
        start(state);
        Screens::pushTactics();
        expect("Pnl_item1/Pnl_Icon/UIToolHeader");
    }
};

TEST_F(TacticsScreenTest, TapsBeforeTheListDoNoHarm) {
    start();
    // Opening the screen asks for the list, so the fault has to be in place before that.
    control("fault?command=10020&way=refused");
    Screens::pushTactics();
    tap("Btn_OK");
    for (const char* button : {"Btn_Back", "Btn_zhen2", "Btn_Item1", "Btn_Auto", "Btn_Str"})
        tap(button);
    EXPECT_FALSE(sees("Btn_Refine") || sees("Btn_Sure") || sees("Btn_Close1"));
    EXPECT_EQ(timesSent(10022), 0);
    backToCity();
}

TEST_F(TacticsScreenTest, ARowWithoutALevelGivesNothingUntilItIsFed) {
    start({R"(state?module=tactics {"role":{"row1Id":100,"row2Id":200,"row3Id":300}})"});
    DataTable* rows = DataManager::getInstance()->getTable("MATRIX.d");
    // All cells up to and including exp hold 9 unless set below. A label that shows 0 therefore
    // proves that the values of a row at level 0 are left out.
    std::vector<std::string> cells(rows->getFieldIndex("exp") + 1, "9");
    cells[rows->getFieldIndex("id")] = "100";
    cells[rows->getFieldIndex("level")] = "0";
    rows->searchDataById(100)->setData(cells);
    Screens::pushTactics();
    expectText("Lab_Level", "0级");
    expectText("Lab_Value1", "0");
    tap("Btn_Auto");
    expectText("Lab_Value1", "9");
}

TEST_F(TacticsScreenTest, ThePickerRemembersItsTicksAndTakesFour) {
    open({"give?id=12101&amount=-199", "give?id=12102&amount=-198"});
    tap("Btn_Auto");  // one, two and one of the three kinds
    expectText("Lab_Coin", "2400");
    tap("Btn_Close1");
    tap("Btn_Item1");
    expectText("Lab_getExp", "2420");
    tap("RIGHT_BTN#1");
    // One tap takes off one piece worth 400 exp: 2420 - 400 = 2020.
    expectText("Lab_getExp", "2020");
    tap("RIGHT_BTN#1");
    tap("LEFT_BTN#1");
    tap("LEFT_BTN#3");
    expect("道具不能超过4个");
    tap("Btn_Close");
    expectText("Lab_Coin", "2400");
    tap("Btn_Close3");
    tap("Btn_Str");
    expectText("Lab_Front_Level", "18级");
    // Btn_Auto had ticked both pieces of 12102, so one left over shows that the choice made in the
    // picker is what was fed.
    EXPECT_EQ(getOwnedMaterial(12102), 1);
}

TEST_F(TacticsScreenTest, WhoFeedsARowOnIsNeverHeldUpByItsPrice) {
    open({"give?id=12101&amount=-199", "give?id=12102&amount=-196"});  // one, and four of the next kind
    pass(1);
    std::set<std::string> prices;
    for (int fed = 1; fed <= 3; ++fed) {
        tapFast("Btn_Auto", 1, 0.1f);
        prices.insert(textOf("Lab_Coin"));
        tapFast("Btn_Str", 1, 0.1f);
        pass(3);  // the effect
        EXPECT_EQ(timesSent(10022), fed);
    }
    // With a single price throughout, the loop would say nothing about a new price holding up the
    // next tap.
    EXPECT_GT(prices.size(), 1u);
}

TEST_F(TacticsScreenTest, SaysWhyATacticsCannotBeRefined) {
    // The stocks start at 200, so 12111 is used up and three of 12110 remain, one short of the
    // four that 401 needs. The coins are too few for 502, and 616 already stands at the last
    // level.
    open({"set?coin=3999", "give?id=12111&amount=-200", "give?id=12110&amount=-197",
          R"(state?module=tactics {"role":{"row1Id":110,"row2Id":210,"row3Id":310,"exp1":0,"exp2":0,"exp3":0,
             "matrixList":[401,502,616,701],"matrixId":401}})"});
    const std::pair<const char*, const char*> cases[] = {{"Btn_zhen1", "精炼材料不足"},
                                                         {"Btn_zhen2", "银币不够"},
                                                         {"Btn_zhen3", "已经达到最高级"},
                                                         {"Btn_zhen4", "排等级不够"},
                                                         {"Btn_zhen5", "阵法未激活"}};
    for (auto [tactics, why] : cases) {
        tap(tactics);
        tap("Btn_Refine");
        expect(why);
    }
    tap("Btn_zhen1");
    expectText("Lab_CountMaterial", "3/4");
    tap("Btn_Use");
    expect("该阵法已经在使用中");
    // The client tells all these reasons by itself: neither a choice nor a refine reaches the
    // server.
    EXPECT_EQ(timesSent(10021) + timesSent(10023), 0);
}

TEST_F(TacticsScreenTest, ARefineIsReadBeforeTheNextDearerOne) {
    open();
    tap("Btn_zhen2");
    const std::string price = textOf("Lab_CountCoin");
    control("fault?command=10023&way=silent");
    tapInVain("Btn_Refine");
    expectText("Lab_quality", "当前品质:二阶");
    EXPECT_NE(textOf("Lab_CountCoin"), price);
    for (float pace : {0.2f, 0.3f, 0.45f}) {
        const int sent = timesSent(10023);
        pass(1);
        // Two taps 0.2 to 0.45 seconds apart make one refine, so nobody pays the next price
        // unread. The second that passes before them keeps the tap of the round before from
        // counting against these.
        tapFast("Btn_Refine", 2, pace);
        EXPECT_EQ(timesSent(10023), sent + 1) << pace;
    }
}

TEST_F(TacticsScreenTest, NoLineOfARefineLiesOverAnother) {
    open();
    tap("Btn_zhen2");
    tap("Btn_Refine");
    expect("法防 + ");
    // In the area, y is the lower edge and top() the upper one, so the 物防 line must stay wholly
    // above the 法防 line in each frame that shows both. ASSERT ends the test at the first overlap
    // instead of repeating it frame after frame.
    while (sees("法防 + ") && sees("物防 + ")) {
        ASSERT_GE(sight::areaOf(need("物防 + ")).y, sight::areaOf(need("法防 + ")).top());
        player().frame();
    }

    pass(2);
    // At 0.7 seconds apart both taps refine, so the second gain appears soon after the first.
    tapFast("Btn_Refine", 2, 0.7f);
    EXPECT_TRUE(sees("物防 +  10.00%"));
    EXPECT_FALSE(sees("物防 +  8.00%")) << "the next one takes its place";
}

TEST_F(TacticsScreenTest, ARefineDuringTheRowsEffectLeavesTheRowReady) {
    open({"give?id=12111&amount=-197"});
    const int health = HeroModel::getInstance()->getMainHero()->hp;
    tap("Btn_Auto");
    tap("Btn_Str");
    expectText("Lab_Front_Level", "15级");
    tap("Btn_Auto");
    tap("Btn_Str");
    EXPECT_EQ(timesSent(10022), 1) << "not while the effect plays";

    tap("Btn_zhen1");
    tap("Btn_Refine");
    // The step took eight pieces: three of 12111 and five of 12110, which leaves 200 - 5 = 195.
    // The 10 is what the next step needs.
    expectText("Lab_CountMaterial", "195/10");  // its own three, then five of the common one
    EXPECT_EQ(getOwnedMaterial(12111), 0);
    EXPECT_GT(HeroModel::getInstance()->getMainHero()->hp, health);
    // Lets the row's effect run out. The refine made meanwhile must not leave the row blocked, so
    // the next feeding has to go through.
    pass(2.5f);
    tap("Btn_Front");
    tap("Btn_Auto");
    tap("Btn_Str");
    expectText("Lab_Front_Level", "16级");
}

}  // namespace
