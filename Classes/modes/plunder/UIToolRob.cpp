/*
 * Lays the plunder's marks over an item icon, as children of the button. The title, the lower
 * count and the advance level are made empty in create, while the label, the badges and the stars
 * are added at first use and then reused. Places are worked out from the icon's size at the moment
 * of the call, so a picture of another size should be set before the marks.
 */
#include "modes/plunder/UIToolRob.h"

#include "ui/Kit.h"

using namespace engine;

namespace {
constexpr int kZMark = 9;
constexpr float kStarScale = 0.4f;
}  // namespace

UIToolRob* UIToolRob::create(const std::string& iconPath) {
    auto* icon = engine::create<UIToolRob>();
    if (!icon) return nullptr;
    icon->loadTextureNormal(iconPath);
    icon->setTouchEnabled(false);
    icon->mTitle = addText(icon, "", 22, {229, 240, 52}, {}, kZMark);
    icon->mCount = addText(icon, "", 18, {255, 255, 255}, {}, kZMark);
    icon->mAdvance = addText(icon, "", 26, {23, 198, 70}, {}, kZMark);
    return icon;
}

void UIToolRob::setMainIcon(const std::string& path) {
    loadTextureNormal(path);
    loadTexturePressed(path);
}

void UIToolRob::setGray(bool gray) {
    setSpriteGray(this, gray);
}

// The files count from 1, so number 0 loads lveduo_1.png.
void UIToolRob::setLableIcon(int number) {
    setLableIcon(format("Image/Icon/global/lveduo_%d.png", number + 1));
}

void UIToolRob::setLableIcon(const std::string& path) {
    // A later call only swaps the picture; the place stays the one from the first call.
    if (mLabel) return mLabel->loadTexture(path);
    mLabel = addPicture(this, path, {getContentSize().width / 2, getContentSize().height - 15});
}

void UIToolRob::setTitle(const std::string& text) {
    mTitle->setString(text);
    // Placed after the text is set, because the text's height enters the sum: an icon 100 high and
    // a title 20 high give 100 - 10 - 3 = 87.
    mTitle->setPosition(getContentSize().width / 2,
                        getContentSize().height - mTitle->getContentSize().height / 2 - 3);
}

void UIToolRob::setNum(int count) {
    mNum = count;
    mCount->setString(std::to_string(count));
    mCount->setPosition(getContentSize().width / 2, 5);
}

void UIToolRob::setNumEx(int count) {
    // The number is a child of the plate, so hiding the plate hides both. showBadge doesn't make
    // an old plate visible again, which is why this line also has to run for counts from 1 up.
    if (mCountBadge.plate) mCountBadge.plate->setVisible(count >= 1);
    if (count < 1) return;
    mNum = count;
    showBadge(mCountBadge, "Image/Icon/global/img_shuliang_di.png", {getContentSize().width - 15, 5}, 16,
              {255, 64, 44}, count);
}

void UIToolRob::setLvl(int level) {
    if (level < 1) return;
    showBadge(mLevelBadge, "Image/Icon/global/img_dengji_di.png", {15, getContentSize().height - 15}, 20,
              {255, 252, 34}, level);
}

void UIToolRob::showBadge(Badge& badge, const char* path, Vec2 place, float fontSize, Rgb color, int number) {
    if (!badge.plate) {
        badge.plate = addPicture(this, path, place, kZMark);
        badge.label = addText(badge.plate, "", fontSize, color, badge.plate->getContentSize().middle());
    }
    badge.label->setString(std::to_string(number));
}

void UIToolRob::setAdvLvl(int level) {
    if (level < 1) return;
    mAdvance->setString(format("+%d", level));
    mAdvance->setPosition(getContentSize().middle());
}

void UIToolRob::setStarsNum(int count, bool above) {
    if (count < 1 || count > std::ssize(mStars)) return;
    // Half the row's width is 9.4 for each star. With an icon 100 wide and 3 stars the row starts
    // at 50 - 28.2 = 21.8, and each star is set half its scaled width further in.
    const float left = getContentSize().width / 2 - static_cast<float>(count) * 9.4f;
    // The loop runs past count to hide stars left from a larger one: after 5, a count of 2 hides
    // the last three. Stars are made from the left without gaps, so the first missing one that
    // isn't needed ends it.
    for (int i = 0; i < std::ssize(mStars); ++i) {
        Picture*& star = mStars[i];
        if (!star && i >= count) break;
        if (!star) star = addPicture(this, "Image/Icon/global/img_star.png", {}, kZMark);
        star->setVisible(i < count);
        star->setScale(kStarScale);
        star->setPosition(left + kStarScale * star->getContentSize().width * (static_cast<float>(i) + 0.5f),
                          above ? getContentSize().height + 10 : -10);
    }
}
