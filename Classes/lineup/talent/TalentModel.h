/// The skills that the protagonist can choose from: up to three for each of his five skill slots.
#pragma once

#include <string>
#include <vector>

#include "core/Observer.h"
#include "core/Singleton.h"

/// A skill slot of the protagonist.
enum TALENT_SKILL_TYPE : int {
    TALENT_ULTIMATE = 0,
    TALENT_ATTACK = 1,
    TALENT_PASSIVE_1 = 2,
    TALENT_PASSIVE_2 = 3,
    TALENT_PASSIVE_3 = 4,
};

/// One skill to choose.
struct TalentSkillData {
    int typeId = 0;  ///< its slot, as the server and SKILL_LEAD.d number it
    int skillId = 0;
    std::string name;
    int resId = 0;
    std::string capTxt;
    int openLevel = 0;
    int skl_cd = 0;
    int ini_cd = 0;
    int sp = 0;
    int index = 0;      ///< among those of its slot
    bool isNew = true;  ///< will be marked, once, when the protagonist reaches its level
};

class TalentModel : public Singleton<TalentModel>, public Observable {
public:
    /// The first use reads the protagonist's sex: the hero list must have come.
    virtual ~TalentModel() = default;

    /// Skills that open above this level are new when they open.
    void setRecordMainHeroLv(int level);
    int getRecordMainHeroLv() const { return mRecordLevel; }
    void setSkillNewOpenState(int index);

    int getSkillTypeId(TALENT_SKILL_TYPE type) const;
    std::vector<TalentSkillData>* getSkillData() { return &mSkills; }

private:
    friend class Singleton<TalentModel>;
    TalentModel();
    void parseTalentData(TALENT_SKILL_TYPE type);

    int mSexTyp = 0;
    int mRecordLevel = 1;
    std::vector<TalentSkillData> mSkills;
};
