/*
 * Checks which talents the protagonist is offered and what an exchange of one does to him. The
 * first two tests need no server: small tables and a hero of level 12 feed the model, and replies
 * go straight into a controller, which changes the hero and lets the hero model tell its
 * observers. The last test sends real exchanges to the demo server and compares the hero's power
 * with the one saved there.
 */
#include "lineup/talent/TalentModel.h"

#include "hero/HeroModel.h"
#include "lineup/talent/TalentController.h"
#include "support/InCity.h"
#include "support/Possessions.h"

namespace {

class TalentModelTest : public Possessions {
protected:
    TalentModelTest() {
        load("PET_BASE.d", "id,sexTyp\n41098,1\n");
        load("SKILL.d", "id,name,resId,sp\n22011,风刃,5,30\n");
        // The ids from 2001 on go with this hero's sex, and 1002 is there to be left out. 2003
        // names two skills but one level, and 2004 has no skill.
        load("SKILL_LEAD.d",
             "id,skillId,openLevel\n2001,22021|22022|22023,1|12|24\n2002,22011|22012|22013,1|10|20\n"
             "2003,22031|22032,1\n2004,-1,-1\n1002,1|2|3,1|2|3\n");
        HeroModel::getInstance()->initData(
            readJson(R"([{"id":1,"type":1,"templateId":41098,"level":12,"atkID":7,"a_sklID":8}])"));
    }
};

TEST_F(TalentModelTest, OffersTheSkillsOfTheProtagonistsSex) {
    TalentModel* model = TalentModel::getInstance();
    auto& skills = *model->getSkillData();
    // 2002 and 2001 give three entries each and 2003 gives one, since its second skill has no
    // level to go with it.
    ASSERT_EQ(skills.size(), 7u) << "as many as both lists have";
    EXPECT_EQ(skills[0].typeId, 2002);
    EXPECT_EQ(skills[0].name, "风刃");
    EXPECT_EQ(skills[3].typeId, 2001);
    std::vector<bool> fresh;
    for (auto& skill : skills)
        fresh.push_back(skill.isNew);
    // True stands at the skills for levels 20 and 24, which a hero of level 12 has yet to reach.
    // The one for exactly 12 counts as open.
    EXPECT_EQ(fresh, (std::vector<bool>{false, false, true, false, false, true, false}));
    model->setSkillNewOpenState(2);
    // 99 lies past the seven entries and must do nothing.
    model->setSkillNewOpenState(99);
    EXPECT_FALSE(skills[2].isNew);
}

TEST_F(TalentModelTest, TheServerDecidesOnAnExchange) {
    HeroModel::getInstance()->addObserver(this);
    TalentController controller;
    controller.onRecvMessage(10018, R"({"result":0,"msg":"等级不足"})");
    EXPECT_EQ(HeroModel::getInstance()->getMainHero()->atkID, 7);
    controller.onRecvMessage(10018, R"({"result":1,"data":{"atkID":22021,"a_sklID":8}})");
    EXPECT_EQ(HeroModel::getInstance()->getMainHero()->atkID, 22021);
    // The refusal is announced as well as the success, so observers can't take the event itself
    // for a change.
    EXPECT_EQ(takeEvents(), (std::vector<int>{10018, 10018}));
}

using TalentTest = InCity;

TEST_F(TalentTest, APassiveTalentChangesHisPowerAtOnce) {
    start();
    const HeroParam* hero = HeroModel::getInstance()->getMainHero();
    const int slot = TalentModel::getInstance()->getSkillTypeId(TALENT_PASSIVE_2);
    int changes = 0;
    for (const TalentSkillData& skill : *TalentModel::getInstance()->getSkillData()) {
        if (skill.typeId != slot || skill.openLevel > hero->level) continue;
        const int before = hero->battlePower;
        TalentController::getInstance()->sendReplaceSkillMsg(slot, skill.skillId);
        pass(0.1f);
        EXPECT_EQ(hero->p2_sklID, skill.skillId);
        // An exchange may leave the power as it was, for instance for the skill he already has, so
        // the changes are counted and one is enough.
        changes += hero->battlePower != before;
        for (const Json::Value& saved : server().ask("read")["heroes"])
            if (saved["id"] == hero->id) EXPECT_EQ(hero->battlePower, saved["battlePower"].asInt());
    }
    EXPECT_GE(changes, 1);
}

}  // namespace
