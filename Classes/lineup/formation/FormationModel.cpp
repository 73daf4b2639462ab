/*
 * Holds the line-up as one hero id per cell, -1 for nobody, and tells observers of each edit. An
 * edit writes mFormation first, then updateCombo and calcFcTeam read it anew, the notice goes out,
 * and the selection follows. mSaved is the line-up to compare with or, in the trial, to return to.
 * The mode decides where battle power comes from and what mSaved receives, so it has to be set
 * before a line-up is. Notices carry pointers to locals: an observer must copy what it wants to
 * keep.
 */
#include "lineup/formation/FormationModel.h"

#include <algorithm>
#include <utility>

#include "Utils/StringFormat.h"
#include "core/ClampToInt.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "lineup/formation/ComboPlanner.h"
#include "lineup/formation/FormationController.h"

namespace {

constexpr int kTrialMinimumLevelRow = 10056;

HeroParam* findHero(int heroId) {
    return HeroModel::getInstance()->searchHeroById(heroId);
}

bool isCell(HERO_POS pos) {
    return pos >= 0 && pos < kFormationCells;
}

}  // namespace

FormationModel* FormationModel::getInstance() {
    static FormationModel model;
    return &model;
}

// --- the line-up

void FormationModel::setFormationMode(Formation_Mode mode) {
    mMode = mode;
    if (mode == FORMATION_TRAIL) mFormation.clear();
}

void FormationModel::setFormation(std::vector<int> formation) {
    // Short lists are padded: {12, 7} becomes 12, 7 and seven times -1. An empty one stays empty
    // instead of becoming nine free cells.
    if (!formation.empty()) formation.resize(kFormationCells, -1);
    // In the trial mSaved takes what stood before, so this must run before the next line
    // overwrites it. Otherwise it takes a copy of the new line-up, which then counts as unchanged.
    mSaved = mMode == FORMATION_TRAIL ? std::move(mFormation) : formation;
    mFormation = std::move(formation);
}

void FormationModel::updateFormation(std::vector<int> formation) {
    setFormation(std::move(formation));
    updateFormation();
}

void FormationModel::updateFormation() {
    updateCombo();
    tagUI_FORMATION_PARAM param = describe();
    for (size_t pos = 0; pos < mFormation.size(); ++pos)
        if (mFormation[pos] != -1) constructUIHeroParam(mFormation[pos], param.heroes[pos]);
    notify(FM_FORMATION, &param);
    updateHeroList();
}

void FormationModel::onAccountRenewed(std::vector<int> formation) {
    // After the trial's, the next screen loads its own.
    if (formation.empty() || mMode == FORMATION_TRAIL) return;
    formation.resize(kFormationCells, -1);
    // Edits not yet sent win: only the base they are compared with is replaced. Without edits a
    // different line-up is taken over and announced.
    if (isFormationChanged() || formation == mFormation)
        mSaved = std::move(formation);
    else
        updateFormation(std::move(formation));
}

void FormationModel::getFormation(std::vector<int>& formation, bool refresh) {
    if (!isLoaded()) return FormationController::getInstance()->handleFormation();
    formation = mFormation;
    if (refresh) updateFormation();
}

void FormationModel::getFormationWithoutEmptyPos(std::vector<int>& heroes) const {
    if (!isLoaded()) return;
    heroes = mFormation;
    std::erase(heroes, -1);
}

int FormationModel::isFormationChanged() const {
    return mFormation != mSaved;
}

int FormationModel::getHeroAtPos(HERO_POS pos) const {
    return isLoaded() && isCell(pos) ? mFormation[pos] : -1;
}

HERO_POS FormationModel::getPosOfHero(int heroId) const {
    auto cell = std::find(mFormation.begin(), mFormation.end(), heroId);
    // Without the test for -1 the search would find the first empty cell and pass it off as a
    // hero's.
    return heroId == -1 || cell == mFormation.end() ? kNoCell : static_cast<int>(cell - mFormation.begin());
}

int FormationModel::getHeroOnFieldCount() const {
    return static_cast<int>(mFormation.size() - std::count(mFormation.begin(), mFormation.end(), -1));
}

std::vector<int> FormationModel::getCells() const {
    return isLoaded() ? mFormation : std::vector<int>(kFormationCells, -1);
}

HERO_POS FormationModel::firstEmptyPos() const {
    auto cell = std::find(mFormation.begin(), mFormation.end(), -1);
    return cell == mFormation.end() ? kNoCell : static_cast<int>(cell - mFormation.begin());
}

void FormationModel::procUploadFormation(bool accepted) {
    // Observers hear of it while the sent line-up is still in place. The trial then returns to
    // mSaved even if it was refused.
    notify(FM_UPLOADED, &accepted);
    if (mMode == FORMATION_TRAIL) mFormation = mSaved;
}

