/// One place of the skill bar: a hero's active skill with its cost and cooldown, or an empty slot.
#pragma once

#include "engine/scene/Node.h"

namespace engine {
class Armature;
class Widget;
}  // namespace engine

class UIManualSkillItem : public engine::Node {
public:
    static constexpr int kEmpty = -1;

    /// For the hero in that cell, who must have an active skill.
    static UIManualSkillItem* create(int cell) { return engine::create<UIManualSkillItem>(cell); }
    bool init(int cell);

    int getSkillId() const { return mSkillId; }
    engine::Widget* getButton() const;

    void updateUI();
    void setSkillIconGray(bool gray);
    /// Until the next `updateUI`.
    void setSkillEnable(bool enabled) { mEnabled = enabled; }
    /// False when the skill can't be used now.
    bool launch();

private:
    using Node::init;
    engine::Armature* addArmature(const std::string& name, engine::Node* parent, engine::Vec2 place);
    void playCDAni(int from, int to);
    void showLight();

    engine::Widget* mRoot = nullptr;
    engine::Node* mIcon = nullptr;
    engine::Armature* mCooldownDigits = nullptr;
    engine::Armature* mLight = nullptr;
    int mCell = kEmpty;
    int mSkillId = -1;
    int mCooldown = 0;  // as it is shown
    bool mEnabled = false;
};
