/// The notice board: a page of the account web service in a popup.
#pragma once

#include "ui/kit/PopupLayer.h"

class LayerGameBoard : public PopupLayer {
public:
    static LayerGameBoard* create() { return engine::create<LayerGameBoard>(); }
    bool init() override;
};
