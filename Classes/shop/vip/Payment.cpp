/*
 * Carries a payment through press, order, store and booking, and matches the store's word with the
 * server's, whichever comes first. mPressed waits for an order and mInStore for the store; mTold
 * lists payments told but not booked, and mUntold counts those booked but not told. Two stored
 * totals back this up: TotalPaid grows with the store's word, ConfirmedPaid follows the server,
 * and a difference means that a booking is awaited.
 */
#include "shop/vip/Payment.h"

#include <algorithm>
#include <utility>

#include "core/CLocalData.h"
#include "core/ClampToInt.h"
#include "core/MainModel.h"
#include "core/login/LoginModel.h"
#include "core/login/platform/SDKComponent.h"
#include "core/sdk/ReyunController.h"
#include "core/tables/DataManager.h"
#include "hero/HeroModel.h"
#include "shop/vip/VipController.h"
#include "shop/vip/VipData.h"

namespace {

int stored(CLocalData::Key key) {
    return CLocalData::getInstance()->getIntegerForKeyValue(key);
}

void store(CLocalData::Key key, int total) {
    CLocalData::getInstance()->setIntegerForKeyValue(key, total);
}

}  // namespace

void Payment::press(int productId, engine::Node* screen) {
    VipController* controller = VipController::getInstance();
    // A second press must not replace mPressed while an order is being asked for, or that order
    // would be paired with the wrong product.
    if (controller->isOrderPending()) return;
    mPressed = productId;
    mScreen = screen;
    controller->sendGetOrderId(productId);
}

void Payment::onOrder(const OrderInfo& order) {
    if (!order.orderNo.empty() && order.orderNo == mPaidOrder) return;  // answered twice
    // Taken out before the checks, so an empty order or a vanished screen also ends the press, and
    // a later answer finds nothing to pay for.
    const int productId = std::exchange(mPressed, kNoProduct);
    if (productId != kNoProduct && mScreen && !order.orderNo.empty()) payMoney(productId, order);
}

void Payment::payMoney(int productId, const OrderInfo& order) {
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
    // Recorded before the store opens, so that even an answer from within pay() finds its product
    // and price.
    mInStore = productId;
    mPaidOrder = order.orderNo;
    mCurPayRmb = request.price;
    ReyunController::ReYunPay(order.orderNo, PAY_TYPE_CHANNEL, MONEY_TYPE_YUAN,
                              static_cast<float>(request.price));
    SDKComponent::getInstance()->pay(&request);
}

void Payment::onPaySuc() {
    // The server's total already holds this payment, so adding its price here would count it
    // twice.
    if (mUntold > 0) {
        --mUntold;
    } else {
        const int productId = std::exchange(mInStore, kNoProduct);
        if (productId == kNoProduct) return;  // told twice, or the payment of a role that has logged out
        mTold.push_back(productId);
        // Summed in 64 bits, since two int values may exceed the range of int before the clamp.
        store(CLocalData::TotalPaid, clampToInt(int64_t{stored(CLocalData::TotalPaid)} + mCurPayRmb));
    }
    ReyunController::ReYunPaySuccessful("", PAY_TYPE_CHANNEL, MONEY_TYPE_YUAN,
                                        static_cast<float>(mCurPayRmb));
}

void Payment::onBooked(int productId, int totalPay) {
    // Removes one entry only: two payments for the same product take two bookings.
    if (auto told = std::ranges::find(mTold, productId); told != mTold.end()) {
        mTold.erase(told);
    } else if (productId == mInStore) {
        mInStore = kNoProduct;
        ++mUntold;
    }
    for (auto key : {CLocalData::ConfirmedPaid, CLocalData::TotalPaid})
        store(key, totalPay);
}

void Payment::onRoleLogin(int totalPay, bool anotherRole) {
    const int paid = stored(CLocalData::TotalPaid);
    // With 36 paid by the local count and 30 confirmed, a server total of 30 leaves the payment
    // awaited, while 36 settles it. This has to be worked out before the next line overwrites the
    // total that isAwaited() compares.
    const bool booked = anotherRole || !isAwaited() || totalPay >= paid;
    store(CLocalData::ConfirmedPaid, totalPay);
    if (!booked) return;
    store(CLocalData::TotalPaid, totalPay);
    mTold.clear();
    // The server was faster than the store's word, while the line was down.
    if (!anotherRole && isInStore() && totalPay - paid >= mCurPayRmb) {
        mInStore = kNoProduct;
        ++mUntold;
    }
}

bool Payment::isAwaited() {
    return stored(CLocalData::TotalPaid) != stored(CLocalData::ConfirmedPaid);
}
