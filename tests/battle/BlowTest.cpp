// What a skill does to its targets, and what buffs do to a fighter.
#include <gtest/gtest.h>

#include "battle/rules/AbstractBuff.h"
#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"
#include "battle/rules/skills/ActiveSkill.h"
#include "battle/rules/skills/NormalSkill.h"
#include "battle/rules/skills/TargetRange.h"
#include "core/tables/DataManager.h"
#include "support/BattleRun.h"

namespace {

TEST(BlowTest, SameSeedsGiveTheSameBlows) {
    // Every roll counts: dodge and critical, control variant, spread, buff. Worked out from the rules apart
    // from this code, with the generator's published formula.
    struct Case {
        // A blow with x3 and state 2 is the control variant, which takes cCmb 3 and staTyp 2 in
        // place of cmb 2: seed 2 rolls it, seed 4 doesn't.
        long seed;
        const char* blow;
    } cases[] = {
        {1, "M0 0x2 dodge"},
        {2, "M0 -438x3 restraint state 2"},
        {3, "M0 -633x2 restraint, M0 buff +21"},
        {4, "M0 -617x2 restraint"},
        {5, "M0 -447x3 restraint state 2, M0 buff +21"},
        {6, "M0 -970x2 critical"},
        {14, "M0 -961x2 critical, M0 buff +21"},
        {15, "M0 -633x3 critical state 2"},
    };
    for (auto& c : cases) {
        BattleSetup setup;
        setup.skills =
            "id,sklTyp,mTarTyp,mRngTyp,dmgTyp,cmb,dmgCoe,dmg,mBufID,staTyp,cDmgCoe,cCmb\n"
            "1,1,1,0,1,2,1.2,17,21,2,0.8,3\n";
        setup.buffs = "id,bufTyp,bufPrb,rnd,mbufTyp\n21,5,0.5,1,0\n";
        setup.fighters =
            "id,side,pos,hp,tagTyp,atk,pdd,criPrb,ctrPrb,miss,hit,criRes,damCoe,damRes,atkID\n"
            "1,0,0,9,1,523,,0.3,0.5,,0.95,,0.13,,1\n"
            "2,1,0,999,3,,187,,,0.15,,0.05,,0.07,\n";
        setup.seed = c.seed;
        std::string course = BattleRun(setup).play();
        // The line breaks at both ends demand a whole line; without the last one, seed 4's blow
        // would also match if a buff followed it.
        std::string line = std::string("\nH0 uses 1: ") + c.blow + "\n";
        EXPECT_NE(course.find(line), std::string::npos) << c.seed << line << course.substr(0, 200);
    }
}

/// Two line-ups that stand still; tests act on them directly.
class LineUpTest : public testing::Test {
protected:
    // A row may stop early or leave cells empty: skill 2 fills seven of the thirteen columns.
    // Skill 1 is the hero's normal one, with a control variant of three hits; skill 3 does no
    // damage and clears buffs on its own side.
    static constexpr const char* kSkills =
        "id,sklTyp,mTarTyp,mRngTyp,dmgTyp,cmb,dmg,effId,actionId,cDmgCoe,cCmb,staTyp,clearBuff\n"
        "1,1,1,0,1,1,10,2,1,1,3,1\n"
        "2,2,1,9,1,1,10\n"
        "3,2,2,9,0,1,0,,,,,,1\n";
    // With bufPrb 1 no chance is involved, and nine rounds outlast every test here. Buffs 1 to 3
    // share one mbufTyp and differ in priority; 4 to 6 share another and differ in gainTpy.
    static constexpr const char* kBuffs =
        "id,mbufTyp,bufTyp,priority,gainTpy,rnd,quoTarTyp,quoValType,factorA,factorB,bufPrb\n"
        "1,1,5,1,1,9,2,0,0,0,1\n"
        "2,1,5,5,1,9,2,0,0,0,1\n"
        "3,1,6,3,1,9,2,0,0,0,1\n"
        "4,2,7,0,1,9,2,0,0,0,1\n"
        "5,2,7,0,1,9,2,0,0,0,1\n"
        "6,2,7,0,2,9,2,0,0,0,1\n"     // the same type, but a debuff
        "7,0,22,0,1,9,2,0,0,0,1\n"    // invincible
        "8,0,10,0,1,9,2,6,0.5,0,1\n"  // steals half the damage
        "11,0,11,0,2,9,2,0,0,-30,1\n"
        "12,0,12,0,1,9,2,0,0,7,1\n"
        "13,0,13,0,2,9,2,0,0,-40,1\n";

    LineUpTest() : battle(setup()) {}

