/// Tells that a hero's goodwill level has risen, and what came with it; a tap closes it.
#pragma once

#include "affection/LoveTypes.h"
#include "ui/kit/PopupLayer.h"

class LoveGoodWillPrize : public PopupLayer {
public:
    /// It has room for three rewards.
    static LoveGoodWillPrize* create(const LOVE_HERO_INFO& hero, const ItemCounts& rewards) {
        return engine::create<LoveGoodWillPrize>(hero, rewards);
    }
    bool init(const LOVE_HERO_INFO& hero, const ItemCounts& rewards);

private:
    using PopupLayer::init;

    void setPnlInformation(const LOVE_HERO_INFO& hero);
    void setPnlPrize(const ItemCounts& rewards);
    void setAnimationLoveFeelUp(bool hasRewards);
};
