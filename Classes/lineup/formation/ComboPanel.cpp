/*
 * Draws a planned chain into the fixed places of the line-up screen's panel and sets the button
 * that opens it. The first place shows how the chain is opened, and the others show which state a
 * hero needs and which he leaves. An update may follow another at any time: it removes the
 * portraits of the last chain and sets the visibility of the places anew.
 */
#include "lineup/formation/ComboPanel.h"

#include "Utils/ResourceUtils.h"
#include "lineup/formation/ComboStateIcons.h"
#include "lineup/formation/FormationTypes.h"
#include "ui/Kit.h"
#include "ui/icons/UIToolHeader.h"

using namespace engine;

namespace {

// Enough for a field of five: the opener, then five followers, since he may follow on himself.
constexpr int kPlaces = 6;
// The portrait's name in its place, by which the next update finds and removes it.
constexpr char kMember[] = "member";

void addMember(Widget* place, int resId) {
    UIToolHeader* icon = UIToolHeader::create(ResourceUtils::getSmallIconPath(resId), UIToolHeader::kNoTool);
    icon->setPosition(115, 35);
    icon->setScale(0.5f);
    place->addChild(icon, 0, kMember);
}

// The first place stays visible itself and hides its children instead. They are all shown first,
// and then the mark of the opening that doesn't apply is hidden again.
void showOpener(Widget* place, const tagCombo_Skill_Param& chain) {
    for (Node* child : place->getChildren())
        child->setVisible(!chain.steps.empty());
    if (chain.steps.empty()) return;
    setShown(place, "Img_RushSkill_Manual", chain.openedBy == AbstractSkill::SKILL_ACTIVE);
    setShown(place, "Img_RushSkill_Atk", chain.openedBy == AbstractSkill::SKILL_NORMAL);
    setPicture(place, "Img_RushSkill_1_Dst", getComboStateIconPath(chain.steps[0].second.second));
}

void showFollower(Widget* place, int number, tagCombo_Skill_Param::States states) {
    setPicture(place, format("Img_RushSkill_%d_Pre", number), getComboStateIconPath(states.first));
    setPicture(place, format("Img_RushSkill_%d_Dst", number), getComboStateIconPath(states.second));
    // State 0 leaves nothing for another hero to follow on, so no arrow leads further.
    setShown(place, format("Img_Arrow_%d", number), states.second != 0);
}

}  // namespace

void setComboPanelOpen(Widget* root, bool open) {
    setShown(root, "Btn_Combo", !open);
    setShown(root, "Img_Hero_List_Bg", !open);
    setShown(root, "Btn_Close_Combo", open);
    setShown(root, "Img_Rush_Bg", open);
}

void updateComboPanel(Widget* root, const tagCombo_Skill_Param& chain) {
    Widget* panel = root->need("Img_Rush_Bg");
    const int members = std::min(static_cast<int>(chain.steps.size()), kPlaces);
    for (int i = 0; i < kPlaces; ++i) {
        Widget* place = panel->need(format("Img_Rush_%d", i + 1));
        if (Node* former = place->getChildByName(kMember)) former->removeFromParent();
        if (i == 0) {
            showOpener(place, chain);
        } else {
            place->setVisible(i < members);
            setShown(panel, format("Img_Rush_%d_X", i + 1), i >= members);
            if (i < members) showFollower(place, i + 1, chain.steps[i].second);
        }
        // Needs an entry in resIds for every step that is shown.
        if (i < members) addMember(place, chain.resIds[i]);
    }
    // An opener whom nobody follows doesn't count as a chain.
    setShown(panel, "Img_Rush_Empty", members < 2);

    // The button's picture counts the followers without the opener: three members give
    // "btn_zuidazhuida2_1.png", and both none and one give 0.
    const int rushes = std::max(members - 1, 0);
    root->need<Button>("Btn_Combo")
        ->loadTextures(getFormationIconPath(format("btn_zuidazhuida%d_1.png", rushes)),
                       getFormationIconPath(format("btn_zuidazhuida%d_2.png", rushes)), "");
}
