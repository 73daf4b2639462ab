/// The market's window: the box on its first tab, and a shop on each of the other four.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "shop/market/LayerShopOne.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

class ShopLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    /// `pushed`: back leads to the scene below, not to the city.
    static ShopLayer* create(SHOP_TYPE kind, bool pushed) { return engine::create<ShopLayer>(kind, pushed); }
    bool init(SHOP_TYPE kind, bool pushed);

    void onEnter() override;
    void updateSelf(void* param) override;
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    using Layer::init;

    void initUi(bool pushed);
    void initChest();
    void setShopTabsTouchable(bool touchable);
    void updateBaoJiaFace();
    void updateFirstShopUI();
    void showShards();
    void onBoxState();
    void onChouResult(CHOU_TYPE kind);
    /// Opens the kind anew, also when it is open.
    void setWhichShopClieck(SHOP_TYPE kind);
    void openTab(SHOP_TYPE kind);
    void openCuilian();

    engine::Widget* mRoot = nullptr;
    engine::Widget* mBox = nullptr;
    TabRow mTabs;
    engine::Weak<LayerShopOne> mGoods;
    engine::Weak<LayerShopOne> mCuilian;
};
