/// The offer to buy stamina, energy, action points or silver for gold, as often as the VIP level allows a day.
/// Screens open it with `Screens::buyMore`.
#pragma once

#include "core/Observer.h"
#include "engine/scene/Layer.h"
#include "ui/popups/CommonBuyController.h"

namespace engine {
class Widget;
}
class VipLimitBox;

class LayerCommonBuy : public engine::Layer, public Observer {
public:
    static LayerCommonBuy* create(COMMON_BUY_TYPE type) { return engine::create<LayerCommonBuy>(type); }
    bool init(COMMON_BUY_TYPE type);

    void onEnter() override;
    void updateSelf(void* param) override;

private:
    using Layer::init;

    engine::Widget* addWindow(const std::string& name, int zOrder);
    void initOffer();
    void initMultiPrayer();
    void initVipOffer();
    void updateUI(const tagCommonBuyData& data);

    /// Whether one more may be bought today. If not, offers the VIP level that would allow it.
    bool checkBuyCondition();
    void buy(bool multi);
    void close();

    COMMON_BUY_TYPE mType = COMMON_BUY_COIN;
    tagCommonBuyData mData;
    int mMultiGold = 0;
    bool mFirstEnter = true;

    engine::Widget* mOffer = nullptr;
    engine::Widget* mMultiPrayer = nullptr;  ///< null unless silver is on sale
    VipLimitBox* mVipOffer = nullptr;
};
