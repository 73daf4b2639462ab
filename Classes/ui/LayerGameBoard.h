/// The notice board: a page of the account web service in a popup.
#pragma once

#include "ui/ModalLayer.h"

class LayerGameBoard : public ModalLayer {
public:
    static LayerGameBoard* create() { return engine::create<LayerGameBoard>(); }
    bool init() override;

private:
    bool initUI();
};
