/// The publisher's customer-service page, opened for the role that is logged in.
#pragma once

#include "ui/boxes/ModalLayer.h"

class LayerCustomerService : public ModalLayer {
public:
    static LayerCustomerService* create() { return engine::create<LayerCustomerService>(); }
    bool init() override;

private:
    void initUI();
};
