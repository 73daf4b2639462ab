/// What the chest of a reward floor held. Its items pop in when they have come; a tap closes it at any time.
#pragma once

#include <functional>
#include <map>

#include "core/Observer.h"
#include "ui/boxes/ModalLayer.h"

class LayerTrailReward : public ModalLayer, public Observer {
public:
    /// `onTaken` hears of the closing only if the reward had come.
    static LayerTrailReward* create(std::function<void()> onTaken) {
        return engine::create<LayerTrailReward>(std::move(onTaken));
    }
    bool init(std::function<void()> onTaken);
    void updateSelf(void* param) override;

private:
    using ModalLayer::init;

    void showItems(const std::map<int, int>& gains);
    void close();

    std::function<void()> mOnTaken;
    bool mRewardCame = false;
};
