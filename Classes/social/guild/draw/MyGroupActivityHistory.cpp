#include "social/guild/draw/MyGroupActivityHistory.h"

#include "social/guild/MyGroupModel.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

bool MyGroupActivityHistory::init() {
    if (!initPopup("Image/UIGang/UIGang_DragonList.ExportJson", "Img_di", "Btn_Close")) return false;
    const auto& history = MyGroupModel::getInstance()->getGroupActivityInfo().history;
    auto* view = getRoot()->need<ScrollView>("ScrollView_1");
    const Own<Widget> pattern = takePattern(getRoot(), "Pnl_List");
    fillRows(view, pattern.get(), history.size(), [&](Widget* row, int index) {
        setPicture(row, "Img_Round", format("Image/UIGang/img_%dlun.png", index + 1));
        ItemCounts items;
        for (const NineList& item : history[index])
            items.push_back({item.itemId, item.amount});
        putItemRow(row->need("Pnl_Item"), items, Align::Middle);
    });
    CustomScrollBar::addTo(view);
    setShown(getRoot(), "Lab_Nothing", history.empty());
    return true;
}
