#include "shop/limited/LimitShopChouLayer.h"

#include "shop/goods/BoxResultView.h"
#include "ui/Kit.h"

bool LimitShopChouLayer::init() {
    if (!Layer::init()) return false;
    mPanel = initPanel(kHallBackdrop, "Pnl_Box", "Btn_Once", "Btn_Tenth");
    updateUI();
    mBusy = false;  // the first results don't hold the buttons
    return true;
}

void LimitShopChouLayer::updateUI() {
    const LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    setShown(mPanel, "Btn_Once/Img_Free", model->isCanBuyFree());
    setShown(mPanel, "Btn_Once/Img_Gold", !model->isCanBuyFree());
    setShown(mPanel, "Btn_Once/Lab_GoldCost", !model->isCanBuyFree());
    setText(mPanel, "Btn_Once/Lab_GoldCost", model->getCost(CHOU_KA_ONE));
    setText(mPanel, "Btn_Tenth/Lab_GoldCost", model->getCost(CHOU_KA_TEN));

    ItemCounts items;
    for (const tag_New_Card_INFO& result : model->getBuyItemParam())
        items.push_back({result.id, result.amount});
    mBusy = true;
    const auto show = items.size() == 1 ? BoxResultView::updateOneChou : BoxResultView::updateTenChou;
    show(mPanel, items, [this] { mBusy = false; });
}
