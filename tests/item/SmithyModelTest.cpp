// What can be done with an equipment now.
#include "item/smithy/SmithyModel.h"

#include "core/MainModel.h"
#include "hero/HeroModel.h"
#include "item/backpack/ToolModel.h"
#include "support/Possessions.h"

namespace {

// Checks SmithyModel against small tables, without a screen. The constructor loads the tables and
// then two heroes, and each test puts items into the backpack with have, which adds to what
// earlier calls brought. The validity checks answer 0 when an operation can be done and a negative
// code for what stands in its way, so the tests clear one obstacle after another and watch the
// answer change.
class SmithyModelTest : public Possessions {
protected:
    SmithyModelTest() {
        load("FUNCTION_LEVEL.d", "id,avlLv\n10011,1\n10012,1\n10039,1\n10041,30\n");
        load("ALLITEM.d", "id,locat\n30101,2\n30501,2\n12001,5\n13001,5\n");
        load("EQUIPMENT.d",
             "id,partTyp,maxLevel,quaCoe,aCoe,bCoe\n30101,1,20,0.5,20,100\n30501,5,20,0,0,0\n");
        load("EQUIP_ADVANCED.d",
             "id,level,costCoin,mat1Id,amount1,mat2Id,amount2,mat3Id,amount3,trials\n"
             "30101,10,1000,12001,5,-1,0,-1,0,-1\n30501,10,1000,-1,0,-1,0,-1,0,300\n");
        // A row's id is the wearer's templateId, the part and the temper level run together:
        // 41002, 1 and 0 give 4100210. Only levels 0 and 5 have a row here.
        load("EQUIP_QUENCH.d",
             "id,mat1Id,amount1,mat2Id,mat3Id\n4100210,13001,2,-1,-1\n4100215,-1,0,-1,-1\n");
        load("SYSTEM.d", "id,value\n10109,12001\n");
        HeroModel::getInstance()->initData(
            readJson(R"([{"id":1,"type":1,"level":30},{"id":2,"templateId":41002,"head":7}])"));
    }

    void have(const std::string& itemList) {
        ToolModel::getInstance()->updateToolJsonData(readJson(itemList));
    }

    SmithyModel* smithy = SmithyModel::getInstance();
};

TEST_F(SmithyModelTest, StrengthensUpToTheTopThenAdvances) {
    have(R"([{"id":7,"templateId":30101,"stack":1,"advLvl":10,"warePetId":2,"stat":"I"}])");
    // quaCoe * level * level + aCoe * level + bCoe, so 0.5 * 100 + 20 * 10 + 100 = 350. The 349
    // silver set next is one short.
    EXPECT_EQ(smithy->getQH_X1_Cost(7), 350);
    MainModel::getInstance()->setSilver(349);
    EXPECT_EQ(smithy->isEquQHValid(7), -3);
    EXPECT_EQ(smithy->isEquJJValid(7), -10);
    EXPECT_EQ(smithy->checkEquState(7), 0);
    MainModel::getInstance()->setSilver(1000);
    EXPECT_EQ(smithy->isEquQHValid(7), 0);
    EXPECT_TRUE(HeroModel::getInstance()->searchHeroById(2)->isHeroEquipAdvValid());

    // Level 20 is maxLevel, so strengthening ends and advancing opens. The 1000 silver from above
    // is exactly its costCoin, and only the five 12001 are missing.
    have(R"([{"id":7,"templateId":30101,"stack":1,"advLvl":20,"warePetId":2,"stat":"U"}])");
    EXPECT_EQ(smithy->isEquQHValid(7), -8);
    EXPECT_EQ(smithy->isEquJJValid(7), -4);
    have(R"([{"id":8,"templateId":12001,"stack":5,"stat":"I"}])");
    EXPECT_EQ(smithy->isEquJJValid(7), 0);
    EXPECT_EQ(smithy->isEquJJValid(99), -1);
}

TEST_F(SmithyModelTest, TempersWithTheMaterialsOfTheWearersRow) {
    have(R"([{"id":7,"templateId":30101,"stack":1,"warePetId":2,"stat":"I"},
             {"id":8,"templateId":13001,"stack":1,"stat":"I"}])");
    EXPECT_EQ(smithy->isEquCLValid(7), -3);
    // Stacks are added up: one unit in item 8 and one in item 9 make the two that the row asks
    // for.
    have(R"([{"id":9,"templateId":13001,"stack":1,"stat":"I"}])");
    EXPECT_EQ(smithy->isEquCLValid(7), 0);
    have(R"([{"id":7,"templateId":30101,"stack":1,"warePetId":2,"level":5,"stat":"U"}])");
    EXPECT_EQ(smithy->isEquCLValid(7), -2);
    have(R"([{"id":7,"templateId":30101,"stack":1,"warePetId":2,"level":3,"stat":"U"}])");
    EXPECT_EQ(smithy->isEquCLValid(7), -2) << "no such step in the table";
    EXPECT_EQ(smithy->isEquCLValid(99), -3) << "not held";
}

