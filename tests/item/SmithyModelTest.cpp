// What can be done with an equipment now.
#include "item/SmithyModel.h"

#include "core/MainModel.h"
#include "hero/HeroModel.h"
#include "item/ToolModel.h"
#include "support/Possessions.h"

namespace {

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
    EXPECT_EQ(smithy->getQH_X1_Cost(7), 350);
    MainModel::getInstance()->setSilver(349);
    EXPECT_EQ(smithy->isEquQHValid(7), -3);
    EXPECT_EQ(smithy->isEquJJValid(7), -10);
    EXPECT_EQ(smithy->checkEquState(7), 0);
    MainModel::getInstance()->setSilver(1000);
    EXPECT_EQ(smithy->isEquQHValid(7), 0);
    EXPECT_TRUE(HeroModel::getInstance()->searchHeroById(2)->isHeroEquipAdvValid());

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
    have(R"([{"id":9,"templateId":13001,"stack":1,"stat":"I"}])");
    EXPECT_EQ(smithy->isEquCLValid(7), 0);
    have(R"([{"id":7,"templateId":30101,"stack":1,"warePetId":2,"level":5,"stat":"U"}])");
    EXPECT_EQ(smithy->isEquCLValid(7), -2);
    have(R"([{"id":7,"templateId":30101,"stack":1,"warePetId":2,"level":3,"stat":"U"}])");
    EXPECT_EQ(smithy->isEquCLValid(7), -2) << "no such step in the table";
}

TEST_F(SmithyModelTest, AWarHorseIsFedAndAdvancesForPoints) {
    have(R"([{"id":7,"templateId":30501,"stack":1,"advLvl":5,"warePetId":2,"stat":"I"}])");
    EXPECT_EQ(smithy->isEquQHValid(7), -5);
    have(R"([{"id":8,"templateId":12001,"stack":1,"stat":"I"}])");
    EXPECT_EQ(smithy->isEquQHValid(7), 0);
    have(R"([{"id":7,"templateId":30501,"stack":1,"advLvl":20,"warePetId":2,"stat":"U"}])");
    MainModel::getInstance()->setSilver(1000);
    EXPECT_EQ(smithy->isEquJJValid(7), -6);
    MainModel::getInstance()->getMainParam().trials = 300;
    EXPECT_EQ(smithy->isEquJJValid(7), 0);
    HeroModel::getInstance()->getMainHero()->level = 29;
    EXPECT_EQ(smithy->isEquJJValid(7), -9);
}

}  // namespace
