/*
 * Shows a share of one picture according to a percentage. The picture gives the natural size, and
 * draw turns percentage and direction into the range that drawPart gets.
 */
#include "engine/ui/LoadingBar.h"

namespace engine {

LoadingBar* LoadingBar::create(const std::string& path, float percent) {
    LoadingBar* bar = create();
    bar->loadTexture(path);
    bar->setPercent(percent);
    return bar;
}

void LoadingBar::loadTexture(const std::string& path) {
    mSkin.load(path);
    setNaturalSize(mSkin.getSize());
}

void LoadingBar::draw(Renderer& renderer, const Transform& world, Tint tint) {
    auto [width, height] = getContentSize();
    float part = mPercent / 100;
    bool left = mDirection == Direction::FromLeft;
    // At 30 percent the range is 0 to 0.3 from the left, or 0.7 to 1 from the right.
    mSkin.drawPart(renderer, world, {0, 0, width, height}, left ? 0 : 1 - part, left ? part : 1, tint,
                   isGrey());
}

void LoadingBar::copyFrom(const Widget& other) {
    Widget::copyFrom(other);
    auto& bar = static_cast<const LoadingBar&>(other);
    mSkin = bar.mSkin;
    mPercent = bar.mPercent;
    mDirection = bar.mDirection;
}

}  // namespace engine
