#include "shop/goods/ShopItem.h"

#include "shop/goods/GoodsOffer.h"
#include "shop/goods/PriceTag.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

using namespace engine;

bool ShopItem::init(const GoodsOffer& offer, std::function<void()> onTap) {
    if (!Panel::init()) return false;
    Panel* layout = LayoutReader::need("Image/UIShopexc2/UIShopitem.ExportJson");
    setContentSize(layout->getContentSize());
    addChild(layout);

    setText(this, "Lab_Name", offer.name);
    if (UIToolHeader* icon = putItemIcon(need("Img_Item"), offer.item)) icon->setTipsEnabled(false);
    showPriceTag(this, "Img_Score", "Lab_Score", offer);
    bindButton(need("Btn_Item"), std::move(onTap));
    setCanBuy(offer.canBuy);
    return true;
}

void ShopItem::setCanBuy(bool canBuy) {
    setShown(this, "Img_SellOut", !canBuy);
    setUsable(need("Btn_Item"), canBuy);
}
