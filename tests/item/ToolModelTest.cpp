// The backpack: what replies change in it, and what it tells of the change.
#include "item/backpack/ToolModel.h"

#include "engine/system/JavaCalls.h"
#include "shop/draw/TakeCardModel.h"
#include "support/Possessions.h"

namespace {

// Feeds item lists as JSON to ToolModel and checks the stacks it then holds and what it reports.
// processToolJsonData takes a whole list, while change hands single changes to updateToolJsonData
// and collects the changes and gains, emptied first so that they speak of that call alone. The
// fixture also observes the model, which lets a test ask takeEvents what was announced. Small
// tables give the items their type, part and stars.
class ToolModelTest : public Possessions {
protected:
    ToolModelTest() {
        load("ALLITEM.d",
             "id,resId,itemName,itemTyp,locat,maxSta,itemQua\n10011,5,酒,1,1,99,2\n30101,6,盔,2,2,1,3\n"
             "12001,7,石,4,5,99,1\n");
        load("EQUIPMENT.d", "id,partTyp,stars\n30101,1,2\n");
        load("SYSTEM.d", "id,value\n10062,10062\n10063,10063\n10052,10052\n");
        load("EQUIP_ADVANCED.d",
             "id,mat1Id,amount1,mat2Id,amount2,mat3Id,amount3\n30101,12001,5,-1,0,-1,0\n");
        model->addObserver(this);
    }

    void change(const std::string& itemList) {
        changes.clear();
        gains.clear();
        model->updateToolJsonData(readJson(itemList), &changes, &gains);
    }
    // -1 means that the item isn't held, which 0 could not tell from an empty stack.
    int stackOf(int id) { return model->GetToolInfo(id) ? model->GetToolInfo(id)->stack : -1; }

    ToolModel* model = ToolModel::getInstance();
    std::vector<tagTOOL_Change_INFO> changes;
    std::vector<tagTOOL_New_INFO> gains;
};

TEST_F(ToolModelTest, ALateReplyThatComesTwiceCountsOnce) {
    const Json::Value list = readJson(R"([{"id":1,"templateId":10011,"stack":7},{"id":1,"stack":50},
                                          {"id":2,"templateId":30101,"stack":1}])");
    for (int i = 0; i < 2; ++i) {
        model->processToolJsonData(list);
        // The second entry for id 1 counts as one more unit, whatever its own stack says: 7 + 1 =
        // 8. The same list again starts from 7 and doesn't add to the 8.
        EXPECT_EQ(stackOf(1), 8);
        EXPECT_EQ(model->getToolList().size(), 2u);
    }
    EXPECT_EQ(model->GetToolInfo(2)->partTyp, EQUIP_HEAD);
    EXPECT_EQ(model->GetToolInfo(2)->stars, 2);
}

TEST_F(ToolModelTest, ChangesAreAppliedAndReported) {
    std::vector<int> used;
    engine::JavaCalls::standIn("com/vantu/lorvel/Analytics", "onUse",
                               [&](const engine::JavaArguments& arguments) {
                                   used.push_back(std::get<int>(arguments[1]));
                                   return engine::JavaValue{};
                               });
    struct Case {
        const char* change;
        int id, stack;
        int gained;   // 0: no gain reported
        int changed;  // of the stack; 0: none reported
        int used;
    } cases[] = {
        {R"([{"id":1,"stat":"I","templateId":10011,"stack":5,"amount":5}])", 1, 5, 5, 0, 0},
        {R"([{"id":1,"stat":"I","templateId":10011,"stack":8,"amount":3}])", 1, 8, 8, 0, 0},
        {R"([{"id":1,"stat":"U","templateId":10011,"stack":10}])", 1, 10, 2, 2, 0},
        {R"([{"id":1,"stat":"U","templateId":10011,"stack":4}])", 1, 4, 0, -6, 6},
        {R"([{"id":2,"stat":"U","templateId":30101,"stack":3}])", 2, 3, 3, 0, 0},
        {R"([{"id":2,"stat":"U","templateId":30101,"stack":1}])", 2, 1, 0, -2, 0},
        {R"([{"id":1,"stat":"X","stack":77}])", 1, 4, 0, 0, 0},
        {R"([{"id":1,"stat":"D"},{"id":99,"stat":"D"}])", 1, -1, 0, 0, 4},
        {R"([{"id":2,"stat":"D"}])", 2, -1, 0, 0, 0},
        {R"([{"id":3,"stat":"I","stack":2000000000},{"id":3,"stat":"I","amount":2000000000}])", 3, 2147483647,
         2000000000, 0, 0},
    };
    for (auto& c : cases) {
        used.clear();
        change(c.change);
        EXPECT_EQ(stackOf(c.id), c.stack) << c.change;
        EXPECT_EQ(gains.empty() ? 0 : gains[0].amount, c.gained) << c.change;
        EXPECT_EQ(changes.empty() ? 0 : changes[0].stack, c.changed) << c.change;
        EXPECT_EQ(used, c.used ? std::vector<int>{c.used} : std::vector<int>{}) << c.change;
    }
    engine::JavaCalls::standIn("com/vantu/lorvel/Analytics", "onUse", nullptr);
}

