/// A small VIP popup: pages through the first levels' privileges, and shows three products that aren't on sale
/// yet. No screen opens it at present.
#pragma once

#include "ui/kit/PopupLayer.h"

class LayerVip : public PopupLayer {
public:
    static LayerVip* create() { return engine::create<LayerVip>(); }
    bool init() override;

private:
    void showDeposit(bool deposit);
    void showLevel(int level);

    int mShownLevel = 0;
};
