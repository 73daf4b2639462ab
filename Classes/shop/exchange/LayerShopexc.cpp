#include "shop/exchange/LayerShopexc.h"

#include "Utils/SoundUtils.h"
#include "Utils/TimeUtils.h"
#include "shop/exchange/ShopexcModel.h"
#include "shop/goods/GoodsGrid.h"
#include "shop/goods/PriceTag.h"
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
    std::string title;
    std::string moneyIcon;
    std::string moneyName;
    std::string refreshButton;
};

Look getLook(ShopType kind) {
    const char* forPills = ShopAttr::countRefreshTokens() > 0 ? "btn_shuaxin1" : "btn_shuaxin2";
    // clang-format off
    switch (kind) {
    case EXCHANGE_PVP:         return {"img_rongyushangdian.png", "img_icon_rongyu.png", "荣誉", "btn_shuaxin_rongyu"};
    case EXCHANGE_TRAIL:       return {"img_shilianshangdian.png", "img_shilianjifen_icon.png", "积分", "btn_shuaxin_jifen"};
    case EXCHANGE_GUILD:       return {"img_shengwangshangdian.png", "img_shengwaihuobi.png", "声望", "btn_shuaxin_shengwang"};
    case EXCHANGE_HUNTIANDAN:  return {"img_baguashangdian.png", "img_huntiandan1.png", "浑天丹", forPills};
    case EXCHANGE_JIUZHUANDAN: return {"img_jiugongshangdian.png", "img_jiuzhuandan1.png", "九转丹", forPills};
    }
    // clang-format on
    return {};
}

ShopexcModel* shop() {
    return ShopexcModel::getInstance();
}

}  // namespace

bool LayerShopexc::init(ShopType kind) {
    if (!Layer::init()) return false;
    mKind = kind;
    mController.emplace();
    shop()->setShopType(kind);
    shop()->addObserver(this);

    mRoot = loadLayout(this, "Image/UIShopexc/UIShopexc.ExportJson");
    mRoot->setVisible(false);
    setPicture(mRoot, "Img_Title", kPictures + getLook(kind).title);
    setPicture(mRoot, "Pnl_Shop/Img_Bg/Img_Score", kPictures + getLook(kind).moneyIcon);
    setShown(mRoot, "Img_di3", shop()->isRefineryShop());
    mGrid = GoodsGrid::addTo(this, mRoot->need<ScrollView>("ScrollView_Content"), nullptr,
                             [this](int index) { onItemClicked(index); });
    bindButtonNextFrame(mRoot->need("Btn_Close"), [this] { close(); });
    bindButton(mRoot->need("Btn_Refresh"), [this] { refresh(); });
    setDeliberate({mRoot->need("Btn_Refresh")}, [] { return shop()->getRefreshCost(); });

    askServer(this, [this] { mController->handleShopInfo(); });
    return true;
}

void LayerShopexc::close() {
    mController.reset();
    removeFromParent();
}

void LayerShopexc::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    switch (event.id) {
        case SHOPEXC_EVENT_PUBLIC_INFO:
            return showPublicInfo();
        case SHOPEXC_EVENT_ALL_ITEMS:
            return showGoods();
        case SHOPEXC_EVENT_ITEM_SOLD:
            if (auto* item = event.data.as<const tagShopexcItemParam>())
                mGrid->setCanBuy(item->index, item->canBuy);
            return;
        case SHOPEXC_EVENT_COUNT_DOWN:
            if (auto* seconds = event.data.as<const int>())
                setText(mRoot, "Lab_Time", formatTime(*seconds, ':'));
            return;
        default:
            return showRefreshPrice();  // what was bought may be a token
    }
}

void LayerShopexc::showGoods() {
    const std::string moneyIcon = kPictures + getLook(mKind).moneyIcon;
    std::vector<GoodsOffer> offers;
    for (const tagShopexcItemParam& item : shop()->getShopItems())
        offers.push_back(
            {{item.id, item.amount}, item.name, item.pos, item.price, item.costTyp, item.canBuy, moneyIcon});
    mGrid->show(std::move(offers));
}

void LayerShopexc::showPublicInfo() {
    setText(mRoot, "Pnl_Shop/Img_Bg/Lab_Score", shop()->getMoney());
    setText(mRoot, "Lab_Count", shop()->getLeftRefreshCount());
    showRefreshPrice();
    if (shop()->getChouSuccessful()) CustomTips::show("道具购买成功!");
    shop()->setChouSuccessful(false);

    if (mRoot->isVisible()) return;
    SoundUtils::playSoundEffect(kPopupSound);
    mRoot->setVisible(true);
    ActionCreator::runCommDlgAction(mRoot->need("Img_Bg"), nullptr);
}

void LayerShopexc::showRefreshPrice() {
    const Look look = getLook(mKind);
    const int tokens = ShopAttr::countRefreshTokens();
    const std::string button = kPictures + look.refreshButton;
    mRoot->need<Button>("Btn_Refresh")->loadTextures(button + "_1.png", button + "_2.png", "");
    setText(mRoot, "Lab_Cost", shop()->getRefreshCost());
    setText(mRoot, "Lab_Amount", tokens);
    if (shop()->isRefineryShop())
        setPicture(mRoot, "Img_Cost", tokens > 0 ? kPictures + "img_token.png" : kGoldIcon);
    else
        setPicture(mRoot, "Img_Cost", kPictures + look.moneyIcon);
}

void LayerShopexc::refresh() {
    switch (mController->handleRefresh()) {
        case ShopexcController::kRefreshSent:
            return;
        case ShopexcController::kNoRefreshLeft:
            return CustomTips::show("刷新次数已用完");
        case ShopexcController::kRefreshTooDear:
            return CustomTips::show((shop()->isRefineryShop() ? "金币" : getLook(mKind).moneyName) + "不足");
    }
}

void LayerShopexc::onItemClicked(int index) {
    switch (mController->handleBuy(index)) {
        case ShopexcModel::kShortOfCoin:
            return Screens::buyMore(COMMON_BUY_COIN);
        case ShopexcModel::kShortOfGold:
            return showPopup(CustomGoldTips::create());
        case ShopexcModel::kShortOfMoney:
            return CustomTips::show(getLook(mKind).moneyName + "不足");
        case ShopexcModel::kSoldOut:
            return CustomTips::show("已售罄");
    }
}
