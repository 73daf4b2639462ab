/*
 * Shows one row with its four material slots, forecasts what the chosen material would bring, and
 * sends it off to upgrade the row. The slots are filled by the picker, by the automatic choice or
 * by refresh, and fillSlot is where they are written. The forecast is worked out from the slots,
 * so it is redrawn after they change. An upgrade runs from strengthen, which keeps the row's old
 * state in mSent, to onUpgraded, which compares it with the new one and locks strengthen until the
 * effects end.
 */
#include "lineup/tactics/RowUpgradePanel.h"

#include "core/MainModel.h"
#include "engine/scene/Actions.h"
#include "item/backpack/ToolModel.h"
#include "lineup/tactics/LayerAddMat.h"
#include "lineup/tactics/ModelTactics.h"
#include "lineup/tactics/TacticsController.h"
#include "lineup/tactics/TacticsEffects.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/UIToolHeader.h"
#include "ui/kit/Deliberate.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

constexpr int kEmpty = 0;

// Stopping and resetting first keeps a node from collecting several blinks, or from staying half
// faded when its blinking ends.
void setBlinking(Node* node, bool blinks) {
    node->stopAllActions();
    node->setOpacity(255);
    if (blinks) node->runAction(repeatForever(sequence({fadeIn(0.5f), fadeOut(0.5f)})));
}

}  // namespace

RowUpgradePanel::RowUpgradePanel(Node* screen, Widget* panel) : mScreen(screen), mPanel(panel) {
    auto bind = [this](const std::string& name, const std::function<void()>& action) {
        // No button acts before the rows are loaded, which is why the actions can dereference
        // getRow() without a check.
        bindButton(mPanel->need(name), [this, action] {
            if (getRow()) action();
        });
    };
    for (int slot = 0; slot < kMaterialSlots; ++slot) {
        bind(format("Btn_Item%d", slot + 1), [this] { addMaterials(); });
        bind(format("Btn_Close%d", slot + 1), [this, slot] {
            fillSlot(slot, kEmpty);
            showRowNextLevelAttributes();
        });
    }
    bind("Btn_Auto", [this] { fillAutomatically(); });
    bind("Btn_Str", [this] { strengthen(); });
    setDeliberate({mPanel->need("Btn_Str")});
}

const curRowData* RowUpgradePanel::getRow() const {
    return ModelTactics::getInstance()->getCurRowData(mRow);
}

// Closes the gaps but keeps the order and the duplicates: slots of 5, 0, 5 and 8 give 5, 5, 8.
RowMaterials RowUpgradePanel::getSelectedMaterials() const {
    RowMaterials materials(mSlots.begin(), mSlots.end());
    std::erase(materials, kEmpty);
    return materials;
}

// --- what it shows

void RowUpgradePanel::show(eRowType row) {
    mRow = row;
    updateRowView();
}

void RowUpgradePanel::refresh() {
    // Read before updateRowView, which empties the slots.
    const RowMaterials chosen = getSelectedMaterials();
    RowMaterials materials = chosen;
    // Counts in the untouched copy, as `materials` shifts while it is being erased from. An item
    // chosen more often than it is held goes altogether: of three chosen with two left, none
    // stays; two chosen with two left both stay.
    std::erase_if(materials, [&chosen](int id) {
        return std::ranges::count(chosen, id) > ToolModel::getInstance()->searchNumByTemplateId(id);
    });
    updateRowView();
    if (getRow()) updateSelExpPropView(materials);
}

void RowUpgradePanel::updateRowView() {
    const curRowData* row = getRow();
    if (!row) return;
    const bool atTop = row->level >= kTopRowLevel;
    setPicture(mPanel, "Img_Position", format("Image/UiZhenFa/icon/img_pai%d.png", row->rowNo));
    setText(mPanel, "Lab_Level", format("%d级", row->level));
    setText(mPanel, "Lab_Exp", atTop ? "最高级" : format("%d/%d", row->exp, row->needExp));
    // A row at the top has nothing left to fill, so its bar is drawn full as 1 of 1.
    setBar(mPanel, "ProgressBar", atTop ? 1 : row->exp, atTop ? 1 : row->needExp);
    updateSelExpPropView({});
}

// Fills the slots from the left and empties the rest; anything beyond the fourth is ignored. The
// forecast is drawn once, after the last slot.
void RowUpgradePanel::updateSelExpPropView(const RowMaterials& materials) {
    for (int slot = 0; slot < kMaterialSlots; ++slot)
        fillSlot(slot, slot < std::ssize(materials) ? materials[slot] : kEmpty);
    showRowNextLevelAttributes();
}

void RowUpgradePanel::fillSlot(int slot, int itemId) {
    UIToolHeader* icon = itemId == kEmpty ? nullptr : UIToolHeader::create(itemId);
    // An item without an icon counts as none, so what is sent agrees with what is seen. A filled
    // slot cannot be tapped, only cleared with its close button. The caller has to redraw the
    // forecast.
    mSlots[slot] = icon ? itemId : kEmpty;
    Widget* button = mPanel->need(format("Btn_Item%d", slot + 1));
    putInto(button, icon);
    button->setEnabled(!icon);
    setShown(mPanel, format("Btn_Close%d", slot + 1), icon);
}

