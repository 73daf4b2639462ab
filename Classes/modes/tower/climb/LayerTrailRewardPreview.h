/// The floors of the tower that carry rewards, each with its items.
#pragma once

#include "core/Observer.h"
#include "ui/kit/PopupLayer.h"

class LayerTrailRewardPreview : public PopupLayer, public Observer {
public:
    static LayerTrailRewardPreview* create() { return engine::create<LayerTrailRewardPreview>(); }
    bool init() override;
    void updateSelf(void* param) override;

private:
    engine::Own<engine::Widget> mRow;
};
