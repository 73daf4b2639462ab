/// Picks how many of something to use or sell: a slider between MIN and MAX, with the count above its thumb.
#pragma once

#include "engine/ui/Text.h"

namespace engine {
class Picture;
class SliderControl;
}  // namespace engine

class QuantitySlideBar : public engine::Node {
public:
    static QuantitySlideBar* create() { return engine::create<QuantitySlideBar>(); }
    bool init() override;

    /// Also sets the count back to 1.
    void setMaxQuantity(int max);
    int getCurrentQuantity() const { return mCurrentQuantity; }

    /// A label that shows the count times a unit, such as the price of all.
    void initDivisorText(engine::Text* label, int unit);
    void isNeedStroke(bool need, engine::Rgb color, int width);
    void setDivisorText();

    void selectMaxValue(engine::Widget* sender, engine::TouchEventType type);
    void selectMinValue(engine::Widget* sender, engine::TouchEventType type);

private:
    void addEnd(int side, const char* normal, const char* pressed);
    void valueChanged();

    int mCurrentQuantity = 1;
    int mMaxQuantity = 1;
    int mUnit = 1;
    engine::SliderControl* mSlider = nullptr;
    engine::Picture* mBadge = nullptr;
    engine::Text* mCount = nullptr;
    engine::Own<engine::Text> mTotal;
    bool mIsOutlined = false;
    engine::Rgb mOutlineColor;
    int mOutlineWidth = 0;
};