// The row must be loaded. At the top level the added experience counts as 0, and the gain labels
// say so instead of showing numbers. Below it, gains and arrows appear only if the material is
// enough for at least one level.
void RowUpgradePanel::showRowNextLevelAttributes() {
    const curRowData& row = *getRow();
    const bool atTop = row.level >= kTopRowLevel;
    const RowMaterials materials = getSelectedMaterials();
    const int addedExp = atTop ? 0 : getMaterialExp(materials);
    const RowForecast forecast = forecastRow(row, addedExp);
    const bool rises = forecast.levels > 0;
    // A row that has no level yet gives nothing, whatever its cells hold to begin with.
    const RowValues values = row.level == 0 && materials.empty() ? RowValues{} : getRowValues(row);

    for (size_t i = 0; i < forecast.gains.size(); ++i) {
        setText(mPanel, format("Lab_Value%zu", i + 1), values[i]);
        auto* gain = mPanel->need<Text>(format("Lab_ValueUp%zu", i + 1));
        gain->setString(atTop ? "最高级" : format("+%d", forecast.gains[i]));
        gain->setVisible(atTop || rises);
        setBlinking(gain, rises);
        Widget* arrow = mPanel->need(format("Img_Up%zu", i + 1));
        arrow->setVisible(rises);
        setBlinking(arrow, rises);
    }
    // The preview covers what the row has and what is added: 30 and 50 of 100 fill it to 80. The
    // sum is made in double, so it cannot overflow an int.
    setBar(mPanel, "ProgressBar_preview", addedExp > 0 ? static_cast<double>(row.exp) + addedExp : 0,
           row.needExp);
    setBlinking(mPanel->need("ProgressBar_preview"), addedExp > 0);
    setText(mPanel, "Lab_Coin", getMaterialPrice(materials));
}

// --- what the player does

void RowUpgradePanel::addMaterials() {
    // With no material to pick from, the player is shown where to get the first kind instead of an
    // empty popup.
    if (getOwnedRowMaterials().empty()) {
        const auto& kinds = ModelTactics::getInstance()->getRowUpMaterials();
        if (!kinds.empty()) Screens::showItemSource(mScreen, kinds.front().id);
        return;
    }
    auto* picker = LayerAddMat::create(getSelectedMaterials(), *getRow(), [this](RowMaterials picked) {
        // Sorted by id, so that equal items lie side by side in the slots.
        std::ranges::sort(picked);
        updateSelExpPropView(picked);
    });
    if (picker) mScreen->addChild(picker);
}

void RowUpgradePanel::fillAutomatically() {
    const RowMaterials materials = pickRowMaterials();
    if (materials.empty()) CustomTips::show("无可添加的材料");
    // Replaces the former choice, and with nothing to pick it empties the slots.
    updateSelExpPropView(materials);
    for (int slot = 0; slot < kMaterialSlots; ++slot)
        for (Node* icon : mPanel->need(format("Btn_Item%d", slot + 1))->getChildren()) {
            icon->setOpacity(0);
            icon->runAction(fadeIn(0.5f));
        }
}

// While the last effect plays, a click does nothing. After that the first obstacle answers: no
// material, then a full row, marked by a needExp of -1, then too few coins, which opens the
// purchase.
void RowUpgradePanel::strengthen() {
    if (!mRowUpReady) return;
    const RowMaterials materials = getSelectedMaterials();
    if (materials.empty()) return CustomTips::show("尚未添加升级材料");
    if (getRow()->needExp == -1) return CustomTips::show("当前排已满级");
    if (MainModel::getInstance()->getMainParam().coin < getMaterialPrice(materials))
        return Screens::buyMore(COMMON_BUY_COIN);
    // A copy, because the model will have overwritten the row by the time onUpgraded needs the old
    // values.
    mSent = *getRow();
    TacticsController::getInstance()->sendUpgradeRowMsg(countRowMaterials(materials), mRow);
}

void RowUpgradePanel::onUpgraded() {
    updateRowView();
    if (!mSent) return;  // another tactics screen has fed it
    const curRowData before = *std::exchange(mSent, std::nullopt);
    // Looks up the row that was fed, not the one on view, since the player may have changed tabs:
    // rowNo 2 is index 1, the middle row.
    const curRowData after =
        *ModelTactics::getInstance()->getCurRowData(static_cast<eRowType>(before.rowNo - 1));
    // Stays false through both effects, the bar's and then the row's; the end of the second one
    // sets it again.
    mRowUpReady = false;
    playRowProgressBarAni(mPanel->need("ProgressBar"), [this, before, after] {
        playUpgradeRowAni(mPanel, before, after, [this] { mRowUpReady = true; });
    });
}
