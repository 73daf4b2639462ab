/// The financial plan: its purchase, and what it pays at each level.
#pragma once

#include "events/welfare/panels/WelfarePanel.h"

namespace engine {
class ScrollView;
}

class FinancialPanel : public WelfarePanel {
public:
    explicit FinancialPanel(engine::Widget* root);

    void redraw() override;

private:
    engine::Widget* createCell(int index) const;

    engine::ScrollView* mGrid;
};
