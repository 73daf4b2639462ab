/// The talent screen: the protagonist's five skill slots with three candidates each, and the words on one.
#pragma once

#include <vector>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "engine/ui/CheckBox.h"
#include "lineup/talent/TalentController.h"
#include "lineup/talent/TalentModel.h"

class SimpleRichText;

class TalentLayer : public engine::Layer, public Observer {
public:
    static TalentLayer* create() { return engine::create<TalentLayer>(); }
    bool init() override;
    void updateSelf(void* param) override;

private:
    struct TalentSkillUI {
        TalentSkillData skill;
        TALENT_SKILL_TYPE slot;
        engine::CheckBox* checkBox;  ///< ticked for the slot's choice
        engine::Widget* selMark;     ///< shown while the left panel tells of it
    };

    void initSkillDesUI();
    void initSkillList(TALENT_SKILL_TYPE slot);
    void addCandidate(engine::CheckBox* box, TALENT_SKILL_TYPE slot, int place);
    void showEnterAni();

    void updateSkill();
    void onSkillSelected(const TalentSkillUI& tapped);
    void showTips(const TalentSkillUI& candidate);

    engine::Widget* mRoot = nullptr;
    SimpleRichText* mDescription = nullptr;
    std::vector<TalentSkillUI> mCandidates;
    int mLevel = 0;
};
