/*
 * Turns the position of a slider's thumb into a whole count, and shows it on a badge over the
 * thumb and, times a unit, on a label that the caller hands in. The count is derived in
 * valueChanged alone, which reads the slider, moves the badge and then calls setDivisorText.
 * Without a label that last step does nothing, so the bar also works on its own.
 */
#include "ui/controls/QuantitySlideBar.h"

#include "Utils/DisplayConstants.h"
#include "Utils/DisplayUtils.h"
#include "Utils/SoundUtils.h"
#include "engine/ui/Button.h"
#include "engine/ui/Picture.h"
#include "engine/ui/SliderControl.h"
#include "engine/ui/Text.h"
#include "ui/controls/ButtonUtils.h"

namespace {

// The thumb stays clear of the buttons at both ends.
constexpr float kLow = 0.15f;
constexpr float kHigh = 0.85f;

}  // namespace

bool QuantitySlideBar::init() {
    setContentSize({360, 80});
    mSlider = engine::SliderControl::create(
        "Image/UIbeibao/img_tiao_shuliang_2.png", "Image/UIbeibao/img_tiao_shuliang_1.png",
        "Image/UIbeibao/btn_shuliang_1.png", "Image/UIbeibao/btn_shuliang_2.png");
    mSlider->setRange(0, 1);
    mSlider->setAllowedRange(kLow, kHigh);
    mSlider->setTag(101);
    addChild(mSlider);

    addEnd(1, "Image/UIbeibao/btn_MAX_1.png", "Image/UIbeibao/btn_MAX_2.png");
    addEnd(-1, "Image/UIbeibao/btn_MIN_1.png", "Image/UIbeibao/btn_MIN_2.png");

    mBadge = engine::Picture::create("Image/UIbeibao/img_shuliang_di2.png");
    mBadge->setPositionY(mSlider->getThumbSize().height / 2);
    mBadge->setTag(102);
    addChild(mBadge);
    mCount = engine::Text::create("1", kCommonFont, 20);
    mCount->setPosition(mBadge->getContentSize().middle() + engine::Vec2{0, 5});
    mBadge->addChild(mCount);

    mSlider->addEventListener([this](engine::SliderControl*, float) { valueChanged(); });
    // The badge and its text must exist by now, since this call writes to both.
    valueChanged();
    return true;
}

void QuantitySlideBar::addEnd(int side, const char* normal, const char* pressed) {
    auto* button = engine::Button::create(normal, pressed);
    // Half of both widths would set them edge to edge; 15 less lets them overlap. A slider 200
    // wide and a button 50 wide give 110.
    float way = (mSlider->getContentSize().width + button->getContentSize().width) / 2 - 15;
    button->setPositionX(static_cast<float>(side) * way);
    button->setName(side > 0 ? "Btn_Max" : "Btn_Min");
    button->addTouchEventListener([this, side](engine::Widget* sender, engine::TouchEventType type) {
        side > 0 ? selectMaxValue(sender, type) : selectMinValue(sender, type);
    });
    addChild(button);
}

void QuantitySlideBar::setMaxQuantity(int max) {
    mMaxQuantity = max;
    mSlider->setValue(kLow);
    valueChanged();
}

void QuantitySlideBar::selectMaxValue(engine::Widget*, engine::TouchEventType type) {
    if (type != engine::TouchEventType::Ended) return;
    SoundUtils::playSoundEffect(kClickSound);
    mSlider->setValue(kHigh);
}

void QuantitySlideBar::selectMinValue(engine::Widget*, engine::TouchEventType type) {
    if (type != engine::TouchEventType::Ended) return;
    SoundUtils::playSoundEffect(kClickSound);
    mSlider->setValue(kLow);
}

void QuantitySlideBar::valueChanged() {
    // The thumb's position counts from the slider's left edge, the badge's from the slider's
    // middle.
    mBadge->setPositionX(mSlider->getThumbPosition().x - mSlider->getContentSize().width / 2);
    float part = (mSlider->getValue() - kLow) / (kHigh - kLow);
    // With a maximum of 9 and the thumb at 0.5, part is 0.5, step is 4 and the count 5. At kHigh
    // step is 9, and the limit below keeps the count from becoming 10.
    int step = static_cast<int>(part * static_cast<float>(mMaxQuantity));
    // The outer limit wins, so a maximum of 0 still gives a count of 1.
    mCurrentQuantity = std::max(1, std::min(step + 1, mMaxQuantity));
    mCount->setString(std::to_string(mCurrentQuantity));
    setDivisorText();
}

void QuantitySlideBar::initDivisorText(engine::Text* label, int unit) {
    mTotal = label;
    mUnit = unit;
    setDivisorText();
}

void QuantitySlideBar::isNeedStroke(bool need, engine::Rgb color, int width) {
    // False does not take away an outline that was set before.
    if (!need) return;
    mIsOutlined = true;
    mOutlineColor = color;
    mOutlineWidth = width;
    setDivisorText();
}

void QuantitySlideBar::setDivisorText() {
    if (!mTotal) return;
    // Widened before multiplying, as a large unit times the count could overflow an int.
    mTotal->setString(std::to_string(static_cast<int64_t>(mUnit) * mCurrentQuantity));
    if (mIsOutlined) setTextAddStroke(mTotal, mOutlineColor, static_cast<float>(mOutlineWidth));
}
