// The line-up: the player's edits with every refusal, what the server is told, and the chain of attacks that
// it is planned to make.
#include "lineup/formation/FormationModel.h"

#include <sstream>

#include "hero/HeroModel.h"
#include "lineup/formation/ComboPlanner.h"
#include "lineup/formation/FormationController.h"
#include "support/Possessions.h"

namespace {

// Watches the formation model as an observer while the tests drive it through the controller.
// Heroes, model and controller are singletons that outlive a test, so the constructor begins with
// its own tables and an unloaded city line-up, and the destructor clears the line-up again.
class FormationTest : public Possessions {
protected:
    FormationTest() {
        load("SYSTEM.d", "id,value\n10056,5\n");
        load("SKILL.d",
             "id,sklTyp,resId,name,capTxt,preTyp,pstTyp\n1,1,11,斩,近身一击,-1,-1\n3,3,13,追,追击,2,9\n"
             "5,5,15,怒,受击触发,-1,-1\n");
        load("PET_BASE.d",
             "id,atkID,a_sklID,p1_sklID,p2_sklID,p3_sklID\n41002,1,2,3,4,5\n41099,1001,-1,-1,-1,-1\n");
        load("SKILL_LEAD.d", "id,skillId,openLevel\n1001,5|1,1|9\n");
        // battleflag is the cell plus one: 5 puts hero 1 in cell 4, and 1 puts hero 2 in cell 0.
        // The 12 of hero 7 would mean cell 11, outside the nine, so he is owned but not placed.
        // Heroes 5 and 6 are equal in level and battlePower, which pins down how a tie is ordered.
        heroes->initData(readJson(R"([
            {"id":1,"type":1,"level":20,"battlePower":100,"battleflag":5,"templateId":41099},
            {"id":2,"level":9,"battlePower":300,"battleflag":1,"p1_sklID":3,"templateId":41002},
            {"id":3,"level":9,"battlePower":5000},{"id":4,"level":1,"battlePower":10},
            {"id":5,"level":9,"battlePower":20},{"id":6,"level":9,"battlePower":20},{"id":7,"battleflag":12}])"));
        model->setFormationMode(FORMATION_CITY);
        model->setFormation({});
        // One is the limit before handleFormation() runs; after it, five heroes may stand.
        // RefusesWhatMayNotBe depends on both values.
        model->setOnFieldLimit(1);
        model->addObserver(this);
    }
    // The observer leaves first, so the resetting calls below send no events to a fixture that is
    // being torn down. The mode is set before the list because the trial keeps a line-up apart
    // from the city's.
    ~FormationTest() override {
        model->removeObserver(this);
        model->setFormationMode(FORMATION_CITY);
        model->setFormation({});
        FormationController::releaseInstance();
    }

    // Looks without side effects: getFormation() on an unloaded model would start the loading, so
    // that case gives an empty list instead.
    std::vector<int> cells() {
        std::vector<int> cells;
        if (model->isLoaded()) model->getFormation(cells, false);
        return cells;
    }

    // Copies each payload, so a test can check it after the call has returned. The other members
    // keep the last event of their kind, but accepted grows with every FM_UPLOADED, so its length
    // shows whether an upload still waits for its answer.
    void updateSelf(void* param) override {
        Possessions::updateSelf(param);
        const auto& event = eventOf(param);
        if (event.id == FM_HERO_LIST) {
            list.clear();
            for (auto& hero : *event.data.as<std::vector<tagUI_HERO_LIST_PARAM>>())
                list.push_back(hero.heroId);
        }
        if (event.id == FM_SELECTED) selected = *event.data.as<std::vector<int>>();
        if (event.id == FM_SKILL_INFO) skills = *event.data.as<std::vector<tagFORMATION_SKILL_PARAM>>();
        if (event.id == FM_SWAP) swapped = *event.data.as<tagUI_SWAP_FORMATION_PARAM>();
        if (event.id == FM_FORMATION) shown = *event.data.as<tagUI_FORMATION_PARAM>();
        if (event.id == FM_OFF_FIELD) left = *event.data.as<tagUI_FORMATION_PARAM>();
        if (event.id == FM_UPLOADED) accepted.push_back(*event.data.as<bool>());
    }

