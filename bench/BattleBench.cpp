/*
 * Times whole battles played by the rules, without any scene. The setup is written as tables in
 * text form, from which a fresh BattleRun is built for each iteration; only its play() is on the
 * clock. The average number of rounds is reported beside the time, since longer battles cost more.
 */
#include <benchmark/benchmark.h>

#include "battle/rules/FightModel.h"
#include "support/BattleRun.h"

namespace {

/// Evenly matched sides that use everything: rushes, rage skills on all enemies, poison, healing, shields.
BattleSetup fiveAgainstFive() {
    BattleSetup setup;
    // mBufID and sBufID refer to the ids of the buffs below: skill 2 uses 1 and 2, skill 3 uses 3,
    // skill 6 uses 2. An id changed in one table must be changed in the other.
    setup.skills =
        "id,sklTyp,mTarTyp,mRngTyp,dmgTyp,cmb,dmgCoe,mBufID,clearBuff,dmg,attrType,actionId,staTyp,cDmgCoe,"
        "cCmb,effId,"
        "sp,skl_cd,ini_cd,addTpy,sTarTyp,sRngmTyp,sBufID,preTyp,pstTyp,triTyp,triAmn\n"
        "1,1,1,0,1,2,1,-1,0,10,1,1,1,0.9,3,-1\n"
        "2,2,1,9,1,3,0.6,1,0,10,1,1,,,,,40,2,0,2,2,7,2\n"
        "3,2,2,18,2,1,0.5,3,1,20,1,1,,,,,20,2,1,-1,-1,-1,-1\n"
        "4,3,1,0,1,4,1,-1,0,10,1,1,,,,,,,,,,,,1,2\n"
        "5,3,1,0,1,4,1,-1,0,10,1,1,,,,,,,,,,,,2,3\n"
        "6,5,2,9,0,1,0,2,0,0,1,1,,,,,,,,,,,,,,1,-1\n";
    setup.buffs =
        "id,mbufTyp,bufTyp,bufPrb,rnd,gainTpy,quoTarTyp,quoValType,factorA,factorB,priority\n"
        "1,0,11,0.8,2,2,1,1,-0.1,0,0\n"
        "2,2,15,1,2,1,2,8,0,0.2,0\n"
        "3,0,12,1,3,1,1,1,0.1,0,0\n";
    setup.fighters =
        "id,side,pos,hp,atk,pdd,mdd,criPrb,ctrPrb,miss,hit,damRes,tagTyp,atkTyp,atkID,a_sklID,p1_sklID,p3_"
        "sklID\n";
    for (int side : {0, 1}) {
        for (int i = 0; i < 5; ++i) {
            // Ids run from 0 to 4 and from 5 to 9. Side 1 with i = 3 gives fighter 8 with a_sklID
            // 3, p1_sklID 5 and p3_sklID -1; only the first of each side gets skill 6.
            setup.fighters += std::to_string(side * 5 + i) + "," + std::to_string(side) + "," +
                              std::to_string(i) + ",9000,900,300,300,0.2,0.4,0.1,1,0," +
                              std::to_string(i % 3 + 1) + "," + std::to_string(i % 2 + 1) + ",1," +
                              std::to_string(i % 2 + 2) + "," + std::to_string(i % 2 + 4) + "," +
                              (i == 0 ? "6" : "-1") + "\n";
        }
    }
    return setup;
}

/// What the player waits for when he skips a battle.
void wholeBattle(benchmark::State& state) {
    BattleSetup setup = fiveAgainstFive();
    double rounds = 0;
    for (auto _ : state) {
        state.PauseTiming();
        // A new seed for each iteration, so the time covers many courses of the battle and not a
        // single one.
        ++setup.seed;
        auto battle = std::make_unique<BattleRun>(setup);
        state.ResumeTiming();
        battle->play();
        state.PauseTiming();
        // Read before the battle is taken down, which happens off the clock like its construction.
        rounds += FightModel::getInstance()->getRound();
        battle.reset();
        state.ResumeTiming();
    }
    state.counters["rounds"] = benchmark::Counter(rounds, benchmark::Counter::kAvgIterations);
}
BENCHMARK(wholeBattle)->Unit(benchmark::kMicrosecond);

}  // namespace
