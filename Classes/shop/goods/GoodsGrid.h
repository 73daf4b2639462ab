/// A shop's goods in four columns, each bought through a confirmation. An unseen child of the shop's layer.
///
///     mGrid = GoodsGrid::addTo(this, view, barHolder, [this](int index) { onItemClicked(index); });
///     mGrid->show(offers);
#pragma once

#include <functional>
#include <vector>

#include "engine/ui/ScrollView.h"
#include "shop/goods/GoodsOffer.h"
#include "ui/controls/CustomScrollBar.h"

class GoodsGrid : public engine::Node {
public:
    /// `onBuy` hears of a confirmed purchase only while the entry at that index is still the one that the
    /// player was shown. The scroll bar replaces what `barHolder` holds; without one it stands beside the view.
    static GoodsGrid* addTo(Node* owner, engine::ScrollView* view, Node* barHolder,
                            std::function<void(int index)> onBuy);

    /// Replaces the goods, from the top. With none, nothing is left in the view that leads here.
    void show(std::vector<GoodsOffer> offers);
    void setCanBuy(int index, bool canBuy);

private:
    void confirm(int index);

    engine::Own<engine::ScrollView> mView;
    engine::Own<CustomScrollBar> mBar;
    std::vector<GoodsOffer> mOffers;
    std::function<void(int)> mOnBuy;
};
