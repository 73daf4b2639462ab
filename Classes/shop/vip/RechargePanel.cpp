/*
 * Clones a cell for each product that has a slot and fills the cells from the model's list. Slots,
 * cells and products share one position, by which a press finds its product, has it checked and
 * hands its id to Payment. initBuyGoldView comes first and makes the cells; updatePayBtnUIState
 * fills them, and is needed again when purchases or card days change.
 */
#include "shop/vip/RechargePanel.h"

#include <algorithm>

#include "shop/vip/Payment.h"
#include "shop/vip/VipModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"

using namespace engine;

namespace {

const std::string kPictures = "Image/UIVip/rechargeIcon/";
constexpr int kFirstCellTag = 23001;

/// How long a card of the player's still runs.
void showCardFlag(Widget* cell, const rechargeData& product) {
    // −1 stands for no flag and no number. With 0 days a flag shows alone; with 5 another one
    // shows beside the number 5.
    const int days =
        product.mark == rechargeData::kMonthCard ? VipModel::getInstance()->getMonthCardResDays() : -1;
    const char* flag = nullptr;
    if (days >= 0) flag = days == 0 ? "img_jinridaoqi.png" : "img_shengyu.png";
    // This card doesn't run out: days is −1 for it, so its flag comes without a number.
    if (product.mark == rechargeData::kExtremeCard && product.bought) flag = "img_yongjiu.png";
    setShown(cell, "Image_flag", flag != nullptr);
    if (flag) setPicture(cell, "Image_flag", kPictures + flag);
    setShown(cell, "Label_days", days > 0);
    setText(cell, "Label_days", days);
}

void showProduct(Widget* cell, const rechargeData& product) {
    const bool card = product.mark == rechargeData::kMonthCard || product.mark == rechargeData::kExtremeCard;
    // The mark stays with the product, so the purchase has to be looked at too: once it is bought,
    // the badge and the doubling picture go.
    const bool doubled = product.mark == rechargeData::kDoubleAtFirst && !product.bought;
    setShown(cell, "Image_discount_bg", card || doubled);
    setText(cell, "Label_discount", product.markDes);
    setShown(cell, "Image_double", doubled);
    setPicture(cell, "Image_gold_bg", kPictures + format("%d.png", product.resId));
    showCardFlag(cell, product);
    setShown(cell, "Label_annotation", card);
    setText(cell, "Label_annotation", product.des);
    // A card shows its description in place of the amount of gold.
    setShown(cell, "Pnl_goldNum", !card);
    setText(cell, "Label_gold_num", product.payGold);
    setText(cell, "AtlasLabel_rmb", product.money);
}

}  // namespace

void RechargePanel::initBuyGoldView(Widget* panel) {
    const Own<Widget> pattern = takePattern(panel, "Button_rmb");
    for (int i = 0; i < std::ssize(VipModel::getInstance()->getVecRechargeInfo()); ++i) {
        Widget* slot = panel->find(format("Panel_rmb%d", i + 1));
        // With eight products and six slots only six cells are made, which is why
        // updatePayBtnUIState goes by the smaller of the two sizes.
        if (!slot) break;
        Widget* cell = pattern->clone();
        cell->setVisible(true);
        cell->setTag(kFirstCellTag + i);
        // Captures the position, not the product, so a press reads what the list holds at that
        // moment.
        bindButton(cell, [this, i] { press(i); });
        setDeliberate({cell});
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
    // The position is valid from here on. The cell goes along as the node that must still exist
    // when the order comes, so an order that arrives after the screen has gone opens no store.
    case Allowed:          break;
    }
    // clang-format on
    Payment::getInstance()->press(vip->getVecRechargeInfo()[position].id, mCells[position]);
}
