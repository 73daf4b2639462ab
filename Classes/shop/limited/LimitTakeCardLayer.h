/// The results of a draw in an event of heroes, as cards.
#pragma once

#include "shop/limited/LimitResultLayer.h"

class CardReveal;

class LimitTakeCardLayer : public LimitResultLayer {
public:
    static LimitTakeCardLayer* create() { return engine::create<LimitTakeCardLayer>(); }
    bool init() override;

private:
    void updateUI() override;
    bool isBusy() const override;

    engine::Widget* mPanel = nullptr;
    CardReveal* mReveal = nullptr;
};
