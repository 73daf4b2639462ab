/*
 * Builds a sprite from its table row and level, and gives it the star skill that the level
 * selects. Sprite and skill refer to each other, so the link back is set in init and cut in the
 * destructor.
 */
#include "battle/rules/StarSprite.h"

#include <vector>

#include "Utils/StringFormat.h"
#include "battle/rules/skills/StarSkill.h"
#include "core/tables/DataManager.h"

StarSprite::StarSprite() = default;

StarSprite::~StarSprite() {
    // Someone else may still hold the skill; it must not keep a pointer to a sprite that is gone.
    if (mStarSkill) mStarSkill->setStarSprite(nullptr);
}

StarSprite* StarSprite::create(int starId, int level, E_SIDE side) {
    auto* sprite = new StarSprite;
    return engine::handOver(sprite, sprite->init(starId, level, side));
}

bool StarSprite::init(int starId, int level, E_SIDE side) {
    const RowData* row = DataManager::getInstance()->searchStarSpriteAttriById(starId);
    if (!row || level <= 0) return false;
    mLevel = level;
    mSide = side;
    mGrowDmg = row->getFloatData("growDmg");
    mBasicDamage = row->getIntData("sklNum");

    std::vector<int> skills;
    StringFormat::parseCsvStringVec(row->getStringData("a_sklID"), skills);
    // The last digit of the level picks the skill: level 23 takes entry 3, level 30 entry 0. A
    // list too short for it gives id -1, and init succeeds even without a skill.
    size_t place = static_cast<size_t>(level % 10);
    mStarSkill = StarSkill::create(place < skills.size() ? skills[place] : -1);
    if (mStarSkill) mStarSkill->setStarSprite(this);
    return true;
}

float StarSprite::getAdditionalCoefficient() const {
    // A growth of 0.5 at level 10 gives 1.5 × 10 = 15.
    return (mGrowDmg + 1.0f) * static_cast<float>(mLevel);
}
