/// Tells that the player can now win a hero's affection; a tap closes it.
#pragma once

#include "ui/kit/PopupLayer.h"

class LayerLoveNewHero : public PopupLayer {
public:
    static LayerLoveNewHero* create(int itemId) { return engine::create<LayerLoveNewHero>(itemId); }
    bool init(int itemId);
    void onExit() override;

private:
    using PopupLayer::init;
    void setAnimationLoveOpen();
};
