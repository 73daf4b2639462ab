#include "shop/limited/LimitResultLayer.h"

#include "shop/limited/LimitTimeHeroController.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/controls/LayerCommHeadInfo.h"

engine::Widget* LimitResultLayer::initPanel(const char* backdrop, const char* panel, const char* oneButton,
                                            const char* tenButton) {
    engine::Widget* shown = loadLayout(this, "Image/UIxssj/UIxssj_point.ExportJson", backdrop)->need(panel);
    shown->setVisible(true);
    for (auto [name, kind] : {std::pair{oneButton, CHOU_KA_ONE}, {tenButton, CHOU_KA_TEN}}) {
        bindButton(shown->need(name), [this, kind = kind] { drawAgain(kind); });
        // What came is seen before the next is paid.
        setDeliberate({shown->need(name)}, [this, kind = kind] {
            return Offer(isBusy() ? -1 : LimitTimeHeroModel::getInstance()->getPrice(kind), 1 + kind);
        });
    }
    LayerCommHeadInfo::addTo(this, HEAD_INFO_LIMIT_TIME_HERO,
                             [this] { scheduleOnce("close", [this](float) { close(); }); });
    LimitTimeHeroModel::getInstance()->setIsAddBuyLayer(true);
    LimitTimeHeroModel::getInstance()->addObserver(this);
    return shown;
}

LimitResultLayer::~LimitResultLayer() {
    // Not only the back button ends a panel: so does the end of the event.
    if (LimitTimeHeroModel::exists()) LimitTimeHeroModel::getInstance()->setIsAddBuyLayer(false);
}

void LimitResultLayer::updateSelf(void* param) {
    if (eventOf(param).id != LimitTimeHeroModel::kDrawn) return;
    const size_t count = LimitTimeHeroModel::getInstance()->getBuyItemParam().size();
    if (count == 1 || count == 10) updateUI();
}

void LimitResultLayer::drawAgain(ChouKaType kind) {
    const LimitTimeHeroModel* model = LimitTimeHeroModel::getInstance();
    if (isBusy() || !model->isOpen()) return;
    if (!model->canPay(kind)) return showPopup(CustomGoldTips::create());
    LimitTimeHeroController::sendTakeCardMsg(kind);
}

void LimitResultLayer::close() {
    LimitTimeHeroController::sendGetMainInfoMsg();
    removeFromParent();
}
