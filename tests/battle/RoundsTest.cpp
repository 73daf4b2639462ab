// Who acts when, what follows on it, and how it ends.
#include <gtest/gtest.h>

#include <random>
#include <vector>

#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"
#include "support/BattleRun.h"

namespace {

/// 1 takes 10 HP of the nearest enemy, 2 takes 1000, 3 does nothing.
const std::string kSkills =
    "id,sklTyp,mTarTyp,mRngTyp,dmgTyp,cmb,dmg,mBufID,triTyp,triAmn,moster,skin,clearBuff,preTyp,pstTyp\n"
    "1,1,1,0,1,1,10\n"
    "2,1,1,0,1,1,1000\n"
    "3,1,1,10\n";

// Returns the text by value, since the BattleRun is gone at the end of the statement.
std::string playCourse(const BattleSetup& setup) {
    return BattleRun(setup).play();
}

/// The lines of one round, without its first and last.
std::string turnsOf(const std::string& course, int round) {
    // The colon keeps round 1 from matching round 10. If the battle ends within the round, no
    // "end:" follows; find then gives npos, and substr runs to the end of the course.
    size_t begin = course.find("round " + std::to_string(round) + ":");
    begin = course.find('\n', begin) + 1;
    return course.substr(begin, course.find("end:", begin) - begin);
}

TEST(RoundsTest, SidesActInTurnOrOneAfterTheOther) {
    BattleSetup setup;
    setup.skills = kSkills;
    setup.fighters = "id,side,pos,hp,atkID\n1,0,0,100,1\n2,0,1,100,1\n3,0,8,100,1\n4,1,2,1000,1\n";
    EXPECT_EQ(turnsOf(playCourse(setup), 1),
              "H0 uses 1: M2 -10x1\nH1 uses 1: M2 -10x1\nH8 uses 1: M2 -10x1\nside M\nM2 uses 1: H0 -10x1\n");
    // In a PvP battle the sides alternate fighter by fighter. Once M2 has acted, the enemy has
    // nobody left for this round, so H1 and H8 follow each other.
    setup.pvp = true;
    EXPECT_EQ(
        turnsOf(playCourse(setup), 1),
        "H0 uses 1: M2 -10x1\nside M in turn\nM2 uses 1: H0 -10x1\nside H in turn\nH1 uses 1: M2 -10x1\n"
        "H8 uses 1: M2 -10x1\n");
}

// Condition 1 asks just for the enemy's fall, whatever the count. Condition 2 also asks for at
// least that many living heroes: two are too few for 3. Condition 3 limits the rounds: 30 HP at 10
// a round fall in the third, so 2 is lost and 3 is won. Stars start at 3 and lose one for each
// fallen hero, but a victory keeps at least 1: four fallen still give 1.
TEST(RoundsTest, EndsByTheStagesTerms) {
    // The enemy has 30 HP and falls in as many rounds as it takes.
    struct Case {
        const char* heroes;
        int condition, count;
        bool won;
        int stars;
    } cases[] = {
        {"1,0,0,9,9,2\n2,0,1,9,9,3\n3,0,2,9,9,3\n", 1, -1, true, 3},
        {"1,0,0,9,9,2\n2,0,1,9,0,3\n3,0,2,9,0,3\n", 1, 5, true, 1},
        {"1,0,0,9,9,2\n2,0,1,9,0,3\n3,0,2,9,0,3\n4,0,3,9,0,3\n5,0,4,9,0,3\n", 1, -1, true, 1},
        {"1,0,0,9,9,2\n2,0,1,9,9,3\n", 2, 3, false, 0},
        {"1,0,0,9,9,2\n2,0,1,9,9,3\n", 2, 2, true, 3},
        {"1,0,0,9,9,1\n", 3, 2, false, 0},
        {"1,0,0,9,9,1\n", 3, 3, true, 3},
        {"1,0,0,9,9,3\n", 1, -1, false, 0},  // nothing happens for 20 rounds
    };
    for (auto& c : cases) {
        BattleSetup setup;
        setup.skills = kSkills;
        // A current HP of 0 in a row puts a hero on the field who has already fallen. The hero
        // rows end in a line break, so the enemy's row can be joined on.
        setup.fighters = std::string("id,side,pos,hp,curHp,atkID\n") + c.heroes + "9,1,0,30,30,3\n";
        setup.winCond = c.condition;
        setup.winCount = c.count;
        BattleRun battle(setup);
        battle.play();
        EXPECT_EQ(battle.isWon(), c.won) << battle.getCourse();
        EXPECT_EQ(battle.getStars(), c.stars) << battle.getCourse();
        EXPECT_LE(FightModel::getInstance()->getRound(), 20);
    }
}

// The poison takes 5 HP a round and is cast anew each round, as it lasts for one. 100 HP need 20
// such losses, so the enemy falls at the very end of round 20. The victory must be looked for
// after the poison, or the limit of rounds would count as a defeat.
TEST(RoundsTest, LastRoundIsWonWhenPoisonBeatsTheLastEnemy) {
    BattleSetup setup;
    setup.skills = kSkills + "4,1,1,0,0,1,0,21\n";
    setup.buffs = "id,bufTyp,bufPrb,rnd,quoTarTyp,factorB,mbufTyp\n21,11,1,1,2,-5,0\n";
    setup.fighters = "id,side,pos,hp,atkID\n1,0,0,9,4\n2,1,0,100,3\n";
    BattleRun battle(setup);
    battle.play();
    EXPECT_EQ(FightModel::getInstance()->getRound(), 20);
    EXPECT_TRUE(battle.isWon()) << battle.getCourse();
}

// Skill 4 does no damage but puts the stun on both enemies. M0 loses 10 of its 20 HP in each round
// and falls in the second, which leaves M8 as the last of its side. M8 is stunned too, so nothing
// may follow "side M".
TEST(RoundsTest, StunnedFighterLosesItsTurnAlsoWhenItIsTheLast) {
    BattleSetup setup;
    setup.skills = kSkills + "4,1,1,9,0,1,0,21\n";
    setup.buffs = "id,bufTyp,bufPrb,rnd,quoTarTyp,mbufTyp\n21,1,1,1,2,0\n";
    setup.fighters = "id,side,pos,hp,atkID\n1,0,0,9,4\n2,0,1,9,1\n3,1,0,20,1\n4,1,8,10,1\n";
    EXPECT_EQ(
        turnsOf(playCourse(setup), 2),
        "H0 uses 4: M0 0x1 buff, M8 0x1 buff, M0 buff +21, M8 buff +21\nH1 uses 1: M0 -10x1 dead\nside M\n");
}

// H0 opens with state 1. H7 asks for 1 and leaves 2, H5 asks for 2 and leaves 3, and H0 asks for 3
// and leaves 1. State 1 would suit H7 again, but a fighter rushes once in a chain, and so the
// chain ends. A rush doesn't cost the normal turn: H5 and H7 still attack afterwards, and H0,
// whose attack opened the chain, doesn't.
TEST(RoundsTest, RushesChainFromStateToState) {
    BattleSetup setup;
    // The normal attack's control variant leaves state 1; each rush asks for a state and leaves the next one.
    setup.skills =
        "id,sklTyp,mTarTyp,mRngTyp,dmgTyp,cmb,dmg,preTyp,pstTyp,staTyp,cDmgCoe,cCmb\n"
        "1,1,1,0,1,1,1,,,1,1,2\n"
        "2,3,1,0,1,1,2,1,2\n"
        "3,3,1,0,1,1,3,2,3\n"
        "4,3,1,0,1,1,4,3,1\n";
    // H0 alone has a control chance, so the later attacks of H5 and H7 leave no state and open no
    // second chain.
    setup.fighters =
        "id,side,pos,hp,ctrPrb,atkID,p1_sklID\n"
        "1,0,0,9,1,1,4\n2,0,5,9,,1,3\n3,0,7,9,,1,2\n4,1,0,500,,,\n";
    EXPECT_EQ(turnsOf(playCourse(setup), 2),
              "H0 uses 1: M0 -2x2 state 1\n"
              "H7 uses 2: M0 -2x1 state 2\n"
              "H5 uses 3: M0 -3x1 state 3\n"
              "H0 uses 4: M0 -4x1 state 1\n"  // H7 has rushed already
              "H5 uses 1: M0 -1x1\n"
              "H7 uses 1: M0 -1x1\n"
              "side M\n");
}

// Skill 4 takes 5 HP and the normal attack 10 from an enemy with 20, so the order of the blows
// shows in who dies and who is hit next. Type 2 fires after a kill, 4 after the attack, and 5
// before the attack in each round. With an amount of 2, type 6 fires at the end of round 2 and
// type 7 at its start.
TEST(RoundsTest, TriggersFireOnTheirEvents) {
    struct Case {
        int type, amount;
        const char* first;
        const char* second;
    } cases[] = {
        {1, -1, "H0 uses 4: M0 -5x1\nH0 uses 1: M0 -10x1\nside M\n",
         "H0 uses 4: M0 -5x1\nH0 uses 1: M0 -10x1\nside M\n"},
        {2, -1, "H0 uses 1: M0 -10x1\nside M\n", "H0 uses 1: M0 -10x1 dead\nH0 uses 4: M1 -5x1\nside M\n"},
        {4, 1, "H0 uses 1: M0 -10x1\nH0 uses 4: M0 -5x1\nside M\n",
         "H0 uses 1: M0 -10x1 dead\nH0 uses 4: M1 -5x1\nside M\n"},
        {5, -1, "H0 uses 4: M0 -5x1\nH0 uses 1: M0 -10x1\nside M\n",
         "H0 uses 4: M0 -5x1 dead\nH0 uses 1: M1 -10x1\nside M\n"},
        {6, 2, "H0 uses 1: M0 -10x1\nside M\n", "H0 uses 1: M0 -10x1 dead\nside M\nH0 uses 4: M1 -5x1\n"},
        {7, 2, "H0 uses 1: M0 -10x1\nside M\n", "H0 uses 4: M0 -5x1\nH0 uses 1: M0 -10x1 dead\nside M\n"},
    };
    for (auto& c : cases) {
        BattleSetup setup;
        setup.skills =
            kSkills + "4,5,1,0,1,1,5,," + std::to_string(c.type) + "," + std::to_string(c.amount) + "\n";
        setup.fighters = "id,side,pos,hp,atkID,p3_sklID\n1,0,0,9,1,4\n2,1,0,20,3,\n3,1,1,500,,\n";
        std::string course = playCourse(setup);
        // Both pieces are searched for in the whole course, from its beginning. For type 1 they
        // are the same text, so that case checks one appearance.
        EXPECT_NE(course.find(c.first), std::string::npos) << c.type << "\n" << course;
        EXPECT_NE(course.find(c.second), std::string::npos) << c.type << "\n" << course;
    }
}

TEST(RoundsTest, ATriggerIsNotSetOffByWhoeverFellBefore) {
    // 4 strikes the enemy in its owner's own cell, who is dead already: it hits nobody and kills nobody.
    BattleSetup setup;
    // The trigger fires on a kill. If the dead enemy in the cell counted as killed again, the
    // skill would set itself off without end.
    setup.skills = kSkills + "4,5,1,11,1,1,5,,2\n";
    setup.fighters = "id,side,pos,hp,atkID,p3_sklID\n1,0,0,9,1,4\n2,1,0,10,,\n3,1,1,500,,\n";
    BattleRun battle(setup);
    // One frame is enough here: the rules play ahead without waiting for anything to be shown.
    battle.frames(1);
    EXPECT_EQ(turnsOf(battle.getCourse(), 1), "H0 uses 1: M0 -10x1 dead\nH0 uses 4:\nside M\n");
}

// The transformation brings in monster 70 with its HP and its attack 2, which is why the enemy
// loses 1000. A skill of -1 in the monster's row leaves the fighter's own in place, so active
// skill 6 is still used. The monster's skill 5 is another transformation, and the course must show
// no use of it.
TEST(RoundsTest, TransformsOnceAndKeepsOtherSkills) {
    BattleSetup setup;
    // The monster's trigger is the same kind of skill, and its attack stronger; its HP need 64 bits.
    setup.skills = kSkills + "4,5,2,11,0,1,0,,3,,70,1,1\n5,5,2,11,0,1,0,,3,,70,2,1\n6,2,1,10\n";
    setup.monsters = "id,hp,atk,hit,criPrb,atkID,a_sklID,p1_sklID,p3_sklID\n70,6000000000,5,1,0,2,-1,-1,5\n";
    setup.fighters = "id,side,pos,hp,atkID,a_sklID,p3_sklID\n1,0,0,9,1,6,4\n2,1,0,30,1,,\n";
    BattleRun battle(setup);
    EXPECT_EQ(battle.play(),
              "H0 uses 4: H0 0x1 buff, skin 2\n"
              "round 1: rage 20/20\n"
              "H0 uses 6:\n"  // an active skill without a cooldown in its row is always ready
              "H0 uses 2: M0 -1000x1 dead\n"
              "won with 3 stars, HP 6000000000 0\n");
    Fighter* hero = FightModel::getInstance()->getHeroByIndex(0);
    // The fighter keeps its identity: it's still hero 1, not monster 70.
    EXPECT_EQ(hero->getHeroID(), 1);
    EXPECT_TRUE(hero->getActiveSkill());
}

// Both assists are due in round 2. 7 wants cell 1, where hero 2 lies with 0 HP; a fallen fighter
// still holds its cell, so 7 stays away. 8 finds cell 2 free, joins and can strike in the same
// round.
TEST(RoundsTest, AssistsJoinWhereTheirCellIsFree) {
    BattleSetup setup;
    setup.skills = kSkills;
    setup.fighters = "id,side,pos,hp,curHp\n1,0,0,9,9\n2,0,1,9,0\n3,1,0,9,9\n";
    setup.assists = "id,side,pos,hp,atkID\n7,0,1,9,2\n8,0,2,9,2\n";
    setup.assistSide = 0;
    setup.assistRound = 2;
    // The HP are listed by side, so the assist's 9 appears between the heroes and the enemy. The
    // fallen hero 2 costs one of the three stars.
    EXPECT_EQ(playCourse(setup),
              "round 1: rage 20/20\nside M\nend: hits 0/0, HP 9 0 9\n"
              "round 2: rage 40/40, H2 joins\n"
              "H2 uses 2: M0 -1000x1 dead\n"
              "won with 2 stars, HP 9 0 9 0\n");
}

// Both bounds belong to the range, so equal bounds give a fixed value.
struct Column {
    const char* name;
    int least, most;
};

/// Adds rows of random numbers, each cell from the range of its column.
void addRandomRows(std::string& table, std::mt19937& random, int firstId, int count,
                   const std::vector<Column>& columns) {
    // The header is written once, when the table is empty. Later calls for the same table must
    // pass the same columns in the same order, or their numbers land under the wrong names.
    if (table.empty()) {
        table = "id";
        for (auto& column : columns)
            table += std::string(",") + column.name;
    }
    for (int id = firstId; id < firstId + count; ++id) {
        table += "\n" + std::to_string(id);
        for (auto& column : columns)
            table += "," + std::to_string(std::uniform_int_distribution(column.least, column.most)(random));
    }
}

// Throws random tables at the rules to show that no mix of rushes, triggers, buffs and
// transformations keeps a battle going for ever. What happens in a battle isn't checked, just that
// it ends within 20 rounds.
TEST(RoundsTest, EveryBattleEnds) {
    // The fixed seed repeats the same 200 battles with one standard library. Another library may
    // spread the numbers differently, since the standard leaves that step open.
    std::mt19937 random(7);
    for (int i = 0; i < 200; ++i) {
        BattleSetup setup;
        // Each type gets 15 rows from type * 100 on, so type 3 has the ids 300 to 314. The ranges
        // for the fighters' skills further down depend on these numbers and must change with them.
        for (int type : {1, 2, 3, 5}) {
            std::vector<Column> columns = {
                {"sklTyp", type, type}, {"mTarTyp", 1, 2},  {"mRngTyp", 0, 25},   {"dmgTyp", 0, 2},
                {"cmb", 1, 4},          {"dmgCoe", 0, 2},   {"mBufID", -1, 40},   {"clearBuff", 0, 1},
                {"dmg", 0, 40},         {"attrType", 1, 2}, {"staTyp", -1, 3},    {"cDmgCoe", 0, 2},
                {"cCmb", 1, 4},         {"sp", 0, 60},      {"skl_cd", 0, 3},     {"ini_cd", -1, 2},
                {"addTpy", -1, 3},      {"sTarTyp", -1, 2}, {"sRngmTyp", -1, 24}, {"sBufID", -1, 40},
                {"preTyp", 1, 3},       {"pstTyp", 0, 3},   {"triTyp", 1, 7},     {"triAmn", 0, 5},
                {"moster", -1, 9},      {"skin", 1, 2}};
            addRandomRows(setup.skills, random, type * 100, 15, columns);
        }
        // The skills pick buffs from -1 to 40, but rows exist for 1 to 40. So references that lead
        // nowhere are part of the test.
        addRandomRows(setup.buffs, random, 1, 40,
                      {{"mbufTyp", 0, 2},
                       {"bufTyp", 1, 24},
                       {"bufPrb", 0, 1},
                       {"rnd", 0, 4},
                       {"gainTpy", 1, 2},
                       {"quoTarTyp", 1, 2},
                       {"quoValType", 1, 12},
                       {"factorA", -1, 1},
                       {"factorB", -9, 9},
                       {"priority", 0, 3}});
        std::vector<Column> fighter = {{"side", 0, 1},        {"pos", 0, 8},          {"hp", 1, 900},
                                       {"atk", 1, 90},        {"pdd", 0, 90},         {"ctrPrb", 0, 1},
                                       {"miss", 0, 1},        {"hit", 0, 1},          {"damRes", 0, 1},
                                       {"tagTyp", 1, 3},      {"atkTyp", 1, 2},       {"atkID", 100, 114},
                                       {"a_sklID", 200, 214}, {"p1_sklID", 300, 314}, {"p3_sklID", 500, 514}};
        // Emptied first so that addRandomRows writes its own header instead of adding rows beneath
        // one with other columns.
        setup.monsters.clear();
        addRandomRows(setup.monsters, random, 1, 9, fighter);
        for (int id = 0; id < 14; ++id) {
            // Spreads seven fighters a side without a clash: id / 2 runs from 0 to 6, which gives
            // the cells 0, 4, 8, 3, 7, 2 and 6. Both sides get the same cells, since id % 2 picks
            // the side.
            int cell = id / 2 * 4 % 9;
            fighter[0] = {"side", id % 2, id % 2};
            fighter[1] = {"pos", cell, cell};
            addRandomRows(setup.fighters, random, id, 1, fighter);
        }
        setup.seed = i;
        setup.pvp = i % 2;
        BattleRun battle(setup);
        // The whole battle must be over after a single frame. An endless chain of skills would
        // hang here.
        battle.frames(1);
        EXPECT_TRUE(battle.isOver()) << i;
        EXPECT_LE(FightModel::getInstance()->getRound(), 20);
    }
}

}  // namespace
