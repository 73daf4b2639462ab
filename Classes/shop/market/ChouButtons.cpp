#include "shop/market/ChouButtons.h"

#include "shop/market/ShopController.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomGoldTips.h"

namespace {

Offer getOffer(CHOU_TYPE kind) {
    const ShopModel* shop = ShopModel::getInstance();
    const ShopModel::ChouPayment payment = shop->getChouPayment(kind);
    const bool costsGold = payment == ShopModel::ChouPayment::Gold;
    return {costsGold ? shop->getChouPrice(kind) : 0, static_cast<int>(payment)};
}

}  // namespace

void ChouButtons::bind(engine::Widget* root) {
    for (auto [name, kind] : {std::pair{"Btn_Once", CHOU_ONE}, {"Btn_Tenth", CHOU_TEN}}) {
        engine::Widget* button = root->need(name);
        bindButton(button, [kind = kind] { draw(kind); });
        setDeliberate({button}, [=, kind = kind] {
            Offer offer = getOffer(kind);
            if (!button->isTouchEnabled()) offer.price = -1;  // what came is seen first
            return offer;
        });
    }
}

void ChouButtons::showFace(engine::Widget* face, CHOU_TYPE kind) {
    using enum ShopModel::ChouPayment;
    const ShopModel* shop = ShopModel::getInstance();
    const ShopModel::ChouPayment payment = shop->getChouPayment(kind);
    if (kind == CHOU_ONE) setShown(face, "Img_Free", payment == Free);
    for (const char* name : {"Img_Key", "Lab_KeyCost"})
        setShown(face, name, payment == Tickets);
    for (const char* name : {"Img_Gold", "Lab_GoldCost"})
        setShown(face, name, payment == Gold);
    setText(face, "Lab_KeyCost", format("%d/%d", shop->getFreshCount(), ShopModel::getChouTimes(kind)));
    setText(face, "Lab_GoldCost", shop->getChouPrice(kind));
}

void ChouButtons::draw(CHOU_TYPE kind) {
    if (!ShopModel::getInstance()->canPayChou(kind)) return showPopup(CustomGoldTips::create());
    ShopController::getInstance()->handleChouOneOrTen(kind);
}
