#include "ui/popups/LayerCommonBuy.h"

#include "Utils/ResourceUtils.h"
#include "Utils/SoundUtils.h"
#include "engine/scene/Director.h"
#include "shop/vip/VipModel.h"
#include "ui/Kit.h"
#include "ui/Screens.h"
#include "ui/boxes/CustomGoldTips.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/Badges.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/VipLimitBox.h"

using namespace engine;

namespace {

struct Goods {
    const char* title;  ///< null: title and icon are the layout's own
    const char* icon;
    const char* usedUp;
};
/// By COMMON_BUY_TYPE.
constexpr Goods kGoods[] = {
    {"img_goumaitili.png", "img_tili.png", "今日购买体力次数已用完"},
    {"img_goumaijingli.png", "img_jingli.png", "今日购买精力次数已用完"},
    {"img_goumaixingdongli.png", "img_xingdongli.png", "今日购买行动力次数已用完"},
    {nullptr, nullptr, "今日祈福次数已用完"},
};

constexpr char kNoneLeft[] = "今日购买次数不足";

void popIn(Widget* window) {
    window->setVisible(true);
    ActionCreator::runCommDlgAction(window->need<Widget>("Img_di"), nullptr);
}

}  // namespace

void Screens::buyMore(COMMON_BUY_TYPE type) {
    engine::Scene* scene = engine::Director::getInstance().getRunningScene();
    if (!scene || !ensureUpToDate()) return;
    AccountView::show(
        scene, [type] { return LayerCommonBuy::create(type); }, stacking::kPopup);
}

bool LayerCommonBuy::init(COMMON_BUY_TYPE type) {
    if (static_cast<size_t>(type) >= std::size(kGoods)) return false;
    mType = type;
    initOffer();
    if (type == COMMON_BUY_COIN) initMultiPrayer();
    initVipOffer();
    CommonBuyModel::getInstance()->addObserver(this);
    CommonBuyController::getInstance()->handleInitData(type);
    // Another day brings another price, though the account is the same.
    askServerAgain(this, [type] { CommonBuyController::getInstance()->handleInitData(type); });
    return true;
}

Widget* LayerCommonBuy::addWindow(const std::string& name, int zOrder) {
    Widget* window = loadLayout(this, "Image/UiNewbuy/" + name + ".ExportJson");
    window->setZOrder(zOrder);
    window->setVisible(false);
    return window;
}

void LayerCommonBuy::initOffer() {
    mOffer = addWindow("UiBuyCoin", 1);
    mOffer->setVisible(true);
    if (const Goods& goods = kGoods[mType]; goods.title) {
        setPicture(mOffer, "Img_Title", std::string("Image/UiNewbuy/Title/") + goods.title);
        setPicture(mOffer, "Img_Coin", ResourceUtils::getIconGlobalPath(goods.icon));
    }
    for (const char* name : {"Lab_Tips2", "Btn_Buy", "Btn_Multi_Buy"})
        setShown(mOffer, name, mType == COMMON_BUY_COIN);
    for (const char* name : {"Lab_Tips2_0", "Btn_OK", "Btn_Cancel"})
        setShown(mOffer, name, mType != COMMON_BUY_COIN);

    auto offerMultiPrayer = [this] {
        if (checkBuyCondition()) popIn(mMultiPrayer);
    };
    bindButtons(mOffer, {{"Btn_Close", [this] { close(); }},
                         {"Btn_Cancel", [this] { close(); }},
                         {"Btn_OK", [this] { buy(false); }},
                         {"Btn_Buy", [this] { buy(false); }},
                         {"Btn_Multi_Buy", ofToday(offerMultiPrayer)}});
    for (const char* name : {"Btn_OK", "Btn_Buy"})
        setDeliberate({mOffer->need(name)}, [this] { return mData.price; });
}

void LayerCommonBuy::initMultiPrayer() {
    mMultiPrayer = addWindow("UiBuyCoins", 2);
    auto hide = [this] { mMultiPrayer->setVisible(false); };
    bindButtons(
        mMultiPrayer,
        {{"Btn_Multi_OK", [this] { buy(true); }}, {"Btn_Multi_Cancel", hide}, {"Btn_Multi_Close", hide}});
    setDeliberate({mMultiPrayer->need("Btn_Multi_OK")}, [this] { return mMultiGold; });
}

void LayerCommonBuy::initVipOffer() {
    mVipOffer = engine::create<VipLimitBox>(kGoods[mType].usedUp, [this](bool accepted) {
        if (accepted) Screens::pushVip(VipPanel::Recharge);
        if (accepted || !mOffer->isVisible()) close();
    });
    addChild(mVipOffer, 3);
}

void LayerCommonBuy::onEnter() {
    if (!std::exchange(mFirstEnter, false)) {
        // Back from a scene in which the VIP level may have risen, or another dialog may have sold.
        CommonBuyController::getInstance()->handleInitData(mType);
        return;
    }
    if (mData.leftTimes < 1) {
        mOffer->setVisible(false);
        checkBuyCondition();
        return;
    }
    popIn(mOffer);
    SoundUtils::playSoundEffect(kPopupSound);
}

void LayerCommonBuy::updateSelf(void* param) {
    const auto* data = eventOf(param).data.as<const tagCommonBuyData>();
    if (data && data->type == mType) updateUI(*data);
}

void LayerCommonBuy::updateUI(const tagCommonBuyData& data) {
    mData = data;
    setPicture(mOffer, "Img_Vip", getVipBadgePath(VipModel::getInstance()->getCurVipLv()));
    setText(mOffer, "Lab_Count1", format("(%d/%d)", data.leftTimes, data.maxTimes));
    setText(mOffer, "Lab_Count2", data.price);
    setText(mOffer, "Lab_Count3", data.amount);
    if (!mMultiPrayer) return;
    mMultiGold = CommonBuyModel::getInstance()->getMultiPrice();
    setText(mMultiPrayer, "Lab_Multi_Count", format("连续祈福%d次", data.multiTimes));
    setText(mMultiPrayer, "Lab_Multi_Gold", mMultiGold);
    setText(mMultiPrayer, "Lab_Multi_Coin", int64_t{data.multiTimes} * data.amount);
}

bool LayerCommonBuy::checkBuyCondition() {
    CommonBuyController::getInstance()->handleInitData(
        mType);  // the model may last have served another dialog
    if (mData.leftTimes >= 1) {
        if (CommonBuyModel::getInstance()->isForSale()) return true;
        CustomTips::show(kNoneLeft);
        return false;
    }
    int maxTimes = 0;
    const int level = CommonBuyModel::getInstance()->getNextValidVip(maxTimes);
    if (level == VipModel::getInstance()->getCurVipLv()) {
        CustomTips::show(kNoneLeft);
        if (!mOffer->isVisible() && !mVipOffer->isVisible()) close();
        return false;
    }
    mVipOffer->offer(level, "购买", maxTimes);
    return false;
}

void LayerCommonBuy::buy(bool multi) {
    if (!checkBuyCondition()) return;
    if (!checkGold(multi ? mMultiGold : mData.price)) {
        close();
    } else if (mType == COMMON_BUY_COIN) {
        CommonBuyController::getInstance()->handleMultiBuy(multi);
        mMultiPrayer->setVisible(false);
    } else {
        CommonBuyController::getInstance()->handleBuy();
    }
}

void LayerCommonBuy::close() {
    scheduleOnce("LayerCommonBuy::close", [this](float) { removeFromParent(); });
}
