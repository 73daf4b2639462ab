/// The health bar over a fighter's head.
#pragma once

#include "engine/scene/Node.h"

namespace engine {
class LoadingBar;
}

class UIFighterHp : public engine::Node {
public:
    /// A restraint class from 1 to 3 puts its icon beside the bar.
    static UIFighterHp* create(int kind) { return engine::create<UIFighterHp>(kind); }
    bool init(int kind);

    void setPercent(float percent);
    float getPercent() const;

private:
    using Node::init;
    engine::LoadingBar* mBar = nullptr;
};
