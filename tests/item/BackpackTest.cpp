// What the backpack lists, and where its items can be had.
#include "core/MainModel.h"
#include "item/backpack/ToolCells.h"
#include "item/backpack/ToolController.h"
#include "item/backpack/ToolModel.h"
#include "item/smithy/SmithyModel.h"
#include "support/InCity.h"
#include "support/Possessions.h"
#include "ui/Screens.h"
#include "ui/boxes/LayerWaiting.h"

namespace {

using BackpackRules = Possessions;
using BackpackTest = InCity;

TEST_F(BackpackRules, LargeStacksAreSplitIntoIcons) {
    load("ALLITEM.d", "id,locat,maxSta,itemQua\n1,1,10,3\n2,1,10,2\n3,5,0,1\n4,2,1,1\n");
    ToolModel::getInstance()->processToolJsonData(readJson(R"([
        {"id":11,"templateId":1,"stack":25}, {"id":12,"templateId":2,"stack":10},
        {"id":13,"templateId":3,"stack":70}, {"id":14,"templateId":4,"stack":1},
        {"id":15,"templateId":99,"stack":1}])"));
    using Cells = std::vector<ToolCell>;
    EXPECT_EQ(listToolCells(TOOL_TYPE_ALL),
              (Cells{{11, 0, 10}, {11, 1, 10}, {11, 2, 5}, {12, 0, 10}, {13, 0, 70}}));
    EXPECT_EQ(listToolCells(TOOL_TYPE_MATERIAL), (Cells{{13, 0, 70}}));
    EXPECT_EQ(listToolCells(TOOL_TYPE_CHIP), Cells{});
}

TEST_F(BackpackRules, OnlyTheReplyOfAChestBringsRewards) {
    ToolController controller;
    answer(&controller, ToolController::kUse, R"({"amount":1,"itemTyp":1,"showItem":[{"id":5,"amount":1}]})");
    EXPECT_FALSE(ToolModel::getInstance()->getIsUsedBox());
    answer(&controller, ToolController::kUse, R"({"amount":1,"itemTyp":7,"showItem":[{"id":6,"amount":2}]})");
    EXPECT_TRUE(ToolModel::getInstance()->getIsUsedBox());
    ASSERT_EQ(ToolModel::getInstance()->getUsedBoxInfo().size(), 1u);
    EXPECT_EQ(ToolModel::getInstance()->getUsedBoxInfo()[0].id, 6);
}

TEST_F(BackpackRules, SourcesComeInTheOrderOfTheCellWithTheChaptersBarriers) {
    load("ALLITEM.d", "id,dropMethod\n1,5|7|19\n2,-1\n");
    load("BARRIER.d", "id,name,rewardShow\n102,河,1\n101,山,3|1\n103,林,11\n");
    load("CHAPTER.d", "id,raids\n10001,101|103\n");
    auto sourcesOf = [](int templateId) {
        SmithyModel::getInstance()->loadItemSource(templateId);
        std::string all;
        for (auto& [kind, chapter, barrier, name] : SmithyModel::getInstance()->getEquipSourceItems())
            all += std::to_string(kind) + (barrier > 0 ? name + std::to_string(chapter) : "") + " ";
        return all;
    };
    EXPECT_EQ(sourcesOf(1), "5 7山10001 19 ");
    EXPECT_EQ(sourcesOf(1), "5 7山10001 19 ");
    EXPECT_EQ(sourcesOf(2), "");
}

TEST_F(BackpackTest, TheSliderSellsFromOneToAll) {
    start({"set?coin=0", "give?id=12013&amount=-195"});
    tap("btn_beibao");
    tap("Cb_equ");
    scrollTo("List_tool", "Tool_12013");
    tap("Tool_12013");
    tap("Btn_sell");
    tap("Btn_Max");
    expectText("Lab_Pnum_totle", "2000");
    tap("Btn_Min");
    tap("Btn_makesure");
    expect("拥有4个");
    EXPECT_EQ(MainModel::getInstance()->getMainParam().coin, 400);

    tap("Btn_sell");
    tap("Btn_Max");
    tap("Btn_makesure");
    expectNo("Pnl_sell");
    EXPECT_EQ(MainModel::getInstance()->getMainParam().coin, 2000);
    EXPECT_EQ(ToolModel::getInstance()->searchNumByTemplateId(12013), 0);
}

TEST_F(BackpackTest, ASaleWhoseAnswerWasLostLeavesThePlayerAtTheItem) {
    start({"give?id=12013&amount=-195"});
    tap("btn_beibao");
    tap("Cb_equ");
    scrollTo("List_tool", "Tool_12013");
    tap("Tool_12013");
    const float place = sight::middleOf(need("Tool_12013")).y;
    tap("Btn_sell");
    control("fault?command=12016&way=silent");
    tapInVain("Btn_makesure");
    expect("拥有4个");
    EXPECT_FALSE(sees("Pnl_sell"));
    EXPECT_NEAR(sight::middleOf(need("Tool_12013")).y, place, 1);
}

TEST_F(BackpackTest, AHastyFingerUsesOneItemOnly) {
    start();
    const auto give = [this](int item, int amount) {
        control("give?id=" + std::to_string(item) + "&amount=" + std::to_string(amount));
    };
    for (const auto& [id, tool] : ToolModel::getInstance()->getToolList())
        if (tool.locat == TOOL_CONSUMABLES) give(tool.templateId, -999);
    for (int item : {10020, 10021})
        give(item, 1);
    SocketCommunicator::getInstance()->renewAccount(false);
    expectThat("the account", [] { return ToolModel::getInstance()->searchNumByTemplateId(10020) == 1; });

    tap("btn_beibao");
    tap("Cb_item");
    pass(1);
    tapFast("Btn_use", 5, 0.3f);
    EXPECT_EQ(timesSent(ToolController::kUse), 1);
    pass(0.5f);
    tapFast("Btn_use", 1, 0.3f);
    EXPECT_EQ(timesSent(ToolController::kUse), 2);
}

TEST_F(BackpackTest, AChestIsShownOnlyWhileItsWindowIsOpen) {
    start();
    const auto use = [this](const std::string& item) {
        tap("btn_beibao");
        scrollTo("List_tool", item);
        tap(item);
        tap("Btn_use");
        tap("Btn_makesure");
    };
    const int chests = ToolModel::getInstance()->searchNumByTemplateId(13002);
    tap("btn_beibao");
    scrollTo("List_tool", "Tool_13002");
    tap("Tool_13002");
    tap("Btn_use");
    setReplyPatience(0);
    control("stall");
    tap("Btn_makesure");
    LayerWaiting::hideWaiting();  // as it does by itself in the end
    Screens::enterCity();
    pass(0.5f);
    setReplyPatience(10);
    control("resume");
    expectThat("the chest is open",
               [=] { return ToolModel::getInstance()->searchNumByTemplateId(13002) < chests; });
    use("Tool_10020");
    expect("拥有199个");
    EXPECT_FALSE(sees("PopReward"));
}

TEST_F(BackpackTest, ALateSaleTakesNothingFromTheItemChosenSince) {
    start({"set?coin=0"});
    tap("btn_beibao");
    tap("Cb_equ");
    scrollTo("List_tool", "Tool_12013");
    tap("Tool_12013");
    tap("Btn_sell");
    setReplyPatience(0);
    control("stall");
    tap("Btn_makesure");
    LayerWaiting::hideWaiting();  // as it does by itself in the end
    tap("Btn_close");
    tap("Tool_10008");
    setReplyPatience(10);
    control("resume");
    expectThat("the sale", [] { return role().coin > 0; });
    EXPECT_FALSE(sees("拥有199个"));
}

TEST_F(BackpackTest, AnEquipmentThatIsListedShowsItsLevelAndAttribute) {
    start();
    ToolModel* backpack = ToolModel::getInstance();
    tagTOOL_INFO* weapon = nullptr;
    for (const auto& [id, tool] : backpack->getToolList())
        if (tool.partTyp == EQUIP_WEAPON) weapon = backpack->GetToolInfo(id);
    ASSERT_TRUE(weapon);
    weapon->locat = TOOL_MATERIALS;  // no tab lists it otherwise
    weapon->advLvl = 7;
    const std::string icon = "Tool_" + std::to_string(weapon->templateId);
    const int attack =
        static_cast<int>(SmithyModel::getInstance()->calcBaseAttrValue(weapon->id, EQU_ATTR_ATK, 7));

    tap("btn_beibao");
    tap("Cb_equ");
    scrollTo("List_tool", icon);
    tap(icon);
    expect("强化等级：7级");
    expectText("Lab_base1", "攻击  " + std::to_string(attack));
    expectNo("Pnl_item");
    tap("Cb_patch");
    expect("Lab_info");
    expectNo("Pnl_equ");
}

}  // namespace