    HeroModel* heroes = HeroModel::getInstance();
    FormationModel* model = FormationModel::getInstance();
    FormationController* controller = FormationController::getInstance();
    std::vector<int> list, selected;
    std::vector<tagFORMATION_SKILL_PARAM> skills;
    tagUI_SWAP_FORMATION_PARAM swapped;
    tagUI_FORMATION_PARAM shown, left;
    std::vector<bool> accepted;
};

const std::vector<int> kLoaded{2, -1, -1, -1, 1, -1, -1, -1, -1};

// Hero 2 (300) comes before 1 (100) in the line-up part. The rest follow as 3 (5000), 6 and 5 (20
// each, the higher id first), 4 (10) and 7, who has no battlePower. The team's 400 is 300 + 100,
// without the reserve.
TEST_F(FormationTest, LoadsFromTheHeroesOwnMarks) {
    std::vector<int> none;
    model->getFormation(none, false);
    EXPECT_TRUE(none.empty()) << "the first call only has it loaded";
    EXPECT_EQ(cells(), kLoaded);
    EXPECT_EQ(model->getSelectedHero(), 1);
    EXPECT_EQ(model->getSelectedPos(), 4);
    EXPECT_EQ(list, (std::vector<int>{2, 1, 3, 6, 5, 4, 7}))
        << "the line-up first, each part by its strength";
    EXPECT_EQ(model->getFcTeam(), 400);
}

// An empty list stays empty, a short one is filled up with -1, and of eleven entries the first
// nine are kept. A list that is set this way counts as the server's own, so it must not be marked
// as changed.
TEST_F(FormationTest, TheServersListsAreBroughtToNineCells) {
    struct Case {
        std::vector<int> sent, kept;
    } cases[] = {{{}, {}},
                 {{2}, {2, -1, -1, -1, -1, -1, -1, -1, -1}},
                 {{-1, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10}, {-1, 1, 2, 3, 4, 5, 6, 7, 8}}};
    for (auto& c : cases) {
        model->setFormation(c.sent);
        EXPECT_EQ(cells(), c.kept);
        EXPECT_EQ(model->isFormationChanged(), 0);
    }
    controller->onRecvMessage(10002, R"({"result":1,"data":{"pets":[]}})");
    EXPECT_FALSE(model->isLoaded());
    EXPECT_EQ(shown.formation, std::vector<int>(9, -1)) << "the screen draws nine cells";
}

TEST_F(FormationTest, RefusesWhatMayNotBe) {
    // The order matters: this needs the unloaded model that the constructor left. The next refusal
    // needs a loaded line-up whose limit is still one.
    EXPECT_EQ(controller->procHeroOnField(3, 0), FORMATION_NOT_LOADED);
    model->setFormation(kLoaded);
    EXPECT_EQ(controller->selectHero(3), FORMATION_FULL) << "one hero until the line-up was loaded";
    controller->handleFormation();
    EXPECT_EQ(controller->selectHero(-1), FORMATION_NO_HERO);
    EXPECT_EQ(controller->selectHero(99), FORMATION_NO_HERO);
    EXPECT_EQ(controller->selectHeroByPos(kNoCell), FORMATION_NO_HERO);
    // Cell 4 holds the protagonist, who may not leave the city's line-up.
    EXPECT_EQ(controller->selectHeroByPos(4), FORMATION_MAIN_HERO);
    EXPECT_EQ(controller->procHeroOffField(99), FORMATION_NO_HERO);
    EXPECT_EQ(cells(), kLoaded);
    // Two heroes stand already, so these three fill the five places and hero 6 is one too many.
    // Had a refusal above changed a cell, the count would not come out.
    for (int hero : {3, 4, 5})
        EXPECT_EQ(controller->selectHero(hero), FORMATION_OK);
    EXPECT_EQ(controller->selectHero(6), FORMATION_FULL);
    EXPECT_EQ(model->getHeroOnFieldCount(), 5);
}

TEST_F(FormationTest, AHeroComesToTheCellThatThePlayerChose) {
    controller->handleFormation();
    controller->handleSelectEmptyPos(7);
    // Nine cells, then the chosen hero and the chosen cell: -1 because cell 7 is empty, and 7
    // itself.
    EXPECT_EQ(selected, (std::vector<int>{2, -1, -1, -1, 1, -1, -1, -1, -1, -1, 7}));
    EXPECT_EQ(controller->selectHero(3), FORMATION_OK);
    EXPECT_EQ(model->getHeroAtPos(7), 3);
    EXPECT_EQ(controller->selectHero(5), FORMATION_OK) << "the chosen cell is taken: the first empty one";
    EXPECT_EQ(model->getHeroAtPos(1), 5);

    // Drops the events of the steps before, so the list below holds those of the departure alone,
    // in their order.
    takeEvents();
    EXPECT_EQ(controller->selectHeroByPos(7), FORMATION_OK);
    EXPECT_EQ(takeEvents(), (std::vector<int>{FM_SELECTED, FM_SKILL_INFO, FM_COMBO, FM_OFF_FIELD,
                                              FM_HERO_LIST, FM_SELECTED}));
    // The event names the hero who left in the cell he had, while its formation shows that cell as
    // empty already. A screen can therefore tell who went and from where.
    EXPECT_EQ(left.heroes[7].heroId, 3);
    EXPECT_EQ(left.heroes[7].pos, 7);
    EXPECT_EQ(left.formation[7], -1);
    model->setHeroOffField(3);
    EXPECT_TRUE(takeEvents().empty()) << "a hero who stands nowhere can't leave";
}

TEST_F(FormationTest, HeroesChangePlaces) {
    controller->handleFormation();
    // Hero 2 moves to an empty cell, so the second side of the swap has hero -1, and the selection
    // follows him to cell 8. His states come from skill 3: preTyp 2 is passed on, pstTyp 9 becomes
    // 0.
    controller->handleSwapFormation(0, 8);
    EXPECT_EQ(model->getHeroAtPos(8), 2);
    EXPECT_EQ(swapped.first.heroId, 2);
    EXPECT_EQ(swapped.first.pos, 8);
    EXPECT_EQ(swapped.first.preState, 2);
    EXPECT_EQ(swapped.first.postState, 0) << "not one of the three states that are shown";
    EXPECT_EQ(swapped.second.heroId, -1);
    EXPECT_EQ(model->getSelectedPos(), 8);
    controller->handleSwapFormation(8, kNoCell);
    controller->handleSwapFormation(-3, 70);
    EXPECT_EQ(model->getHeroAtPos(8), 2);
}

// The five slots follow template 41002. Skill 1 is named there but not carried by the hero, so it
// shows as not learned; skill 2 has no row in SKILL.d and gives -1; skill 3 is his p1_sklID and
// counts as learned.
TEST_F(FormationTest, ShowsSkillsThatAreStillToBeLearned) {
    model->updateSkillInfo(2);
    ASSERT_EQ(skills.size(), 5u);
    EXPECT_EQ(skills[0].name, "斩");
    EXPECT_FALSE(skills[0].learned);
    EXPECT_EQ(skills[1].skillId, -1);
    EXPECT_TRUE(skills[2].learned);
    // Template 41099 has atkID 1001, which is a row of SKILL_LEAD.d and not a skill. Skill 5
    // stands first in its list and is the one shown.
    model->updateSkillInfo(1);
    EXPECT_EQ(skills[0].name, "怒") << "the protagonist's template names a choice";
}

TEST_F(FormationTest, OnlyAChangedLineupIsSent) {
    controller->handleFormation();
    // Nothing has changed yet, so success is reported at once without waiting for a reply.
    EXPECT_EQ(controller->handleFormationLocal(), FORMATION_OK);
    EXPECT_EQ(accepted, std::vector<bool>{true});
    controller->selectHero(3);
    EXPECT_EQ(model->isFormationChanged(), 1);
    EXPECT_EQ(controller->handleFormationLocal(), FORMATION_OK);
    EXPECT_EQ(accepted.size(), 1u) << "now the server decides";

    // Listening to the heroes as well lets the event list show whether a reply was booked there.
    heroes->addObserver(this);
    takeEvents();
    // A refused reply must leave the heroes alone even though it carries data: level 50 is
    // ignored. It still reports false, so the upload doesn't stay open.
    controller->onRecvMessage(10003, R"({"result":0,"data":{"petList":[{"id":3,"level":50}]}})");
    EXPECT_EQ(heroes->searchHeroById(3)->level, 9);
    controller->onRecvMessage(10003,
                              R"({"result":1,"data":{"petList":[{"id":3,"level":50,"battleflag":2}]}})");
    EXPECT_TRUE(heroes->searchHeroById(3)->isOnBattle());
    EXPECT_EQ(accepted, (std::vector<bool>{true, false, true}));
    EXPECT_EQ(takeEvents(), (std::vector<int>{FM_UPLOADED, FM_UPLOADED, 10002}));
}

TEST_F(FormationTest, TheTrialHasItsOwnLineup) {
    controller->handleFormation();
    model->setFormationMode(FORMATION_TRAIL);
    EXPECT_FALSE(model->isLoaded());
    // Power is cut to a whole number for each hero before adding: 10 + 10 = 20, where 10.7 + 10.7
    // would give 21. Hero 5 has a fullHp of 0 and must come out as 0 percent, not as a division by
    // zero. Pet 77 is nobody's hero and is skipped.
    controller->onRecvMessage(14032, R"({"result":1,"data":{"nuqi":30,"matrix":[2,5],"petList":[
        {"petId":2,"battlePower":10.7,"fullHp":200,"hp":50},{"petId":5,"battlePower":10.7,"fullHp":0,"hp":0},
        {"petId":3,"battlePower":9,"fullHp":10,"hp":0},{"petId":77,"hp":1}]}})");
    EXPECT_EQ(heroes->trialRage, 30);
    EXPECT_EQ(model->getFcTeam(), 20);
    EXPECT_EQ(list, (std::vector<int>{2, 5, 3, 1, 6})) << "no beginners";
    tagUI_HERO_LIST_PARAM card;
    model->constructUIHeroParam(2, card);
    EXPECT_EQ(card.hpPercent, 25);
    model->constructUIHeroParam(5, card = {});
    EXPECT_EQ(card.hpPercent, 0);
    EXPECT_EQ(controller->selectHero(3), FORMATION_DEAD);
    // The protagonist isn't in this line-up, so both cells can be cleared, and the check then
    // refuses the empty field.
    for (int cell : {0, 1})
        EXPECT_EQ(controller->selectHeroByPos(cell), FORMATION_OK);
    EXPECT_EQ(controller->checkTrailFormation(), FORMATION_EMPTY);

    // After the call with true, cell 0 holds hero 1 of the earlier list again and not hero 2 of
    // the later one.
    model->setFormation({1});
    model->setFormation({2});
    model->procUploadFormation(true);
    EXPECT_EQ(model->getHeroAtPos(0), 1);

    accepted.clear();
    controller->onRecvMessage(10003, R"({"result":1,"data":{"petList":[{"id":3,"level":50}]}})");
    EXPECT_EQ(heroes->searchHeroById(3)->level, 50) << "the city's comes late, and is booked";
    EXPECT_TRUE(accepted.empty()) << "but this one stays open";
}

