/// Who hears of fingers on the screen. A listener belongs to a node; those of the topmost picture hear first.
#pragma once

#include <functional>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

/// The finger, from its touching the glass to its leaving it. Places are in points of the stage.
struct Touch {
    Vec2 position;
    Vec2 start;
};

class TouchListener : public Ref {
public:
    static TouchListener* create() { return handOver(new TouchListener, true); }

    /// Claims the finger by giving true; only then come the later phases.
    std::function<bool(const Touch&)> onBegan;
    std::function<void(const Touch&)> onMoved;
    std::function<void(const Touch&)> onEnded;
    std::function<void(const Touch&)> onCancelled;
    /// Asked when the finger is lifted: if it gives false, that is "cancelled". Null: always.
    std::function<bool()> isMeant;
    bool isRepeating = false;  ///< made for repeating: a double click is two taps

    /// A claimed finger is hidden from everything below. Read after every call and in every phase: a handler
    /// can let one touch through and stop the next.
    bool swallows = false;
    bool enabled = true;
};

}  // namespace engine
