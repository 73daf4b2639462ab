/// A spirit that fights for one side without standing in its line-up.
#pragma once

#include "battle/rules/FightTypes.h"
#include "engine/base/Ref.h"

class StarSkill;

class StarSprite : public engine::Ref {
public:
    // Creation fails when the table has no such id or the level is not above 0.
    static StarSprite* create(int starId, int level, E_SIDE side);

    E_SIDE getSide() const { return mSide; }
    // Null when no skill could be made for the level, so callers test it.
    StarSkill* getStarSkill() const { return mStarSkill; }
    int getBasicDamage() const { return mBasicDamage; }
    float getAdditionalCoefficient() const;

protected:
    StarSprite();
    ~StarSprite() override;

private:
    bool init(int starId, int level, E_SIDE side);

    int mLevel = 0;
    E_SIDE mSide = SIDE_MINE;
    float mGrowDmg = 0;
    int mBasicDamage = 0;
    // Owned here, while the skill points back to the sprite; the destructor cuts that link.
    engine::Own<StarSkill> mStarSkill;
};
