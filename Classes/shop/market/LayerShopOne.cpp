#include "shop/market/LayerShopOne.h"

#include "Utils/TimeUtils.h"
#include "core/MainModel.h"
#include "shop/goods/GoodsGrid.h"
#include "shop/goods/PriceTag.h"
#include "shop/market/ShopController.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomTips.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/CommonBuyModel.h"

using namespace engine;

namespace {

const std::string kPictures = "Image/UIShopexc/Img/";

struct Look {
    std::string moneyName;
    std::string moneyIcon;  ///< "": the layout's
    std::string refreshButton;
};

Look getLook(SHOP_TYPE kind) {
    // clang-format off
    switch (kind) {
    case SHOP_CUILIAN: return {"淬练碎片", "", ""};
    case SHOP_ZAHUO:   return {"金币", "", "btn_shuaxin2"};
    case SHOP_PVP:     return {"荣誉", kPictures + "img_icon_rongyu.png", "btn_shuaxin_rongyu"};
    case SHOP_TRAIL:   return {"积分", kPictures + "img_shilianjifen_icon.png", "btn_shuaxin_jifen"};
    case SHOP_GROUP:   return {"声望", kPictures + "img_shengwaihuobi.png", "btn_shuaxin_shengwang"};
    default:           return {};
    }
    // clang-format on
}

GoodsOffer toOffer(const tagShopItemParam& item) {
    const bool large =
        item.shopType == SHOP_ZAHUO && (item.costTyp == COST_GOLD || item.costTyp == COST_COIN);
    return {.item = {item.id, item.amount},
            .name = item.name,
            .pos = item.pos,
            .price = item.price,
            .costTyp = item.costTyp,
            .canBuy = item.canBuy,
            .shopMoneyIcon = getLook(item.shopType).moneyIcon,
            .iconScale = large ? 1.2f : 1};
}

void tellOfPurchase() {
    ShopModel* shop = ShopModel::getInstance();
    if (shop->getChouSuccessful()) CustomTips::show("道具购买成功!");
    shop->setChouSuccessful(false);
}

}  // namespace

bool LayerShopOne::init(SHOP_TYPE kind, Widget* shopPanel) {
    if (!Layer::init() || (kind != SHOP_CUILIAN && !shopPanel)) return false;
    mKind = kind;
    mPanel = shopPanel;
    ShopModel::getInstance()->setShopType(kind);
    ShopModel::getInstance()->addObserver(this);
    if (kind == SHOP_CUILIAN) {
        initUICuiLian();
        ShopController::getInstance()->uadataCuiLianShopInfo();
    } else {
        initUINoCuilian();
        askServer(this, [kind] { ShopController::getInstance()->handleShopInfo(kind); });
    }
    return true;
}

void LayerShopOne::initUINoCuilian() {
    Widget* panel = mPanel.get();
    const Look look = getLook(mKind);
    mGrid = GoodsGrid::addTo(this, panel->need<ScrollView>("ScrollView_Content"), panel->need("Img_di3"),
                             [this](int index) { onItemClicked(index); });

    const bool forGold = mKind == SHOP_ZAHUO;  // which the resource bar shows already
    setShown(panel, "Img_di2", !forGold);
    for (const char* icon : {"Img_di2/Img_Score", "Img_Cost"})
        setPicture(panel, icon, forGold ? kGoldIcon : look.moneyIcon);
    for (const char* label : {"Img_di2/Lab_Score", "Lab_Cost", "Lab_Count", "Lab_Time"})
        setText(panel, label, "");

    auto* button = panel->need<Button>("Btn_Refresh");
    button->loadTextures(kPictures + look.refreshButton + "_1.png", kPictures + look.refreshButton + "_2.png",
                         "");
    bindButton(button, [this] { refresh(); });
    setDeliberate({button}, [] { return ShopModel::getInstance()->getRefreshCost(); });
}

void LayerShopOne::initUICuiLian() {
    mPanel = loadLayout(this, "Image/UIShopexc2/UIShopexc.ExportJson");
    mGrid = GoodsGrid::addTo(this, mPanel->need<ScrollView>("ScrollView_Content"), nullptr,
                             [this](int index) { onItemClicked(index); });
    bindButtonNextFrame(mPanel->need("Btn_Close"), [this] {
        ShopModel::getInstance()->setShopType(SHOP_BOX);
        close();
    });
    ActionCreator::runCommDlgAction(mPanel->need("Img_Bg"), nullptr);
}

void LayerShopOne::close() {
    ShopModel::getInstance()->removeObserver(this);
    mGrid->show({});
    if (mKind != SHOP_CUILIAN) mPanel->need("Btn_Refresh")->addTouchEventListener(nullptr);
    removeFromParent();
}

void LayerShopOne::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    const ShopModel* shop = ShopModel::getInstance();
    if (mKind == SHOP_CUILIAN) {
        if (event.id == SHOP_EVENT_CUILIAN_ITEMS) showGoods(shop->getCuilianItems());
        if (event.id == SHOP_EVENT_CUILIAN_CHANGED) {
            setText(mPanel.get(), "Img_Bg/Lab_Score", MainModel::getInstance()->getMainParam().quenching);
            tellOfPurchase();
        }
        return;
    }
    switch (event.id) {
        case SHOP_EVENT_PUBLIC_INFO:
            return showPublicInfo();
        case SHOP_EVENT_ALL_ITEMS:
            return showGoods(shop->getShopItems());
        case SHOP_EVENT_ITEM_SOLD:
            if (auto* item = event.data.as<const tagShopItemParam>())
                mGrid->setCanBuy(item->index, item->canBuy);
            return;
        case SHOP_EVENT_COUNT_DOWN:
            if (auto* seconds = event.data.as<const int>())
                setText(mPanel.get(), "Lab_Time", formatTime(*seconds, ':'));
            return;
    }
}

void LayerShopOne::showGoods(const ShopModel::Items& items) {
    std::vector<GoodsOffer> offers;
    for (const tagShopItemParam& item : items)
        offers.push_back(toOffer(item));
    mGrid->show(std::move(offers));
}

void LayerShopOne::showPublicInfo() {
    ShopModel* shop = ShopModel::getInstance();
    setText(mPanel.get(), "Img_di2/Lab_Score", shop->getMoney());
    setText(mPanel.get(), "Lab_Count", shop->getLeftRefreshCount());
    setText(mPanel.get(), "Lab_Cost", shop->getRefreshCost());
    tellOfPurchase();
    if (shop->getFreshSuccessful()) CustomTips::show("刷新成功!");
    shop->setFreshSuccessful(false);
}

void LayerShopOne::refresh() {
    switch (ShopController::getInstance()->handleRefresh()) {
        case ShopController::kRefreshSent:
            return;
        case ShopController::kNoRefreshLeft:
            return CustomTips::show("刷新次数已用完");
        case ShopController::kRefreshTooDear:
            return mKind == SHOP_ZAHUO ? showPopup(CustomGoldTips::create()) : tellShortOfMoney();
    }
}

void LayerShopOne::onItemClicked(int index) {
    switch (ShopController::getInstance()->handleBuy(index)) {
        case ShopModel::kShortOfCoin:
            return Screens::buyMore(COMMON_BUY_COIN);
        case ShopModel::kShortOfGold:
            return showPopup(CustomGoldTips::create());
        case ShopModel::kShortOfMoney:
            return tellShortOfMoney();
    }
}

void LayerShopOne::tellShortOfMoney() const {
    CustomTips::show(getLook(mKind).moneyName + "不足");
}
