/*
 * Stacks a filling bar on its background picture and passes the percentage straight through to it.
 */
#include "battle/stage/fighter/UIFighterHp.h"

#include "Utils/ResourceUtils.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/LoadingBar.h"

using namespace engine;

bool UIFighterHp::init(int kind) {
    setPosition(0, 190);
    addChild(Sprite::create("Image/Fight/img_xueliang_1.png"));
    mBar = LoadingBar::create("Image/Fight/img_xueliang_2.png");
    addChild(mBar);
    // Other kinds get a bar without an icon; the check also keeps kind - 1 inside the array.
    if (kind < 1 || kind > 3) return true;
    const char* const icons[] = {"img_shuxing11_li.png", "img_shuxing33_zhi.png", "img_shuxing22_min.png"};
    auto* icon = Sprite::create(ResourceUtils::getIconGlobalPath(icons[kind - 1]));
    icon->setAnchorPoint({1, 0.5f});
    // With its anchor at the right edge, the icon ends 10 units inside the bar.
    icon->setPosition(10, mBar->getContentSize().height / 2);
    icon->setScale(0.6f);
    mBar->addChild(icon);
    return true;
}

void UIFighterHp::setPercent(float percent) {
    mBar->setPercent(percent);
}

float UIFighterHp::getPercent() const {
    return mBar->getPercent();
}
