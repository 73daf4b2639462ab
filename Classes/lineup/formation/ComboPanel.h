/// The panel of the line-up screen that shows the longest chain, hero by hero, and the button that opens it.
#pragma once

namespace engine {
class Widget;
}
struct tagCombo_Skill_Param;

/// It takes the place of the hero list.
void setComboPanelOpen(engine::Widget* root, bool open);
void updateComboPanel(engine::Widget* root, const tagCombo_Skill_Param& chain);
