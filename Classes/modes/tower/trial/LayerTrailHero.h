/// Chooses among the heroes whom the trial has wounded the one who gets a buff.
#pragma once

#include <functional>

#include "ui/kit/PopupLayer.h"

class HeroParam;

class LayerTrailHero : public PopupLayer {
public:
    using OnSelect = std::function<void(int petId)>;

    static LayerTrailHero* create(OnSelect onSelect) {
        return engine::create<LayerTrailHero>(std::move(onSelect));
    }
    bool init(OnSelect onSelect);

private:
    using PopupLayer::init;

    void fillHeroNode(engine::Widget* node, const HeroParam& hero);
    void onSelectHero(int petId);

    OnSelect mOnSelect;
};
