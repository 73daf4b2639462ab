/// The results of a draw in an event of boxes, as items that fly in.
#pragma once

#include "shop/limited/LimitResultLayer.h"

class LimitShopChouLayer : public LimitResultLayer {
public:
    static LimitShopChouLayer* create() { return engine::create<LimitShopChouLayer>(); }
    bool init() override;

private:
    void updateUI() override;
    bool isBusy() const override { return mBusy; }

    engine::Widget* mPanel = nullptr;
    bool mBusy = false;
};
