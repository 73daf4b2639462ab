/// The window of an exchange shop. It is unseen until the goods have come.
#pragma once

#include <optional>

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"
#include "shop/exchange/ShopType.h"
#include "shop/exchange/ShopexcController.h"

class GoodsGrid;

class LayerShopexc : public engine::Layer, public Observer {
public:
    static LayerShopexc* create(ShopType kind) { return engine::create<LayerShopexc>(kind); }
    bool init(ShopType kind);

    /// Removes it. Its controller and the model end at once, whoever still holds the window.
    void close();
    void updateSelf(void* param) override;

private:
    using Layer::init;

    void showGoods();
    void showPublicInfo();
    void showRefreshPrice();
    void refresh();
    void onItemClicked(int index);

    std::optional<ShopexcController> mController;
    ShopType mKind = EXCHANGE_PVP;
    engine::Widget* mRoot = nullptr;
    GoodsGrid* mGrid = nullptr;
};
