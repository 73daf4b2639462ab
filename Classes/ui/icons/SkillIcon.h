/// The framed icon of a skill, drawn around its position; it can show its tooltip while it is pressed.
#pragma once

#include "engine/ui/Widget.h"

class SkillIcon : public engine::Node {
public:
    /// Null for a skill without a row in "SKILL.d".
    static SkillIcon* create(int skillId) { return engine::create<SkillIcon>(skillId); }
    bool init(int skillId);

    /// Switching them on also makes the icon touchable.
    void setShowTips(bool show);
    void setBtnEnable(bool enabled) { mFrame->setTouchEnabled(enabled); }

private:
    using Node::init;
    void onBtnClicked(engine::TouchEventType type);

    engine::Widget* mFrame = nullptr;
    int mSkillId = -1;
    bool mShowTips = false;
};
