#include "shop/goods/GoodsGrid.h"

#include "shop/goods/ShopClickLayer.h"
#include "shop/goods/ShopItem.h"
#include "ui/Kit.h"

using namespace engine;

namespace {

constexpr int kColumns = 4;
constexpr float kRowHeight = 215;

std::string getCellName(int index) {
    return format("item_%d", index);
}

}  // namespace

GoodsGrid* GoodsGrid::addTo(Node* owner, ScrollView* view, Node* barHolder, std::function<void(int)> onBuy) {
    auto* grid = engine::create<GoodsGrid>();
    if (barHolder) barHolder->removeAllChildren();
    grid->mView = view;
    grid->mBar = CustomScrollBar::addTo(view, barHolder);
    grid->mOnBuy = std::move(onBuy);
    grid->show({});
    owner->addChild(grid);
    return grid;
}

void GoodsGrid::show(std::vector<GoodsOffer> offers) {
    mOffers = std::move(offers);
    const Size cell{mView->getContentSize().width / kColumns, kRowHeight};
    fillGrid(mView.get(), {cell, kColumns}, mOffers.size(), [this](int index) {
        ShopItem* item = ShopItem::create(mOffers[index], [grid = Weak<GoodsGrid>(this), index] {
            if (grid) grid->confirm(index);
        });
        item->setName(getCellName(index));
        return item;
    });
    mView->stopScrolling();
    mView->jumpToTop();
    mBar->setVisible(mView->getInnerContainerSize().height > mView->getContentSize().height);
}

void GoodsGrid::setCanBuy(int index, bool canBuy) {
    auto* cell = dynamic_cast<ShopItem*>(mView->getInnerContainer()->getChildByName(getCellName(index)));
    if (!cell) return;
    mOffers[index].canBuy = canBuy;
    cell->setCanBuy(canBuy);
}

void GoodsGrid::confirm(int index) {
    if (index >= std::ssize(mOffers)) return;
    // The shop restocks by the clock, also under the open confirmation.
    auto buy = [this, index, shown = mOffers[index]] {
        if (index < std::ssize(mOffers) && mOffers[index] == shown) mOnBuy(index);
    };
    showPopupFor(this, ShopClickLayer::create(mOffers[index], buy), stacking::kConfirmation);
}
