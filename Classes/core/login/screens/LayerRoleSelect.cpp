/*
 * Keeps three views of one choice in step: the pages, the check boxes and the buttons. A tap on a
 * box or button goes through turnTo, which marks the hero and scrolls to the page; a page event
 * comes in through onPageRole, which only marks. Page index, widget tag and role number are the
 * same value, so one can be passed on as another.
 */
#include "core/login/screens/LayerRoleSelect.h"

#include "engine/ui/CheckBox.h"
#include "engine/ui/LayoutReader.h"
#include "engine/ui/PageView.h"

using engine::Widget;

namespace {

constexpr int kMale = 0;
constexpr int kFemale = 1;

}  // namespace

bool LayerRoleSelect::init() {
    if (!Layer::init()) return false;
    Widget* root = engine::LayoutReader::need("Image/UIRoleSel/UIRoleSel.ExportJson");
    addChild(root);
    mPages = root->need<engine::PageView>("UIRoleSel_Pgv_Role");
    mPages->setClippingEnabled(false);
    mPages->addPageEventListener([this](engine::PageView* sender, int page) { onPageRole(sender, page); });

    auto bind = [&](Role& role, int tag, const char* box, const char* button) {
        role = {root->need<engine::CheckBox>(box), root->need<Widget>(button)};
        role.box->setTag(tag);
        role.box->addEventListener(
            [this](engine::CheckBox* sender, bool selected) { onSelectRole(sender, selected); });
        // The tag carries the role number, which lets both heroes share the same two handlers.
        role.button->setTag(tag);
        role.button->addTouchEventListener(
            [this](Widget* sender, engine::TouchEventType type) { onBtnRole(sender, type); });
    };
    bind(mMale, kMale, "UIRoleSel_Chk_Male", "UIRoleSel_Btn_Role_Male");
    bind(mFemale, kFemale, "UIRoleSel_Chk_Female", "UIRoleSel_Btn_Role_Female");
    selectRoleMale();
    return true;
}

void LayerRoleSelect::Role::setChosen(bool chosen) const {
    box->setSelected(chosen);
    button->setBright(chosen);
    button->setScale(chosen ? 1.0f : 0.9f);
}

void LayerRoleSelect::selectRole(int role) {
    if (role == kMale) selectRoleMale();
    if (role == kFemale) selectRoleFemale();
}

void LayerRoleSelect::selectRoleMale() {
    mMale.setChosen(true);
    mFemale.setChosen(false);
}

void LayerRoleSelect::selectRoleFemale() {
    mFemale.setChosen(true);
    mMale.setChosen(false);
}

void LayerRoleSelect::turnTo(int role) {
    selectRole(role);
    mPages->scrollToPage(role);
}

void LayerRoleSelect::onPageRole(engine::PageView*, int page) {
    // Marks without scrolling, since the pages have turned already.
    selectRole(page);
}

// Tapping the chosen box clears it, so it is set again here; tapping the other one arrives as
// selected, and turnTo then clears its counterpart.
void LayerRoleSelect::onSelectRole(engine::CheckBox* sender, bool selected) {
    if (selected)
        turnTo(sender->getTag());
    else
        sender->setSelected(true);  // one of them is always chosen
}

void LayerRoleSelect::onBtnRole(engine::Widget* sender, engine::TouchEventType type) {
    // Only the end of a touch counts; a press or a cancelled touch changes nothing.
    if (type == engine::TouchEventType::Ended) turnTo(sender->getTag());
}
