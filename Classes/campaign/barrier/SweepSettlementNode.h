/// What one sweep brought: a row of the sweep dialog, which hangs down from its position.
#pragma once

#include <vector>

#include "campaign/CampaignRecords.h"
#include "engine/ui/Panel.h"

class SweepSettlementNode : public engine::Panel {
public:
    static SweepSettlementNode* create(const tagSweepSettlement& result) {
        return engine::create<SweepSettlementNode>(result);
    }
    bool init(const tagSweepSettlement& result);

private:
    using Panel::init;
    void addItems(const tagSweepSettlement& result, float top);
    void playEnterAnimation(Node* heading, bool slidesIn);

    std::vector<Node*> mIcons;
};
