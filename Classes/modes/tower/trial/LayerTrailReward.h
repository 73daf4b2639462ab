/// What the chest of a reward floor held. Its items pop in one after the other, and a tap closes it.
#pragma once

#include <functional>
#include <map>

#include "ui/boxes/ModalLayer.h"

class LayerTrailReward : public ModalLayer {
public:
    /// Amounts by item id.
    static LayerTrailReward* create(const std::map<int, int>& gains, std::function<void()> onTaken) {
        return engine::create<LayerTrailReward>(gains, std::move(onTaken));
    }
    bool init(const std::map<int, int>& gains, std::function<void()> onTaken);

private:
    using ModalLayer::init;

    /// Gives the seconds until all have come.
    float showItems(const std::map<int, int>& gains);
};
