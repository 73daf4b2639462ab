// Where the rows of an item's sources lead.
#include <map>
#include <set>

#include "core/tables/DataManager.h"
#include "engine/scene/Director.h"
#include "item/smithy/SmithyModel.h"
#include "lineup/formation/FormationTypes.h"
#include "modes/tower/SceneTower.h"
#include "support/InCity.h"
#include "ui/Screens.h"

namespace {

class ItemSourceTest : public InCity {
protected:
    static engine::Scene* scene() { return engine::Director::getInstance().getRunningScene(); }

    /// Shows the popup for an item that has this one source, and taps it.
    void follow(ITEM_SOURCE_KIND kind) {
        DataTable* items = DataManager::getInstance()->getTable("ALLITEM.d");
        const int templateId = kind == SOURCE_BARRIER ? 12013 : 42000 + kind;
        std::vector<std::string> cells(items->getFieldIndex("dropMethod") + 1, "1");
        cells[items->getFieldIndex("resId")] = "12013";
        cells.back() = std::to_string(kind);
        items->searchDataById(templateId)->setData(cells);
        Screens::showItemSource(scene(), templateId, 50);
        tap("Btn_Source_" + std::to_string(kind) + "#1");
        expectNo("Pnl_EquipSource");
    }
};

TEST_F(ItemSourceTest, EveryPlaceIsPushedAndLeadsBack) {
    start({"set?bangpaiId=1"});
    const engine::Scene* city = scene();
    for (ITEM_SOURCE_KIND kind :
         {SOURCE_CAMPAIGN, SOURCE_BARRIER, SOURCE_TRIAL_SHOP, SOURCE_HONOUR_SHOP, SOURCE_GUILD_SHOP,
          SOURCE_BOX_DRAW, SOURCE_GROCERY, SOURCE_CARD_DRAW, SOURCE_MALL, SOURCE_DUNGEON, SOURCE_TOWER,
          SOURCE_MAZE, SOURCE_REFINERY, SOURCE_PLUNDER, SOURCE_AFFECTION}) {
        SCOPED_TRACE(kind);
        follow(kind);
        expectThat("another screen", [&] { return scene() != city; });
        backToCity();
        EXPECT_EQ(scene(), city);
    }
}

TEST_F(ItemSourceTest, ATowerOverAnotherLeavesItsWayBack) {
    start();
    Screens::enterTower();
    pass(1);
    Screens::pushFormation(FORMATION_TOWER);
    pass(1);
    const engine::Scene* lineUp = scene();
    follow(SOURCE_TOWER);
    expectThat("the second tower", [&] { return scene() != lineUp; });
    tap("back");
    expectThat("the line-up", [&] { return scene() == lineUp; });
    EXPECT_FALSE(SceneTower::mIsPushScene) << "after the battle its back button would pop the last scene";
}

TEST_F(ItemSourceTest, TheShopsAndStagesThatAnItemNamesHaveIt) {
    start();
    DataManager* tables = DataManager::getInstance();
    std::map<int, std::set<int>> shopsOf;
    for (const auto& [id, row] : tables->getTable("SHOP.d")->getTableData())
        shopsOf[std::stoi(row.getStringData("itemList"))].insert(row.getIntData("module"));
    const std::pair<ITEM_SOURCE_KIND, int> shops[] = {
        {SOURCE_GROCERY, 3}, {SOURCE_HONOUR_SHOP, 4}, {SOURCE_TRIAL_SHOP, 5}, {SOURCE_GUILD_SHOP, 6}};
    SmithyModel* smithy = SmithyModel::getInstance();
    for (const auto& [id, row] : tables->getTable("ALLITEM.d")->getTableData()) {
        smithy->loadItemSource(id);
        const auto& sources = smithy->getEquipSourceItems();
        for (auto [kind, shop] : shops)
            EXPECT_TRUE(shopsOf[id].contains(shop) ||
                        !std::ranges::count(sources, kind, &EquipSourceItem::kind))
                << id << " isn't sold in shop " << shop;
        const bool namesStages =
            ("|" + row.getStringData("dropMethod") + "|").find("|7|") != std::string::npos;
        const bool drops = std::ranges::any_of(sources, [](auto& source) { return source.chapterId > 0; });
        EXPECT_EQ(drops, namesStages) << id;
        for (const EquipSourceItem& source : sources)
            EXPECT_TRUE(source.kind != SOURCE_BARRIER || source.chapterId > 0)
                << id << " names a stage that can't be opened: " << source.barrierId;
    }
    for (int emptySlotRow = 10039; emptySlotRow <= 10044; ++emptySlotRow) {
        smithy->loadItemSource(tables->getSystemNumber(emptySlotRow));
        EXPECT_FALSE(smithy->getEquipSourceItems().empty())
            << "an empty slot leads nowhere: " << emptySlotRow;
    }
}

TEST_F(ItemSourceTest, WhatIsClosedOrOnlyToldOfLeadsNowhere) {
    start({"set?bangpaiId=0"});
    const engine::Scene* city = scene();
    follow(SOURCE_GUILD_SHOP);
    expect("未加入帮派");
    follow(SOURCE_STAR_CAMP);
    pass(1);
    EXPECT_EQ(scene(), city);
}

TEST_F(ItemSourceTest, ABeginnerIsKeptFromLateBarriersAndPlaces) {
    startFresh();
    const engine::Scene* city = scene();
    follow(SOURCE_BARRIER);
    expect("关卡未开启");
    follow(SOURCE_TOWER);
    expect("8级");
    EXPECT_EQ(scene(), city);
}

}  // namespace
