#include "shop/limited/LimitTakeCardLayer.h"

#include "shop/draw/CardReveal.h"
#include "ui/Kit.h"

bool LimitTakeCardLayer::init() {
    if (!Layer::init()) return false;
    mPanel = initPanel("Image/Bg/img_shangcheng.jpg", "Pnl_Card", "btn_kaiyici", "btn_kaishici");
    mReveal = CardReveal::addTo(this, mPanel);
    updateUI();
    return true;
}

void LimitTakeCardLayer::updateUI() {
    const LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    setShown(mPanel, "imgNowFree", model->isCanBuyFree());
    setShown(mPanel, "img_jinbi1", !model->isCanBuyFree());
    setText(mPanel, "jinbiyici", model->getCost(CHOU_KA_ONE));
    setText(mPanel, "jinbishici", model->getCost(CHOU_KA_TEN));
    mReveal->play(model->getBuyItemParam());
}

bool LimitTakeCardLayer::isBusy() const {
    return mReveal->isBusy();
}