// --- edits

void FormationModel::setHeroOnField(int heroId, HERO_POS pos) {
    if (!isLoaded() || isHeroOnField(heroId)) return;
    // With no cell given, the selected one is taken if it is free, else the first free one. On a
    // full field that gives none, and the check below ends the edit. A given cell must be free,
    // since it is overwritten unasked.
    if (pos == kNoCell)
        pos = isCell(mSelectedPos) && getHeroAtPos(mSelectedPos) == -1 ? mSelectedPos : firstEmptyPos();
    if (!isCell(pos)) return;
    mFormation[pos] = heroId;
    updateCombo();
    tagUI_FORMATION_PARAM param = describe();
    constructUIHeroParam(heroId, param.heroes[pos]);
    notify(FM_ON_FIELD, &param);
    updateHeroList();
    setCurSelected(heroId, pos);
}

void FormationModel::setHeroOffField(int heroId) {
    const HERO_POS pos = getPosOfHero(heroId);
    if (pos == kNoCell) return;
    mFormation[pos] = -1;
    updateCombo();
    tagUI_FORMATION_PARAM param = describe();
    constructUIHeroParam(heroId, param.heroes[pos]);
    // He has already left mFormation, so constructUIHeroParam found no cell for him; observers
    // need the one he left.
    param.heroes[pos].pos = pos;
    notify(FM_OFF_FIELD, &param);
    updateHeroList();
    // Hero and cell stay selected, so until the selection changes, putting him back without naming
    // a cell returns him to the same one.
    setCurSelected(heroId, pos);
}

void FormationModel::swapFormation(HERO_POS a, HERO_POS b) {
    if (!isLoaded() || !isCell(a) || !isCell(b)) return;
    std::swap(mFormation[a], mFormation[b]);
    updateCombo();
    tagUI_SWAP_FORMATION_PARAM param;
    param.fightPower = calcFcTeam();
    // The cells are already swapped, so b holds the hero who came from a. With hero 12 moved from
    // cell 0 to the free cell 4, first is 12 at 4 and second is -1 without a cell.
    constructUIHeroParam(mFormation[b], param.first);
    constructUIHeroParam(mFormation[a], param.second);
    notify(FM_SWAP, &param);
    setCurSelected(-1, b);
    updateSkillInfo(mSelectedHero);
}

// --- what the player works with

void FormationModel::setCurSelected(int heroId, HERO_POS pos) {
    if (!isLoaded()) return;
    mSelectedHero = heroId;
    if (isCell(pos)) {
        mSelectedPos = pos;
        if (heroId == -1) mSelectedHero = getHeroAtPos(pos);
    } else if (heroId == -1) {
        return;
    } else if (isHeroOnField(heroId)) {
        mSelectedPos = getPosOfHero(heroId);
    } else if (getHeroAtPos(mSelectedPos) != -1) {
        // A hero off the field needs a free cell to go to. The selected one is kept if nobody
        // stands there; on a full field this gives kNoCell.
        mSelectedPos = firstEmptyPos();
    }
    updateSelected();
}

void FormationModel::updateSelected() {
    std::vector<int> selection = getCells();
    // Behind the nine cells come the selected hero at index 9 and the selected cell at index 10;
    // observers have to read them in that order.
    selection.push_back(mSelectedHero);
    selection.push_back(mSelectedPos);
    notify(FM_SELECTED, &selection);
}

void FormationModel::updateSkillInfo(int heroId) {
    const HeroParam* hero = findHero(heroId);
    if (!hero) return;
    RowData* base = DataManager::getInstance()->searchCharacterById(hero->templateId);
    std::vector<tagFORMATION_SKILL_PARAM> skills;
    for (auto [skillId, column] : {std::pair{hero->atkID, "atkID"},
                                   {hero->a_sklID, "a_sklID"},
                                   {hero->p1_sklID, "p1_sklID"},
                                   {hero->p2_sklID, "p2_sklID"},
                                   {hero->p3_sklID, "p3_sklID"}})
        skills.push_back(describeSkill(skillId, base ? base->getIntData(column) : -1, hero->isMainHero()));
    notify(FM_SKILL_INFO, &skills);
}

