/// Another player's card: who he is, and whom he has in the nine cells of his line-up.
#pragma once

#include "modes/arena/PVP_PLAYER_DATA.h"
#include "ui/kit/PopupLayer.h"

class LayerCommFormation : public PopupLayer {
public:
    static LayerCommFormation* create(const PVP_PLAYER_DATA& data) {
        return engine::create<LayerCommFormation>(data);
    }
    bool init(const PVP_PLAYER_DATA& data);
    void onExit() override;

private:
    using PopupLayer::init;
};
