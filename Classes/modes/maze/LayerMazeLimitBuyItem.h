/// The icon that counts down the maze's offer, and opens it again when touched. It goes when the time is over.
#pragma once

#include "engine/scene/Layer.h"
#include "engine/ui/Widget.h"

class IMazeLimitBuyItemObserver {
public:
    virtual void onMazeLimitClicked() = 0;

protected:
    ~IMazeLimitBuyItemObserver() = default;
};

class LayerMazeLimitBuyItem : public engine::Layer {
public:
    /// The observer must outlive it.
    static LayerMazeLimitBuyItem* create(IMazeLimitBuyItemObserver* observer) {
        return engine::create<LayerMazeLimitBuyItem>(observer);
    }
    bool init(IMazeLimitBuyItemObserver* observer);

    void updateInfo(const int& itemId, const int& secondsLeft, const int& count);
    int getLastCountDown() const;
    /// Where the card of the opened offer comes from, in the parent.
    engine::Vec2 getHeroPostion() const;

private:
    using Layer::init;

    engine::Widget* mRoot = nullptr;
    int64_t mEndTime = 0;  ///< by the server's clock
};
