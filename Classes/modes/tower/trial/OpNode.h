/// The card of one opponent of the trial. A tap turns it over, from his portrait and prize to his line-up.
#pragma once

#include <functional>

#include "engine/ui/Widget.h"
#include "modes/tower/TowerRecords.h"

class OpNode : public engine::Widget {
public:
    static OpNode* create(const tagUI_TOWER_OP_PARAM& opponent, std::function<void()> onChallenge) {
        return engine::create<OpNode>(opponent, std::move(onChallenge));
    }
    bool init(const tagUI_TOWER_OP_PARAM& opponent, std::function<void()> onChallenge);

    /// Whether he may be challenged.
    void updateState(bool enabled);

private:
    using Widget::init;

    void showPortrait(const tagUI_TOWER_OP_PARAM& opponent);
    void fillLineUp(const tagUI_TOWER_OP_PARAM& opponent);
    void flip();
    void showForamtion(bool show);

    float mFlipAngle = 90;  ///< at which the card is seen edge on, from where it stands
};
