/// The VIP screen's products, and a payment's way from the press of one to the store.
#pragma once

#include <vector>

namespace engine {
class Widget;
}
struct OrderInfo;

class RechargePanel {
public:
    /// One cell a product, as far as the panel has slots.
    void initBuyGoldView(engine::Widget* panel);
    void updatePayBtnUIState();
    /// Hands the payment to the store, if this panel has asked for an order; once for each press.
    void onOrder(const OrderInfo& order);

private:
    static constexpr int kNoProduct = -1;

    void press(int position);
    static void payMoney(int productId, const OrderInfo& order);

    std::vector<engine::Widget*> mCells;
    int mPayingProduct = kNoProduct;
};
