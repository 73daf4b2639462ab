/// The popup that sells further challenges.
#pragma once

#include <vector>

#include "ui/kit/PopupLayer.h"

class PvpAddLayer : public PopupLayer {
public:
    static PvpAddLayer* create() { return engine::create<PvpAddLayer>(); }
    bool init() override;

private:
    void setCount(int count);
    void buy();

    std::vector<int> mPrices;
    int mCount = 1;
};
