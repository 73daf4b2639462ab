/// The VIP screen's products.
#pragma once

#include <vector>

namespace engine {
class Widget;
}

class RechargePanel {
public:
    /// One cell a product, as far as the panel has slots.
    void initBuyGoldView(engine::Widget* panel);
    void updatePayBtnUIState();

private:
    void press(int position);

    std::vector<engine::Widget*> mCells;
};
