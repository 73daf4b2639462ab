/*
 * Shows a product with its price and closes on either answer: paying then calls onPaid, while
 * failing only shows a tip. If the popup can't be set up, init gives false and binds nothing.
 */
#include "player/StoreSheet.h"

#include "core/JsonRead.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"

bool StoreSheet::init(const Json::Value& request, std::function<void()> onPaid) {
    if (!initPopup("Image/DemoStore/Payment.ExportJson", "Pnl_Store", "Btn_StoreCancel")) return false;
    setText(getRoot(), "Lab_Product", json::getString(request, "productName"));
    // The price is shown unscaled: 6 reads "6 元".
    setText(getRoot(), "Lab_Price", format("%d 元", json::getInt(request, "price")));
    auto pay = [this, onPaid = std::move(onPaid)] {
        dispose();
        onPaid();
    };
    auto fail = [this] {
        dispose();
        CustomTips::show("支付失败，未扣款");
    };
    bindButtons(getRoot(), {{"Btn_StorePay", pay}, {"Btn_StoreFail", fail}});
    return true;
}
