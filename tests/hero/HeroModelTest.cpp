// The player's heroes: what replies change in them, and what their red dots point at.
#include "hero/HeroModel.h"

#include "core/MainModel.h"
#include "item/backpack/ToolModel.h"
#include "maincity/LevelUpController.h"
#include "support/Possessions.h"

namespace {

class HeroModelTest : public Possessions {
protected:
    HeroModelTest() {
        load("PET_BASE.d", "id,tagTyp,atkTyp,jobType,sexTyp,apt\n41002,3,1,1,1,4\n41099,1,1,2,0,5\n");
        load("HERO_STAR.d",
             "id,matId,amount,groAtk,groHp\n4100202,42002,20,6,60\n4100203,-1,0,7,70\n"
             "4100206,42002,5,9,90\n4109902,42099,5,8,80\n");
        load("HERO_ADVANCED.d",
             "id,qua,name,level,value,costCoin,mat1Id,amount1,mat2Id,amount2,mat3Id,amount3\n"
             "4100201,2,精良,10,1,500,12001,3,-1,0,12002,1\n");
        load("ALLITEM.d",
             "id,resId,itemName,itemTyp,locat,transItem,transNeed,amount\n"
             "41002,702,花木兰,0,0,-1,42002,-1\n42002,802,花木兰碎片,3,4,41002,-1,20\n"
             "42005,805,精卫碎片,3,4,41005,-1,20\n10051,900,万能碎片,1,4,-1,-1,-1\n"
             "12001,901,丹,1,5,-1,-1,-1\n12002,902,玉,1,5,-1,-1,-1\n30101,903,盔,2,2,-1,-1,-1\n");
        load("EQUIPMENT.d", "id,partTyp,stars,maxLevel\n30101,1,0,20\n");
        model->addObserver(this);
    }

    void merge(const std::string& petList) { model->updateData(readJson(petList)); }
    void give(const std::string& itemList) {
        ToolModel::getInstance()->updateToolJsonData(readJson(itemList));
    }

    std::vector<int> ids() {
        std::vector<int> ids;
        for (const HeroParam* hero : model->getHeroList())
            ids.push_back(hero->id);
        return ids;
    }

    void updateSelf(void* param) override {
        Possessions::updateSelf(param);
        levelsSeen.push_back(model->getMainHeroLevel());
        model->getHeroList();  // as a screen does, in the middle of a merge
    }

    HeroModel* model = HeroModel::getInstance();
    std::vector<int> levelsSeen;
};

TEST_F(HeroModelTest, RepliesMergeIntoTheList) {
    model->initData(readJson(R"([{"id":1,"type":1,"level":5,"templateId":41099},{"id":2,"level":3}])"));
    EXPECT_TRUE(model->isLoaded());
    EXPECT_EQ(takeEvents(), std::vector<int>{-1});
    struct Case {
        const char* petList;
        std::vector<int> ids;
        int levelOf2;
    } cases[] = {
        {R"([{"id":2,"stat":"U","level":4}])", {1, 2}, 4},
        {R"([{"id":2,"level":6}])", {1, 2}, 6},
        {R"([{"id":3,"stat":"I","level":1},{"id":4,"stat":"U"}])", {1, 2, 3, 4}, 6},
        {R"([{"id":9,"stat":"D"},{"id":3,"stat":"D"}])", {1, 2, 4}, 6},
        {R"([{"id":2,"stat":"D"},{"id":2,"level":8}])", {1, 4, 2}, 8},
        {"[]", {1, 4, 2}, 8},
        {"null", {1, 4, 2}, 8},
        {R"({"id":2})", {1, 4, 2}, 8},
    };
    for (auto& c : cases) {
        engine::Own<HeroParam> before = model->searchHeroById(1);
        merge(c.petList);
        EXPECT_EQ(ids(), c.ids) << c.petList;
        EXPECT_EQ(model->searchHeroById(2)->level, c.levelOf2) << c.petList;
        EXPECT_EQ(model->searchHeroById(1), before) << "a hero who stays is the same record";
    }
    EXPECT_TRUE(takeEvents().empty()) << "whoever merges tells the observers";
}

TEST_F(HeroModelTest, TheProtagonistsLevelUpIsNoticed) {
    merge(R"([{"id":7,"battlePower":900},{"id":1,"type":1,"level":12},{"id":8}])");
    EXPECT_TRUE(levelsSeen.empty()) << "the first level is none that was gained";
    merge(R"([{"id":1,"type":1,"level":13},{"id":8,"level":2},{"id":7,"stat":"D"}])");
    EXPECT_EQ(levelsSeen, std::vector<int>{13}) << "observers see the new level";
    EXPECT_EQ(LevelUpController::getInstance()->getPending().level, 13);
    EXPECT_EQ(ids(), (std::vector<int>{1, 8}));
    EXPECT_EQ(model->searchHeroById(8)->level, 2);
}

TEST_F(HeroModelTest, AStarGainedKeepsTheOldAttributes) {
    merge(R"([{"id":1,"type":1,"level":3,"stars":2,"hp":100,"atk":20,"battlePower":50}])");
    takeEvents();
    merge(R"([{"id":1,"type":1,"level":3,"stars":3,"hp":150,"atk":30,"battlePower":80}])");
    EXPECT_EQ(takeEvents(), std::vector<int>{-1});
    EXPECT_EQ(model->getBaseAttriParam().hp, 100);
    EXPECT_EQ(model->getBaseAttriParam().battlePower, 50);
    EXPECT_EQ(model->getMainHero()->hp, 150);
}

TEST_F(HeroModelTest, ReadsServerAndTables) {
    merge(R"([{"id":2,"templateId":41002,"stars":2,"advLvl":1,"criPrb":0.155,"miss":0.29,"hit":0.35,
              "criRes":1e300,"fateList":[5]}])");
    const HeroParam& hero = *model->searchHeroById(2);
    EXPECT_EQ(hero.criPrb, 15);
    EXPECT_EQ(hero.miss, 28);
    EXPECT_EQ(hero.hit, 35);
    EXPECT_EQ(hero.resId, 702);
    EXPECT_EQ(hero.groHp, 60);
    EXPECT_EQ(hero.chipResId, 802);
    EXPECT_EQ(hero.getAdvName(), "精良");
    ASSERT_EQ(hero.advMats.size(), 2u);
    EXPECT_EQ(hero.advMats[1].resId, 902);
    EXPECT_TRUE(hero.fateList.empty()) << "only the protagonist has fates";
}

