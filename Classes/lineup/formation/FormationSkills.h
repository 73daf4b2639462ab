/// The five skills of the selected hero on the line-up screen; each tells of itself while it is pressed.
#pragma once

#include <array>
#include <vector>

#include "engine/ui/Picture.h"
#include "lineup/formation/FormationTypes.h"

class FormationSkills {
public:
    explicit FormationSkills(engine::Widget* root);
    FormationSkills(const FormationSkills&) = delete;

    void updateSkillInfo(const std::vector<tagFORMATION_SKILL_PARAM>& skills);
    void removeTip();

private:
    struct Slot {
        engine::Widget* button = nullptr;
        engine::Picture* icon = nullptr;
        int skillId = -1;
    };

    void show(Slot& slot, const tagFORMATION_SKILL_PARAM& skill);
    void showTip(int index);

    engine::Widget* mPanel;
    std::array<Slot, 5> mSlots;
};