// --- chains of attacks

// One hero a word: the states that his attack and his active skill leave, the state that his rush needs and
// the one that it leaves, each one character; "-" is the end of a chain, "." no such skill.
struct Chain {
    const char* heroes;
    int count;
    // 1 is the normal attack and 2 the active skill, the same numbers as the skill slots below.
    int openedBy;
    std::vector<int> members;  // by cell
};

class ComboTest : public Possessions, public testing::WithParamInterface<Chain> {};

// Turns each word into a hero whose id is its position, with skill ids of ten times that id plus
// the slot: hero 2 gets 21, 22 and 23. A "." leaves out the table row but not the hero's skill id,
// so the planner also meets ids that lead nowhere.
TEST_P(ComboTest, PlansTheLongestChain) {
    std::string skills = "id,staTyp,addTpy,preTyp,pstTyp,mRngTyp", list;
    std::vector<int> formation;
    std::istringstream words(GetParam().heroes);
    for (std::string word; words >> word;) {
        const int id = static_cast<int>(formation.size());
        auto state = [&](int i) { return word[i] == '-' ? std::string("-1") : std::string(1, word[i]); };
        auto row = [&](int slot) { return "\n" + std::to_string(id * 10 + slot) + ","; };
        if (word[0] != '.') skills += row(1) + state(0) + ",,,,1";
        if (word[1] != '.') skills += row(2) + "," + state(1) + ",,,1";
        if (word[2] != '.') skills += row(3) + ",," + state(2) + "," + state(3) + ",1";
        list += (id ? "," : "") + ("{\"id\":" + std::to_string(id)) +
                ",\"atkID\":" + std::to_string(id * 10 + 1) + ",\"a_sklID\":" + std::to_string(id * 10 + 2) +
                ",\"p1_sklID\":" + std::to_string(id * 10 + 3) + "}";
        formation.push_back(id);
    }
    load("SKILL.d", skills.c_str());
    HeroModel::getInstance()->initData(readJson("[" + list + "]"));
    // Ids begin at 0, so hero 0 now stands in cell 1. He is still expected as 0, which shows that
    // the result holds hero ids, and that an empty cell is passed over without being taken for
    // him.
    formation.insert(formation.begin(), -1);

    tagCombo_Skill_Param best;
    EXPECT_EQ(ComboPlanner(formation).calcMaxCombo(best), GetParam().count);
    EXPECT_EQ(best.openedBy, GetParam().openedBy);
    EXPECT_EQ(best.heroes, GetParam().members);
}

