#include "shop/vip/RechargePanel.h"

#include <utility>

#include "core/MainModel.h"
#include "core/login/LoginModel.h"
#include "core/login/platform/SDKComponent.h"
#include "core/sdk/ReyunController.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "shop/vip/VipController.h"
#include "shop/vip/VipModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"

using namespace engine;

namespace {

const std::string kPictures = "Image/UIVip/rechargeIcon/";
constexpr int kFirstCellTag = 23001;

/// How long a card of the player's still runs.
void showCardFlag(Widget* cell, const rechargeData& product) {
    const int days =
        product.mark == rechargeData::kMonthCard ? VipModel::getInstance()->getMonthCardResDays() : -1;
    const char* flag = nullptr;
    if (days >= 0) flag = days == 0 ? "img_jinridaoqi.png" : "img_shengyu.png";
    if (product.mark == rechargeData::kExtremeCard && product.bought) flag = "img_yongjiu.png";
    setShown(cell, "Image_flag", flag != nullptr);
    if (flag) setPicture(cell, "Image_flag", kPictures + flag);
    setShown(cell, "Label_days", days > 0);
    setText(cell, "Label_days", days);
}

void showProduct(Widget* cell, const rechargeData& product) {
    const bool card = product.mark == rechargeData::kMonthCard || product.mark == rechargeData::kExtremeCard;
    const bool doubled = product.mark == rechargeData::kDoubleAtFirst && !product.bought;
    setShown(cell, "Image_discount_bg", card || doubled);
    setText(cell, "Label_discount", product.markDes);
    setShown(cell, "Image_double", doubled);
    setPicture(cell, "Image_gold_bg", kPictures + format("%d.png", product.resId));
    showCardFlag(cell, product);
    setShown(cell, "Label_annotation", card);
    setText(cell, "Label_annotation", product.des);
    setShown(cell, "Pnl_goldNum", !card);
    setText(cell, "Label_gold_num", product.payGold);
    setText(cell, "AtlasLabel_rmb", product.money);
}

}  // namespace

void RechargePanel::initBuyGoldView(Widget* panel) {
    const Own<Widget> pattern = takePattern(panel, "Button_rmb");
    for (int i = 0; i < std::ssize(VipModel::getInstance()->getVecRechargeInfo()); ++i) {
        Widget* slot = panel->find(format("Panel_rmb%d", i + 1));
        if (!slot) break;
        Widget* cell = pattern->clone();
        cell->setVisible(true);
        cell->setTag(kFirstCellTag + i);
        bindButton(cell, [this, i] { press(i); });
        putInto(slot, cell);
        mCells.push_back(cell);
    }
}

void RechargePanel::updatePayBtnUIState() {
    const std::vector<rechargeData>& products = VipModel::getInstance()->getVecRechargeInfo();
    for (size_t i = 0; i < std::min(mCells.size(), products.size()); ++i)
        showProduct(mCells[i], products[i]);
}

void RechargePanel::press(int position) {
    using enum VipModel::PayCheck;
    const VipModel* vip = VipModel::getInstance();
    // clang-format off
    switch (vip->checkPay(position)) {
    case LastOnePending:   return CustomTips::show("上次充值结果未返回!");
    case MonthCardRunning: return CustomTips::show("剩余时间大于3天不能购买!");
    case HasExtremeCard:   return CustomTips::show("您已购买至尊卡!");
    case NoSuchProduct:    return;
    case Allowed:          break;
    }
    // clang-format on
    mPayingProduct = vip->getVecRechargeInfo()[position].id;
    VipController::getInstance()->sendGetOrderId(mPayingProduct);
}

void RechargePanel::onOrder(const OrderInfo& order) {
    if (mPayingProduct != kNoProduct) payMoney(std::exchange(mPayingProduct, kNoProduct), order);
}

void RechargePanel::payMoney(int productId, const OrderInfo& order) {
    const RowData* product = DataManager::getInstance()->searchPayById(productId);
    if (!product) return;
    const tagMainParam& role = MainModel::getInstance()->getMainParam();
    const tagServerParam& server = LoginModel::getInstance()->getServerParam();
    const PayParams request{.productId = std::to_string(productId),
                            .productName = product->getStringData("name"),
                            .productDesc = product->getStringData("des"),
                            .price = product->getIntData("money"),
                            .buyNum = 1,
                            .coinNum = role.gold,
                            .serverId = server.id,
                            .serverName = server.name,
                            .roleId = std::to_string(role.id),
                            .roleName = role.name,
                            .roleLevel = HeroModel::getInstance()->getMainHeroLevel(),
                            .vip = std::to_string(role.vipLevel),
                            .orderID = order.orderNo,
                            .extension = order.extension};
    VipModel::getInstance()->setCurPayRmb(request.price);
    ReyunController::ReYunPay(order.orderNo, PAY_TYPE_CHANNEL, MONEY_TYPE_YUAN,
                              static_cast<float>(request.price));
    SDKComponent::getInstance()->pay(&request);
}
