/// The thin bar beside a list: how much of it can be seen, and where. Nothing is drawn beside a list that fits.
#pragma once

#include "engine/scene/Node.h"

namespace engine {
class Picture;
class ScrollView;
}  // namespace engine

class CustomScrollBar : public engine::Node {
public:
    static CustomScrollBar* create() { return engine::create<CustomScrollBar>(); }

    /// A bar that follows the list, along its right edge in the list's parent, or along the middle of `holder`.
    static CustomScrollBar* addTo(engine::ScrollView* list, engine::Node* holder = nullptr);

    void initScrollBar(float height);
    /// From now on length and place are the list's, whatever moves or fills it.
    void follow(engine::ScrollView* list);
    /// The part of the list that can be seen, 0 to 1.
    void setScrollBarLengthPercent(float fraction);
    /// Where the list stands: 0 at the top, 100 at the bottom.
    void setScrollBarPercentY(float percent);

private:
    struct Bar {
        engine::Picture* top = nullptr;
        engine::Picture* middle = nullptr;
        engine::Picture* bottom = nullptr;
    };
    Bar makeBar(const std::string& cap, const std::string& middle);
    void stretchThumb(float length);

    Bar mTrack;
    Bar mThumb;
    float mThumbLength = 0;
};