TEST_F(SmithyModelTest, AWarHorseIsFedAndAdvancesForPoints) {
    have(R"([{"id":7,"templateId":30501,"stack":1,"advLvl":5,"warePetId":2,"stat":"I"}])");
    EXPECT_EQ(smithy->isEquQHValid(7), -5);
    have(R"([{"id":8,"templateId":12001,"stack":1,"stat":"I"}])");
    EXPECT_EQ(smithy->isEquQHValid(7), 0);
    // This advance asks for 300 trials and no material, so with the silver there the trials are
    // what is missing.
    have(R"([{"id":7,"templateId":30501,"stack":1,"advLvl":20,"warePetId":2,"stat":"U"}])");
    MainModel::getInstance()->setSilver(1000);
    EXPECT_EQ(smithy->isEquJJValid(7), -6);
    MainModel::getInstance()->getMainParam().trials = 300;
    EXPECT_EQ(smithy->isEquJJValid(7), 0);
    // One below the 30 that FUNCTION_LEVEL sets for 10041.
    HeroModel::getInstance()->getMainHero()->level = 29;
    EXPECT_EQ(smithy->isEquJJValid(7), -9);
}

TEST_F(SmithyModelTest, RecordsSayWhatEachOperationCostsAndBrings) {
    load("EQUIPMENT.d",
         "id,partTyp,maxLevel,quaCoe,aCoe,bCoe,iniPdd,groPdd,iniHit\n30101,1,20,0,1,12.9,10,2,3\n30102,1,40,"
         "0,1,1,30,4,0\n");
    load("EQUIP_ADVANCED.d",
         "id,level,costCoin,newItemId,factor,mat1Id,amount1,gold1,mat2Id\n30101,9,70,30102,0.55,12001,5,20,-"
         "1\n");
    load(
        "EQUIP_QUENCH.d",
        "id,name,icon,fate,mat1Id,amount1,mat2Id,mat3Id,iniPdd,groPdd\n4100210,素盔,7,0,13001,2,-1,-1,1,0.5\n"
        "4100211,亮盔,8,1,-1,0,-1,-1,5,0.5\n4100215,神盔,9,1,-1,0,-1,-1,9,0.5\n");
    load("EQUIP_EXP.d", "id,exp\n1,80\n");
    have(R"([{"id":7,"templateId":30101,"stack":1,"advLvl":1,"warePetId":2,"stat":"I"},
             {"id":8,"templateId":12001,"stack":2,"stat":"I"}])");
    tagQH_Param level;
    // The value is iniPdd of the equipment and of its temper row, 10 + 1, with no growth yet at
    // level 1; the next level adds both groPdd, 2 + 0.5. The cost of 1 + 12.9 is cut to 13.
    smithy->getQHParam(7, level);
    ASSERT_EQ(level.attrs.size(), 1u) << "only the first attribute is shown";
    EXPECT_EQ(level.attrs[0].name, "物防");
    EXPECT_EQ(level.attrs[0].value, 11);
    EXPECT_EQ(level.attrs[0].gain, 2.5);
    EXPECT_EQ(level.name, "素盔");
    EXPECT_EQ(level.cost, 13);
    EXPECT_EQ(level.needExp, 80);

    have(R"([{"id":7,"templateId":30101,"stack":1,"advLvl":10,"warePetId":2,"stat":"U"}])");
    tagJJ_Param next;
    // Five 12001 are asked and two held, so three are paid at 20 gold each. Level 10 * 0.55 = 5.5
    // becomes 6. The new piece starts at 30 + 1 and grows by 4.5 over five levels: 53.5 against
    // 33.5 now.
    smithy->getJJParam(7, next);
    EXPECT_EQ(next.newTemplateId, 30102);
    EXPECT_EQ(next.newLevel, 6);
    EXPECT_EQ(next.gold, 60) << "for the three materials that are missing";
    EXPECT_EQ(next.materials[12001].held, 2);
    EXPECT_EQ(next.attrs[0].value, 11 + 9 * 2.5);
    EXPECT_EQ(next.attrs[0].gain, 31 + 5 * 4.5 - (11 + 9 * 2.5));

    tagCL_Param mark;
    // Row 4100211 follows 4100210: iniPdd goes from 1 to 5 while the growth stays 0.5, hence a
    // gain of 4 whatever the level.
    smithy->getCLParam(7, EQUIP_HEAD, mark);
    EXPECT_EQ(mark.newName, "亮盔");
    EXPECT_TRUE(mark.newFate);
    EXPECT_EQ(mark.attrs[0].gain, 4);
    have(R"([{"id":7,"templateId":30101,"stack":1,"advLvl":10,"level":5,"warePetId":2,"stat":"U"}])");
    // The record is emptied, so that nothing from the last call can pass for an answer.
    smithy->getCLParam(7, EQUIP_HEAD, mark = {});
    EXPECT_TRUE(mark.isMax);
    EXPECT_EQ(mark.newName, "神盔");
    EXPECT_EQ(mark.attrs[0].gain, 0);
}

