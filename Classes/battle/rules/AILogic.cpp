/*
 * Walks one side's cells and asks each living fighter's active skill to launch; the skill itself
 * decides whether it can.
 */
#include "battle/rules/AILogic.h"

#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"
#include "battle/rules/skills/ActiveSkill.h"

AILogic* AILogic::create(E_SIDE side) {
    return engine::handOver(new AILogic(side), true);
}

void AILogic::start() {
    mRunning = true;
    execute();
}

void AILogic::execute() {
    // Running is the initial state, so a new AI launches without start(); after pause() a call
    // ends here.
    if (!mRunning) return;
    for (int cell = 0; cell < kFightCells; ++cell) {
        Fighter* fighter = FightModel::getInstance()->getAliveFighter(mSide, cell);
        ActiveSkill* skill = fighter ? fighter->getActiveSkill() : nullptr;
        if (skill) skill->launchSkill();  // does nothing when it isn't ready, or no longer
    }
}
