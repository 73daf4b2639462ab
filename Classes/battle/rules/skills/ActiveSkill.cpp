/*
 * Splits the use of a skill into paying and striking. launchSkill takes the cost from the pool of
 * the owner's side and marks the skill as launched; onAttack later resolves the hits, restarts the
 * cooldown and clears the mark. While the mark stands isReady is false, so one use can't be paid
 * twice.
 */
#include "battle/rules/skills/ActiveSkill.h"

#include <algorithm>

#include "battle/rules/FightModel.h"
#include "battle/rules/Fighter.h"
#include "core/tables/DataManager.h"

ActiveSkill* ActiveSkill::create(int skillId) {
    auto* skill = new ActiveSkill;
    return engine::handOver(skill, skill->init(skillId));
}

bool ActiveSkill::init(int skillId) {
    if (!AbstractSkill::init(skillId)) return false;
    const RowData* row = DataManager::getInstance()->searchSkillById(skillId);
    mSp = row->getIntData("sp");
    mSklCd = std::max(row->getIntData("skl_cd"), 0);  // an empty cell reads -1
    mAddTpy = row->getIntData("addTpy");
    const int firstCd = row->getIntData("ini_cd");
    // With skl_cd 3, an empty ini_cd starts the count at 3, while a 0 makes the first use free of
    // waiting.
    mCd = firstCd >= 0 ? firstCd : mSklCd;
    mSTarTyp = row->getIntData("sTarTyp");
    mSRngmTyp = row->getIntData("sRngmTyp");
    mSBufID = row->getIntData("sBufID");
    return true;
}

bool ActiveSkill::onJudgeStart() {
    return AbstractSkill::onJudgeStart() && !(mOwner && mOwner->isBanActive());
}

void ActiveSkill::onAttack() {
    if (mAddTpy > 0) {
        // Compared before the hits are resolved, so the HP are those from before this use; on a
        // tie the earlier target stays.
        Fighter* weakest = nullptr;
        for (int cell : mResult.targets) {
            Fighter* target = getTarget(cell);
            if (target && (!weakest || target->getHp() < weakest->getHp())) weakest = target;
        }
        if (weakest) weakest->setState(RESULT_STATE(mAddTpy));
    }
    AbstractSkill::onAttack();
    if (mSRngmTyp > 0) {
        E_SIDE side = getTargetSide(mSTarTyp);
        for (int cell : onTargetSelect(side, mSRngmTyp))
            doBuff(mSBufID, mResult, FightModel::getInstance()->getAliveFighter(side, cell), mOwner);
    }
    mCd = mSklCd;
    mActived = false;
}

bool ActiveSkill::isSpEnough() const {
    return mOwner && FightModel::getInstance()->getSp(mOwner->getSide()) >= mSp;
}

bool ActiveSkill::isReady() const {
    return mCd == 0 && !mActived && isSpEnough();
}

void ActiveSkill::launchSkill() {
    if (!isReady()) return;
    mActived = true;
    FightModel* model = FightModel::getInstance();
    // isReady has already ruled out a missing owner and too small a pool.
    model->setSp(mOwner->getSide(), model->getSp(mOwner->getSide()) - mSp);
}

void ActiveSkill::decreaseCD() {
    // Stops at 0, the one value that isReady accepts.
    if (mCd > 0) --mCd;
}