TEST_F(HeroModelTest, ShowsTheLineupFirstAndTheStrongest) {
    merge(R"([{"id":3,"battlePower":900},{"id":4,"battlePower":300,"battleflag":2},
              {"id":2,"battlePower":500,"battleflag":1},{"id":1,"type":1,"battlePower":100}])");
    EXPECT_EQ(ids(), (std::vector<int>{1, 2, 4, 3}));
    EXPECT_EQ(model->getTotalFighting(), 800);
}

TEST_F(HeroModelTest, StarsNeedChips) {
    give(
        R"([{"id":50,"templateId":42002,"stack":12,"stat":"I"},{"id":51,"templateId":42002,"stack":8,"stat":"I"}])");
    struct Case {
        const char* hero;
        bool valid;
    } cases[] = {
        {R"([{"id":2,"templateId":41002,"stars":2}])", true},
        {R"([{"id":2,"templateId":41002,"stars":3}])", false},  // a hero without chips
        {R"([{"id":2,"templateId":41002,"stars":6}])", false},  // all stars
        {R"([{"id":2,"templateId":777}])", false},              // unknown to the tables
    };
    for (auto& c : cases) {
        merge(R"([{"id":2,"stat":"D"}])");
        merge(c.hero);
        EXPECT_EQ(model->isHeroStarUpValid(2), c.valid) << c.hero;
    }
    EXPECT_FALSE(model->isHeroStarUpValid(99));
}

TEST_F(HeroModelTest, AdvancingNeedsSilverLevelAndEveryMaterial) {
    merge(R"([{"id":2,"templateId":41002,"advLvl":1,"level":10}])");
    MainModel::getInstance()->setSilver(500);
    give(R"([{"id":60,"templateId":12001,"stack":3,"stat":"I"}])");
    EXPECT_FALSE(model->isHeroAdvValid(2));
    give(R"([{"id":61,"templateId":12002,"stack":1,"stat":"I"}])");
    EXPECT_TRUE(model->isHeroAdvValid(2));
    MainModel::getInstance()->setSilver(499);
    EXPECT_FALSE(model->isHeroAdvValid(2));
}

TEST_F(HeroModelTest, AnEmptySlotWaitsForAFreeItem) {
    merge(R"([{"id":2,"head":-1,"body":70,"weapon":70,"earring":70,"warhorse":70,"warbook":70}])");
    const HeroParam& hero = *model->searchHeroById(2);
    EXPECT_FALSE(hero.isHeroEquipPutOn());
    give(R"([{"id":71,"templateId":30101,"stack":1,"warePetId":5,"stat":"I"}])");
    EXPECT_FALSE(hero.isHeroEquipPutOn()) << "another hero wears it";
    give(R"([{"id":71,"templateId":30101,"stack":1,"warePetId":0,"stat":"U"}])");
    EXPECT_TRUE(hero.isHeroEquipPutOn());
}

TEST_F(HeroModelTest, ChipsRecruitAHeroWhoIsMissing) {
    merge(R"([{"id":2,"templateId":41002}])");
    give(
        R"([{"id":50,"templateId":42002,"stack":99,"stat":"I"},{"id":51,"templateId":10051,"stack":99,"stat":"I"}])");
    EXPECT_FALSE(model->hasRecruitableHero()) << "one is owned, the other chips are nobody's";
    give(R"([{"id":52,"templateId":42005,"stack":20,"stat":"I"}])");
    EXPECT_TRUE(model->hasRecruitableHero());
}

}  // namespace
