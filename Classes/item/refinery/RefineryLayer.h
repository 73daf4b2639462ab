/// The refinery: a furnace with six slots, the list that fills them, and the buttons of the two pill shops.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "item/refinery/Furnace.h"
#include "item/refinery/RefineryController.h"
#include "shop/exchange/ShopType.h"
#include "ui/kit/AccountView.h"
#include "ui/kit/TabRow.h"

class LazyList;

class RefineryLayer : public engine::Layer, public Observer, public HasPlaces {
public:
    static RefineryLayer* create(bool isPush) { return engine::create<RefineryLayer>(isPush); }
    bool init(bool isPush);
    void updateSelf(void* param) override;
    /// The furnace, and the shop that is open.
    std::vector<int> getPlace() const override;
    void goTo(const std::vector<int>& place) override;

private:
    using Layer::init;

    void switchState(FURNACE_TYPE type);
    /// Empties the furnace, and lists what the backpack holds now.
    void resetLuMateril();
    void fillEntry(engine::Widget* cell, int entry);
    void showEntryCount(int entry);
    void showSlot(int slot);
    void showDanCount();

    /// False when a held press should end.
    bool setLuMateril(int entry);
    void takeBack(int slot);
    void melt();
    void showMelting();
    void openShop(ShopType kind);

    Furnace mFurnace;
    FURNACE_TYPE mType = FURNACE_BAGUA;
    TabRow mTabs;
    engine::Widget* mRoot = nullptr;
    LazyList* mList = nullptr;
    bool mIsMelting = false;  ///< the slots still show what is gone, and nothing can be put in or taken out
};
