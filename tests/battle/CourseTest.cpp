/*
 * Plays whole battles from small tables and compares their written course with one worked out
 * beforehand. The first setup leaves nothing to chance and can be followed by hand. The second
 * mixes rolls, buffs, rushes and a transformation, so an extra draw or a different rounding shifts
 * the lines after it. A BattleRun takes a setup and a stage, play() runs it to the end, and the
 * shared FightModel then holds the result, which is why it is read only after playing.
 */
#include <gtest/gtest.h>

#include "battle/rules/FightModel.h"
#include "support/BattleRun.h"

namespace {

// No roll decides anything here: blows can't miss, and the skills' flat damage alone counts.
BattleSetup battleA() {
    BattleSetup setup;
    setup.skills =
        "id,resId,sklTyp,mTarTyp,mRngTyp,dmgTyp,cmb,dmgCoe,mBufID,clearBuff,dmg,attrType,actionId,staTyp,"
        "cDmgCoe,"
        "cCmb,effId,sp,skl_cd,ini_cd,addTpy,sTarTyp,sRngmTyp,sBufID,preTyp,pstTyp\n"
        "11,1,1,1,0,1,1,1,-1,0,10,1,1,1,1,2,-1,,,,,,,,,\n"
        "12,1,2,1,9,1,1,1,21,0,5,1,1,,,,,20,2,0,0,-1,-1,-1,,\n"
        "13,1,1,1,0,1,1,1,-1,0,8,1,1,0,1,1,-1,,,,,,,,,\n"
        "14,1,3,1,0,1,3,1,-1,0,6,1,1,,,,,,,,,,,,1,0\n"
        "15,1,1,1,0,1,1,1,-1,0,12,1,1,0,1,1,-1,,,,,,,,,\n"
        "16,1,2,2,7,2,1,0,-1,0,15,1,1,,,,,40,2,0,0,-1,-1,-1,,\n";
    // Poison takes an eighth of the target's full HP, not of what is left: 10 from M1 with 80 and
    // 8 from M3 with 64. It ticks in two rounds and goes at the end of the second.
    setup.buffs =
        "id,mbufTyp,bufTyp,bufPrb,rnd,gainTpy,quoTarTyp,quoValType,factorA,factorB,priority,onceBuff,"
        "serialBuff,"
        "rotate,onceRotate\n"
        "21,0,11,1,2,2,2,3,-0.125,0,0,-1,-1,0,0\n";
    // Rush 14 belongs to the fighter in cell 4 and follows the state 1 that blow 11 leaves on its
    // target, so it needs the fighter in cell 0 alive.
    setup.fighters =
        "id,side,pos,hp,curHp,ctrPrb,atkID,a_sklID,p1_sklID\n"
        "1,0,0,48,,1,11,12,\n"
        "2,0,4,30,,,13,,14\n"
        "3,1,1,80,60,,15,,\n"
        "4,1,3,64,40,,15,16,\n";
    return setup;
}

// Damage is the sum of the hits, so -10x2 costs 10. M1 goes from 60 through 5, 10, 6, 8 and 10 of
// poison to 21. Rage stands at 20 times the round less what was launched: skill 12 turns 20 into
// 0, and skill 16 turns the enemies' 40 into 0 in round 2. Hits count per target, so round 1 has 2
// + 2 + 3 + 1 = 8. A cooldown of 2 lets skill 12 return in round 3.
constexpr const char* kCourseA =
    "round 1: rage 0/20\n"
    "H0 uses 12: M1 -5x1, M3 -5x1, M1 buff +21, M3 buff +21\n"
    "H0 uses 11: M1 -10x2 state 1\n"
    "H4 uses 14: M1 -6x3\n"
    "H4 uses 13: M1 -8x1\n"
    "side M\n"
    "M1 uses 15: H0 -12x1\n"
    "M3 uses 15: H0 -12x1\n"
    "end: hits 8/2, M1 -10 poison, M3 -8 poison, HP 24 30 21 27\n"
    "round 2: rage 40/0\n"
    "H0 uses 11: M1 -10x2 state 1\n"
    "H4 uses 14: M1 -6x3\n"
    "H4 uses 13: M1 -8x1 dead\n"
    "side M\n"
    "M3 uses 16: M3 +15x1 heal\n"
    "M3 uses 15: H0 -12x1\n"
    "end: hits 6/1, M3 -8 poison, M3 buff -21, HP 12 30 0 34\n"
    "round 3: rage 40/60\n"
    "H0 uses 12: M3 -5x1, M3 buff +21\n"
    "H0 uses 11: M3 -10x2 state 1\n"
    "H4 uses 14: M3 -6x3\n"
    "H4 uses 13: M3 -8x1\n"
    "side M\n"
    "M3 uses 15: H0 -12x1 dead\n"
    "end: hits 7/1, M3 -8 poison, HP 0 30 0 0\n"
    "won with 2 stars, HP 0 30 0 0\n";

/// Six fighters with everything that a battle has, and rolls that matter at every step.
BattleSetup battleB() {
    BattleSetup setup;
    setup.skills =
        "id,sklTyp,mTarTyp,mRngTyp,dmgTyp,cmb,dmgCoe,dmg,mBufID,clearBuff,attrType,staTyp,cDmgCoe,cCmb,sp,"
        "skl_cd,ini_cd,addTpy,sTarTyp,sRngmTyp,sBufID,preTyp,pstTyp,triTyp,triAmn,moster,skin\n"
        "1,1,1,0,1,2,1.1,17,-1,0,1,1,0.85,3\n"
        "2,1,1,6,1,1,0.9,0,3,0,1,2,0.7,2\n"
        "3,2,1,3,1,3,0.8,25,1,0,1,,,,40,2,0,2,2,15,4\n"
        "4,2,2,16,2,1,0.6,30,5,1,1,,,,20,2,1,0,-1,-1,-1\n"
        "5,3,1,0,1,4,1,9,-1,0,1,,,,,,,,,,,1,2\n"
        "6,3,1,0,1,2,1,5,2,0,1,,,,,,,,,,,2,0\n"
        "7,5,1,1,1,1,0.5,40,-1,0,1,,,,,,,,,,,,,4,12,-1,-1\n"
        "8,5,2,11,0,1,1,0,6,0,1,,,,,,,,,,,,,7,2,90,3\n";
    // Buff 1 is worked out from the attack of the one who lays it: 0.15 of H1's 317, plus 3, is
    // 50.55, and the course takes 50 from M4.
    setup.buffs =
        "id,mbufTyp,bufTyp,bufPrb,rnd,gainTpy,quoTarTyp,quoValType,factorA,factorB,priority\n"
        "1,0,11,0.7,2,2,1,1,-0.15,-3,0\n"
        "2,1,1,0.45,1,2,2,0,0,0,2\n"
        "3,2,17,0.6,2,2,2,0,-0.3,0,0\n"
        "4,2,5,1,2,1,1,1,0.12,6,0\n"
        "5,0,12,0.9,2,1,2,3,0.06,0,0\n"
        "6,0,10,1,3,1,2,6,0.35,0,0\n";
    // Skill 8 turns H3 into this monster, with 1500 HP. Round 2 then takes 266, 164 and 323. Its
    // own blow steals 35% of 388 and of 335, cut to 135 and 117, which leaves the 999 at the end
    // of the round. The course line shows the second theft alone.
    setup.monsters =
        "id,hp,atk,pdd,mdd,tagTyp,atkTyp,criPrb,criCoe,ctrPrb,miss,hit,criRes,atkID,a_sklID,p1_sklID,p3_"
        "sklID\n"
        "90,1500,420,90,60,2,2,0.35,1.7,0.2,0.12,1.02,0.1,2,-1,5,-1\n";
    setup.fighters =
        "id,side,pos,hp,curHp,tagTyp,atkTyp,jobTyp,sexTyp,atk,pdd,mdd,criPrb,criCoe,ctrPrb,miss,hit,criRes,"
        "damCoe,damRes,atkID,a_sklID,p1_sklID,p3_sklID\n"
        "1,0,1,980,980,1,1,0,0,317,83,61,0.21,1.5,0.45,0.08,0.97,0.05,0.13,0.07,1,3,6,7\n"
        "2,0,3,760,760,2,2,0,0,288,47,95,0.1,1.65,0.3,0.15,1,0,0,0.05,2,4,5,8\n"
        "3,0,8,640,512,3,1,0,0,341,52,40,0.33,1.8,0.25,0.05,1.05,0.1,0.08,0,1,-1,5,-1\n"
        "4,1,0,1090,1090,3,2,0,0,276,74,88,0.12,1.5,0.35,0.11,0.98,0.04,0.05,0.1,1,3,6,-1\n"
        "5,1,4,850,850,1,1,0,0,305,66,52,0.18,1.6,0.3,0.07,1,0.08,0,0.06,2,4,5,7\n"
        "6,1,7,700,700,2,1,0,0,259,58,77,0.25,1.55,0.4,0.2,0.95,0,0.1,0.02,1,-1,6,-1\n";
    setup.seed = 57;
    // Here the sides alternate fighter by fighter, which the course marks with "in turn"; in the
    // first setup one side finishes before the other begins.
    setup.pvp = true;
    return setup;
}

// Worked out from the rules by a program that shares nothing with this one, with the generator's published
// formula. To the last hit point: the server trusts what comes out here.
constexpr const char* kCourseB =
    "round 1: rage 20/20\n"
    "H1 uses 1: M0 -370x2 restraint\n"
    "side M in turn\n"
    "M0 uses 1: H1 -270x2\n"
    "side H in turn\n"
    "H3 uses 2: M0 -204x1, M0 buff +3\n"
    "side M in turn\n"
    "M4 uses 2: H1 0x1 dodge\n"
    "side H in turn\n"
    "H8 uses 1: M0 -342x2\n"
    "side M in turn\n"
    "M7 uses 1: H1 0x2 dodge\n"
    "end: hits 5/2, HP 710 760 512 174 850 700\n"
    "round 2: rage 0/0\n"
    "H3 uses 8: H3 0x1 buff, skin 3, H3 buff +6\n"
    "H1 uses 3: M0 0x3 dodge, M4 -416x3 critical, M7 -290x3, H1 buff +4, H8 buff +4, M4 buff +1\n"
    "side M in turn\n"
    "M0 uses 3: H1 -211x3, H3 -266x3 restraint, H8 -243x3 state 2, H8 buff +1, M0 buff +4, M7 buff +4\n"
    "M0 uses 6: H8 -304x2 dead\n"
    "side H in turn\n"
    "H1 uses 1: M0 -677x2 critical dead\n"
    "side M in turn\n"
    "M4 uses 2: H1 -164x2 state 2\n"
    "M7 uses 6: H1 -463x2 critical dead\n"
    "M4 uses 7: H3 -164x1\n"
    "side H in turn\n"
    "H3 uses 2: M4 -388x1 restraint, M7 -335x1, H3 +117 blood, M4 buff +3, M7 buff +3\n"
    "side M in turn\n"
    "M7 uses 1: H3 -323x2\n"
    "end: hits 10/18, M4 -50 poison, HP 0 999 0 0 0 75\n"
    "round 3: rage 40/60\n"
    "H3 uses 4: H3 +287x1 heal, H3 buff +5\n"
    "side M in turn\n"
    "M7 uses 1: H3 -261x3 state 1\n"
    "side H in turn\n"
    "H3 uses 2: M7 -361x1 dead, H3 +126 blood\n"
    "won with 1 stars, HP 0 1151 0 0 0 0\n";

class CourseTest : public testing::TestWithParam<Stage> {};
// Both stages are held to the same course, so the time that the show takes may not change the
// order of moves or rolls.
INSTANTIATE_TEST_SUITE_P(Stages, CourseTest, testing::Values(Stage::AtOnce, Stage::Waiting));

TEST_P(CourseTest, SkillsRushesTicksAndHealing) {
    BattleRun battle(battleA(), GetParam());
    EXPECT_EQ(battle.play(), kCourseA);
    FightModel* model = FightModel::getInstance();
    EXPECT_EQ(model->getSp(SIDE_MINE), 40);
    EXPECT_EQ(model->getSp(SIDE_ENEMY), 60);
    // The 60 and 40 HP that the enemies brought along; the 15 healed in round 2 don't raise it.
    EXPECT_EQ(model->getTotalDamage(), 100);
    EXPECT_EQ(model->getCompletionPercent(), 100);
    // The stage's timers may resume the machine after the end.
    battle.frames(200);
    EXPECT_EQ(battle.getCourse(), kCourseA);
}

TEST_P(CourseTest, EveryRollAndRoundingCounts) {
    EXPECT_EQ(BattleRun(battleB(), GetParam()).play(), kCourseB);
}

TEST_P(CourseTest, WithoutAutoModeTheHeroesLaunchNothing) {
    BattleSetup setup = battleA();
    setup.autoFight = false;
    BattleRun battle(setup, GetParam());
    battle.play();
    EXPECT_EQ(battle.getCourse().find("uses 12"), std::string::npos);
    // M1 goes from 60 down by 24 in each of two rounds, up 15 by skill 16, down by 8 in each of
    // the next two, since no rush follows once H0 is dead, and up 15 again: 26.
    EXPECT_TRUE(battle.getCourse().ends_with("lost with 0 stars, HP 0 0 26 40\n")) << battle.getCourse();
    EXPECT_EQ(FightModel::getInstance()->getRound(), 4);
}

TEST(AutoFightTest, LaunchesAtOnceInTheMiddleOfARound) {
    BattleSetup setup = battleA();
    setup.autoFight = false;
    BattleRun battle(setup, Stage::Waiting);
    // Goes frame by frame to throw the switch right after H0's blow is noted, with H4's turn still
    // to come.
    while (battle.getCourse().find("H0 uses 11") == std::string::npos)
        battle.frames(1);
    battle.setAutoFight(true);
    battle.play();
    // The rush still belongs to the turn under way; the skill comes before the next fighter's turn.
    EXPECT_NE(battle.getCourse().find("H0 uses 11: M1 -10x2 state 1\n"
                                      "H4 uses 14: M1 -6x3\n"
                                      "H0 uses 12: M1 -5x1, M3 -5x1, M1 buff +21, M3 buff +21\n"
                                      "H4 uses 13: M1 -8x1\n"),
              std::string::npos)
        << battle.getCourse();
}

}  // namespace