    // The values let ranges tell points from shares: the enemies in cells 2 and 4 both have 30 HP,
    // which is 30% of one and 75% of the other. The enemy in cell 5 starts dead, so no range may
    // return it.
    static BattleSetup setup() {
        BattleSetup setup;
        setup.skills = kSkills;
        setup.buffs = kBuffs;
        setup.effects = "id,aniId\n1,plain\n2,control\n";
        setup.fighters =
            "id,side,pos,hp,curHp,jobTyp,sexTyp,atkID,a_sklID\n"
            "1,0,4,100,50,,,1,3\n"
            "2,1,0,100,100,1,1,,\n"
            "3,1,2,100,30,2,0,,\n"
            "4,1,4,40,30,4,0,,\n"
            "5,1,5,100,0,3,1,,\n"
            "6,1,7,400,100,3,1,,\n";
        return setup;
    }

    static std::string ids(const std::vector<BuffInfo>& buffs) {
        std::string text;
        for (auto& buff : buffs)
            text += std::to_string(buff.buffID) + " ";
        return text;
    }
    std::string held() const {
        std::string text;
        for (auto& buff : hero->getVecBuff())
            text += std::to_string(buff->getBuffID()) + " ";
        return text;
    }
    BuffUpdateParam give(int buffId) { return AbstractBuff::create(buffId)->addToTarget(hero); }

