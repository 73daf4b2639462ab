/*
 * Shows a piece as it is beside the same piece one tempering further, and sends tempering and
 * degrading to the controller. showCost loads mParam, and the rest of the page, the check of the
 * materials and the gold for degrading read from it. A result arrives in playCLAnimation, which
 * closes the popup and has the window show the page that is due, either at once or by way of an
 * effect.
 */
#include "item/smithy/window/TemperPage.h"

#include "Utils/SoundUtils.h"
#include "engine/anim/Armature.h"
#include "item/smithy/window/EquipLooks.h"
#include "item/smithy/window/LayerSmithy.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"

using namespace engine;

namespace {

/// The armature has a movement for each count of materials up to this one.
constexpr int kMostAnimated = 2;

}  // namespace

void TemperPage::initUICL(Widget* panel) {
    mPanel = panel;
    bindButtons(panel, {{"Btn_CL", [this] { temper(); }}, {"Btn_CL_Degrade", [this] { askToDegrade(); }}});
    // Each step takes more than the one before.
    setDeliberate({panel->need("Btn_CL")}, [this] { return mParam.temperLevel; });

    // One popup serves every degrading: it is loaded here, then only shown and hidden, with its
    // price written in at each opening.
    mDegradePopup = loadLayout(&mSmithy, "Image/UIEquip/UIDowngrade.ExportJson");
    mDegradePopup->setZOrder(LayerSmithy::kPopupZ);
    mDegradePopup->setVisible(false);
    auto close = [this] { mDegradePopup->setVisible(false); };
    bindButtons(mDegradePopup,
                {{"Btn_Confirm", [this] { degrade(); }}, {"Btn_Cancel", close}, {"But_Close", close}});
    setDeliberate({mDegradePopup->need("Btn_Confirm")});
}

void TemperPage::redraw() {
    // Must come first, as it fills the mParam that everything below reads.
    showCost();
    auto showStep = [this](const char* place, int iconId, int temperLevel, bool fate) {
        auto* icon = createEquipIcon(iconId, mParam.templateId, mParam.quality, mParam.level);
        showTemper(putIcon(mPanel->need(place), icon), temperLevel, fate);
    };
    showStep("tag_CL_Equ_Icon_1", mParam.icon, mParam.temperLevel, mParam.fate);
    showStep("tag_CL_Equ_Icon_2", mParam.newIcon, mParam.newTemperLevel, mParam.newFate);
    showEquipName(mPanel, "Lab_Equ_Name", mParam.name, mParam.quality);
    showEquipName(mPanel, "Lab_Equ_Dst_Name", mParam.newName, mParam.quality);
    showAttribute(mPanel, mParam.attrs, !mParam.isMax);
    showFate();
}

void TemperPage::showCost() {
    SmithyModel::getInstance()->getCLParam(mSmithy.getItemId(), mSmithy.getPart(), mParam = {});
    showMaterials(mPanel->need("Pnl_CL_Cost"), mParam.materials);
    setShown(mPanel, "Pnl_CL_Cost", !mParam.isMax);
    setShown(mPanel, "Btn_CL", !mParam.isMax);
    setShown(mPanel, "img_cl_final", mParam.isMax);
    setUsable(mPanel->need("Btn_CL_Degrade"), mParam.temperLevel >= 1);
}

void TemperPage::showFate() {
    auto showTitle = [title = mPanel->need<Text>("Lab_CL_Title")](const char* words, Rgb color, Rgb outline) {
        title->setString(words);
        title->setTextColor(color);
        title->setOutline(outline, 2);
    };
    // Without fate, a piece that is neither horse nor book is promised better attributes. For the
    // others the temper level decides: from 1 on fate is called active, at 0 it is still to be
    // won.
    if (!mParam.fate && !isHorseOrBook(mSmithy.getPart()))
        showTitle("淬炼可提升属性", {233, 240, 53}, {2, 76, 16});
    else if (mParam.temperLevel >= 1)
        showTitle("已激活天命", {255, 249, 89}, {186, 11, 11});
    else
        showTitle("淬炼可激活天命", {118, 187, 195}, {28, 73, 141});
    setText(mPanel, "Lab_CL_Desc", mParam.fateText);
}

void TemperPage::temper() {
    // One material that is short is enough to stop the request, say 3 held of 5 needed.
    for (auto [templateId, material] : mParam.materials)
        if (material.held < material.needed) return CustomTips::show("材料不足");
    mSmithy.getController().handleCL(mSmithy.getItemId());
}

void TemperPage::askToDegrade() {
    setText(mDegradePopup, "lab_Gold_1", mParam.gold);
    mDegradePopup->setVisible(true);
    ActionCreator::runCommDlgAction(mDegradePopup->need("Img_Bg"), nullptr);
    SoundUtils::playSoundEffect(kPopupSound);
}

// Leaves the popup open: after a refusal he can still cancel, and after a success playCLAnimation
// closes it.
void TemperPage::degrade() {
    if (!mSmithy.getController().handleCLDegrade(mSmithy.getItemId(), mParam.gold))
        CustomTips::show("金币不足");
}

void TemperPage::playCLAnimation(OBS_PARAM_TYPE_SM event) {
    mDegradePopup->setVisible(false);
    // Counted before showCost replaces the icons with those of the next step. Two icons play
    // Ani_CuiLian_XG2; none, or three, have no movement and go straight to the window.
    const int count = static_cast<int>(mPanel->need("Pnl_CL_Cost")->getChildren().size());
    if (event == SM_DEGRADED || count < 1 || count > kMostAnimated) return mSmithy.updateOpPanel();
    // temper checks the counts in mParam, so they are renewed now and not only when the effect
    // ends.
    showCost();  // the next step can be had at once

    // At its end too: an armature that is missing has no frame events.
    Armature* fire = playOver("tag_CL_Equ_Icon_1", "Ani_CuiLianTeXiao_XG", format("Ani_CuiLian_XG%d", count),
                              [this] { mSmithy.updateOpPanel(); });
    fire->onFrameEvent = [this](const std::string& name) {
        if (name == "change") mSmithy.updateOpPanel();
    };
}
