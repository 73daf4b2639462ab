#include "shop/limited/LimitShowBoxLayer.h"

#include "shop/limited/LimitTimeHeroModel.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

namespace {

constexpr int kPlaces = 3;

}  // namespace

bool LimitShowBoxLayer::init(int boxIndex) {
    const RewardBox* box = LimitTimeHeroModel::getInstance()->getRewardBoxById(boxIndex);
    if (!box || !initPopup("Image/UIxssj/UIxssj_reward.ExportJson")) return false;
    setName("showBoxLayer");
    setOpacity(0);
    setClickEmptyDispose(true);
    setText(getRoot(), "Label_number", box->point);
    for (int i = 0; i < kPlaces && i < std::ssize(box->items); ++i) {
        putItemIcon(getRoot()->need(format("Panel_reward_%d", i + 1)), box->items[i]);
        setText(getRoot(), format("Label_itemnumber_%d", i + 1), getItemName(box->items[i].id));
    }
    return true;
}
