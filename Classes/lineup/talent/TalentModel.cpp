/*
 * Reads the skills to choose from out of the tables, once, when the model is made, and keeps those
 * of all slots in one list. The hero's sex has to be read first because it decides which table
 * rows are used; without a hero it stays 0.
 */
#include "lineup/talent/TalentModel.h"

#include <algorithm>
#include <utility>

#include "Utils/StringFormat.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"

namespace {

constexpr size_t kCandidates = 3;

}  // namespace

TalentModel::TalentModel() {
    if (const HeroParam* hero = HeroModel::getInstance()->getMainHero()) mSexTyp = hero->sexTyp;
    for (auto type : {TALENT_ULTIMATE, TALENT_ATTACK, TALENT_PASSIVE_1, TALENT_PASSIVE_2, TALENT_PASSIVE_3})
        parseTalentData(type);
}

void TalentModel::parseTalentData(TALENT_SKILL_TYPE type) {
    const int typeId = getSkillTypeId(type);
    RowData* slot = DataManager::getInstance()->searchTalentSkillById(typeId);
    if (!slot) return;
    std::vector<int> skills, levels;
    StringFormat::parseCsvStringVec(slot->getStringData("skillId"), skills);
    StringFormat::parseCsvStringVec(slot->getStringData("openLevel"), levels);
    // Skills and levels pair up by position, so the shorter list sets the limit: 4 skills with 2
    // levels give 2 candidates.
    const size_t count = std::min({skills.size(), levels.size(), kCandidates});
    for (size_t i = 0; i < count; ++i) {
        TalentSkillData skill;
        skill.typeId = typeId;
        skill.skillId = skills[i];
        skill.openLevel = levels[i];
        skill.index = static_cast<int>(i);
        skill.isNew = mRecordLevel < skill.openLevel;
        // A skill without a row of its own is still listed, with its id and level but no name.
        if (RowData* row = DataManager::getInstance()->searchSkillById(skill.skillId)) {
            skill.name = row->getStringData("name");
            skill.resId = row->getIntData("resId");
            skill.capTxt = row->getStringData("capTxt");
            skill.skl_cd = row->getIntData("skl_cd");
            skill.ini_cd = row->getIntData("ini_cd");
            skill.sp = row->getIntData("sp");
        }
        mSkills.push_back(std::move(skill));
    }
}

void TalentModel::setRecordMainHeroLv(int level) {
    mRecordLevel = level;
    // Recomputes all marks, including those cleared by setSkillNewOpenState: at level 20, a skill
    // that opens at 20 is old and one that opens at 25 is new.
    for (auto& skill : mSkills)
        skill.isNew = level < skill.openLevel;
}

void TalentModel::setSkillNewOpenState(int index) {
    if (index >= 0 && index < static_cast<int>(mSkills.size())) mSkills[index].isNew = false;
}

int TalentModel::getSkillTypeId(TALENT_SKILL_TYPE type) const {
    // The table puts the attack first, the enum the ultimate: for sex 0, TALENT_ULTIMATE is 1002
    // and TALENT_ATTACK 1001.
    constexpr int kRows[] = {2, 1, 3, 4, 5};
    return (mSexTyp == 0 ? 1000 : 2000) + kRows[type];
}
