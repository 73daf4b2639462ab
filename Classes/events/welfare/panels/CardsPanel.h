/// The month card and the extreme card: whether he has them, and the way to buy them.
#pragma once

#include "events/welfare/panels/WelfarePanel.h"

class CardsPanel : public WelfarePanel {
public:
    explicit CardsPanel(engine::Widget* root);

    void redraw() override;
};