TEST_F(ToolModelTest, ItemsAreCountedByWhatTheyAreNow) {
    change(
        R"([{"id":5,"stat":"I","templateId":12001,"stack":2},{"id":6,"stat":"U","templateId":12001,"stack":3}])");
    EXPECT_EQ(model->searchNumByTemplateId(12001), 5);
    // The item turns from a stone into a helmet under the same id, so the counts and the part must
    // follow.
    change(R"([{"id":5,"stat":"U","templateId":30101,"stack":1,"warePetId":4}])");
    EXPECT_EQ(model->searchNumByTemplateId(12001), 3);
    EXPECT_EQ(model->GetToolInfoBytemplateId(30101)->id, 5);
    EXPECT_EQ(model->GetToolInfoBytemplateId(30101)->partTyp, EQUIP_HEAD);
    // It is worn, by 4, and so isn't counted.
    EXPECT_EQ(model->searchPutOnEquipNum(30101), 0);
    change(R"([{"id":5,"stat":"D"},{"id":6,"stat":"D"}])");
    EXPECT_EQ(model->GetToolInfoBytemplateId(30101), nullptr);
    EXPECT_EQ(model->searchNumByTemplateId(12001), 0);
}

TEST_F(ToolModelTest, TheFirstStackDecidesOnTicketsAndMaterials) {
    // Item 3 comes first and without a stack, so the 5 units of item 9 don't help here.
    change(R"([{"id":3,"stat":"I","templateId":10062},{"id":9,"stat":"I","templateId":10062,"stack":5}])");
    EXPECT_EQ(TakeCardModel::getInstance()->gethaveTakeCardOrder(), 0);
    EXPECT_TRUE(takeEvents().empty());
    change(R"([{"id":3,"stat":"D"},{"id":4,"stat":"I","templateId":10052,"stack":1}])");
    EXPECT_EQ(TakeCardModel::getInstance()->gethaveTakeCardOrder(), 1);
    EXPECT_EQ(takeEvents(), (std::vector<int>{3, 10088}));
    EXPECT_EQ(model->searchNumByTemplateId(10062), 5);

    change(
        R"([{"id":20,"stat":"I","templateId":30101,"stack":1},{"id":21,"stat":"I","templateId":12001,"stack":4},
               {"id":22,"stat":"I","templateId":12001,"stack":4}])");
    // Eight stones are held and five needed, but the first stack has only 4.
    EXPECT_FALSE(model->equipCanAdv(20));
    change(R"([{"id":21,"stat":"U","templateId":12001,"stack":5}])");
    EXPECT_TRUE(model->equipCanAdv(20));
}

TEST_F(ToolModelTest, TheWindowsOrder) {
    auto tool = [](int id, int locat, int itemQua, int stack) {
        tagTOOL_INFO info;
        info.id = id;
        info.locat = locat;
        info.itemQua = itemQua;
        info.stack = stack;
        return info;
    };
    tagTOOL_INFO tools[] = {tool(1, 5, 1, 9), tool(2, 4, 9, 1), tool(3, 1, 2, 3), tool(4, 1, 2, 8),
                            tool(5, 4, 1, 7), tool(6, 1, 5, 1), tool(7, 5, 4, 1), tool(8, 2, 0, 0)};
    std::vector<tagTOOL_INFO*> list;
    for (auto& info : tools)
        list.push_back(&info);
    ToolModel::sortAllTools(list);
    std::vector<int> ids;
    for (auto* info : list)
        ids.push_back(info->id);
    // Lower locat comes first. Within 1 and 5 the higher itemQua leads, and the larger stack puts
    // 4 before 3. In locat 4 quality doesn't lead: 5, with itemQua 1 and a stack of 7, goes before
    // 2, with 9 and 1.
    EXPECT_EQ(ids, (std::vector<int>{6, 4, 3, 8, 5, 2, 7, 1}));
}

}  // namespace
