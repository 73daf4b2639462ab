/*
 * Shows the results of a box draw and lets the player draw again on the same screen. It reads the
 * results from ShopModel and observes it: a finished draw runs showResults again, while a new box
 * state only redraws the prices. While the screen is up, the model's first-chou flag is set, so
 * ShopLayer leaves draw events to it.
 */
#include "shop/market/ShopChouLayer.h"

#include "engine/scene/Director.h"
#include "guide/GuideManager.h"
#include "shop/goods/BoxResultView.h"
#include "shop/market/ChouButtons.h"
#include "shop/market/ShopController.h"
#include "ui/Kit.h"
#include "ui/controls/LayerCommHeadInfo.h"

namespace {

constexpr int kResultGuide = 10060;

}  // namespace

bool ShopChouLayer::init(CHOU_TYPE kind) {
    if (!Layer::init()) return false;
    mRoot = loadLayout(this, "Image/UIShopexc2/UIShopBox.ExportJson", kHallBackdrop);
    LayerCommHeadInfo::addTo(this, HEAD_INFO_MARKET, [] {
        // The market below opens the model's shop type once its box state arrives, so this makes
        // it come back on the box.
        ShopModel::getInstance()->setShopType(SHOP_BOX);
        engine::Director::getInstance().popScene();
    });
    ChouButtons::bind(mRoot);
    ShopModel::getInstance()->setFirstChou(true);
    ShopModel::getInstance()->addObserver(this);
    showResults(kind);
    askServerAgain(this, [] { ShopController::getInstance()->handleFirstShopLayerInfo(); });
    return true;
}

ShopChouLayer::~ShopChouLayer() {
    // Not only the back button ends this screen: the guide and a forced logout do too.
    if (ShopModel::exists()) ShopModel::getInstance()->setFirstChou(false);
}

void ShopChouLayer::updateSelf(void* param) {
    const int event = eventOf(param).id;
    if (event == SHOP_EVENT_BOX_STATE) showPrices();
    if (event == SHOP_EVENT_CHOU_ONE) showResults(CHOU_ONE);
    if (event == SHOP_EVENT_CHOU_TEN) showResults(CHOU_TEN);
}

void ShopChouLayer::showPrices() {
    ChouButtons::showFace(mRoot->need("Btn_Once"), CHOU_ONE);
    ChouButtons::showFace(mRoot->need("Btn_Tenth"), CHOU_TEN);
}

void ShopChouLayer::showResults(CHOU_TYPE kind) {
    // The buttons stay locked until BoxResultView calls back, so no new draw starts from them in
    // the meantime.
    setButtonsTouchable(false);
    // The last draw may have used the free one or some tickets, which changes how the next is
    // paid.
    showPrices();
    const ItemCounts& results = ShopModel::getInstance()->getChouResultItems();
    if (kind == CHOU_TEN)
        return BoxResultView::updateTenChou(mRoot, results, [this] { setButtonsTouchable(true); });
    BoxResultView::updateOneChou(mRoot, results, [this] {
        GuideManager::getInstance()->startGuide(kResultGuide);
        setButtonsTouchable(true);
    });
}

void ShopChouLayer::setButtonsTouchable(bool touchable) {
    for (const char* name : {"Btn_Once", "Btn_Tenth", "Panel_38"})
        mRoot->need(name)->setTouchEnabled(touchable);
}
