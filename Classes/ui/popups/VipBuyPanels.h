/// The two answers to "no more today": the offer to buy one more, or else the VIP level that would allow it.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/scene/Layer.h"
#include "ui/Screens.h"

namespace engine {
class Widget;
}
class VipLimitBox;

/// A screen keeps one, which shows nothing until `offer`.
class VipBuyPanels : public engine::Layer {
public:
    struct Wording {
        std::string question;   ///< "是否确认重置关卡？"
        std::string verb;       ///< "重置", as in "本次重置消耗"
        std::string usedUp;     ///< "该关卡今日重置次数已用完"
        std::string left = {};  ///< in place of "今日可重置次数:"
        std::string noMore = "今日购买次数不足";
        VipPanel vipPage = VipPanel::Recharge;  ///< where the offer of a VIP level leads
        bool purchasePopsUp = false;            ///< as the offer of a VIP level always does
    };
    /// Purchases a day.
    struct Terms {
        int price = 0;
        int left = 0;
        int allowed = 0;
        int nextVip = 0;  ///< the lowest level that allows more
        int nextAllowed = 0;
    };

    static VipBuyPanels* addTo(Node* screen, int zOrder, const Wording& wording, std::function<void()> onBuy);
    bool init(const Wording& wording, std::function<void()> onBuy);

    /// Only a toast when none is left and no VIP level allows more.
    void offer(const Terms& terms);

private:
    using Layer::init;

    engine::Widget* mPurchase = nullptr;
    VipLimitBox* mVip = nullptr;
    Wording mWording;
    int64_t mOffered = 0;  // server time
};
