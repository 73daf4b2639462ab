#include "shop/exchange/LayerShopexc.h"
#include "ui/Screens.h"

void Screens::showExchangeShop(engine::Node* parent, ShopType kind) {
    constexpr char kName[] = "LayerShopexc";
    // One whose goods never came is still there, unseen: two would each merge every reply.
    if (auto* unseen = dynamic_cast<LayerShopexc*>(parent->getChildByName(kName))) unseen->close();
    if (LayerShopexc* shop = LayerShopexc::create(kind)) parent->addChild(shop, 0, kName);
}
