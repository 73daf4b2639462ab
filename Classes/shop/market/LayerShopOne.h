/// One shop of the market. A tab's shop is unseen itself and drives the window's goods panel; the quench
/// exchange brings a panel of its own that covers the window.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"
#include "shop/market/ShopModel.h"

class GoodsGrid;

class LayerShopOne : public engine::Layer, public Observer {
public:
    /// Opens the kind in the model, and asks for its goods. The quench exchange needs no panel.
    static LayerShopOne* create(SHOP_TYPE kind, engine::Widget* shopPanel = nullptr) {
        return engine::create<LayerShopOne>(kind, shopPanel);
    }
    bool init(SHOP_TYPE kind, engine::Widget* shopPanel);

    /// Removes it, and leaves nothing of it in the panel.
    void close();
    void updateSelf(void* param) override;

private:
    using Layer::init;

    void initUINoCuilian();
    void initUICuiLian();
    void showGoods(const ShopModel::Items& items);
    void showPublicInfo();
    void refresh();
    void onItemClicked(int index);
    void tellShortOfMoney() const;

    SHOP_TYPE mKind = SHOP_ZAHUO;
    engine::Own<engine::Widget> mPanel;
    GoodsGrid* mGrid = nullptr;
};
