/*
 * Simulates the chain for each hero as opener, once with his normal attack and once with his
 * active skill, and keeps the best result. An opening leaves a state; startRush then looks for a
 * hero whose rush skill needs that state, adds him, and goes on with the state he leaves. Hits are
 * added up along the way to tell when trigger skills fire. mRushed, mTriggered and mHits belong to
 * a single simulation, so plan clears them before it starts.
 */
#include "lineup/formation/ComboPlanner.h"

#include <algorithm>
#include <tuple>

#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"

namespace {

using Skill = AbstractSkill;

constexpr int kEndOfChain = -1;
constexpr int kTriggersOnHits = 4;

HeroParam* findHero(int heroId) {
    return HeroModel::getInstance()->searchHeroById(heroId);
}

RowData* findSkill(int skillId) {
    return DataManager::getInstance()->searchSkillById(skillId);
}

/// The longer chain first, then the one that an active skill opens, then the one of the foremost hero.
bool sortComboList(const tagCombo_Skill_Param& a, const tagCombo_Skill_Param& b) {
    // min_element picks the smallest, hence the minus signs on what should be large. The second
    // key prefers active skills only as long as SKILL_ACTIVE is numbered above SKILL_NORMAL.
    return std::tuple(-a.comboCount, -a.openedBy, a.opener) <
           std::tuple(-b.comboCount, -b.openedBy, b.opener);
}

}  // namespace

// Only rushes lengthen the chain; triggers are kept apart. The opener is added as a rush too, so
// comboCount includes him.
void tagCombo_Skill_Param::addHero(int heroId, Skill::SKILL_TYPE kind, Skill::RESULT_STATE pre,
                                   Skill::RESULT_STATE post) {
    if (kind == Skill::SKILL_TRIGGER) triggers.push_back(heroId);
    if (kind == Skill::SKILL_RUSH) {
        heroes.push_back(heroId);
        steps.push_back({heroId, {pre, post}});
    }
    comboCount = static_cast<int>(heroes.size());
}

// Dropping the empty cells makes an opener's number an index among the heroes present, not a cell.
ComboPlanner::ComboPlanner(const std::vector<int>& formation) {
    std::copy_if(formation.begin(), formation.end(), std::back_inserter(mHeroes),
                 [](int heroId) { return heroId != -1; });
}

int ComboPlanner::calcMaxCombo(tagCombo_Skill_Param& best) {
    best = {};
    std::vector<tagCombo_Skill_Param> chains;
    for (int opener = 0; opener < static_cast<int>(mHeroes.size()); ++opener) {
        auto normal = plan(opener, Skill::SKILL_NORMAL);
        auto active = plan(opener, Skill::SKILL_ACTIVE);
        // A shorter active chain could not win anyway, as the normal one of the same hero beats it
        // on length.
        if (active.comboCount >= normal.comboCount) chains.push_back(std::move(active));
        chains.push_back(std::move(normal));
    }
    // With no heroes, best stays empty and the length is 0.
    if (!chains.empty()) best = *std::min_element(chains.begin(), chains.end(), sortComboList);
    return best.comboCount;
}

tagCombo_Skill_Param ComboPlanner::plan(int opener, Skill::SKILL_TYPE kind) {
    mRushed.clear();
    mTriggered.clear();
    mHits = 0;
    tagCombo_Skill_Param chain;
    chain.opener = opener;
    startAtk(mHeroes[opener], kind, chain);
    return chain;
}

void ComboPlanner::startAtk(int heroId, Skill::SKILL_TYPE kind, tagCombo_Skill_Param& chain) {
    chain.openedBy = kind;
    const HeroParam* hero = findHero(heroId);
    if (!hero) return;
    const bool active = kind == Skill::SKILL_ACTIVE;
    const int skillId = active ? hero->a_sklID : hero->atkID;
    RowData* skill = findSkill(skillId);
    if (!skill) return;
    // Counted before the state is looked at, so an opening that leaves no state can still set off
    // a trigger.
    countHits(heroId, skillId, chain);
    const int state = skill->getIntData(active ? "addTpy" : "staTyp");
    if (state == kEndOfChain) return;
    // He isn't put into mRushed, which is why he can follow once later in his own chain.
    chain.addHero(heroId, Skill::SKILL_RUSH, RESULT_BUFF, controlState(state));
    startRush(heroId, state, chain);
}

// Say A leaves state 1, B needs 1 and leaves 2, and A's rush skill needs 2: the chain is A, B, A,
// with a comboCount of 3. Every call adds a hero to mRushed, so the recursion ends after each has
// followed once at most.
void ComboPlanner::startRush(int last, int state, tagCombo_Skill_Param& chain) {
    int postState = kEndOfChain;
    // Whoever opened the chain may follow on himself.
    const int next = isHeroCanRush(last, state, postState) ? last : getNextHeroCanRush(state, postState);
    // A hero whose skill leaves kEndOfChain stops the chain here and isn't added himself.
    if (next == -1 || postState == kEndOfChain) return;
    chain.addHero(next, Skill::SKILL_RUSH, controlState(state), controlState(postState));
    mRushed.insert(next);
    countHits(next, findHero(next)->p1_sklID, chain);
    startRush(next, postState, chain);
}

// Writes postState only when it returns true, so the caller's kEndOfChain stands if nobody can
// follow.
bool ComboPlanner::isHeroCanRush(int heroId, int state, int& postState) const {
    const HeroParam* hero = mRushed.contains(heroId) ? nullptr : findHero(heroId);
    RowData* skill = hero ? findSkill(hero->p1_sklID) : nullptr;
    if (!skill || skill->getIntData("preTyp") != state) return false;
    postState = skill->getIntData("pstTyp");
    return true;
}

int ComboPlanner::getNextHeroCanRush(int state, int& postState) const {
    // The search stops at the first match, so postState belongs to the hero who is returned.
    auto next = std::find_if(mHeroes.begin(), mHeroes.end(),
                             [&](int heroId) { return isHeroCanRush(heroId, state, postState); });
    return next != mHeroes.end() ? *next : -1;
}

void ComboPlanner::countHits(int heroId, int skillId, tagCombo_Skill_Param& chain) {
    mHits += calcHitCount(skillId);
    // One call fires one trigger at most; another that is due waits for the next attack.
    if (getTriggerHero() != -1) chain.addHero(heroId, Skill::SKILL_TRIGGER, RESULT_BUFF, RESULT_BUFF);
}

int ComboPlanner::calcHitCount(int skillId) const {
    RowData* skill = findSkill(skillId);
    const int range = skill ? skill->getIntData("mRngTyp") : 0;
    switch (range) {
        case 1:
        case 2:
        case 3:
        case 4:
            return range;
        case 5:
        case 6:
            return 3;
        case 9:
            // Limited by the number of heroes in this line-up: three heroes make 3 hits, and six
            // would still make 5.
            return std::min(static_cast<int>(mHeroes.size()), 5);
        default:
            return 0;
    }
}

// Not a mere getter: it marks the hero as triggered, so he fires once in a chain. mHits is never
// reduced: with a triAmn of 5, two attacks of 3 hits fire it on the second.
int ComboPlanner::getTriggerHero() {
    for (int heroId : mHeroes) {
        const HeroParam* hero = findHero(heroId);
        if (!hero) return -1;
        RowData* skill = findSkill(hero->p3_sklID);
        if (!skill || skill->getIntData("triTyp") != kTriggersOnHits || mTriggered.contains(heroId)) continue;
        if (mHits < skill->getIntData("triAmn")) continue;
        mTriggered.insert(heroId);
        return heroId;
    }
    return -1;
}