// The six-step row, traced: hero 0 attacks and leaves 1, hero 1 turns it into 2, hero 2 into 3,
// hero 0's own rush into 1, hero 4 into 3, hero 3 into 1. Hero 1 could follow again, but a rush
// serves once a chain. A rush that leaves "-" takes its turn and ends the chain without being
// counted, so "2-2-" gives 1.
INSTANTIATE_TEST_SUITE_P(
    Table, ComboTest,
    testing::Values(Chain{"", 0, 1, {}},                       // nobody
                    Chain{"--11", 0, 2, {}},                   // attacks that leave no state
                    Chain{"2-2-", 1, 1, {0}},                  // his rush ends the chain, unseen
                    Chain{"1-13", 2, 1, {0, 0}},               // he follows on himself
                    Chain{"1-1- --12", 1, 1, {0}},             // his own rush ends it before another's
                    Chain{"11.. --1-", 1, 2, {0}},             // equal: the active skill opens
                    Chain{"1-.. 1-..", 1, 1, {0}},             // equal: the foremost hero
                    Chain{"12.. --12 --23", 3, 1, {0, 1, 2}},  // the normal attack's is longer
                    Chain{"1-.. --1- --12 --23", 1, 1, {0}},   // greedy: the first who can, not the best
                    Chain{"1-31 --12 --23 --31 --13", 6, 1, {0, 1, 2, 0, 4, 3}},
                    Chain{"4-.. --45 --5-", 2, 1, {0, 1}},  // other states chain too
                    Chain{"0-.. --01", 2, 1, {0, 1}},       // 0 is such a state, not the end
                    Chain{"--11 1-13", 2, 1, {1, 1}},       // his own rush comes before a cell in front
                    Chain{"1-.. .1..", 1, 2, {1}},          // equal: the active skill, wherever he stands
                    Chain{"12.. --12 --2-", 2, 1, {0, 1}},  // his active skill's is shorter: no candidate
                    Chain{"1221 2-12 -323 311- 1121", 4, 2, {0, 0, 1, 2}},
                    Chain{"1231 2-12 -323 311- 1121", 5, 2, {0, 2, 0, 1, 4}}));