tagFORMATION_SKILL_PARAM FormationModel::describeSkill(int heroSkill, int templateSkill,
                                                       bool ofProtagonist) const {
    DataManager* tables = DataManager::getInstance();
    tagFORMATION_SKILL_PARAM param;
    int skillId = heroSkill;
    RowData* skill = tables->searchSkillById(skillId);
    // Set before the fallback, so a skill taken from the template is described but stays
    // unlearned.
    param.learned = skill;
    if (!skill) {
        skillId = templateSkill;
        // The protagonist's template names a slot with several skills to choose from.
        RowData* slot = ofProtagonist ? tables->searchTalentSkillById(templateSkill) : nullptr;
        std::vector<int> choice;
        if (slot) StringFormat::parseCsvStringVec(slot->getStringData("skillId"), choice);
        // From a list of 301 and 302 the first, 301, is shown; without a list the template's own
        // id is tried.
        if (!choice.empty()) skillId = choice.front();
        skill = tables->searchSkillById(skillId);
    }
    if (!skill) return param;
    param.skillId = skillId;
    param.resId = skill->getIntData("resId");
    param.sklTyp = skill->getIntData("sklTyp");
    param.name = skill->getStringData("name");
    param.capTxt = skill->getStringData("capTxt");
    return param;
}

// --- the cards

void FormationModel::updateHeroList() {
    const int minimumLevel =
        mMode == FORMATION_TRAIL ? DataManager::getInstance()->getSystemNumber(kTrialMinimumLevelRow) : 0;

    // By battle power. Both are shown from the end: the strongest first.
    std::multimap<int, int> onField, others;
    for (const HeroParam* hero : HeroModel::getInstance()->getHeroList())
        if (hero->level >= minimumLevel && !isHeroOnField(hero->id))
            others.emplace(hero->battlePower, hero->id);
    for (int heroId : mFormation)
        if (const HeroParam* hero = findHero(heroId); hero && hero->level >= minimumLevel)
            onField.emplace(hero->battlePower, heroId);

    std::vector<tagUI_HERO_LIST_PARAM> list;
    // A multimap sorts upwards and keeps equals, so reading backwards gives 900, 900, 300. Heroes
    // on the field come before the others whatever their power.
    for (auto* heroes : {&onField, &others})
        for (auto hero = heroes->rbegin(); hero != heroes->rend(); ++hero)
            constructUIHeroParam(hero->second, list.emplace_back());
    notify(FM_HERO_LIST, &list);
}

void FormationModel::constructUIHeroParam(int heroId, tagUI_HERO_LIST_PARAM& param) const {
    param.heroId = heroId;
    param.pos = getPosOfHero(heroId);
    param.onField = isHeroOnField(heroId);
    const HeroParam* hero = findHero(heroId);
    if (!hero) return;
    // Cast before dividing: 250 of 1000 gives 25, while whole numbers would give 0. The test for
    // hp avoids a division by zero.
    if (mMode == FORMATION_TRAIL && hero->hp > 0)
        param.hpPercent = static_cast<float>(hero->trialHp) / static_cast<float>(hero->hp) * 100;
    param.resId = hero->resId;
    param.stars = hero->stars;
    param.level = hero->level;
    if (RowData* rush = DataManager::getInstance()->searchSkillById(hero->p1_sklID)) {
        param.preState = controlState(rush->getIntData("preTyp"));
        param.postState = controlState(rush->getIntData("pstTyp"));
    }
}

tagUI_FORMATION_PARAM FormationModel::describe() const {
    return {calcFcTeam(), getCells(), std::vector<tagUI_HERO_LIST_PARAM>(kFormationCells)};
}

// --- combo and battle power

int FormationModel::calcMaxCombo(tagCombo_Skill_Param& best) const {
    return ComboPlanner(mFormation).calcMaxCombo(best);
}

void FormationModel::updateCombo() {
    tagCombo_Skill_Param best;
    mMaxCombo = calcMaxCombo(best);
    for (int heroId : best.heroes) {
        const HeroParam* hero = findHero(heroId);
        if (!hero) return;
        best.resIds.push_back(hero->resId);
    }
    notify(FM_COMBO, &best);
}

void FormationModel::setTrailAttr(std::map<int, tagTrail_Formation_Attr> attributes) {
    mTrailAttr = std::move(attributes);
}

int FormationModel::calcFcTeam() const {
    int power = 0;
    for (int heroId : mFormation) {
        if (heroId == -1) continue;
        // Powers of 10.6 and 5.7 give 10, then 15.7 cut to 15, not the 16 of their plain sum. A
        // hero without an entry adds nothing.
        if (mMode == FORMATION_TRAIL) {
            // Each hero drops the fraction of the sum so far.
            if (auto attr = mTrailAttr.find(heroId); attr != mTrailAttr.end())
                power = truncateToInt(static_cast<float>(power) + attr->second.battlePower);
        } else if (const HeroParam* hero = findHero(heroId)) {
            // Added in 64 bits, so the sum can't overflow before it is narrowed.
            power = clampToInt(int64_t{power} + hero->battlePower);
        }
    }
    // An empty line-up shows HeroModel's total instead of 0; the trial keeps its 0.
    if (mMode != FORMATION_TRAIL && power < 1) power = HeroModel::getInstance()->getTotalFighting();
    return power;
}
