/// The tooltip of a skill: its kind, its name and what it does. It stands on its middle.
#pragma once

#include <string>

#include "engine/scene/Node.h"

namespace engine {
class Widget;
}

class SkillTips : public engine::Node {
public:
    static SkillTips* create() { return engine::create<SkillTips>(); }
    bool init() override;

    /// Mirrored, it points the other way. An unknown skill or kind changes nothing.
    void setSkill(int skillId, bool mirrored);
    void setTipsContent(int kind, const std::string& name, const std::string& description, bool mirrored);

    /// Of the kinds 1 to 5, which are also a hero's five skills in their order; white for any other.
    static engine::Rgb getKindColor(int kind);

private:
    engine::Widget* mRoot = nullptr;
    float mShift = 0;  ///< of the texts from their places in the layout
};