using TriggerTest = Possessions;

// Skill 9 needs 5 hits. The opening brings 4, the second step makes 6 and fires it, and the third
// step must not fire it again. The entries of triggers are step numbers counted from 0.
TEST_F(TriggerTest, HitsFireATriggerOnceAChain) {
    load("SKILL.d",
         "id,staTyp,preTyp,pstTyp,mRngTyp,triTyp,triAmn\n1,1,,,4\n2,,1,2,9\n3,,2,3,5\n9,,,,,4,5\n");
    HeroModel::getInstance()->initData(readJson(R"([{"id":1,"atkID":1,"p1_sklID":2},
        {"id":2,"p1_sklID":3,"p3_sklID":9}])"));
    tagCombo_Skill_Param best;
    EXPECT_EQ(ComboPlanner({1, 2}).calcMaxCombo(best), 3);
    EXPECT_EQ(best.triggers, std::vector<int>{1}) << "4 hits, 2 more with the whole line-up's rush";
    ASSERT_EQ(best.steps.size(), 3u);
    EXPECT_EQ(best.steps[1].second, (tagCombo_Skill_Param::States{RESULT_HIT, RESULT_DODGE}));
}

// Skill 9 asks for 2 hits and skill 8 for 5. The sum runs on over the steps, so 2 fires the first
// and 2 + 3 = 5 the second: reaching the amount is enough. Skill 7 has another triTyp and doesn't
// fire on hits.
TEST_F(TriggerTest, HitsAddUpOverTheChain) {
    load("SKILL.d",
         "id,staTyp,preTyp,pstTyp,mRngTyp,triTyp,triAmn\n1,1,,,2\n2,,1,2,6\n3,,2,3,7\n4,,3,1,1\n"
         "7,,,,,3,1\n8,,,,,4,5\n9,,,,,4,2\n");
    HeroModel::getInstance()->initData(readJson(R"([{"id":1,"atkID":1,"p1_sklID":4,"p3_sklID":7},
        {"id":2,"p1_sklID":2,"p3_sklID":8},{"id":3,"p1_sklID":3,"p3_sklID":9}])"));
    tagCombo_Skill_Param best;
    EXPECT_EQ(ComboPlanner({-1, 1, 2, -1, 3}).calcMaxCombo(best), 4);
    EXPECT_EQ(best.heroes, (std::vector<int>{1, 2, 3, 1}));
    EXPECT_EQ(best.triggers, (std::vector<int>{1, 2})) << "2 hits, then 3 more; the rest fires nothing";
    // The chain itself passes over the unknown hero and stays at 4. best still holds two triggers
    // from the call before, so the empty list also proves that a new plan clears the old one.
    EXPECT_EQ(ComboPlanner({99, 1, 2, 3}).calcMaxCombo(best), 4);
    EXPECT_TRUE(best.triggers.empty()) << "the search for one ends at a hero whom nobody knows";
}

}  // namespace
