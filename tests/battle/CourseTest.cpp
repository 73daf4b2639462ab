#include <gtest/gtest.h>

#include "battle/FightModel.h"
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
    setup.buffs =
        "id,mbufTyp,bufTyp,bufPrb,rnd,gainTpy,quoTarTyp,quoValType,factorA,factorB,priority,onceBuff,"
        "serialBuff,"
        "rotate,onceRotate\n"
        "21,0,11,1,2,2,2,3,-0.125,0,0,-1,-1,0,0\n";
    setup.fighters =
        "id,side,pos,hp,curHp,ctrPrb,atkID,a_sklID,p1_sklID\n"
        "1,0,0,48,,1,11,12,\n"
        "2,0,4,30,,,13,,14\n"
        "3,1,1,80,60,,15,,\n"
        "4,1,3,64,40,,15,16,\n";
    return setup;
}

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

class CourseTest : public testing::TestWithParam<Stage> {};
INSTANTIATE_TEST_SUITE_P(Stages, CourseTest, testing::Values(Stage::AtOnce, Stage::Waiting));

TEST_P(CourseTest, SkillsRushesTicksAndHealing) {
    BattleRun battle(battleA(), GetParam());
    EXPECT_EQ(battle.play(), kCourseA);
    FightModel* model = FightModel::getInstance();
    EXPECT_EQ(model->getSp(SIDE_MINE), 40);
    EXPECT_EQ(model->getSp(SIDE_ENEMY), 60);
    EXPECT_EQ(model->getTotalDamage(), 100);
    EXPECT_EQ(model->getCompletionPercent(), 100);
    // The stage's timers may resume the machine after the end.
    battle.frames(200);
    EXPECT_EQ(battle.getCourse(), kCourseA);
}

TEST_P(CourseTest, WithoutAutoModeTheHeroesLaunchNothing) {
    BattleSetup setup = battleA();
    setup.autoFight = false;
    BattleRun battle(setup, GetParam());
    battle.play();
    EXPECT_EQ(battle.getCourse().find("uses 12"), std::string::npos);
    EXPECT_TRUE(battle.getCourse().ends_with("lost with 0 stars, HP 0 0 26 40\n")) << battle.getCourse();
    EXPECT_EQ(FightModel::getInstance()->getRound(), 4);
}

}  // namespace
