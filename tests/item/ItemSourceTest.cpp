// Where the rows of an item's sources lead.
#include "core/tables/DataManager.h"
#include "engine/scene/Director.h"
#include "item/smithy/EquipSourceItem.h"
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