    // Has to stay the first member: members are initialised in order, and the pointers below are
    // looked up in the model after this one has placed the fighters.
    BattleRun battle;
    FightModel* model = FightModel::getInstance();
    Fighter* hero = model->getHeroByIndex(4);
    Fighter* monster = model->getMonsterByIndex(4);
};

TEST_F(LineUpTest, RangesFindTheirTargets) {
    using Cells = std::vector<int>;
    // The order of the cells counts too. Range 15 takes the two with the fewest HP, 2 and 4 with
    // 30 each. Range 16 goes by share and puts 7, at 25%, before 2, at 30%. Range 17 takes three
    // by HP, and of 0 and 7, tied at 100, the lower cell wins. Ranges 19 to 22 pick by jobTyp, 23
    // and 24 by sexTyp. Unknown ranges find nobody.
    const std::pair<int, Cells> cases[] = {
        {0, {0}},          {4, {0, 2, 4, 7}}, {5, {0, 2}},     {6, {0}},        {7, {2}},  {8, {0}},
        {9, {0, 2, 4, 7}}, {10, {}},          {11, {4}},       {12, {4}},       {13, {7}}, {14, {7}},
        {15, {2, 4}},      {16, {7, 2}},      {17, {2, 4, 0}}, {18, {7, 2, 4}}, {19, {4}}, {20, {2}},
        {21, {0}},         {22, {7}},         {23, {2, 4}},    {24, {0, 7}},    {25, {}},  {-1, {}},
    };
    for (auto& [range, cells] : cases)
        EXPECT_EQ(selectTargets(range, SIDE_ENEMY, hero), cells) << range;
    // The owner's own column comes first, row by row.
    model->getMonsterByIndex(0)->onHarm(-100);
    // With 0 and 2 dead the front row is empty, so range 0 moves back from cell 0 to cell 4.
    model->getMonsterByIndex(2)->onHarm(-100);
    EXPECT_EQ(selectTargets(0, SIDE_ENEMY, hero), Cells{4});
    EXPECT_EQ(selectTargets(6, SIDE_ENEMY, hero), (Cells{4, 7}));

    srand48(1);
    // The first number after the seed. Drawing it again after range 2 shows that choosing two out
    // of two living targets left the generator alone.
    long next = lrand48();
    srand48(1);
    EXPECT_EQ(selectTargets(2, SIDE_ENEMY, hero), (Cells{4, 7}));
    EXPECT_EQ(lrand48(), next) << "nothing is drawn where there is no choice";
    EXPECT_EQ(selectTargets(1, SIDE_ENEMY, hero).size(), 1u);
    EXPECT_EQ(selectTargets(0, SIDE_ENEMY, nullptr), Cells{});
}

TEST_F(LineUpTest, BuffsReplaceEachOtherByPriorityAndKind) {
    give(2);
    give(1);                           // of lower priority: sits beside the higher one
    BuffUpdateParam update = give(3);  // passes over the first and takes the second's place
    EXPECT_EQ(ids(update.added) + "- " + ids(update.removed), "3 - 1 ");
    give(4);
    give(6);
    // Replaces 4, which has the same type and is a buff too, and goes to the end of the list. The
    // debuff 6 has that type as well but stays.
    give(5);
    EXPECT_EQ(held(), "2 3 6 5 ");

    // Invincibility drives out the debuff that is there and then keeps the same one from coming
    // back.
    update = give(7);
    EXPECT_EQ(ids(update.added) + "- " + ids(update.removed), "7 - 6 ");
    EXPECT_TRUE(give(6).added.empty());
    EXPECT_EQ(held(), "2 3 5 7 ");
}

TEST_F(LineUpTest, TicksStopAtDeathAndBleedingStopsHealing) {
    // Given in another order than they tick. Bleeding goes first and takes 40 of the 50 HP, then
    // 30 of poison kills. The healing of buff 12 leaves no entry, and death clears the buffs.
    for (int id : {12, 11, 13})
        give(id);
    RoundParam round;
    model->onBuffRoundTick(round);
    auto& harms = round.harms[SIDE_MINE][4];
    ASSERT_EQ(harms.size(), 2u);
    EXPECT_EQ(harms[0].kind, RESULT_BLEED);
    EXPECT_EQ(harms[1].kind, RESULT_POISON);
    EXPECT_FALSE(hero->isAlive());
    EXPECT_EQ(held(), "");

    // Now the first tick of 40 is already more than the 20 HP left. The others must not be
    // reported, and HP stop at 0.
    hero->initHp(100, 20);
    for (int id : {13, 13, 11})
        give(id);
    RoundParam next;
    model->onBuffRoundTick(next);
    EXPECT_EQ(next.harms[SIDE_MINE][4].size(), 1u);
    EXPECT_EQ(hero->getHp(), 0);
}

TEST_F(LineUpTest, HealingNeverKills) {
    hero->initHp(INT64_MAX, INT64_MAX);
    // Adding 1 to the largest value would overflow into a negative number and count as death, so
    // the sum has to stop at the maximum.
    hero->onHarm(1);
    EXPECT_TRUE(hero->isAlive());
    EXPECT_EQ(hero->getHp(), hero->getMaxHp());
}

TEST_F(LineUpTest, EachUseStartsFromACleanResult) {
    // A control hit that steals life, then a dodge: it shows neither the old heal nor the control animation.
    NormalSkill* skill = hero->getNormalSkill();
    FighterAttr attr = hero->getAttr();
    // Makes the control variant certain, which brings three hits and the animation of effect 2.
    // Buff 8 then returns half of the 10 damage: 50 HP become 55.
    attr.ctrPrb = 1;
    hero->setAttr(attr);
    give(8);
    skill->onTargetSelect();
    skill->onAttack();
    // A reference to the skill's one result, which the second use fills again, so the checks after
    // the dodge read through it too.
    const SkillResultParam& result = *skill->getSkillResultParam();
    EXPECT_EQ(skill->getSkillEffectParam()->aniId, "control");
    EXPECT_EQ(result.cmb, 3);
    EXPECT_EQ(result.selfHeal.value, 5);
    EXPECT_EQ(hero->getHp(), 55);

    attr.hit = -9;
    hero->setAttr(attr);
    srand48(8);  // below the highest chance of a dodge
    skill->onTargetSelect();
    skill->onAttack();
    ASSERT_EQ(result.harms.size(), 1u);
    EXPECT_EQ(result.harms[0].kind, RESULT_DODGE);
    EXPECT_EQ(skill->getSkillEffectParam()->aniId, "plain");
    EXPECT_EQ(result.cmb, 1);
    EXPECT_EQ(result.selfHeal.pos, -1);
    EXPECT_EQ(result.attackerPos, 4);
}

TEST_F(LineUpTest, BadSkillIdsChangeNothing) {
    hero->setTriggerSkill(1);  // a normal one
    hero->setRushSkill(99);
    EXPECT_FALSE(hero->getTriggerSkill());
    EXPECT_FALSE(hero->getRushSkill());
    ActiveSkill* skill = hero->getActiveSkill();
    // An unknown id, a normal skill and -1 must each leave skill 3 in place.
    for (int id : {99, 1, -1})
        hero->setActiveSkill(id);
    EXPECT_EQ(skill->getSkillID(), 3);
    hero->setActiveSkill(2);
    // A valid id changes the skill inside the same object, so pointers handed out earlier stay
    // good.
    EXPECT_EQ(hero->getActiveSkill(), skill);
    EXPECT_EQ(skill->getSkillID(), 2);
}

TEST_F(LineUpTest, CleansingTakesDebuffsAlone) {
    // 4 is a buff, 6 and 11 are debuffs. Skill 3 is the active one from the setup and reaches its
    // owner too.
    for (int id : {4, 6, 11})
        give(id);
    ActiveSkill* skill = hero->getActiveSkill();
    skill->onTargetSelect();
    skill->onAttack();
    EXPECT_EQ(held(), "4 ");
    EXPECT_EQ(ids(skill->getSkillResultParam()->buffUpdates[SIDE_MINE][4].removed), "6 11 ");
}

}  // namespace
