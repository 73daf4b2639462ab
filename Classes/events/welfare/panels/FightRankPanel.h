/// The contest in battle power: its rewards by place, who leads, and where the player stands.
#pragma once

#include "events/welfare/panels/WelfarePanel.h"

namespace engine {
class ScrollView;
}

class FightRankPanel : public WelfarePanel {
public:
    explicit FightRankPanel(engine::Widget* root);

    void redraw() override;
    void showTime(int secondsLeft) override;

private:
    void arrange(OPERATE_ACT_SORT_ITEM&) override;

    engine::ScrollView* mList;
};
