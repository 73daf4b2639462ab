/// The maze's limited-time offer: its card flies to the middle, with the time left, "buy" and "wait".
#pragma once

#include "modes/maze/MazeLimitController.h"
#include "ui/kit/PopupLayer.h"

namespace engine {
class Text;
}

class IMazeLimitBuyObserver {
public:
    virtual void onMazeLimitBuyEnd() = 0;
    /// The player doesn't buy now, or the time has run out before him.
    virtual void onMazeLimitBuyWait() = 0;

protected:
    ~IMazeLimitBuyObserver() = default;
};

class LayerMazeLimitBuy : public PopupLayer, public IMazeLimitView {
public:
    /// The observer must outlive it.
    static LayerMazeLimitBuy* create(IMazeLimitBuyObserver* observer) {
        return engine::create<LayerMazeLimitBuy>(observer);
    }
    bool init(IMazeLimitBuyObserver* observer);
    ~LayerMazeLimitBuy() override;
    void onEnter() override;

    /// The card is added to `parent`, and comes from its point `from`.
    void updateInfo(const int& itemId, const int& secondsLeft, const int& price, engine::Vec2 from,
                    engine::Widget* parent, int count);
    void onLimitBuyResult(const int& result, const std::vector<tagTOOL_New_INFO>& gains) override;

private:
    using PopupLayer::init;

    void buy();
    void wait();
    void expire();
    void close();

    IMazeLimitBuyObserver* mObserver = nullptr;
    engine::Own<engine::Node> mCard;
    engine::Text* mTime = nullptr;
    engine::Vec2 mFromPos;
    int mPrice = 0;
};
