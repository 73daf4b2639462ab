/// Real money on its way, from the press of a product to the server's booking. One press makes at most one
/// payment: of that product, under its order, whatever comes late, twice or never.
#pragma once

#include <string>
#include <vector>

#include "core/Singleton.h"
#include "engine/scene/Node.h"

struct OrderInfo;

class Payment : public Singleton<Payment> {
public:
    /// Asks the server for the product's order, unless another one is being asked for. The store opens only if
    /// the screen is still there when the order comes.
    void press(int productId, engine::Node* screen);
    void onOrder(const OrderInfo& order);

    /// The store has taken the money. Which payment's it was, it doesn't say.
    void onPaySuc();
    /// The server has booked a payment, perhaps before the store's word, perhaps one of another device.
    void onBooked(int productId, int totalPay);
    void onRoleLogin(int totalPay, bool anotherRole);
    /// Whether a payment of this device, known to the store, is still to be booked. It outlasts a restart.
    static bool isAwaited();
    /// Whether the store was opened and hasn't told of a payment.
    bool isInStore() const { return mInStore != kNoProduct; }

private:
    friend class Singleton<Payment>;
    Payment() = default;

    void payMoney(int productId, const OrderInfo& order);

    static constexpr int kNoProduct = -1;

    int mPressed = kNoProduct;  // its order hasn't come yet
    engine::Weak<engine::Node> mScreen;
    std::string mPaidOrder;  // the order with which the store was opened last
    int mCurPayRmb = 0;      // its price
    /// Its product, until somebody tells of a payment: most likely it was cancelled.
    int mInStore = kNoProduct;
    /// The products of payments that the store has told of and the server hasn't booked.
    std::vector<int> mTold;
    int mUntold = 0;  // payments that the server has booked before the store's word
};
