#include "shop/goods/ShopClickLayer.h"

#include "core/MainModel.h"
#include "core/tables/DataManager.h"
#include "item/backpack/ToolModel.h"
#include "shop/goods/GoodsOffer.h"
#include "shop/goods/PriceTag.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"

bool ShopClickLayer::init(const GoodsOffer& offer, std::function<void()> onBuy) {
    if (!initPopup("Image/UIShopexc2/UIBuyConfirm.ExportJson", "Img_di1", "Btn_Close")) return false;
    updataInfo(offer);
    bindButton(getRoot()->need("Btn_Buy"), [this, onBuy = std::move(onBuy)] {
        dispose();
        onBuy();
    });
    setDeliberate({getRoot()->need("Btn_Buy")});
    return true;
}

void ShopClickLayer::updataInfo(const GoodsOffer& offer) {
    engine::Widget* root = getRoot();
    const RowData* row = DataManager::getInstance()->searchToolById(offer.item.id);
    if (UIToolHeader* icon = putItemIcon(root->need("Pnl_Item"), offer.item)) icon->setTipsEnabled(false);
    setText(root, "Lab_ItemName", offer.name);
    setText(root, "Lab_Count",
            MainModel::getInstance()
                ->getCurrency(offer.item.id)
                .value_or(ToolModel::getInstance()->searchNumByTemplateId(offer.item.id)));
    setText(root, "Lab_Tips", row ? row->getStringData("itemInfo") : "");
    showPriceTag(root, "Img_CosIcon", "Lab_Cost", offer);
}
