/// Shows what came out of the market's box, and offers to open it again.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "shop/market/ShopModel.h"

namespace engine {
class Widget;
}

class ShopChouLayer : public engine::Layer, public Observer {
public:
    /// `kind` is that of the draw whose results the model holds.
    static ShopChouLayer* create(CHOU_TYPE kind) { return engine::create<ShopChouLayer>(kind); }
    bool init(CHOU_TYPE kind);
    ~ShopChouLayer() override;

    void updateSelf(void* param) override;

private:
    using Layer::init;

    void showPrices();
    void showResults(CHOU_TYPE kind);
    void setButtonsTouchable(bool touchable);

    engine::Widget* mRoot = nullptr;
};
