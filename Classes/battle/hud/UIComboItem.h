/// Counts the hits that one side has dealt in this round.
#pragma once

#include "engine/scene/Node.h"

namespace engine {
class Armature;
class DigitText;
}  // namespace engine

class UIComboItem : public engine::Node {
public:
    static UIComboItem* create(bool isLeft) { return engine::create<UIComboItem>(isLeft); }
    bool init(bool isLeft);

    /// Below 1 the counter is hidden.
    void setComboCount(int count);
    void addComboCount() { setComboCount(mCount + 1); }
    const char* getAnimationName() const { return mIsLeft ? "comboL" : "comboR"; }

private:
    using Node::init;

    engine::Armature* mArmature = nullptr;
    engine::DigitText* mDigits = nullptr;
    int mCount = 0;
    bool mIsLeft = true;
};
