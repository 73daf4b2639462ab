/// The row of the heroes' active skills at the bottom of the battle. A finger on one tells what it does;
/// lifted, it launches the skill, which the rules then cast at its side's next turn.
#pragma once

#include <vector>

#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"

class UIManualSkillItem;

class LayerManualSkill : public engine::Layer {
public:
    static LayerManualSkill* create() { return engine::create<LayerManualSkill>(); }
    bool init() override;

    /// Builds the row anew when heroes have joined or changed their skills.
    void initSkill();
    void updateUI();

private:
    struct Slot {
        int cell;
        int skillId;
        bool operator==(const Slot&) const = default;
    };

    static std::vector<Slot> findSlots();
    void onBtnSkill(engine::TouchEventType touch, UIManualSkillItem* item);

    std::vector<Slot> mSlots;
    std::vector<UIManualSkillItem*> mItems;
    engine::Node* mHolder = nullptr;
};
