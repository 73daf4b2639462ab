#include "engine/scene/Node.h"
#include "modes/tower/floors/FloorProgress.h"
#include "player/TowerSteps.h"
#include "support/InCity.h"
#include "ui/Screens.h"

using namespace tower;

namespace {

using TowerTest = InCity;

std::string standingAt(int cleared, int top) {
    return R"(state?module=tower {"role": {"cleared": )" + std::to_string(cleared) + R"(, "top": )" +
           std::to_string(top) + "}}";
}

TEST(FloorProgressTest, PlacesMarksAndCursor) {
    EXPECT_EQ(calcProgressNode(47), (ProgressMarks{1, 10, 25, 40, 47}));
    EXPECT_EQ(calcProgressNode(9), (ProgressMarks{1, 5, 5, 10, 9}));
    const struct {
        int floors, floor;
        float steps;
    } cases[] = {{100, 35, 1.5f}, {47, 25, 2}, {47, 99, 4}, {47, -3, 0}, {9, 8, 2.75f}, {9, 5, 1}, {0, 1, 0}};
    for (auto [floors, floor, steps] : cases)
        EXPECT_FLOAT_EQ(calcCursorPosition(floors, floor), steps) << floor << " of " << floors;
}

TEST_F(TowerTest, IsClimbedToItsOddLastFloor) {
    start({standingAt(44, 44), "set?level=100", "hero?template=41001&level=100",
           "hero?template=41002&level=100", "hero?template=41003&level=100",
           "hero?template=41004&level=100"});
    enterTower(*this);
    const float height = need("Target_45").convertToWorldSpace({}).y;
    for (const char* target : {"Target_45", "Target_46", "Target_47"}) {
        expect(target);
        pass(1.2f);
        EXPECT_NEAR(need(target).convertToWorldSpace({}).y, height, 1) << target;
        tap(target);
        fight(*this);
    }
    expect("已通关千层塔");
    expectText("Lab_Max_Floor", "47");
    expectNo("Target_47");
    EXPECT_FALSE(sees("第48层"));
}

TEST_F(TowerTest, ALostBattleLeavesTheFloor) {
    startFresh({standingAt(44, 44), "set?level=8"});
    enterChooser(*this);
    expect("Img_Level");
    tap("Btn_Enter_Tower");
    tap("Target_45");
    fight(*this);
    tap("Target_45");
    expect("Btn_Challenge");
    EXPECT_EQ(server().ask("state?module=tower")["role"]["cleared"], 44);
}

TEST_F(TowerTest, ANewcomerHasNoBestFloorAndNoSweep) {
    startFresh({"set?level=8"});
    enterTower(*this);
    expectText("Lab_Max_Floor", "0");
    tap("Btn_Tower_Sweep");
    expect("通关10层后开启扫荡");
    tap("Target_1");
    fight(*this);
    expectText("Lab_Max_Floor", "1");
}

TEST_F(TowerTest, ASweepThatEndedMeanwhileIsPaidOnce) {
    start({standingAt(0, 12), "set?coin=0"});
    enterTower(*this);
    tap("Btn_Tower_Sweep");
    tap("Btn_Sweep_OK");
    expect("Lab_time_2");
    backToCity();
    skipTime(12 * 30);

    enterChooser(*this);
    expect("Img_Sweep_State");
    tap("Btn_Enter_Tower");
    expectText("Lab_Settlement_Coin", "25200");
    tap("Btn_Sweep_Settlement_Close");
    expect("Target_13");
    pass(2);
    EXPECT_FALSE(sees("Img_Sweep_State"));
    EXPECT_EQ(timesSent(14018), 1);
    EXPECT_EQ(server().ask("read")["record"]["coin"], 25200);
}

TEST_F(TowerTest, ARefusedSweepLeavesTheFloorsOpen) {
    start();
    enterTower(*this);
    control("fault?command=14017&way=refused");
    tap("Btn_Tower_Sweep");
    tap("Btn_Sweep_OK");
    tap("Btn_OK");
    tap("Target_10");
    expect("Btn_Challenge");
}

TEST_F(TowerTest, EachPaidResetCostsWhatItsPanelSays) {
    start({R"(state?module=tower {"role": {"cleared": 10, "top": 10}, "today": {"freeResets": 1}})",
           "set?gold=1000&vipLevel=4"});
    enterTower(*this);
    const std::pair<int, const char*> offers[] = {{50, "2/2"}, {100, "1/2"}};
    for (auto [price, times] : offers) {
        const int gold = server().ask("read")["record"]["gold"].asInt();
        tap("Btn_Tower_Reset");
        expectText("Lab_Cost", std::to_string(price));
        expectText("Lab_Left_Times", times);
        tap("Btn_Tips_Buy_OK");
        expect("Target_1");
        EXPECT_EQ(server().ask("read")["record"]["gold"], gold - price);

        control("state?module=tower",
                R"({"role": {"cleared": 9, "top": 10}})");  // only one floor to wait for
        tap("Btn_Tower_Sweep");
        tap("Btn_Sweep_OK");
        pass(30);
        tap("Btn_Sweep_Settlement_Close");
    }
    tap("Btn_Tower_Reset");
    expectText("Lab_Count", "增加重置至3次");
}

TEST_F(TowerTest, APushedSceneGoesBackToWhereItCameFromAlsoAfterABattle) {
    start();
    Screens::enterFormation();
    expect("Btn_Zhenfa");
    Screens::pushTower();
    tap("Btn_Enter_Tower");
    tap("Target_10");
    fight(*this);
    expectText("Lab_Exp", "320");
    tap("back");
    expectNo("Lab_Exp");
    tap("back");
    expect("Btn_Zhenfa");
}

}  // namespace