TEST_F(SmithyModelTest, FoodIsLaidInUnitByUnit) {
    load("ALLITEM.d", "id,locat,itemQua\n30501,2,1\n12001,5,3\n12002,5,1\n");
    load("SYSTEM.d", "id,value\n10109,12001|12002\n");
    have(R"([{"id":7,"templateId":30501,"stack":1,"warePetId":2,"stat":"I"},
             {"id":8,"templateId":12001,"stack":2,"stat":"I"},{"id":9,"templateId":12002,"stack":2,"stat":"I"}])");
    const tagTOOL_INFO *good = ToolModel::getInstance()->GetToolInfo(8),
                       *cheap = ToolModel::getInstance()->GetToolInfo(9);
    using Units = std::vector<const tagTOOL_INFO*>;
    // left is what the call should return: one pointer for each unit of a stack, lowest itemQua
    // first, without those in used and no more than count. With count 1 and three units used, the
    // one good unit remains.
    struct Case {
        int count;
        Units used, left;
    } cases[] = {
        {99, {}, {cheap, cheap, good, good}},
        {3, {}, {cheap, cheap, good}},
        {1, {cheap, good, cheap}, {good}},
        {4, {cheap, cheap, good, good}, {}},
    };
    for (auto& c : cases)
        EXPECT_EQ(smithy->getQHMaterial_HorseBook(7, c.count, &c.used), c.left) << c.count;
    EXPECT_TRUE(smithy->getQHMaterial_HorseBook(8, 1).empty()) << "no horse and no book";
}

}  // namespace
