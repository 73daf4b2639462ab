/*
 * Keeps the tutorial's chains, each waiting at its current step, and matches those steps against
 * mTrigger. A battle's setter describes what happened, then start adds the asking screen, picks a
 * chain and tells the observer; next moves that chain on until a step can't follow at once. The
 * end clears mTrigger, so a battle's condition must be set again before the next start. Progress
 * held by the server has to be applied before start, or finished steps could run again.
 */
#include "guide/GuideCenter.h"

#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"

GuideCenter* GuideCenter::create() {
    auto* center = new GuideCenter;
    center->initChains();
    return engine::handOver(center, true);
}

void GuideCenter::initChains() {
    for (auto& [id, row] : DataManager::getInstance()->getDTGuide()->getTableData()) {
        if (row.getIntData("chainState") != 1) continue;
        // Chains are keyed by their group, so if two starting rows share one, the later row's
        // chain replaces the earlier.
        if (GuideChain* chain = GuideChain::create(id)) mChains[chain->chainGro] = chain;
    }
}

void GuideCenter::initGuideChainProcess(int chainGro, int groupId) {
    auto found = mChains.find(chainGro);
    if (found == mChains.end()) return;
    // A reference, so the loops move the chain itself. With groups 1, 1, 2, 2, 3 and a mark of 2,
    // the first loop stops at the first 2 and the second at 3. A group not found from the current
    // step onward, including one already passed, runs to null and finishes the chain.
    GuideNode*& current = found->second->current;
    while (current && current->leadGro != groupId)
        current = current->next;
    while (current && current->leadGro == groupId)
        current = current->next;
}

// --- what may start

bool GuideCenter::isGuideNodeCanTrigger(const GuideNode* step) const {
    // A step with interId -1 can't start from any screen, not even while the trigger's own screen
    // is still -1.
    if (!step || step->interId == -1 || step->interId != mTrigger.interfaceId) return false;
    switch (step->actCond) {
        case GuideNode::OnEntering:
            return true;
        case GuideNode::MainHeroLevel: {
            const HeroParam* hero = HeroModel::getInstance()->getMainHero();
            // lvlRound is the hero's least level here, but the exact round in the round conditions
            // below.
            return hero && hero->level >= step->lvlRound;
        }
        case GuideNode::FightStart:
        case GuideNode::FightEnd:
        case GuideNode::FightBefore:
            return mTrigger.kind == step->actCond && mTrigger.barrierId == step->lvlId;
        case GuideNode::RoundStart:
        case GuideNode::RoundEnd:
        case GuideNode::EnemyBefore:
            // A step for barrier 12 and round 2 needs both numbers to match as well as the kind;
            // the fight conditions above ignore the round.
            return mTrigger.kind == step->actCond && mTrigger.barrierId == step->lvlId &&
                   mTrigger.round == step->lvlRound;
        default:
            return false;
    }
}

GuideChain* GuideCenter::findChain() const {
    // Only the step at which a chain waits is tried, and the map goes by ascending group: if 3 and
    // 7 are both ready, 3 wins.
    for (auto& [group, chain] : mChains)
        if (isGuideNodeCanTrigger(chain->current)) return chain;
    return nullptr;
}

bool GuideCenter::start(int interfaceId) {
    mTrigger.interfaceId = interfaceId;
    mRunningChain = findChain();
    if (mRunningChain) {
        Observable::notify(GUIDE_NOTIFY_START, mRunningChain->current);
        return true;
    }
    Observable::notify(GUIDE_NOTIFY_START);
    // With no step to run, the observer still gets a start without data and then the end, which
    // also clears the trigger.
    notify(GUIDE_NOTIFY_END, nullptr);
    return false;
}

GuideNode* GuideCenter::isGuideExecutable(int interfaceId) {
    mTrigger.interfaceId = interfaceId;
    GuideChain* chain = findChain();
    // The question uses up the whole trigger, a battle's condition included. To start the step
    // afterwards, the condition must be set again.
    mTrigger = {};
    return chain ? chain->current : nullptr;
}

// --- going on

void GuideCenter::next() {
    GuideNode* step = mRunningChain ? mRunningChain->current : nullptr;
    if (!step) return;
    // Barrier and round are left as they were, so a following battle step must still match those.
    if (step->next && step->backInter != -1 && step->backInter == step->next->interId) {
        // The following step's screen is the one that the player comes back to: it counts as having asked.
        mTrigger.interfaceId = step->backInter;
        mTrigger.kind = step->next->actCond;
    }
    if (step->actTpy < GuideNode::Overlay || step->actTpy > GuideNode::Story) return;
    // Only a dialogue counts its lines. With three lines and chatIndex at 0, two calls repeat the
    // step and the third moves on.
    if (step->actTpy == GuideNode::Dialogue && ++step->chatIndex < static_cast<int>(step->chatGro.size())) {
        Observable::notify(GUIDE_NOTIFY_NEXT, step);
        return;
    }
    // Moved on before anyone is told, so an observer that calls start from its handler finds the
    // new step. After the last step this is null, which can't trigger and leads to the end.
    mRunningChain->current = step->next;
    if (isGuideNodeCanTrigger(step->next))
        Observable::notify(GUIDE_NOTIFY_NEXT, step->next);
    else
        notify(GUIDE_NOTIFY_END, nullptr);
}

void GuideCenter::notify(GUIDE_NOTIFY_FLAG flag, GuideNode* step) {
    // Cleared first: who hears of the end may start the next step.
    if (flag == GUIDE_NOTIFY_END) mTrigger = {};
    Observable::notify(flag, step);
}

void GuideCenter::setFightStartTrigger(int barrierId) {
    // The values are kind, screen, barrier and round. The screen stays -1 until start fills it in,
    // so this must come before start.
    mTrigger = {GuideNode::FightStart, -1, barrierId, -1};
}

void GuideCenter::setRoundTrigger(int barrierId, int round) {
    mTrigger = {GuideNode::RoundStart, -1, barrierId, round};
}

void GuideCenter::setFightEndTrigger(int barrierId) {
    mTrigger = {GuideNode::FightEnd, -1, barrierId, -1};
}

void GuideCenter::setFightBeforeTrigger(int barrierId) {
    mTrigger = {GuideNode::FightBefore, -1, barrierId, -1};
}

void GuideCenter::setRoundEndTrigger(int barrierId, int round) {
    mTrigger = {GuideNode::RoundEnd, -1, barrierId, round};
}

void GuideCenter::setEnemyBeforeTrigger(int barrierId, int round) {
    mTrigger = {GuideNode::EnemyBefore, -1, barrierId, round};
}
