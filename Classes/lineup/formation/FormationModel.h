/// The player's line-up: as the game server last accepted it, and as he is editing it.
///
/// It lives as long as the process; every role login replaces the line-up. Until one has come it is empty,
/// not nine empty cells. Edits are checked by the FormationController.
#pragma once

#include <map>
#include <utility>
#include <vector>

#include "core/Observer.h"
#include "lineup/formation/FormationTypes.h"

/// Events: OBS_PARAM_TYPE_FM.
class FormationModel : public Observable {
public:
    static FormationModel* getInstance();

    /// The trial starts without a line-up.
    void setFormationMode(Formation_Mode mode);
    Formation_Mode getFormationMode() const { return mMode; }

    /// Hero ids by cell, −1 for an empty one. A list of another length is brought to nine.
    void setFormation(std::vector<int> formation);
    /// The same, and tells the screen everything.
    void updateFormation(std::vector<int> formation);
    void updateFormation();
    /// Without a line-up it asks for one and leaves the list as it is.
    void getFormation(std::vector<int>& formation, bool refresh);
    void getFormationWithoutEmptyPos(std::vector<int>& heroes) const;
    /// The account was loaded anew. What the player is editing stays.
    void onAccountRenewed(std::vector<int> formation);
    /// What the server has accepted, while the player may have gone on editing.
    void setSaved(std::vector<int> formation) { mSaved = std::move(formation); }
    /// 1 when the line-up isn't the one that was loaded or saved last, else 0.
    int isFormationChanged() const;
    bool isLoaded() const { return !mFormation.empty(); }

    /// −1 for an empty cell and for none.
    int getHeroAtPos(HERO_POS pos) const;
    HERO_POS getPosOfHero(int heroId) const;
    bool isHeroOnField(int heroId) const { return getPosOfHero(heroId) != kNoCell; }
    int getHeroOnFieldCount() const;
    int getOnFieldLimit() const { return mOnFieldLimit; }
    void setOnFieldLimit(int limit) { mOnFieldLimit = limit; }

    // Edits.
    void setHeroOnField(int heroId, HERO_POS pos);
    void setHeroOffField(int heroId);
    void swapFormation(HERO_POS a, HERO_POS b);

    // The hero and the cell that the player works with. He picks either, and the other follows.
    void setCurSelected(int heroId, HERO_POS pos);
    int getSelectedHero() const { return mSelectedHero; }
    HERO_POS getSelectedPos() const { return mSelectedPos; }
    void updateSelected();
    void updateSkillInfo(int heroId);

    void updateHeroList();
    void constructUIHeroParam(int heroId, tagUI_HERO_LIST_PARAM& param) const;

    /// By hero.
    void setTrailAttr(std::map<int, tagTrail_Formation_Attr> attributes);
    void procUploadFormation(bool accepted);

    /// The longest chain of attacks and its length.
    int calcMaxCombo(tagCombo_Skill_Param& best) const;
    void updateCombo();
    int getMaxCombo() const { return mMaxCombo; }

    /// The line-up's battle power.
    int calcFcTeam() const;
    int getFcTeam() const { return calcFcTeam(); }

private:
    FormationModel() = default;
    /// Nine, also without a line-up: the screens draw every cell.
    std::vector<int> getCells() const;
    HERO_POS firstEmptyPos() const;
    tagUI_FORMATION_PARAM describe() const;
    tagFORMATION_SKILL_PARAM describeSkill(int heroSkill, int templateSkill, bool ofProtagonist) const;

    std::vector<int> mFormation;
    std::vector<int> mSaved;
    Formation_Mode mMode = FORMATION_CITY;
    int mOnFieldLimit = 1;
    int mMaxCombo = 0;
    int mSelectedHero = -1;
    HERO_POS mSelectedPos = kNoCell;
    std::map<int, tagTrail_Formation_Attr> mTrailAttr;
};
