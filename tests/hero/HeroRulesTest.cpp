// What the heroes' screens decide without drawing: the gallery's order, previews, changed skills and fates.
#include "hero/HeroModel.h"
#include "hero/dialogs/ExpPreview.h"
#include "hero/dialogs/SkillChange.h"
#include "hero/fate/FateModel.h"
#include "hero/fate/HeroFateController.h"
#include "hero/gallery/GalleryOrder.h"
#include "item/backpack/ToolModel.h"
#include "support/Possessions.h"

namespace {

using HeroRulesTest = Possessions;

TEST_F(HeroRulesTest, GalleryPutsRecruitsFirstAndLeavesOutTheOtherSex) {
    load("PET_BASE.d", "id,sexTyp\n1,0\n2,0\n3,0\n4,0\n5,0\n6,0\n7,0\n41098,1\n41099,0\n");
    load("ALLITEM.d",
         "id,transNeed,amount\n1,101,-1\n2,102,-1\n3,103,-1\n4,104,-1\n5,105,-1\n"
         "101,-1,30\n102,-1,30\n103,-1,30\n104,-1,30\n105,-1,30\n");
    HeroModel::getInstance()->initData(readJson(R"([{"id":1,"templateId":41098,"type":1},
        {"id":2,"templateId":5,"battlePower":100},{"id":3,"templateId":6,"battlePower":900},
        {"id":4,"templateId":7,"battlePower":50,"battleflag":1}])"));
    ToolModel::getInstance()->processToolJsonData(readJson(R"([{"id":1,"templateId":101,"stack":30},
        {"id":2,"templateId":102,"stack":31},{"id":3,"templateId":103,"stack":2},
        {"id":4,"templateId":104,"stack":29},{"id":5,"templateId":105,"stack":99}])"));

    EXPECT_EQ(listGalleryTemplates(), (std::vector{2, 1, 41098, 7, 6, 5, 4, 3}));
}

TEST_F(HeroRulesTest, ExperienceStopsOneShortOfPassingTheProtagonist) {
    load("HERO_EXP.d", "id,heroExp\n5,100\n6,150\n7,200\n");
    const struct {
        int highest, gained, level, exp;
        bool full;
    } cases[] = {{10, 9, 5, 99, false},
                 {10, 10, 6, 0, false},
                 {10, 200, 7, 40, false},
                 {6, 200, 6, 149, true},
                 {10, INT_MAX, 8, 0, true}};  // beyond the table
    for (auto [highest, gained, level, exp, full] : cases) {
        ExpPreview preview{5, 90, highest};
        preview.calExp(gained);
        EXPECT_EQ(std::tuple(preview.level, preview.exp, preview.isFull()), std::tuple(level, exp, full));
    }
}

TEST_F(HeroRulesTest, TheLastChangedSkillCounts) {
    load("HERO_ADVANCED.d", "id,atkID,a_sklID,p3_sklID\n1,10,0,30\n2,11,20,30\n3,11,21,31\n");
    auto change = [](int from, int to) {
        auto* tables = DataManager::getInstance();
        auto [kind, id] =
            getSkillUpdateParam(*tables->searchHeroAdvanceById(from), *tables->searchHeroAdvanceById(to));
        return std::pair(kind, id);
    };
    EXPECT_EQ(change(1, 1), std::pair(SkillChange::None, -1));
    EXPECT_EQ(change(1, 2), std::pair(SkillChange::Opened, 20));
    EXPECT_EQ(change(2, 3), std::pair(SkillChange::Strengthened, 31));
}

TEST_F(HeroRulesTest, FatesSurviveAListThatComesTwiceAndForgetRollsOnRelease) {
    HeroFateController controller;
    FateModel* model = FateModel::getInstance();
    for (int times = 0; times < 2; ++times)
        answer(&controller, 13002,
               R"({"fateInfos":[{"petId":7,"propTyp":"hp","propVal":0.03,"qua":2,"pos":3}]})");
    ASSERT_EQ(model->getFateInfos().size(), 1u);

    answer(&controller, 13005, R"({"petId":7,"oldVal":0.03,"newVal":0.0999,"qua":5})");
    const FateItemInfo& fate = *model->getFateInfoByPos(3);
    EXPECT_EQ(FateModel::getBonusText(fate.propVal), "+3%");
    EXPECT_EQ(FateModel::getBonusText(fate.newVal), "+9%");

    answer(&controller, 13004, R"({"petId":7})");
    EXPECT_FALSE(model->heroIsTiedFate(7));
    EXPECT_EQ(fate.newVal, 0);
    answer(&controller, 13003, R"({"petId":7,"propTyp":"atk","propVal":0.01,"qua":1})");
    EXPECT_EQ(std::tuple(fate.isTied, fate.propTyp, fate.pos), std::tuple(true, "atk", 3));
}

}  // namespace
