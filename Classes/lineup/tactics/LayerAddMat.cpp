#include "lineup/tactics/LayerAddMat.h"

#include "engine/ui/CheckBox.h"
#include "guide/GuideManager.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

namespace {

constexpr int kGuide = 10052;

}  // namespace

bool LayerAddMat::init(const RowMaterials& selection, const curRowData& row, OnClosed onClosed) {
    if (!initPopup("Image/UiZhenFa/UiSelectProp.ExportJson", "Img_di")) return false;
    mOwned = getOwnedRowMaterials();
    initSeledProp(selection);

    const bool atTop = row.needExp == -1;
    mRowExp = atTop ? 0 : row.exp;
    setText(getRoot(), "Lab_nextExp", atTop ? "已是最高级" : std::to_string(row.needExp));
    showExp();

    size_t slots = 0;
    for (const rowUpMaterial& material : mOwned)
        slots += material.amount;
    auto* list = LazyList::createIn(getRoot()->need("Pnl_tbView"), {{355, 142}, 2},
                                    takePattern(getRoot(), "Btn_temp_prop"),
                                    [this](Widget* button, int slot) { setCellContent(button, slot); });
    list->setCount(slots);
    CustomScrollBar::addTo(list, getRoot()->need("Img_scrollBg"));

    auto close = [this, onClosed = std::move(onClosed)] {
        onClosed(getSelection());
        dispose();
    };
    bindButtons(getRoot(), {{"Btn_Close", close}, {"Btn_Sure", close}});
    return true;
}

void LayerAddMat::onEnter() {
    GuideManager::getInstance()->startGuideNextFrame(kGuide);
}

void LayerAddMat::initSeledProp(const RowMaterials& selection) {
    int first = 0;
    for (auto [amount, id] : mOwned) {
        const int picked = std::min(static_cast<int>(std::ranges::count(selection, id)), amount);
        for (int i = 0; i < picked; ++i)
            mTicked.insert(first + i);
        first += amount;
    }
}

int LayerAddMat::getMaterialAt(int slot) const {
    for (auto [amount, id] : mOwned)
        if ((slot -= amount) < 0) return id;
    return -1;
}

RowMaterials LayerAddMat::getSelection() const {
    RowMaterials selection;
    for (int slot : mTicked)
        selection.push_back(getMaterialAt(slot));
    return selection;
}

void LayerAddMat::setCellContent(Widget* button, int slot) {
    const int id = getMaterialAt(slot);
    button->setName(slot % 2 ? "RIGHT_BTN" : "LEFT_BTN");
    setText(button, "Lab_name", getItemName(id));
    setText(button, "Lab_exp", format("经验：%d", getMaterialExp({id})));
    putIcon(button->need("Pnl_icon"), UIToolHeader::create(id));
    button->need<CheckBox>("CheckBox")->setSelected(mTicked.contains(slot));
    bindButton(button, [this, button, slot] { onBtnSelExpProp(button, slot); });
}

void LayerAddMat::onBtnSelExpProp(Widget* button, int slot) {
    if (!mTicked.erase(slot)) {
        if (mTicked.size() >= kMaterialSlots) return CustomTips::show("道具不能超过4个");
        mTicked.insert(slot);
    }
    button->need<CheckBox>("CheckBox")->setSelected(mTicked.contains(slot));
    showExp();
}

void LayerAddMat::showExp() {
    setText(getRoot(), "Lab_getExp", int64_t{mRowExp} + getMaterialExp(getSelection()));
}
